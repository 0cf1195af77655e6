// Stress, scandals and death.
#include "career.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "character/life/schema.h"
#include "character/life/store.h"
#include "core/difficulty/effects.h"

using namespace game;
using namespace life;

namespace {

struct Life : testing::Test {
    Career career;
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET cash = 100000, popularity = 50 WHERE who = ?", who);
    }
    void TearDown() override { difficulty::effects::stressPay = 1; }
    double number(const std::string& select) { return db.value<double>(select); }
    void stress(double value) { db.exec("UPDATE wellbeing SET stress = ?", value); }
    int64_t scandal(const char* kind, int severity, int weeksAgo) {
        db.exec("INSERT INTO scandal (who, id, kind, severity, year, week, open) "
                "SELECT who, NULL, ?, ?, year, week - ?, 1 FROM data",
                kind, severity, weeksAgo);
        return db.lastId();
    }
    // One that brings no scandal by chance.
    void week(int energyLeft = 100) {
        db.exec("UPDATE data SET weekpoints = ?", energyLeft);
        week::weeks(db, who, 1);
    }
};

} // namespace

TEST(Stress, MovesWithTheWeekAndFollowsTheDifficulty) {
    EXPECT_DOUBLE_EQ(model::stressChange({}, 2), -4);
    for (auto [risk, change] : {std::pair{0.7, 0.2}, {1.0, 2.0}, {1.5, 5.0}, {2.0, 8.0}})
        EXPECT_NEAR(model::stressChange({.energyUsed = 100}, risk), change, 1e-9);
    EXPECT_DOUBLE_EQ(model::stressChange({.jobEnergy = 100, .inPrison = true, .partnerUpset = true}, 1), 4);
    for (auto [stress, pay] : {std::pair{60.0, 1.0}, {61.0, 0.9925}, {80.0, 0.85}, {100.0, 0.7}})
        EXPECT_NEAR(model::payFactor(stress), pay, 1e-9);
}

TEST(Scandals, ComeToTheFamousAndNotTwiceAtOnce) {
    EXPECT_EQ(model::scandalChance(0, 40, 100, 2, {}), 0);
    EXPECT_NEAR(model::scandalChance(1, 0, 10, 1, {}), 0.0175, 1e-9);
    EXPECT_NEAR(model::scandalChance(12, 0, 10, 1, 8), 0.045, 1e-9);
    EXPECT_EQ(model::scandalChance(12, 0, 10, 1, 7), 0);
    EXPECT_EQ(model::scandalChance(12, 90, 10, 1, {}), model::MAX_CHANCE);
}

TEST(Scandals, ALawyerSoftensOnlyWhatGoesWrong) {
    scriptChance({0.9, 0.1, 0.1});
    model::ScandalEffect failed = model::respond("deny", 3, chance(), 0.55);
    EXPECT_NEAR(failed.popularity, -2.475, 1e-9);
    EXPECT_NEAR(failed.loyalty, -0.0495, 1e-9);
    EXPECT_EQ(model::respond("deny", 3, chance(), 0.55).popularity, 0);
    EXPECT_NEAR(model::respond("interview", 3, chance(), 0.55).casual, 0.045, 1e-9);
    EXPECT_NEAR(model::respond("silent", 2, chance(), 1, true).popularity, -3, 1e-9);
}

// Whatever names and kinds hold is text, never a pattern.
TEST(Scandals, HeadlinesTakeNamesAsTheyAre) {
    EXPECT_EQ(model::headline("A LATE SHOW", "%s #", 3),
              "MAJOR SCANDAL: %s # came on stage two hours late and the crowd booed");
    EXPECT_EQ(model::headline("100%n", "Ann", 9), " SCANDAL: 100%n");
    EXPECT_EQ(model::followUp("insider", "YOU APOLOGISED", "Ann"), "Ann apologised publicly (insider)");
}

TEST_F(Life, StressLowersThePayOfTheOpenCareer) {
    EXPECT_EQ(schema::stress(db, who), 10);
    store::strain(db, who, 70);
    EXPECT_NEAR(difficulty::effects::stressPay, 0.85, 1e-9);
    store::strain(db, who, -300);
    EXPECT_EQ(schema::stress(db, who), 0);
    EXPECT_EQ(difficulty::effects::stressPay, 1);
}

