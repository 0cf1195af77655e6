// A story career from its form to the end of its first scene, on the save's side.
#include "career/boot.h"
#include "career_player.h"
#include "core/db/connection.h"
#include "saga/cast.h"
#include "saga/director.h"
#include "saga/start.h"
#include "saga/store.h"
#include "shell/slots/store.h"

#include <nlohmann/json.hpp>

using namespace game;
using namespace game::saga;

namespace {

// Members are built in the order they are declared, so player is complete before globals.db is
// dereferenced for db.
struct StoryCareer : testing::Test {
    static constexpr int WHO = 21;
    CareerPlayer player; // another career, which stays as it is
    db::Connection& db = *globals.db;

    StoryCareer() {
        // The space after the surname is on purpose: the surname token below must come out as
        // "O'Dell", and the apostrophes have to survive their way into the database.
        EXPECT_TRUE(
            start::create(db, WHO, {.name = "D'Wade", .fullName = "Ann Mary O'Dell ", .sex = 2, .hometown = 6}));
        globals.Who = WHO;
        slots::store::open(db, WHO);
    }
};

} // namespace

TEST_F(StoryCareer, BeginsWithFortyDollarsAndAScene) {
    using Start = std::tuple<int64_t, double, int, int, std::string>;
    EXPECT_EQ((*db.row<int64_t, double, int, int, std::string>(
                  "SELECT cash, level, year - birth, jail, name FROM data WHERE who = ?", WHO)),
              Start(40, 0.25, 18, 0, "D'Wade"));
    EXPECT_GT(db.value<int>("SELECT COUNT(*) FROM rappers WHERE who = ? AND relationship BETWEEN 40 AND 60", WHO),
              50);
    // Nobody has been cast as the rival yet, so that token falls back to general words instead of
    // a name.
    text::StoryTokens tokens = cast::tokens(db, WHO, 2);
    EXPECT_EQ(tokens["surname"], "O'Dell");
    EXPECT_EQ(tokens["city"], "MAPLE COURT");
    EXPECT_EQ(tokens["mom"], "Mama");
    EXPECT_EQ(tokens["artist:rival"], "AN ARTIST");

    EXPECT_EQ(director::pending(db, WHO), "c01_notice");
    // Finishing a scene takes both calls: the scene is marked as seen, then the director moves the
    // career on. After them nothing is pending and the state is PLAY.
    store::markSeen(db, WHO, "c01_notice");
    director::complete(db, WHO);
    EXPECT_EQ(director::pending(db, WHO), std::nullopt);
    EXPECT_EQ(schema::progress(db, WHO).state, schema::State::PLAY);
    slots::store::open(db, 1); // another career knows nothing of it
    EXPECT_FALSE(schema::enabled);
}

TEST_F(StoryCareer, ScenesChangeTheSaveAsAWholeOrNotAtAll) {
    auto apply = [&](const char* effects) { store::apply(db, WHO, nlohmann::json::parse(effects)); };
    auto number = [&](const char* column) {
        return db.value<double>(std::string("SELECT ") + column + " FROM data WHERE who = ?", WHO);
    };
    // Cash may fall below zero, 40 - 50 = -10, while flow stops at 100 however much is added. 3540
    // followers on one network go with half as many, 1770, on the other.
    apply(R"([{"op": "cash", "amount": -50}, {"op": "stat", "key": "flow", "amount": 200},
              {"op": "followers", "amount": 3500}, {"op": "cast", "role": "idol"},
              {"op": "journal", "text": ["It's {player}", "To {player}"]}])");
    EXPECT_EQ(number("cash"), -10);
    EXPECT_EQ(number("flow"), 100);
    EXPECT_EQ(number("ig_followers"), 3540);
    EXPECT_EQ(number("tw_followers"), 1770);
    EXPECT_EQ(store::journal(db, WHO).at(0).text, "It's D'Wade");
    // The cast effect above has already filled this role, so the artist found here must be the one
    // that speaks as "artist:idol".
    auto idol = cast::assign(db, WHO, "idol");
    ASSERT_TRUE(idol);
    EXPECT_EQ(cast::speaker(db, WHO, "artist:idol", 1).name, idol->name);
    EXPECT_EQ(cast::assign(db, WHO, "dancer"), std::nullopt);

    // The cash effect is valid and stands before the unknown one. If effects were kept one by one,
    // cash would now be -5 and not -10.
    EXPECT_THROW(apply(R"([{"op": "cash", "amount": 5}, {"op": "luck"}])"), ScriptError);
    EXPECT_EQ(number("cash"), -10);

    apply(R"([{"op": "jail", "weeks": 13}])");
    // jail says only that the career is inside; the 13 weeks go to out.
    EXPECT_EQ(number("jail"), 1);
    EXPECT_EQ(number("out"), 13);
}
