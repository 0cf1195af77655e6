// HOME and what belongs to a week as its player sees it.
#include "career.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career_player.h"
#include "engine/base/files.h"
#include "ui/home_prefs.h"
#include "week/home/model.h"
#include "week/home/overview.h"

using namespace game;
namespace home_prefs = ui::home_prefs;

namespace {

// Three quick taps on the same place, as an impatient finger does.
void hammer(const std::string& text) {
    auto seen = engine::script::find(text);
    ASSERT_TRUE(seen) << text;
    double x = seen->x + seen->width / 2, y = seen->y + seen->height / 2;
    for (int i = 0; i < 3; i++) {
        engine::script::down(x, y);
        engine::script::up(x, y);
    }
}

constexpr const char* WEEKS = "SELECT COUNT(*) FROM stats";

} // namespace

TEST(HomeLayout, KeepsRoomForTheCharacterOnEveryScreen) {
    home_prefs::HomePrefs prefs;
    for (const char* layout : home_prefs::LAYOUTS) {
        prefs.layout = layout;
        for (bool small : {true, false}) {
            double bottom = small ? 422 : 629;
            home::model::Layout stack = home::model::layout(prefs, 50, bottom, small);
            EXPECT_GE(stack.stage.height, 96) << layout;
            EXPECT_EQ(stack.advance.bottom(), bottom - 8);
            EXPECT_EQ(stack.tiles.bottom() + 8, stack.feed.top);
            EXPECT_EQ(stack.stage.bottom() + 8, stack.tiles.top);
        }
    }
    prefs.layout = "roomy";
    EXPECT_EQ(home::model::layout(prefs, 50, 629, false).feedLines, 3);
    prefs.tiles = prefs.feed = prefs.careers = prefs.quick = false;
    EXPECT_EQ(home::model::layout(prefs, 50, 629, false).stage.bottom(), 629 - 8 - 46 - 8);
}

// The player can make the play area smaller than the screen.
TEST(Home, KeepsItsWordsInTheirCardsInASmallPlayArea) {
    CareerPlayer player(2010);
    for (double part : {0.6, 0.75}) {
        player.save().exec("UPDATE game SET x = ?1, y = ?1", part);
        shell::measure();
        player.enter("home");
        double middle = globals.oX + globals.w / 2, right = globals.oX + globals.w;
        for (const engine::script::Seen& seen : engine::script::texts()) {
            bool leftTile = seen.text == "NET WORTH" || seen.text == "PRODUCER";
            EXPECT_LE(seen.x + seen.width, leftTile ? middle : right - 14) << seen.text;
        }
        EXPECT_TRUE(player.sees("DAY +1"));
    }
}

TEST(Home, ADayIsOnlyADayHoweverOftenItIsTapped) {
    CareerPlayer player(2015);
    EXPECT_TRUE(player.sees("1.1.2015"));
    hammer("DAY +1");
    player.wait();
    EXPECT_TRUE(player.sees("2.1.2015"));
    EXPECT_EQ(player.number(WEEKS), 0);
    for (int day = 2; day < 7; day++) player.tap("DAY +1");
    EXPECT_EQ(player.number(WEEKS), 0);
    player.tap("DAY +1").wait();
    EXPECT_EQ(player.scene(), "info");
    EXPECT_EQ(player.number(WEEKS), 1);
}

TEST(Home, PlaysAWeekUnderItsCoverAndAppliesTheJobOnce) {
    CareerPlayer player;
    player.save().exec("UPDATE data SET jobID = 3, jobCash = 450, jobWP = 20, jobWeeks = 5");
    player.enter("home");
    int64_t cash = player.number("SELECT cash FROM data");
    hammer("WEEK +1");
    EXPECT_TRUE(player.sees("LOADING..."));
    player.wait();
    EXPECT_EQ(player.scene(), "info");
    EXPECT_TRUE(player.sees("+$450"));
    hammer("OK");
    player.wait();
    EXPECT_EQ(player.number(WEEKS), 1);
    EXPECT_EQ(player.number("SELECT jobWeeks FROM data"), 4);
    EXPECT_EQ(player.number("SELECT cash FROM data"), cash + 450);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 80);
}

