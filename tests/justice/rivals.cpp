// A feud with somebody from the charts.
#include "career.h"
#include "career/week/single_part.h"
#include "justice/rivals/model.h"
#include "justice/rivals/store.h"
#include "justice/rivals/week.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::rivals;

struct Rivals : testing::Test {
    Career career{2024};
    db::Connection& db = career.db;
    const int who = 1;
    WeekState state;
    Rivals() {
        db.exec(
            "INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (1, 'Ivy "
            "Penrose', 13, 12345, 60, 1, 0, 1)");
        career.open();
        db.exec("DELETE FROM hot");
        db.exec("UPDATE data SET cash = 6200, weekpoints = 15");
        state = week::state::load(db, who);
    }
    void beef(double heat) {
        db.exec("DELETE FROM rival");
        db.exec("INSERT INTO rival (who, id, artist, rapper, name, state, heat, startedAbs, endAbs, dissSong, "
                "dissOut, wins, losses, lastBattle, lastMoveAbs) "
                "SELECT 1, NULL, id, rapper, name, 'beef', ?, ?, 0, 0, 0, 0, 0, 0, 0 FROM npc_artist "
                "WHERE rapper > 0 LIMIT 1",
                heat, state.abs());
    }
    void week() {
        for (week::pipeline::Step& step : week::pipeline::new_(db, who, state).steps)
            if (step.name == "end of week") step.run();
    }
    store::Rival now() { return store::current(db, who).value(); }
};

TEST_F(Rivals, ComeWithFameAndNotTooOften) {
    auto starts = [&](int fame) {
        db.exec("DELETE FROM rival WHERE endAbs = 0");
        state.fameTier = fame;
        for (int i = 0; i < 300 && !store::current(db, who); i++) week();
        return bool(store::current(db, who));
    };
    EXPECT_FALSE(starts(13));
    EXPECT_TRUE(starts(5));
    EXPECT_GT(rivals::attention(db, who), 1.08);
    EXPECT_GT(rivals::strengths(db, who).at(now().artist), 1.1);
    store::end(db, now(), state.abs() - 23);
    EXPECT_FALSE(starts(5));
    EXPECT_EQ(rivals::attention(db, who), 1);
}

TEST_F(Rivals, WhoLeavesTheStageLeavesTheFeud) {
    beef(80);
    week();
    EXPECT_TRUE(store::current(db, who));
    db.exec("UPDATE npc_era SET retire = ? WHERE artist = ?", state.year - 1, now().artist);
    week();
    EXPECT_FALSE(store::current(db, who));
}

TEST_F(Rivals, DissTracksCountOnceHoweverTheRivalIsRenamed) {
    beef(10);
    db.exec("INSERT INTO songs (who, title, released) VALUES (1, 'Second (ivy penrose Diss)', 0), (1, 'Other', 1)");
    week();
    EXPECT_EQ(now().dissOut, 0);
    db.exec("UPDATE rappers SET name = 'Ivory'");
    db.exec("INSERT INTO songs (who, title, released) VALUES (1, 'First (Ivory Diss)', 1)");
    week();
    EXPECT_EQ(now().dissOut, 1);
    db.exec("UPDATE rappers SET name = 'Nobody 100%'");
    db.exec("UPDATE songs SET released = 1"); // the older one comes out later
    week();
    week();
    EXPECT_EQ(now().dissOut, 2);
    EXPECT_EQ(db.value<int>("SELECT relationship FROM rappers WHERE id = (SELECT rapper FROM rival)"), 30);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'rival'"), 2);
}

TEST_F(Rivals, TheChartDecidesTheirBattles) {
    beef(50);
    db.exec("INSERT INTO songs (who, id, title, released) VALUES (1, 7, 'Mine', 1)");
    auto theirs = db.value<int64_t>("SELECT id FROM npc_songs WHERE artist = ? LIMIT 1", now().artist);
    if (theirs == 0) {
        db.exec("UPDATE npc_songs SET artist = ? WHERE id = (SELECT MIN(id) FROM npc_songs)", now().artist);
        theirs = db.value<int64_t>("SELECT MIN(id) FROM npc_songs");
    }
    db.exec("INSERT INTO hot (who, id, score) VALUES (1, 7, 900), (1, ?, 800)", 1'000'000 + theirs);
    week();
    week();
    EXPECT_EQ(now().wins, 2);
    EXPECT_NEAR(now().heat, (50 * 0.93 + 1) * 0.93 + 1, 0.001);
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(headline) FROM news WHERE kind = 'rival'"),
              "Test finished ahead of Ivy Penrose on the charts (#1 / #2)");

    db.exec("UPDATE data SET popularity = 40");
    WeekTotals totals{&db, who};
    week::pipeline::run("week.rivals.update", db, who, state, totals);
    EXPECT_NEAR(db.value<double>("SELECT popularity FROM data"), 40.3, 1e-9);
}

TEST_F(Rivals, CanBeIgnoredOrSettled) {
    beef(80);
    EXPECT_EQ(store::settle(db, who).message, "TOO HEATED. WAIT");
    EXPECT_TRUE(store::ignore(db, who));
    EXPECT_EQ(store::ignore(db, who).message, "ONCE A WEEK");
    EXPECT_NEAR(now().heat, 53.6, 1e-9);
    EXPECT_TRUE(store::settle(db, who));
    EXPECT_EQ(db.value<int>("SELECT cash + weekpoints FROM data"), 0);
    EXPECT_EQ(store::settle(db, who).message, "NO RIVAL");
    EXPECT_EQ(model::settleCost(1099), 500);
    EXPECT_EQ(model::settleCost(1100), 600);
    beef(5.3);
    week();
    EXPECT_FALSE(store::current(db, who));
}
