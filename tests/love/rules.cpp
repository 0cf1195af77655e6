// What love costs, who people are, and who may date.
#include "career.h"
#include "career/week/advance.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/dating/store.h"
#include "character/relationship/family.h"
#include "character/relationship/health/store.h"
#include "character/relationship/schema.h"
#include "character/relationship/store.h"
#include "character/strangers/model.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
using namespace relationship;

TEST(LovePeople, StayWhoTheyAre) {
    EXPECT_EQ(strangers::hash("abcd"), 2987074);
    EXPECT_EQ(strangers::compat("a", "b"), 95);
    EXPECT_EQ(strangers::compat("b", "a"), 95);
    EXPECT_EQ(strangers::age(1), 47);
    EXPECT_EQ(strangers::age(100), 19);
    for (int range = 1; range <= int(strangers::AGE_RANGES.size()); range++)
        for (int64_t seed = 0; seed < 2000; seed++) {
            int age = strangers::age(seed, strangers::rangeOf(range), seed % 2);
            ASSERT_GE(age, 18);
            ASSERT_LE(age, strangers::rangeOf(range).max);
            strangers::Person person =
                strangers::pickPerson(seed, strangers::INTERESTS[0], strangers::rangeOf(range));
            if (person.age < 40) {
                ASSERT_NE(person.trait, "Grandkids on the fridge") << person.age;
                ASSERT_NE(person.job, "Retired teacher") << person.age;
            }
            person = strangers::beforeTheInternet(person);
            ASSERT_NE(person.job, "Podcaster");
            ASSERT_NE(person.trait, "Terrible at texting");
        }
}

TEST(LovePeople, AreOthersEachWeekAndOfTheGenderThatWasAskedFor) {
    for (const strangers::InterestDef& interest : strangers::INTERESTS) {
        std::set<std::string> names;
        for (int64_t seed = 100; seed < 300; seed++) {
            std::string name = strangers::pickName(seed, interest);
            names.insert(name);
            ASSERT_TRUE(interest.genders[size_t(strangers::genderOf(name))]) << name;
        }
        EXPECT_GT(names.size(), 150);
    }
}

TEST(LovePeople, ArtistsAreWhomTheirNamesSay) {
    for (const char* name : {"Stella Sparkplug", "Brass Button Bernice", "Queen Onyx", "Tessa Harker"})
        EXPECT_EQ(strangers::genderOf(name), strangers::Gender::WOMAN) << name;
    for (const char* name : {"Westway Wendell", "Zeke Zenith", "King Mothball", "Sir Juniper"})
        EXPECT_EQ(strangers::genderOf(name), strangers::Gender::MAN) << name;
    EXPECT_EQ(strangers::genderOf("abc"),
              strangers::Gender::MAN); // whose name says nothing keeps a gender of its own
    EXPECT_EQ(strangers::genderOf("abcdef"), strangers::Gender::WOMAN);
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
    int64_t befriend(const std::string& artist) {
        db.exec(
            "INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (?, ?, "
            "13, 1000, 100, 1, 0, 1)",
            who, artist);
        int64_t id = db.lastId();
        career.open(); // the scene learns of them
        return id;
    }
    // Whatever is tried answers with that text, and costs nothing.
    void expectRefused(const char* text) {
        int64_t artist = befriend("Ann Penrose");
        for (const Outcome& outcome :
             {store::meet(db, who), store::perform(db, who, "date"), store::hookup(db, who, {.artist = 1}),
              store::reconcile(db, who), dating::browse(db, who), dating::message(db, who, "p1"),
              dating::attempt(db, who, "p1"), dating::convert(db, who, "p1"), dating::makeCasual(db, who, "p1"),
              dating::setPlan(db, who, true), artists::askOut(db, who, artist),
              artists::act(db, who, artist, "date"), health::store::test(db, who),
              health::store::treat(db, who, "chlamydia"), health::store::tellPartner(db, who)})
            EXPECT_EQ(outcome.message, text);
        EXPECT_EQ(number("SELECT COUNT(*) FROM partners"), 0);
        EXPECT_EQ(number("SELECT cash FROM data"), 100'000);
        EXPECT_EQ(number("SELECT weekpoints FROM data"), 100);
    }
};

} // namespace

