// The career in figures, and the goals that ask for them.
#include "career.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "progress/goals/catalog.h"
#include "week_rules.h"
#include "world/tours/catalog.h"
#include "world/tours/store.h"
#include "world/world/store.h"

#include <algorithm>

using namespace game;
using goals::metrics::CareerFigures;

TEST(Goals, AskForWhatTheySay) {
    int amounts = 0;
    for (const goals::catalog::Goal& goal : goals::catalog::GOALS) {
        std::string text = goal.text, digits;
        bool million = text.find(" million") != std::string::npos;
        std::ranges::copy_if(text, std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
        if ((!million && digits.size() < 4) || text.find("Hot ") != std::string::npos) continue; // places, words
        EXPECT_EQ(goal.threshold, std::stod(digits) * (million ? 1e6 : 1)) << text;
        amounts++;
    }
    EXPECT_GT(amounts, 15);
}

TEST(Goals, ReadTheCareerAndNotWhatIsOver) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    auto read = [&] { return goals::metrics::read(db, career.who); };
    EXPECT_EQ(read().hot100, 0);
    EXPECT_EQ(read().tierScore, 0);

    db.exec("INSERT INTO songs (who, title, feat1, released, views2, cert, promo) VALUES "
            "(1, 'A', '-', 1, 700, 11, 6), (1, 'B', 'Somebody', 2, 300, 0, 0), (1, 'C', 'Somebody', 0, 50, 0, 0), "
            "(2, 'D', '-', 1, 9999, 12, 7)");
    db.exec("INSERT INTO chartsHistory (who, id, best, last) VALUES (1, 1, 41, 41), (1, 2, 40, 60), (2, 3, 1, 1)");
    db.exec("INSERT INTO item_genre (who, kind, id, genre) "
            "VALUES (1, 'song', 1, 'Pop'), (1, 'song', 2, 'Rock'), (1, 'song', 3, 'Jazz')");
    CareerFigures figures = read();
    EXPECT_EQ(figures.genres, 2) << "of the released ones";
    EXPECT_EQ(figures.streams, 1000);
    EXPECT_EQ(figures.songs, 2);
    EXPECT_EQ(figures.features, 1);
    EXPECT_EQ(figures.diamonds, 1);
    EXPECT_EQ(figures.promoTop, 6);
    EXPECT_EQ(figures.hot100, 61);
    EXPECT_EQ(figures.hot100n1, 0);

    db.exec("INSERT INTO partners (who, id, affinity, ended) VALUES (1, 1, 70, 0), (1, 2, 90, 1)");
    db.exec("INSERT INTO partner_meta (who, partnerId, stage, childCount, celebrity) VALUES "
            "(1, 1, 'family', 2, 0), (1, 2, 'married', 1, 1)");
    figures = read();
    EXPECT_EQ(figures.partner, 70);
    EXPECT_EQ(figures.married, 1);
    EXPECT_EQ(figures.children, 2);
    EXPECT_EQ(figures.celebrityRomance, 0);

    db.exec("UPDATE data SET cash = 1200");
    db.exec("UPDATE loan SET balance = 1000 WHERE who = 1");
    EXPECT_EQ(read().cash, 200) << "nobody owns what the bank has lent";
}

TEST(Goals, AreReachedAtTheirThresholdAndStay) {
    CareerPlayer player(2015);
    player.enter("goals");
    EXPECT_TRUE(player.sees("0 / 59"));
    player.save().exec("UPDATE data SET cash = 1100000");
    week::weeks(player.save(), 1, 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message LIKE 'Goal reached: Own $%'"), 2);
    player.save().exec("UPDATE data SET cash = 0");
    week::weeks(player.save(), 1, 1);
    player.enter("goals");
    EXPECT_TRUE(player.sees("2 / 59"));
    player.save().exec("UPDATE data SET cash = 99999999");
    player.enter("goals").scrollTo("99,999,999 / 100M");
}

TEST(WeekRules, Goals) {
    const char popularity[] = "SELECT popularity FROM data";
    const std::string others = "INSERT INTO goal (who, key) VALUES (1, 'cash_10k'); ",
                      both = others + "INSERT INTO goal (who, key) VALUES (1, 'cash_1m'); ";
    check("week.events.update", {{"none", "", popularity, 0},
                                 {"bronze", "UPDATE data SET cash = 10000", popularity, 1},
                                 {"silver", others + "UPDATE data SET cash = 1000000", popularity, 2},
                                 {"gold", both + "UPDATE data SET cash = 100000000", popularity, 3}});
}

TEST(Goals, AndToursCountTheChartAtHome) {
    CareerPlayer player(2024);
    world::store::setHome(player.save(), 1, "de");
    player.save().exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) VALUES (1, 'de', "
                       "'songs', 1, 1, 1, 1)");
    week::weeks(player.save(), 1, 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message = 'Goal reached: A number one on the charts'"),
              1);
    auto asked = tours::store::check(player.save(), 1, tours::catalog::WORLD).items;
    auto rank = std::ranges::find(asked, "rank", &tours::access::AccessItem::key);
    ASSERT_NE(rank, asked.end());
    EXPECT_EQ(rank->have, 1);
}

TEST(Goals, SpeakOfTheirTime) {
    CareerPlayer player(1985);
    player.enter("goals");
    player.scrollTo("5 million fan club members").scrollTo("100 million plays in total");
    EXPECT_TRUE(player.sees("0 / 59"));
}

TEST(Goals, StandInTheirOrderWithTheOpenOnesFirst) {
    CareerPlayer player(2015);
    player.save().exec("INSERT INTO goal (who, key, progress, done, year, week) "
                       "VALUES (1, 'streams_100m', 1, 1, 2015, 1)");
    player.enter("goals");
    EXPECT_TRUE(player.sees("1 / 59"));
    auto above = [&](const char* one, const char* other) {
        player.scrollTo(one);
        auto upper = engine::script::find(one, 1, false), lower = engine::script::find(other, 1, false);
        return upper && lower && upper->y < lower->y;
    };
    EXPECT_TRUE(above("2 million streams in a week", "A number one on the Hot 100"));
    EXPECT_TRUE(above("Buy a MEGA PROMO", "100 million streams in total")) << "what is reached";
    player.scrollTo("Release a music video").tap("Release a music video").wait();
    EXPECT_EQ(player.scene(), "unr_vid");
    EXPECT_EQ(player.tap("back").wait().scene(), "goals");
}
