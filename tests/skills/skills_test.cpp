// Skills grow by practice, and stay in step with the rest of the game.
#include "career/week/advance.h"
#include "career_player.h"
#include "character/skills/schema.h"
#include "character/skills/store.h"
#include "releases/studio.h"

using namespace game;
using namespace skills;

// A total is cut to whole points and dealt out evenly, with the remainder going to the earlier
// moves: 50 gives 17, 17 and 16, and 2.5 counts as 2. A total stops at 100 in both directions, so
// 130 is dealt as 34, 33, 33, and three full moves of 34 add up to 100 instead of 102.
TEST(Skills, AreSpreadOverTheirMoves) {
    EXPECT_EQ(model::levelsFor(0), (model::Levels{0, 0, 0}));
    EXPECT_EQ(model::levelsFor(7), (model::Levels{3, 2, 2}));
    EXPECT_EQ(model::levelsFor(50), (model::Levels{17, 17, 16}));
    EXPECT_EQ(model::levelsFor(130), (model::Levels{34, 33, 33}));
    EXPECT_EQ(model::levelsFor(2.5), (model::Levels{1, 1, 0}));
    EXPECT_EQ(model::total({34, 34, 34}), 100);
}

TEST(Skills, GrowByPracticeWithFocusStreakAndCoach) {
    CareerPlayer player;
    db::Connection& db = player.save();
    int who = globals.Who, abs = time::calendar::absWeek(2010, 1);
    // The level is written past the store, so applyTotals has to bring the totals in data into
    // line before anything is compared with them.
    db.exec("UPDATE skill_move SET level = 10 WHERE move = 'HOOKS'");
    store::applyTotals(db, who);
    // HOOKS is put down as last week's practice, which is what lets this week's practice count as
    // a streak.
    store::setWeek(db, who, abs - 1, {"", 1, "HOOKS"});
    // One dollar less than the coach's price of 6000.
    db.exec("UPDATE data SET cash = 5999");
    player.enter("third").scrollTo("LYRICS").tap("LYRICS").wait();
    EXPECT_EQ(player.scene(), "skills2");
    player.tap("LYRICS").wait().scrollTo("LYRICS COACH").tap("LYRICS COACH").wait(200);
    EXPECT_TRUE(player.sees("NOT ENOUGH CASH"));
    db.exec("UPDATE data SET cash = 6000");
    player.tap("LYRICS COACH").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);

    player.enter("skills_practice", {{"skill", "lyrics"}});
    EXPECT_TRUE(player.sees("+4 LEVELS"));
    EXPECT_TRUE(player.sees("SKILL OF THE WEEK · STREAK · LYRICS COACH"));
    int before = int(player.number("SELECT lyrics FROM data"));
    player.tap("practice HOOKS").wait();
    EXPECT_EQ(player.number("SELECT level FROM skill_move WHERE move = 'HOOKS'"), 14);
    EXPECT_EQ(player.number("SELECT lyrics FROM data"), before + 4);
    // Practice at level 10 took 25 of 100 energy. At level 14 it takes 29, so 28 is one too few
    // and the direct call is refused.
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 75);
    db.exec("UPDATE data SET weekpoints = 28"); // it costs 29 now
    EXPECT_FALSE(store::practice(db, who, "lyrics", "HOOKS", abs));

    // The coach stays eight weeks: after seven one is left, after the eighth none.
    week::weeks(db, who, 7);
    EXPECT_EQ(store::coach(db, who).weeks, 1);
    week::weeks(db, who, 1);
    EXPECT_EQ(store::coach(db, who).weeks, 0);
    EXPECT_EQ(player.number("SELECT cash FROM data"), -12'000);
}

TEST(Skills, ImproveASongOnceForEachSession) {
    CareerPlayer player;
    int64_t song = write(player.save(), globals.Who, {.title = "Rough Mix"});
    player.enter("skills2").scrollTo("RECORD").tap("RECORD").wait();
    EXPECT_EQ(player.number("SELECT ROUND(quality * 100) FROM songs"), 635);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 85);
    // The same session on the same song is refused the second time, even when the store is asked
    // directly and not through the page.
    EXPECT_FALSE(store::songSession(player.save(), globals.Who, song, "RECORD", 1));
}

TEST(Skills, TakeInRaisesFromElsewhere) {
    CareerPlayer player;
    db::Connection& db = player.save();
    auto raised = [&](model::Levels flow) {
        for (size_t i = 0; i < 3; i++)
            db.exec("UPDATE skill_move SET level = ? WHERE move = ?", flow[i], model::ALL[1].moves[i]);
        // The moves add up to 40 in both cases, so 41 stands for a point that other code wrote
        // straight into data. applyTotals gives it to the first move if that is below 34, as with
        // 13, 14, 13. Otherwise the point is dropped and data goes back to 40.
        db.exec("UPDATE data SET flow = 41");
        store::applyTotals(db, globals.Who);
        return player.number("SELECT flow FROM data");
    };
    EXPECT_EQ(raised({13, 14, 13}), 41);
    EXPECT_EQ(store::levels(db, globals.Who, "flow"), (model::Levels{14, 14, 13}));
    EXPECT_EQ(raised({34, 3, 3}), 40); // no room in the first move
}
