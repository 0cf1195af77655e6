// Values that many features change keep the limits of their owners, whoever changes them.
#include "career/audience.h"
#include "career/ties.h"
#include "market.h"
#include "week/info/store.h"

#include <gtest/gtest.h>

using namespace game;

TEST(Owners, KeepTheirLimits) {
    Market career;
    career.open();
    db::Connection& db = career.db;
    int who = career.who;

    struct {
        double fans, loyalty;
        audience::Listeners by;
        double fansAfter, loyaltyAfter;
    } listeners[] = {
        {1000, 0.5, {.fans = 50, .loyalty = 0.1}, 1050, 0.6},
        {1000, 0.9, {.fans = -2000, .loyalty = 0.1}, 0, 0.95},
        {150e6, 0.1, {.fans = 1e6, .loyalty = -0.1}, 150.5e6, 0.05}, // new ones are harder to find
        {199e6, 0.5, {.fans = 900e6}, 200e6, 0.5},                   // then everybody knows the artist
    };
    for (const auto& c : listeners) {
        db.exec("UPDATE listener_base SET fans = ?, casual = 100, loyalty = ?", c.fans, c.loyalty);
        audience::change(db, who, c.by);
        EXPECT_DOUBLE_EQ(audience::now(db, who).fans, c.fansAfter);
        EXPECT_DOUBLE_EQ(audience::now(db, who).loyalty, c.loyaltyAfter) << c.fans;
    }
    audience::change(db, who, {.casual = -500});
    EXPECT_EQ(audience::now(db, who).casual, 0);

    auto [artist, name] = *db.row<int64_t, std::string>("SELECT id, name FROM rappers WHERE who = ? LIMIT 1", who);
    EXPECT_EQ(ties::find(db, who, name), artist);
    for (auto [before, by, after] :
         {std::tuple(30, 2.0, 32.0), {99, 5.0, 100.0}, {3, -8.0, 0.0}, {30, 0.55, 30.6}}) {
        db.exec("UPDATE rappers SET relationship = ? WHERE id = ?", before, artist);
        ties::change(db, who, artist, by);
        EXPECT_DOUBLE_EQ(db.value<double>("SELECT relationship FROM rappers WHERE id = ?", artist), after);
    }
}

TEST(Owners, AWeekOnTourNeverMakesMorePopularThanPossible) {
    Market career;
    career.open();
    career.db.exec("UPDATE data SET popularity = 95, jobID = 101, jobWeeks = 3, jobCash = 10, jobWP = 5");
    info::store::finish(career.db, career.who, info::store::job(career.db, career.who, 13));
    EXPECT_EQ(career::record(career.db, career.who).popularity, 100);
}
