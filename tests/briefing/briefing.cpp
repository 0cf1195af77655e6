// What the briefing tells, in which order, and where it leads.
#include "career.h"
#include "career_player.h"
#include "core/game.h"
#include "progress/briefing/store.h"
#include "world/world/store.h"

using namespace game;
using namespace briefing;

namespace {
std::string told(const rules::BriefingFacts& facts, size_t most = 30) {
    std::string all;
    for (const rules::BriefingItem& item : rules::items(facts, most))
        all += std::to_string(item.priority) + " " + item.line + "\n";
    return all;
}
} // namespace

TEST(Briefing, TellsTheMostUrgentFirst) {
    const rules::BriefingFacts busy{
        .week = 44,
        .red = "The bank sells your things",
        .waiting = {{"Your video shoot needs a decision", "video_diary"},
                    {"You are in prison", "", week::Decision::DANGER},
                    {"You owe your label a record", "labelcontract", week::Decision::OWED}},
        .scandals = 1,
        .bandEvent = true,
        .stress = 80.6,
        .loanBalance = 151,
        .loanLimit = 100,
        .syncCount = 2,
        .syncWeeksLeft = 2,
        .tourOffer = 3,
        .beefHeat = 50.9,
        .challenge = rules::Challenge{"Release an album", 0.5, 3},
        .daily = rules::Challenge{"Record 3 songs", 0.34, 2},
        .storyOpen = true,
        .world = "#1 in Japan",
        .staleDemos = 1,
        .labelWeeks = 4,
        .goalRatio = 0.9,
        .goalTitle = "Own $1 million"};
    EXPECT_EQ(told(busy), "110 The bank sells your things\n"
                          "100 A scandal is waiting for your answer\n"
                          "95 You are in prison\n"
                          "90 Stress is 80 - burnout is near\n"
                          "88 Your band needs a decision\n"
                          "85 Your debt is too high - repay some of it\n"
                          "78 A decision is waiting in your story\n"
                          "77 Your video shoot needs a decision\n"
                          "70 Your beef is at 50 heat\n"
                          "66 You owe your label a record\n"
                          "65 Your label contract ends in 4 weeks\n"
                          "60 Tax is due at the end of the year (4 weeks)\n"
                          "55 A promoter offered you a tour - 3 weeks left\n"
                          "50 2 licensing offers waiting\n"
                          "45 Daily challenge: Record 3 songs (34%, 2 day streak)\n"
                          "45 Around the world: #1 in Japan\n"
                          "40 Almost there: Own $1 million (90%)\n"
                          "35 1 unreleased song is going stale in the vault\n"
                          "30 Challenge: Release an album (50%, 3 weeks left)\n");
    EXPECT_EQ(told(busy, 1), "110 The bank sells your things\n");
    EXPECT_EQ(told({.week = 47}), "60 Tax is due at the end of the year (1 week)\n");
    EXPECT_EQ(told({.week = 48}), "60 Tax is due at the end of this week\n");
    EXPECT_EQ(told({.syncCount = 1, .syncWeeksLeft = 1, .tourOffer = 2}),
              "80 A promoter offered you a tour - 2 weeks left\n75 1 licensing offer waiting\n");
}

TEST(Briefing, IsSilentBelowItsThresholds) {
    EXPECT_EQ(told({.week = 43,
                    .stress = 79.9,
                    .loanBalance = 150,
                    .loanLimit = 100,
                    .beefHeat = 49.9,
                    .challenge = rules::Challenge{"Release an album", 1, 3},
                    .labelWeeks = 5,
                    .goalRatio = 1,
                    .goalTitle = "Own $1 million"}),
              "");
    EXPECT_EQ(told({.loanBalance = 9}), "") << "who may not borrow";
}

TEST(Briefing, CountsTheWeeksUntilTheBankSells) {
    CareerPlayer player(2015);
    player.save().exec("UPDATE data SET cash = -5000");
    player.save().exec("UPDATE solvency SET weeksRed = 1");
    player.save().exec(
        "INSERT INTO vehicles (who, id, price, bought, flex) SELECT who, 901, 100000, 1, 1 FROM data");
    const char* warning = "In debt: your things are sold in 3 weeks";
    player.enter("home").tap(warning).wait();
    EXPECT_EQ(player.scene(), "briefing");
    player.tap(warning).wait();
    EXPECT_EQ(player.scene(), "bank");
    EXPECT_TRUE(player.sees(warning));
}

