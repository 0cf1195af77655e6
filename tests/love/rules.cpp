// What love costs, who people are, and who may date.
#include "career.h"
#include "character/health/store.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/dating/store.h"
#include "character/relationship/schema.h"
#include "character/relationship/store.h"

#include <gtest/gtest.h>

using namespace game;
using namespace relationship;

TEST(LovePeople, StayWhoTheyAre) {
    EXPECT_EQ(people::hash("abcd"), 2987074);
    EXPECT_EQ(people::compat("a", "b"), 95);
    EXPECT_EQ(people::compat("b", "a"), 95);
    EXPECT_EQ(people::age(1), 47);
    EXPECT_EQ(people::age(100), 19);
    for (int range = 1; range <= int(people::AGE_RANGES.size()); range++)
        for (int64_t seed = 0; seed < 2000; seed++) {
            int age = people::age(seed, people::rangeOf(range), seed % 2);
            ASSERT_GE(age, 18);
            ASSERT_LE(age, people::rangeOf(range).max);
        }
}

TEST(LoveCosts, GrowWithFameAndTaste) {
    EXPECT_EQ(rules::price(40, 13, 1), 30);
    EXPECT_EQ(rules::price(600, 1, 3), 48'000);
}

namespace {

struct Love : testing::Test {
    Career career;
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        schema::ensure(db, who);
        db.exec("UPDATE data SET cash = 100000, weekpoints = 100 WHERE who = ?", who);
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
};

} // namespace

TEST_F(Love, IsForAdultsOnBothSides) {
    people::Person young{.name = "Ann Lee", .job = "Baker", .trait = "Kind", .age = 17};
    EXPECT_FALSE(store::meet(db, who, "app", young).done);
    EXPECT_EQ(number("SELECT COUNT(*) FROM partners"), 0);
    db.exec("UPDATE data SET birth = year - 17 WHERE who = ?", who);
    EXPECT_FALSE(store::meet(db, who).done);
    EXPECT_FALSE(store::hookup(db, who, "artist:1").done);
    EXPECT_FALSE(dating::browse(db, who).done);
    EXPECT_EQ(number("SELECT COUNT(*) FROM partners"), 0);
    EXPECT_EQ(number("SELECT cash FROM data"), 100'000);
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 100);
}

TEST_F(Love, GrowsFromAMeetingToAFamily) {
    ASSERT_TRUE(store::meet(db, who).done);
    EXPECT_FALSE(store::meet(db, who).done) << "one partner at a time";
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 90);
    int64_t partner = number("SELECT id FROM partners");
    EXPECT_FALSE(store::perform(db, who, "propose").done);
    db.exec("UPDATE partners SET affinity = 95, dates = 40, lastAbs = (SELECT year * 48 + week FROM data)");
    for (const char* action : {"propose", "marry", "child"}) {
        db.exec("UPDATE data SET cash = 10000000, weekpoints = 100");
        Outcome outcome = store::perform(db, who, action);
        EXPECT_TRUE(outcome.done) << action << ": " << outcome.message;
        db.exec("UPDATE partners SET affinity = 95, dates = 40");
    }
    ASSERT_EQ(store::children(db, who).size(), 1);
    int due = store::children(db, who)[0].dueAbs;
    int64_t child = store::children(db, who)[0].id;
    EXPECT_FALSE(store::nameChild(db, who, child, "Robin").done) << "not born yet";
    EXPECT_TRUE(store::births(db, who, due - 1).empty());
    EXPECT_EQ(store::births(db, who, due).size(), 1);
    EXPECT_TRUE(store::births(db, who, due).empty()) << "once";
    EXPECT_FALSE(store::nameChild(db, who, child, "   ").done);
    EXPECT_TRUE(store::nameChild(db, who, child, "Robert'); DROP TABLE data; --").done);
    EXPECT_EQ(store::children(db, who)[0].name.size(), 20);
    EXPECT_TRUE(store::breakUp(db, who).done);
    EXPECT_EQ(number("SELECT ended FROM partners WHERE id = " + std::to_string(partner)), 1);
    EXPECT_EQ(store::children(db, who).size(), 1);
}

TEST_F(Love, CoolsWhenItIsLeftAlone) {
    ASSERT_TRUE(store::meet(db, who).done);
    db.exec("UPDATE partners SET affinity = 40, dates = 10");
    int now = int(number("SELECT year * 48 + week FROM data"));
    store::tick(db, who, now + rules::UPSET_AFTER_IDLE_WEEKS - 1);
    EXPECT_EQ(number("SELECT upset FROM partners"), 0);
    store::tick(db, who, now + rules::UPSET_AFTER_IDLE_WEEKS + 6);
    EXPECT_EQ(number("SELECT upset FROM partners"), 1);
    EXPECT_LT(number("SELECT affinity FROM partners"), 40);
}

TEST_F(Love, PaysWhatTheBalanceCoversAndNoMore) {
    ASSERT_TRUE(store::meet(db, who).done);
    int now = int(number("SELECT year * 48 + week FROM data"));
    db.exec("UPDATE data SET cash = 1");
    auto bill = store::payBill(db, who, now, rules::NO_FAME);
    ASSERT_TRUE(bill);
    EXPECT_GT(bill->owed, 0);
    EXPECT_GE(number("SELECT cash FROM data"), 0);
    db.exec("UPDATE data SET cash = 1000");
    bill = store::payBill(db, who, now + 1, rules::NO_FAME);
    ASSERT_TRUE(bill);
    EXPECT_EQ(bill->owed, 0);
    EXPECT_EQ(number("SELECT cash FROM data"), 1000 - bill->paid);
}

TEST_F(Love, TreatsAnInfectionOnce) {
    int now = int(number("SELECT year * 48 + week FROM data"));
    ASSERT_TRUE(health::store::infect(db, who, "chlamydia", now));
    EXPECT_FALSE(health::store::infect(db, who, "chlamydia", now));
    Outcome panel = health::store::test(db, who);
    EXPECT_TRUE(panel.done) << panel.message;
    EXPECT_FALSE(health::store::test(db, who).done) << "the next panel takes its time";
    int64_t cash = number("SELECT cash FROM data");
    EXPECT_TRUE(health::store::treat(db, who, "chlamydia").done);
    int64_t left = number("SELECT cash FROM data");
    EXPECT_LT(left, cash);
    EXPECT_FALSE(health::store::treat(db, who, "chlamydia").done);
    EXPECT_EQ(number("SELECT cash FROM data"), left);
}
