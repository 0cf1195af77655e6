// A life beside the law: odds, people, money and the police.
#include "career.h"
#include "career/record.h"
#include "career/week/advance.h"
#include "career/week/ledger.h"
#include "career/week/single_part.h"
#include "career/week/waiting.h"
#include "core/difficulty/effects.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/store.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;
using namespace game::criminal_career;
using catalog::Approach;

TEST(CriminalRules, OddsFollowSkillHeatAndApproach) {
    struct Case {
        int job, skill, heat;
        const char* path;
        int quiet, inside, force;
    };
    for (const Case& each : std::vector<Case>{{1, 0, 0, "hustler", 78, 73, 62},
                                              {5, 0, 0, "hustler", 38, 33, 22},
                                              {5, 0, 100, "enforcer", 23, 18, 19},
                                              {6, 9, 0, "organizer", 95, 95, 95},
                                              {5, 0, 100, "hustler", 23, 18, 10}}) {
        const catalog::Job& job = *model::job(each.job);
        EXPECT_EQ(model::jobChance(job, each.skill, each.heat, each.path, Approach::QUIET), each.quiet);
        EXPECT_EQ(model::jobChance(job, each.skill, each.heat, each.path, Approach::INSIDE), each.inside);
        EXPECT_EQ(model::jobChance(job, each.skill, each.heat, each.path, Approach::FORCE), each.force);
    }
    const catalog::Job &route = *model::job(6), &score = *model::job(5);
    EXPECT_EQ(model::jobHeat(route, Approach::QUIET, true), 0);
    EXPECT_EQ(model::jobHeat(route, Approach::FORCE, false), 17);
    EXPECT_EQ(model::jobArrestChance(100, score), 36);
    EXPECT_EQ(model::defenceChance(5, 0), 70);
    EXPECT_EQ(model::defenceChance(0, 100), 35);
    EXPECT_EQ(model::crewCapacity(600, "organizer"), 4);
    EXPECT_EQ(*model::rank(699).nextXp, 700);
    EXPECT_TRUE(model::canOffer(19, true, 700) && !model::canOffer(19, true, 699) &&
                !model::canOffer(2, false, 5000));
    EXPECT_EQ(model::crimeRisk(30, 47), 39);
    EXPECT_EQ(model::crimeRisk(50, 0, true), 98);
    EXPECT_EQ(model::bribeCost(1000), 250);
}

struct Criminal : testing::Test {
    Career career{2024};
    db::Connection& db = career.db;
    const int who = 1;
    Criminal() {
        career.open();
        difficulty::effects::enabled = true;
        db.exec("UPDATE data SET cash = 10000, popularity = 40, weekpoints = 100");
        store::join(db, who, "hustler");
    }
    ~Criminal() override { difficulty::effects::enabled = false; }
    int64_t number(const std::string& sql) { return db.value<int64_t>(sql); }
    void set(const std::string& values) { db.exec("UPDATE criminal_career SET " + values); }
    store::CriminalCareerRecord now() { return store::read(db, who); }
};