TEST_F(Love, IsForAdultsOnBothSides) {
    strangers::Person young{.name = "Ann Lee", .job = "Baker", .trait = "Kind", .age = 17};
    EXPECT_FALSE(store::meet(db, who, "app", young));
    EXPECT_EQ(number("SELECT COUNT(*) FROM partners"), 0);
    db.exec("UPDATE data SET birth = year - 17 WHERE who = ?", who);
    expectRefused("Come back when you are 18.");
    EXPECT_FALSE(store::setDatingPrefs(db, who, "women", 1));
}

TEST_F(Love, EndsWithTheCharacter) {
    int64_t mentee = befriend("Ivy Penrose");
    ASSERT_TRUE(artists::act(db, who, mentee, "mentor"));
    ASSERT_TRUE(dating::setPlan(db, who, true));
    db.exec("UPDATE data SET jail = 2, cash = 100000, weekpoints = 100 WHERE who = ?", who);
    expectRefused("Too late for that.");
    EXPECT_EQ(artists::act(db, who, befriend("Otto Finch"), "mentor").message, "Too late for that.");
    EXPECT_TRUE(artists::act(db, who, mentee, "release")) << "what costs money every week can be ended";
    EXPECT_TRUE(dating::setPlan(db, who, false));
}

TEST_F(Love, HasOnlyAVisitingRoomInPrison) {
    ASSERT_TRUE(store::meet(db, who));
    db.exec("UPDATE partners SET affinity = 60, dates = 3, lastAbs = (SELECT year * 48 + week FROM data)");
    db.exec("UPDATE data SET jail = 1, out = 90, cash = 10000000, weekpoints = 100 WHERE who = ?", who);
    EXPECT_EQ(store::perform(db, who, "getaway").message, "NOT FROM PRISON");
    EXPECT_EQ(store::perform(db, who, "date").message, "NOT FROM PRISON");
    EXPECT_EQ(store::hookup(db, who).message, "NOT FROM PRISON");
    int64_t artist = befriend("Otto Finch");
    EXPECT_EQ(artists::act(db, who, artist, "mentor").message, "NOT FROM PRISON");
    db.exec("UPDATE artist_meta SET romance = 1, stage = 'dating' WHERE rapperId = ?", artist);
    EXPECT_EQ(artists::act(db, who, artist, "date").message, "NOT FROM PRISON");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 100);
    EXPECT_TRUE(store::perform(db, who, "time"));
    EXPECT_TRUE(store::perform(db, who, "gift"));
    EXPECT_TRUE(artists::act(db, who, artist, "gift"));
}

TEST_F(Love, InvitesOnlyTheLiving) {
    for (bool alive : {true, false}) {
        db.exec("DELETE FROM partners");
        db.exec("DELETE FROM partner_meta");
        db.exec("UPDATE data SET jail = 0, cash = 100000, weekpoints = 100 WHERE who = ?", who);
        ASSERT_TRUE(store::meet(db, who));
        db.exec("UPDATE partner_meta SET anniversaryAbs = (SELECT year * 48 + week - 48 FROM data)");
        db.exec("UPDATE data SET jail = ? WHERE who = ?", alive ? 0 : 2, who);
        week::weeks(db, who, 1);
        EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE 'Your anniversary%'"), alive);
    }
}