TEST_F(Life, ABurnoutTakesHalfTheNextWeekBeforeIgnoredScandalsAdd) {
    stress(89);
    scandal("A LATE SHOW", 1, 1);
    int64_t old = scandal("A LEAKED VIDEO", 1, 2);
    week(0);
    EXPECT_EQ(number("SELECT stress FROM wellbeing"), 67);
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 50);
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE 'BURNOUT:%'"), 1);
    EXPECT_EQ(db.rows<int64_t>("SELECT id FROM scandal WHERE open = 0"), std::vector<int64_t>{old});
    EXPECT_EQ(number("SELECT COUNT(*) FROM news WHERE headline LIKE '%never answered%'"), 1);
    for (week::Advance month(db, who, time::advance::MONTH); !month.done();) month.step();
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE '%never answered%(a late show)'"), 1)
        << "the month's end tells of it";
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 100);
}

TEST_F(Life, CareIsPaidOnceAndThenRests) {
    stress(20);
    EXPECT_TRUE(store::rehab(db, who));
    EXPECT_EQ(schema::stress(db, who), 0);
    EXPECT_EQ(store::rehab(db, who).message, "WAIT 24 WEEKS");
    EXPECT_EQ(store::therapy(db, who).message, "NO STRESS TO TAKE OFF");
    EXPECT_EQ(number("SELECT cash + weekpoints FROM data"), 95'000 + 60);
    stress(20);
    db.exec("UPDATE data SET cash = 500, weekpoints = 5");
    EXPECT_EQ(store::therapy(db, who).message, "NOT ENOUGH CASH");
    EXPECT_EQ(store::interview(db, who).message, "NOT ENOUGH ENERGY");
    EXPECT_TRUE(store::switchOff(db, who));
    EXPECT_EQ(number("SELECT cash + weekpoints FROM data"), 505);
}

TEST_F(Life, AnAnswerSettlesAScandal) {
    int64_t id = scandal("A BAD INTERVIEW", 3, 1);
    db.exec("UPDATE data SET cash = 5999");
    EXPECT_EQ(store::respond(db, who, id, "interview").message, "NOT ENOUGH CASH");
    db.exec("UPDATE data SET cash = 6000");
    scriptChance({0.1});
    EXPECT_EQ(store::respond(db, who, id, "interview").message, "YOU TOLD YOUR SIDE - PEOPLE LISTENED");
    EXPECT_EQ(number("SELECT cash FROM data"), 0);
    EXPECT_EQ(number("SELECT popularity FROM data"), 50.3);
    EXPECT_EQ(store::respond(db, who, id, "silent").message, "ALREADY SETTLED");
}

TEST(Scandals, AreAnsweredFromTheNewsAsLongAsTheyAreOpen) {
    CareerPlayer player;
    player.save().exec("INSERT INTO scandal (who, id, kind, severity, year, week, open) "
                       "VALUES (1, 5, 'A LATE SHOW', 1, 2009, 48, 1), (1, 6, 'insider', 2, 2009, 1, 0)");
    player.save().exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
                       "VALUES (1, NULL, 2009, 1, 'scandal', 'Old story', 6), "
                       "(1, NULL, 2009, 48, 'scandal', 'New story', 5)");
    player.enter("news");
    EXPECT_FALSE(engine::script::tap("Old story"));
    EXPECT_EQ(player.tap("New story").wait().scene(), "wellbeing");
}

TEST(Death, ComesOnceAndMakesALegend) {
    CareerPlayer player;
    db::Connection& save = player.save();
    save.exec("UPDATE data SET deathyear = year, deathWeek = week, popularity = 55.9, jobID = 3, jobWP = 20");
    save.exec("INSERT INTO songs (who, title, luck, released) VALUES (1, 'Night Bus', 10, 0)");
    ASSERT_EQ(player.enter("home").scene(), "death");
    EXPECT_TRUE(player.sees("Young Glowmont is dead"));
    EXPECT_EQ(player.number("SELECT jail * 1000 + jobID + jobWP FROM data"), 2000);
    EXPECT_EQ(player.number("SELECT popularity FROM data"), 100);
    EXPECT_EQ(player.number("SELECT luck FROM songs"), 18);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM ava_actions WHERE type > 1"), 0);
    EXPECT_EQ(player.tap("OK").wait().scene(), "home");
    player.enter("death");
    EXPECT_EQ(player.number("SELECT luck FROM songs"), 18);
}