TEST(Briefing, ReadsTheCareer) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    db.exec("INSERT INTO tour_offer (who, area, shows, bonus, weeksLeft) VALUES (?, 1, 10, 0, 2)", career.who);
    for (int age : {8, 9})
        db.exec(
            "INSERT INTO songs (who, title, released, album, year, month) SELECT who, 'Bus', 0, 1, year, week - ? "
            "FROM data WHERE who = ?",
            age, career.who);
    db.exec("UPDATE data SET cash = 9500");
    rules::BriefingFacts now = briefing::store::facts(db, career.who);
    EXPECT_EQ(now.tourOffer, 2);
    EXPECT_EQ(now.staleDemos, 1);
    EXPECT_EQ(now.goalTitle, "Own $10,000");
    EXPECT_DOUBLE_EQ(now.goalRatio, 0.95);
    db.exec("UPDATE data SET jail = 1");
    EXPECT_FALSE(briefing::store::facts(db, career.who).tourOffer) << "nobody tours from prison";
}

TEST(Briefing, TakesOverHomeAndLeadsToTheScandal) {
    CareerPlayer player(2015);
    EXPECT_FALSE(player.enter("home").sees("Stress is 85 - burnout is near"));
    player.save().exec("UPDATE wellbeing SET stress = 85.9");
    player.save().exec("INSERT INTO scandal (who, id, kind, severity, year, week, open) "
                       "VALUES (1, NULL, 'A LATE SHOW', 2, 2014, 48, 1)");
    player.enter("home").tap("A scandal is waiting for your answer").wait();
    EXPECT_EQ(player.scene(), "briefing");
    EXPECT_TRUE(player.sees("Stress is 85 - burnout is near"));
    player.tap("A scandal is waiting for your answer").wait();
    EXPECT_EQ(player.scene(), "wellbeing");
    player.scrollTo("STAY SILENT").tap("STAY SILENT").wait();
    EXPECT_TRUE(player.sees("YOU STAYED SILENT"));
    EXPECT_FALSE(player.sees("STAY SILENT"));
}

TEST(Briefing, LeadsABeginnerStepByStep) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    auto next = [&] {
        auto step = store::nextStep(db, 1);
        return step ? step->dest : "";
    };
    EXPECT_EQ(next(), "newsong");
    db.exec("INSERT INTO songs (who, title, released, album, feat1, year, month, promo) "
            "VALUES (1, 'Night Bus', 0, 1, '-', 2015, 1, 0)");
    EXPECT_EQ(next(), "unreleased");
    player.enter("home").tap("Release your first song: \"Night Bus\"").wait();
    EXPECT_EQ(player.scene(), "briefing");
    player.tap("Release your first song: \"Night Bus\"").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    db.exec("UPDATE songs SET released = 1");
    EXPECT_EQ(next(), "job");
    db.exec("UPDATE data SET cash = 1000000");
    EXPECT_EQ(next(), "promo");
    db.exec("UPDATE songs SET promo = 1");
    EXPECT_EQ(next(), "socialmedia");
    db.exec("UPDATE data SET week = 5");
    EXPECT_EQ(next(), "newsong");
    db.exec("INSERT INTO albums (who, id, name, released, year, month) VALUES (1, 2, 'Home', 1, 2015, 4)");
    EXPECT_EQ(next(), "socialmedia") << "an album of singles isn't silence";
    world::store::setHome(db, 1, "fr");
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) "
            "VALUES (1, 'fr', 'songs', 1, 40, 1, 0)");
    EXPECT_EQ(next(), "") << "known at home";
    world::store::setHome(db, 1, "us");
    EXPECT_EQ(next(), "socialmedia");
    db.exec("INSERT INTO chartsHistory (who, id, best, last) VALUES (1, 1, 99, 99)");
    EXPECT_EQ(next(), "");
}
