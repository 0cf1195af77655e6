// The story feed and the short booms and slumps it tells of.
#include "career/news.h"
#include "career/week/single_part.h"
#include "market.h"

#include "music/era/store.h"
#include "progress/events/strings.h"
#include "progress/events/week.h"

#include <gtest/gtest.h>

using namespace game;

TEST(News, AHeadlineKeepsItsWordsForAWeek) {
    WeekState state;
    state.year = 2024;
    state.week = 10;
    EXPECT_EQ(career::variant(events::strings::BOOM_V, state, {"Pop", "Pop"}),
              i18n::fill(events::strings::BOOM_V[2], {"Pop", "Pop"}));
    EXPECT_NE(career::variant(events::strings::NEW_SONG_V, state, {"The #%s", "100% \"O'Dell\""}).find("The #%s"),
              std::string::npos);
}

TEST(News, ATrendRunsItsWeeksAndMovesTheStreams) {
    using genres::multiplier;
    const genres::Trend two[] = {{"Pop", 1.3}, {"Pop", 1.4}, {"Jazz", 2}};
    EXPECT_NEAR(multiplier(two, "Pop"), 1.82, 1e-12);
    EXPECT_EQ(multiplier(two, "Rock"), 1);

    Market career(2024);
    career.open();
    career.db.exec("INSERT INTO trend (who, id, genre, mult, weeksLeft, startedYear, startedWeek) "
                   "VALUES (1, NULL, 'Jazz', 1.5, 2, 2024, 1), (1, NULL, 'Pop', 0.8, 9, 2024, 1)");
    auto jazz = [&] { return multiplier(events::trends(career.db, 1), "Jazz"); };
    double plain = multiplier(era::store::trends(career.db, 1), "Jazz");
    EXPECT_NEAR(jazz(), 1.5 * plain, 1e-9);
    career.week();
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM trend"), 2); // no third one while two run
    career.week();
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM trend WHERE genre = 'Jazz' AND mult = 1.5"), 0);
    EXPECT_GE(career.db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'trend' AND headline LIKE '%Jazz%'"), 1);
}

TEST(News, TheSameNumberOneIsNewsOnce) {
    Market career(2024);
    career.open();
    int64_t song = career.release({.title = "Don't"});
    for (int week = 0; week < 14; week++) {
        career.db.exec("DELETE FROM npc_songs"); // nobody else sings
        career.db.exec("DELETE FROM hot");
        career.db.exec("UPDATE data SET popularity = 50");
        career.db.exec("INSERT INTO npc_songs (who, id, artist, title, genre, t0, strength) "
                       "SELECT 1, NULL, MIN(id), 'Rain', 'Pop', 2024 * 48 + ?, 1 FROM npc_artist",
                       week + 1);
        career.db.exec("DELETE FROM npc_artist WHERE id > (SELECT MIN(id) FROM npc_artist)");
        career.db.exec("UPDATE npc_artist SET power = 0, genre = 'Jazz'");
        career.db.exec("UPDATE songs SET luck = 40, promo = 7");
        career.week();
    }
    auto weeks = career.db.rows<int>("SELECT week FROM news WHERE kind = 'chart' AND ref = ?", song);
    ASSERT_FALSE(weeks.empty());
    for (size_t i = 1; i < weeks.size(); i++) EXPECT_GT(weeks[i] - weeks[i - 1], 12);

    // A year's stories are kept however many there are; older ones only among the newest.
    auto old = [&](int year) {
        return career.db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'x' AND year = ?", year);
    };
    career.db.exec("DELETE FROM news");
    for (int year : {2021, 2023})
        for (int i = 0; i < 200; i++)
            career.db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
                           "VALUES (1, NULL, ?, 1, 'x', 'y', 0)",
                           year);
    career.week();
    EXPECT_EQ(old(2021), 0);
    EXPECT_EQ(old(2023), 200);
}

TEST(News, WhoLosesNumberOneIsToldOnce) {
    Market career(2024);
    career.open();
    int64_t song = career.release({.title = "Don't", .luck = 0, .quality = 0});
    career.db.exec("INSERT INTO hot (who, id, score) VALUES (1, ?, 1000000000000)", song);
    auto told = [&] {
        career.week();
        return career.db.value<int>(
            "SELECT COUNT(*) FROM noti WHERE scene = 'billboard' AND weight = 1 AND message "
            "LIKE '%number one on the Hot 100 with%'");
    };
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(told(), 0);
}

TEST(News, AnOwnAlbumAtTheTopIsToldOnce) {
    Market career(2024);
    career.open();
    career.db.exec("INSERT INTO albums (who, id, name, released, year, month) VALUES (1, 9, 'Soup', 1, 2020, 1)");
    auto told = [&] {
        career.db.exec("UPDATE albums SET newSales = 1000000000 WHERE id = 9");
        WeekState now = career.state();
        WeekTotals totals{&career.db, 1};
        week::pipeline::run("week.ranking.albums", career.db, 1, now, totals);
        week::pipeline::run("week.events.update", career.db, 1, now, totals);
        return career.db.value<int>(
            "SELECT COUNT(*) FROM noti WHERE message = 'You are number one on the Hot 200 with Soup'");
    };
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(told(), 1);
}