TEST(Home, SaysThatAWeekHasStoppedAndGoesOn) {
    CareerPlayer player;
    player.save().exec("CREATE TRIGGER rain BEFORE UPDATE OF week ON data BEGIN SELECT RAISE(ABORT, 'rain'); END");
    player.expectErrors().tap("MONTH +1").wait(500);
    EXPECT_EQ(player.scene(), "home");
    EXPECT_TRUE(player.sees("THE WEEK FAILED AND IS UNDONE"));
    EXPECT_FALSE(player.sees("LOADING..."));
    player.save().exec("DROP TRIGGER rain");
    player.tap("MONTH +1").wait();
    EXPECT_EQ(player.scene(), "info");
    EXPECT_EQ(player.number("SELECT week FROM data"), 5);
}

// A database viewer that only reads is enough: then neither the week nor a new HOME can be written.
TEST(Home, IsFreeAgainAfterAWeekThatNothingCouldWrite) {
    CareerPlayer player(2010);
    player.expectErrors();
    player.save().exec("DELETE FROM daily_challenge"); // HOME begins one
    const std::string path = engine::files::path("data.db");
    for (const char* button : {"WEEK +1", "MONTH +1"}) {
        auto viewer = std::make_unique<db::Connection>(path);
        viewer->exec("BEGIN");
        viewer->value<int>("SELECT COUNT(*) FROM data");
        player.tap(button).wait(1000);
        EXPECT_EQ(player.scene(), "home");
        EXPECT_FALSE(player.sees("LOADING..."));
        EXPECT_TRUE(player.sees("THE WEEK FAILED AND IS UNDONE: THE SAVE IS IN USE BY ANOTHER PROGRAM"));
        EXPECT_EQ(player.number(WEEKS), 0);
    }
    player.tap("WEEK +1").wait();
    EXPECT_EQ(player.scene(), "info");
    EXPECT_EQ(player.number(WEEKS), 1);
}

TEST(Home, SumsUpTheLastWeekBeforeTheInternetInItsOwnWords) {
    CareerPlayer player(2000);
    week::ledger::earn(player.save(), 1, "VIDEOS (MUZIKTV)", 50);
    player.save().exec("UPDATE data SET year = 2001, week = 1");
    player.enter("info").tap("Continue").wait(); // the year in review lies over it
    EXPECT_TRUE(player.sees("VIDEOS (MUZIKTV)"));
}

TEST(Home, FindsADeathThatAMonthHasPassed) {
    CareerPlayer player(2010);
    player.save().exec("UPDATE data SET deathyear = 2010, deathWeek = 3");
    player.tap("MONTH +1").wait();
    player.tap("OK").wait().tap("OK").wait(); // the halftime show was in the fourth week
    EXPECT_EQ(player.scene(), "death");
    EXPECT_EQ(player.tap("OK").wait().scene(), "home");
}

TEST(Home, ShowsTheNewestNoticesAndHowManyMore) {
    CareerPlayer player;
    for (const char* text : {"first", "second", "third", "#1 IN JAPAN"})
        player.save().exec("INSERT INTO noti (who, message) VALUES (?, ?)", globals.Who, text);
    struct {
        const char* layout;
        const char *shown, *hidden, *more;
    } cases[] = {{"compact", "#1 IN JAPAN", "third", "+3"},
                 {"standard", "third", "second", "+2"},
                 {"roomy", "second", "first", "+1"}};
    for (auto& each : cases) {
        home_prefs::save({.layout = each.layout});
        player.enter("home");
        EXPECT_TRUE(player.sees(each.shown) && player.sees(each.more)) << each.layout;
        EXPECT_FALSE(player.sees(each.hidden)) << each.layout;
    }
    player.tap("#1 IN JAPAN").wait();
    EXPECT_EQ(player.scene(), "noti");
    EXPECT_TRUE(player.sees("4 this week") && player.sees("first"));
    EXPECT_TRUE(home::model::isFromAbroad("#1 IN JAPAN") && !home::model::isFromAbroad("first"));
}