// Whoever tries again at once has the next child 37 weeks later, which alone must not decide what it will be.
TEST_F(Love, GirlsAndBoysComeByChance) {
    constexpr int CHILDREN = 200;
    std::string before;
    int again = 0;
    for (int i = 0; i < CHILDREN; i++) {
        int due = 96'000 + 37 * i;
        db.exec(
            "INSERT INTO partner_children (who, partnerId, name, sex, bornAbs, dueAbs) VALUES (?, 1, '', '', 0, ?)",
            who, due);
        auto born = store::births(db, who, due);
        ASSERT_EQ(born.size(), 1);
        again += born[0].sex == before;
        before = born[0].sex;
    }
    EXPECT_NEAR(again, CHILDREN / 2, CHILDREN / 6);
}

TEST_F(Love, NoBabyIsNamedLikeAParent) {
    db.exec("UPDATE data SET name = 'Ruby Vale', fullname = 'Luna Valentine'");
    db.exec("INSERT INTO partners (id, who, name) VALUES (7, ?, 'Ezra Stone')", who);
    for (int due = 96'000; due < 96'200; due++) {
        db.exec("DELETE FROM partner_children");
        db.exec(
            "INSERT INTO partner_children (who, partnerId, name, sex, bornAbs, dueAbs) VALUES (?, 7, '', '', 0, ?)",
            who, due);
        std::string name = store::births(db, who, due).at(0).name;
        EXPECT_TRUE(name != "Ruby" && name != "Luna" && name != "Ezra") << name;
    }
}

TEST_F(Love, GrowsFromAMeetingToAFamily) {
    ASSERT_TRUE(store::meet(db, who));
    EXPECT_FALSE(store::meet(db, who)) << "one partner at a time";
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 90);
    int64_t partner = number("SELECT id FROM partners");
    EXPECT_FALSE(store::perform(db, who, "propose"));
    db.exec("UPDATE partners SET affinity = 95, dates = 40, lastAbs = (SELECT year * 48 + week FROM data)");
    for (const char* action : {"propose", "marry", "child"}) {
        db.exec("UPDATE data SET cash = 10000000, weekpoints = 100");
        Outcome outcome = store::perform(db, who, action);
        EXPECT_TRUE(outcome) << action << ": " << outcome.message;
        db.exec("UPDATE partners SET affinity = 95, dates = 40");
    }
    EXPECT_EQ(store::perform(db, who, "propose").message, "You are already Married.");
    ASSERT_EQ(store::children(db, who).size(), 1);
    int due = store::children(db, who)[0].dueAbs;
    int64_t child = store::children(db, who)[0].id;
    EXPECT_FALSE(store::nameChild(db, who, child, "Robin")) << "not born yet";
    EXPECT_TRUE(store::births(db, who, due - 1).empty());
    EXPECT_EQ(store::births(db, who, due).size(), 1);
    EXPECT_EQ(week::ledger::earned(db, who, "LOVE & FAMILY"), 5000) << "a gift that SUMMARY shows";
    EXPECT_TRUE(store::births(db, who, due).empty()) << "once";
    EXPECT_FALSE(store::nameChild(db, who, child, "   "));
    EXPECT_TRUE(store::nameChild(db, who, child, "Robert'); DROP TABLE data; --"));
    EXPECT_EQ(store::children(db, who)[0].name.size(), 20);
    EXPECT_TRUE(store::breakUp(db, who));
    EXPECT_EQ(number("SELECT ended FROM partners WHERE id = " + std::to_string(partner)), 1);
    EXPECT_EQ(store::children(db, who).size(), 1);
}

