// GOGGLE, as a player uses it.
#include "career_player.h"
#include "engine/touch.h"
#include "phone/goggle/store.h"
#include "releases/studio.h"
#include "ui/page.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

struct Goggle : testing::Test {
    CareerPlayer player{2016};
    db::Connection& db = player.save();
    std::string name = db.value<std::string>("SELECT name FROM data");
    int64_t release(const std::string& title) {
        int64_t song = write(db, 1, {.title = title});
        db.exec("UPDATE songs SET released = 1, year = 2016 WHERE id = ?", song);
        return song;
    }
    int64_t news(const std::string& kind, const std::string& headline) {
        db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
                "SELECT 1, NULL, year, week, ?, ?, 0 FROM data",
                kind, headline);
        return db.lastId();
    }
    double place() { return ui::page::list(*engine::scenes::view("goggle"))->position(); }
    void scroll() { player.drag(160, 380, 160, 120, 1500).wait(); }
};

} // namespace

TEST_F(Goggle, SellsAnAdForASong) {
    int64_t song = release("Zanzibar Toast");
    int64_t price = goggle::store::adPrice(db, 1, 1, 2);
    db.exec("UPDATE data SET cash = ?", price);
    player.enter("goggle").type("Search", "zanz").tap("Zanzibar Toast");
    player.tap("Promote on Goggle").tap("Starter").tap("2 weeks").tap("Start ad");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    EXPECT_TRUE(player.sees("Ad running · 2 weeks left")); // on the song's card again
    EXPECT_FALSE(player.sees("Promote on Goggle"));
    EXPECT_TRUE(goggle::store::activeAd(db, 1, song));
    player.enter("goggle", {{"q", name}});
    EXPECT_TRUE(player.sees("Sponsored"));
}

TEST_F(Goggle, AVoteOrAnOpenedQuestionKeepsThePlace) {
    for (int i = 0; i < 12; i++) news("scandal", "Scandal number " + std::to_string(i));
    player.enter("goggle", {{"q", "fanthread"}}).tap("Fanthread - The front page of music fandom");
    scroll();
    double before = place();
    ASSERT_GT(before, 100);
    int64_t id = 0;
    for (int64_t each : db.rows<int64_t>("SELECT id FROM news"))
        if (player.sees("vote tn" + std::to_string(each))) id = each;
    ASSERT_TRUE(id);
    player.tap("vote tn" + std::to_string(id));
    EXPECT_EQ(place(), before);

    player.enter("goggle", {{"q", name}});
    scroll();
    before = place();
    player.tap("How rich is " + name + "?");
    EXPECT_TRUE(player.sees(name + "'s net worth is about"));
    EXPECT_EQ(place(), before);
}

TEST_F(Goggle, AStoryOfAnotherAppLeadsBackThere) {
    int64_t first = news("life", "First of its kind"), second = news("life", "Second of its kind");
    player.enter("goggle", {{"article", second}, {"from", "settings"}});
    EXPECT_TRUE(player.sees("People's Weekly"));
    player.scrollTo("First of its kind").tap("First of its kind").tap("bookmark");
    EXPECT_EQ(player.number("SELECT ref FROM goggle_bookmark"), first);
    player.tap("back");
    EXPECT_EQ(player.scene(), "goggle");
    player.tap("back");
    EXPECT_EQ(player.scene(), "settings");
    // Without that story the home page shows.
    player.enter("goggle", {{"article", second + 1}, {"from", "settings"}});
    EXPECT_TRUE(player.sees("Trending searches"));
}

TEST_F(Goggle, LooksLikeItsYear) {
    for (auto [year, sites, discover] : {std::tuple(2003, false, false), {2010, true, true}, {2016, true, true}}) {
        db.exec("UPDATE data SET year = ?", year);
        player.enter("goggle");
        EXPECT_EQ(player.sees("Popular sites"), sites) << year;
        EXPECT_EQ(player.sees("©" + std::to_string(year) + " Goggle"), !discover) << year;
    }
}

TEST_F(Goggle, SaysSoWhenNothingMatches) {
    player.enter("goggle", {{"q", "qqqqqq"}});
    EXPECT_TRUE(player.sees("did not match any documents"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM goggle_history"), 0);
    player.tap("back");
    EXPECT_TRUE(player.sees("Trending searches"));
}