TEST(Home, WhatIsUrgentTakesThePlaceOfTheNotices) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    auto feed = [&](size_t room = 2) {
        auto [lines, more, urgent, scene] = home::overview::feed(db, career.who, room);
        std::string all = urgent ? "*" : "";
        for (const std::string& line : lines) all += line + " | ";
        return all + std::to_string(more) + " " + scene;
    };
    EXPECT_EQ(feed(), "It all starts with a song - write your first one | 0 briefing") << "a beginner's next step";
    week::notify(db, career.who, "NUMBER ONE", week::Weight::TRIUMPH);
    week::notify(db, career.who, "routine");
    week::notify(db, career.who, "news");
    EXPECT_EQ(feed(), "NUMBER ONE | news | 1 noti");
    db.exec("UPDATE wellbeing SET stress = 80");
    EXPECT_EQ(feed(), "*Stress is 80 - burnout is near | NUMBER ONE | 0 briefing");
    EXPECT_EQ(feed(1), "*Stress is 80 - burnout is near | 0 briefing");
    db.exec("INSERT INTO scandal (who, id, kind, severity, year, week, open) "
            "VALUES (?, NULL, 'A LATE SHOW', 2, 2014, 48, 1)",
            career.who);
    db.exec("UPDATE data SET week = 44");
    EXPECT_EQ(feed(), "*A scandal is waiting for your answer | Stress is 80 - burnout is near | 1 briefing");
    db.exec("UPDATE data SET jail = 2");
    week::notify(db, career.who, "Your legacy belongs in the Hall of Fame", week::Weight::DANGER);
    EXPECT_EQ(feed(), "*Your legacy belongs in the Hall of Fame | NUMBER ONE | 0 briefing") << "and not twice";
}

TEST(Home, EveryLineStandsInFullOnThePageThatItOpens) {
    CareerPlayer player(2015); // which the next step fits, too
    const std::vector<std::string> week{"An offer of $58,625 a week, with one week left to answer", "second",
                                        "third"};
    for (size_t notices : {1, 3}) {
        while (player.number("SELECT COUNT(*) FROM noti") < int64_t(notices))
            week::notify(player.save(), globals.Who, week[size_t(player.number("SELECT COUNT(*) FROM noti"))]);
        for (double stress : {0, 85})
            for (const char* layout : home_prefs::LAYOUTS) {
                player.save().exec("UPDATE wellbeing SET stress = ?", stress);
                home_prefs::save({.layout = layout});
                size_t room = home::model::layout(home_prefs::load(), 50, 629, false).feedLines;
                for (const std::string& line : home::overview::feed(player.save(), globals.Who, room).lines) {
                    player.enter("home").tap(line.substr(0, 8)).wait();
                    EXPECT_TRUE(player.sees(line)) << layout << ", stress " << stress;
                }
            }
    }
    home_prefs::reset();
}

TEST(Home, ANoticeLeadsToWhereItIsDealtWith) {
    CareerPlayer player(2015);
    home_prefs::reset();
    week::notify(player.save(), globals.Who, "The bank has written", week::Weight::DANGER, "bank");
    week::notify(player.save(), globals.Who, "news");
    player.enter("home").tap("The bank has written").wait();
    EXPECT_EQ(player.scene(), "noti");
    player.tap("The bank has written").wait();
    EXPECT_EQ(player.scene(), "bank");
}

TEST(HomeCustomize, ChangesWhatHomeShows) {
    CareerPlayer player;
    home_prefs::reset();
    player.enter("home").tap("edit.png").wait();
    EXPECT_EQ(player.scene(), "home_customize");
    player.scrollTo("Careers").tap("Careers");
    EXPECT_FALSE(engine::script::find("+ PHONE")); // four are enough
    player.scrollTo("×").tap("×").scrollTo("+ PHONE").tap("+ PHONE").scrollTo("DONE").tap("DONE").wait();
    EXPECT_EQ(home_prefs::load().actions, (std::vector<std::string>{"artists", "stats", "crime", "phone"}));
    EXPECT_TRUE(player.sees("PHONE"));
    EXPECT_FALSE(player.sees("PRODUCER") || player.sees("ACTIONS"));

    player.enter("home_customize").scrollTo("Reset to default").tap("Reset to default");
    EXPECT_FALSE(engine::files::exists("home_prefs.txt"));
    EXPECT_EQ(home_prefs::load(), home_prefs::HomePrefs());
}