TEST_F(Love, ANightIsRememberedByWhoSharedIt) {
    ASSERT_TRUE(store::meet(db, who));
    ASSERT_TRUE(dating::browse(db, who));
    int64_t artist = befriend("Ivy Penrose");
    std::string key = dating::view(db, who)->profiles[0].key;
    db.exec("INSERT INTO dating_matches (who, profileKey, status, messaged, matchedAbs, partnerId, lastAbs) "
            "VALUES (?, ?, 'casual', 0, 0, 0, 1)",
            who, key);
    struct {
        store::With with;
        std::string target, last;
        bool secret;
    } nights[] = {{{}, "partner", "partners", false},
                  {{.artist = artist}, "artist:" + std::to_string(artist), "artist_meta", true},
                  {{.match = key}, "app:" + key, "dating_matches", true}};
    for (const auto& night : nights) {
        db.exec("DELETE FROM partner_hookups"); // one a week
        db.exec("UPDATE partners SET lastAbs = (SELECT year * 48 + week - 1 FROM data)");
        db.exec("UPDATE data SET cash = 1000000, weekpoints = 100");
        Outcome outcome = store::hookup(db, who, night.with);
        EXPECT_TRUE(outcome) << outcome.message;
        EXPECT_EQ(number("SELECT weekpoints FROM data"), 95);
        EXPECT_EQ(db.value<std::string>("SELECT target FROM partner_hookups"), night.target);
        EXPECT_EQ(store::nights(db, who).at(0).note.ends_with("Your partner doesn't know."), night.secret);
        EXPECT_EQ(number("SELECT MAX(lastAbs) FROM " + night.last), number("SELECT year * 48 + week FROM data"));
        EXPECT_FALSE(store::hookup(db, who, night.with)) << "again in the same week";
    }
}

TEST_F(Love, WhoeverBecameThePartnerLeavesTheDeck) {
    ASSERT_TRUE(dating::browse(db, who));
    std::string key = dating::view(db, who)->profiles[0].key;
    db.exec("INSERT INTO dating_matches (who, profileKey, status, messaged, matchedAbs, partnerId, lastAbs) "
            "VALUES (?, ?, 'matched', 0, 0, 0, 1)",
            who, key);
    ASSERT_TRUE(dating::convert(db, who, key));
    std::vector<dating::Profile> deck = dating::view(db, who)->profiles;
    EXPECT_EQ(deck.size(), size_t(dating::PROFILES_PER_BROWSE - 1));
    EXPECT_EQ(std::ranges::find(deck, key, &dating::Profile::key), deck.end());
}

TEST_F(Love, CoolsWhenItIsLeftAlone) {
    ASSERT_TRUE(store::meet(db, who));
    db.exec("UPDATE partners SET affinity = 40, dates = 10");
    int now = int(number("SELECT year * 48 + week FROM data"));
    db.exec("UPDATE data SET jail = 2");
    store::tick(db, who, now + 200);
    EXPECT_EQ(number("SELECT affinity + upset FROM partners"), 40) << "nobody feels ignored by the dead";
    EXPECT_FALSE(store::breakUp(db, who));
    db.exec("UPDATE data SET jail = 0");
    store::tick(db, who, now + rules::UPSET_AFTER_IDLE_WEEKS - 1);
    EXPECT_EQ(number("SELECT upset FROM partners"), 0);
    store::tick(db, who, now + rules::UPSET_AFTER_IDLE_WEEKS + 6);
    EXPECT_EQ(number("SELECT upset FROM partners"), 1);
    EXPECT_LT(number("SELECT affinity FROM partners"), 40);
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE '%They felt ignored and are upset.'"), 1);
    store::tick(db, who, now + 200);
    EXPECT_EQ(number("SELECT ended FROM partners"), 1);
    week::notify(db, who, "A hit for your label", week::Weight::NEWS);
    EXPECT_TRUE(db.value<std::string>("SELECT message FROM noti ORDER BY weight DESC, id DESC")
                    .ends_with("has moved on. You let it fade."))
        << "HOME says it first";
}

TEST(LoveRules, AMessageIsAnsweredByMostAndStarsByFew) {
    constexpr int USUAL = 67; // how well two people go together
    EXPECT_NEAR(dating::matchChance(false, false, USUAL, false), 0.4, 0.05);
    EXPECT_NEAR(dating::matchChance(true, false, USUAL, false), 0.65, 0.05);
    EXPECT_NEAR(dating::matchChance(false, true, USUAL, false), 0.2, 0.05);
    EXPECT_GT(dating::matchChance(true, true, USUAL, true), dating::matchChance(true, true, USUAL, false));
}