TEST_F(Criminal, AJobPaysOrLeadsToTheCourt) {
    db.exec("UPDATE criminal_jobs SET job_id = 1, cash = 3333 WHERE slot = 1");
    scriptChance({0});
    EXPECT_EQ(store::takeJob(db, who, 1, Approach::QUIET).reward, 3666);
    EXPECT_EQ(number("SELECT cash FROM data"), 13'666);
    EXPECT_EQ(now().xp, 25);
    EXPECT_EQ(store::takeJob(db, who, 2, Approach::QUIET).message, "YOU ALREADY TOOK A CRIMINAL ACTION THIS WEEK");
    EXPECT_EQ(store::jobs(db, who).size(), 2u);

    set("activity = 0, xp = 300, investigations = 0, heat = 0");
    EXPECT_TRUE(store::recruit(db, who, 1));
    EXPECT_TRUE(store::assignCrew(db, who, 1));
    db.exec("UPDATE criminal_jobs SET job_id = 4 WHERE slot = 2");
    set("xp = 700");
    scriptChance({0.999, 0});
    store::JobOutcome outcome = store::takeJob(db, who, 2, Approach::FORCE);
    EXPECT_TRUE(outcome.arrested);
    EXPECT_EQ(prison::store::pendingCase(db, who).value().crime, 30);
    EXPECT_EQ(prison::store::pendingCase(db, who).value().risk, 62);
    EXPECT_EQ(now().heat, 26);
    EXPECT_EQ(now().investigations, 38);
    EXPECT_EQ(now().xp, 705);
    EXPECT_EQ(store::crew(db, who)[0].status, "jailed");
    EXPECT_EQ(store::recruit(db, who, 1).message, "CREW MEMBER IN PRISON");
}

TEST_F(Criminal, PathsOpenWithExperience) {
    EXPECT_FALSE(store::changePath(db, who, "organizer"));
    set("xp = 299");
    EXPECT_EQ(store::changePath(db, who, "enforcer").message, "SPECIALIZATION CHANGES UNLOCK EVERY 300 XP");
    set("xp = 300");
    EXPECT_TRUE(store::changePath(db, who, "enforcer"));
    EXPECT_FALSE(store::changePath(db, who, "organizer"));
    db.exec("UPDATE data SET jail = 1");
    set("xp = 900");
    EXPECT_EQ(store::changePath(db, who, "organizer").message, "CAREER ACTIVITY PAUSED IN PRISON");
    db.exec("UPDATE data SET jail = 0");
    store::record(db, who, "success", true);
    EXPECT_EQ(now().hits, 1);
    store::endCareer(db, who, "life sentence");
    EXPECT_FALSE(store::join(db, who, "hustler"));
}

TEST_F(Criminal, TheWeekTakesDebtsBillAndWagesInThisOrder) {
    auto week = [&](const std::string& values, int64_t cash) {
        set("debt = 0, heat = 0, activity = 0, investigations = 0, " + values);
        db.exec("UPDATE data SET cash = ?", cash);
        week::weeks(db, who, 1);
        return number("SELECT COALESCE(SUM(amount), 0) FROM week_money WHERE side = -1 AND line = 'CRIMINAL "
                      "OPERATIONS'");
    };
    EXPECT_EQ(week("xp = 0", 10'000), 1000);
    EXPECT_EQ(week("debt = 5000", 10'000), 3500);
    EXPECT_EQ(now().debt, 2500);
    EXPECT_EQ(week("heat = 20", -2000), 0);
    EXPECT_EQ(now().debt, 1000);
    EXPECT_EQ(now().heat, 25);

    set("xp = 1500");
    db.exec("UPDATE data SET cash = 900000");
    store::recruit(db, who, 1);
    store::recruit(db, who, 4);
    db.exec("UPDATE criminal_crew SET loyalty = 8 WHERE member_id = 1");
    week("xp = 1500", 2000); // 1000 for the bill, 1000 of 2400 for the crew
    EXPECT_EQ(now().debt, 1400);
    EXPECT_EQ(store::crew(db, who)[0].status, "left");
    EXPECT_EQ(store::crew(db, who)[1].loyalty, 42);

    db.exec("UPDATE data SET jail = 1, out = 20");
    EXPECT_EQ(week("debt = 30000, heat = 50", 10'000), 0);
    EXPECT_EQ(now().debt, 30'000);
    EXPECT_EQ(now().heat, 45);
}

TEST_F(Criminal, ARaidTakesHalfTheCashAndThePlayer) {
    struct Case {
        const char* pressure;
        double comes, catches; // the draws
        double taken;          // of the cash
        int weeks, investigations;
    };
    for (const Case& each : std::vector<Case>{{"heat = 100, investigations = 50", 0.245, 0.745, 0.5, 24, 0},
                                              {"heat = 100, investigations = 50", 0.245, 0.755, 0.3, 0, 20},
                                              {"heat = 100, investigations = 50", 0.255, 0, 0, 0, 50},
                                              {"heat = 0, investigations = 100", 0.175, 0.745, 0.5, 24, 0},
                                              {"heat = 0, investigations = 100", 0.185, 0, 0, 0, 100},
                                              {"heat = 99, investigations = 99", 0, 0, 0, 0, 99}}) {
        SCOPED_TRACE(each.pressure);
        set("activity = 1, debt = 0, " + std::string(each.pressure));
        db.exec("UPDATE data SET cash = 100000, jail = 0, out = 0");
        WeekTotals totals{&db, who};
        week::ledger::open(db, who);
        scriptChance({each.comes, each.catches});
        week::pipeline::run("criminal_career.weekly.settle", db, who, week::state::load(db, who), totals);
        auto seized = double(week::ledger::spent(db, who, "POLICE RAID"));
        EXPECT_DOUBLE_EQ(seized / (seized + number("SELECT cash FROM data")), each.taken);
        EXPECT_EQ(number("SELECT out FROM data"), each.weeks);
        EXPECT_EQ(now().investigations, each.investigations) << "a sentence ends what led to it";
    }
}

TEST_F(Criminal, TheHottestAreRaided) {
    int raids = 0;
    for (int i = 0; i < 60 && raids == 0; i++) {
        set("heat = 100, activity = 1, investigations = 100");
        db.exec("UPDATE data SET cash = 100000");
        week::weeks(db, who, 1);
        raids += number("SELECT COUNT(*) FROM week_money WHERE line = 'POLICE RAID'") > 0;
    }
    EXPECT_EQ(raids, 1);
    career::Record me = career::record(db, who);
    if (me.jail == 1) {
        EXPECT_EQ(me.out, 24);
    }

    db.exec("UPDATE data SET jail = 1, out = 60");
    for (int i = 0; i < 40; i++) {
        set("investigations = 100");
        week::weeks(db, who, 1);
    }
    EXPECT_EQ(career::record(db, who).out, 20); // nobody is raided in a cell
}

TEST_F(Criminal, ABribeTakesOffWhatThereIs) {
    db.exec("UPDATE data SET cash = 1000000");
    set("heat = 0, investigations = 100");
    EXPECT_TRUE(store::bribe(db, who));
    EXPECT_EQ(now().investigations, 90);
    set("heat = 30, investigations = 0");
    EXPECT_TRUE(store::bribe(db, who));
    EXPECT_EQ(now().heat, 10);
    set("heat = 0");
    EXPECT_EQ(store::bribe(db, who).message, "NO HEAT TO REMOVE");
}

TEST_F(Criminal, EveryThirdWeekBringsADecisionThatFits) {
    auto drawn = [&](int week) {
        std::set<std::string_view> all;
        for (int i = 0; i < 30; i++) {
            db.exec("DELETE FROM criminal_event");
            store::generateEvent(db, who, week);
            const catalog::Event* event = store::currentEvent(db, who);
            all.insert(event ? event->name : "");
        }
        return all;
    };
    auto named = [](int event) { return std::string_view(catalog::EVENTS[size_t(event - 1)].name); };
    using Names = std::set<std::string_view>;
    EXPECT_EQ(drawn(4), Names{""});
    EXPECT_EQ(drawn(6), Names{named(catalog::TIP)}) << "there is neither a crew nor a district";
    db.exec("UPDATE data SET cash = 100000");
    ASSERT_TRUE(store::recruit(db, who, catalog::CREW[0].id));
    EXPECT_EQ(drawn(6), (Names{named(catalog::TIP), named(catalog::HELP)}));
    set("territory = 1");
    EXPECT_EQ(drawn(6).size(), 3u);
}

TEST_F(Criminal, DecisionsWait) {
    set("investigations = 5");
    store::generateEvent(db, who, 6);
    db.exec("UPDATE data SET cash = 4999");
    EXPECT_EQ(store::resolveEvent(db, who, "pay").lack, Outcome::Lack::CASH);
    EXPECT_FALSE(store::resolveEvent(db, who, "cover")); // belongs to another one
    EXPECT_TRUE(store::resolveEvent(db, who, "refuse"));
    EXPECT_EQ(now().investigations, 15);
    EXPECT_FALSE(store::currentEvent(db, who));
    set("heat = 80");
    ASSERT_FALSE(week::waiting(db, who).empty());
    EXPECT_EQ(week::waiting(db, who)[0].line, "Police heat is 80 - a raid is near");
}

TEST_F(Criminal, ADistrictIsHeldOrLost) {
    struct Case {
        const char* choice;
        double luck;
        int heat, investigations, reputation; // from 50 each
    };
    for (const Case& each : std::vector<Case>{{"negotiate", 0, 42, 40, 48},
                                              {"defend", 0.445, 56, 50, 60}, // 45 in a hundred at this heat
                                              {"defend", 0.455, 66, 68, 42}}) {
        SCOPED_TRACE(each.choice);
        set("heat = 50, investigations = 50, reputation = 50, territory = 1");
        db.exec("UPDATE data SET cash = 25000");
        db.exec("INSERT OR REPLACE INTO criminal_event (who, event_id, week) VALUES (1, ?, 3)", catalog::RIVALS);
        scriptChance({each.luck});
        EXPECT_TRUE(store::resolveEvent(db, who, each.choice));
        EXPECT_EQ(now().heat, each.heat);
        EXPECT_EQ(now().investigations, each.investigations);
        EXPECT_EQ(now().reputation, each.reputation);
    }
    EXPECT_EQ(number("SELECT cash FROM data"), 25'000); // only a truce costs money
}