TEST(LoveRules, WhoIsAsCloseAsCanBeStillWantsToBeSeen) {
    rules::PartnerState married{.affinity = 100, .dates = 5, .lastAbs = 1000};
    for (const char* way : {"time", "gift", "date", "getaway"}) {
        auto refused = [&](int now) {
            return bool(rules::refusal(*rules::action(way), married, now, 0, 100, 1'000'000, "married", 100));
        };
        EXPECT_TRUE(refused(1001)) << way;
        EXPECT_FALSE(refused(1000 + rules::UPSET_AFTER_IDLE_WEEKS - 1)) << way << ", before they feel ignored";
    }
}

TEST_F(Love, IsBetweenTwoPeople) {
    for (const char* group : {"Brick & Feather", "Skeleton Crewcut"}) {
        int64_t id = befriend(group);
        db.exec("UPDATE rappers SET name = 'Ann' WHERE id = ?", id);
        EXPECT_EQ(artists::askOut(db, who, id).message, artists::GROUP.message);
        EXPECT_EQ(store::hookup(db, who, {.artist = id}).message, artists::GROUP.message);
    }
}

TEST_F(Love, FamilyIsToldOfAtAGlance) {
    int now = int(number("SELECT year * 48 + week FROM data")), year = (now - 1) / 48;
    EXPECT_FALSE(family::summary(db, who).partner);
    store::meet(db, who);
    db.exec(
        "INSERT INTO partner_children (who, partnerId, name, sex, bornAbs, dueAbs) VALUES (?1, 1, '', 'girl', ?2, "
        "?2), (?1, 1, '', 'boy', 0, ?3)",
        who, now - 100, now - 1);
    db.exec("INSERT INTO artist_meta (who, rapperId, romance, stage, mentor) VALUES (?, ?, 1, 'engaged', 1)", who,
            befriend("Ivy Penrose"));
    family::FamilySummary family = family::summary(db, who);
    EXPECT_EQ(family.partner->since, year);
    ASSERT_EQ(family.children.size(), 1);
    EXPECT_EQ(family.children[0].name, "Baby");
    EXPECT_EQ(family.children[0].age, 2);
    EXPECT_EQ(family.children[0].months, 25);
    EXPECT_EQ(family.expecting, 0) << "it is due";
    EXPECT_EQ(family.romances.at(0).label, "Engaged");
    EXPECT_EQ(family.mentees.size(), 1);
    db.exec("DROP TABLE partners");
    EXPECT_EQ(family::summary(db, who).romances.size(), 1);
}

TEST_F(Love, PaysWhatTheBalanceCoversAndNoMore) {
    ASSERT_TRUE(store::meet(db, who));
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
    db.exec("UPDATE data SET jail = ?", career::DEAD);
    EXPECT_FALSE(store::payBill(db, who, now + 2, rules::NO_FAME)) << "the dead owe nothing for love";
}

TEST_F(Love, TreatsAnInfectionOnce) {
    int now = int(number("SELECT year * 48 + week FROM data"));
    ASSERT_TRUE(health::store::infect(db, who, "chlamydia", now));
    EXPECT_FALSE(health::store::infect(db, who, "chlamydia", now));
    Outcome panel = health::store::test(db, who);
    EXPECT_TRUE(panel) << panel.message;
    EXPECT_FALSE(health::store::test(db, who)) << "the next panel takes its time";
    int64_t cash = number("SELECT cash FROM data");
    EXPECT_TRUE(health::store::treat(db, who, "chlamydia"));
    int64_t left = number("SELECT cash FROM data");
    EXPECT_LT(left, cash);
    EXPECT_FALSE(health::store::treat(db, who, "chlamydia"));
    EXPECT_EQ(number("SELECT cash FROM data"), left);
}
