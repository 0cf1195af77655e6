// Caught, tried, jailed, free again.
#include "career.h"
#include "career/job.h"
#include "career/offer.h"
#include "career/record.h"
#include "career/week/advance.h"
#include "career/week/waiting.h"
#include "character/death/store.h"
#include "core/difficulty/effects.h"
#include "justice/prison/convict.h"
#include "justice/prison/escape.h"
#include "justice/prison/parole.h"
#include "justice/prison/schema.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::prison;
using sentence::Verdict;

TEST(Sentences, FollowTheCrimeItsRiskAndWhatWasDoneBefore) {
    struct Case {
        int crime, risk, priors, months;
        bool life;
    };
    for (const Case& each : std::vector<Case>{{3, 80, 0, 52, false},
                                              {2, 50, 0, 18, false},
                                              {2, 0, 0, 6, false},
                                              {3, 100, 8, 161, true},
                                              {19, 97, 0, 30, false},
                                              {19, 98, 0, 30, true},
                                              {3, 69, 9, 119, false}}) {
        EXPECT_EQ(sentence::months(each.crime, each.risk, each.priors), each.months) << each.crime;
        EXPECT_EQ(sentence::isLife(each.crime, each.risk, each.priors), each.life) << each.crime;
    }
    EXPECT_EQ(sentence::afterTrial(7, true, 8).kind, Verdict::FREE);
    EXPECT_EQ(sentence::afterTrial(7, true, 9).kind, Verdict::LIFE);
    EXPECT_EQ(sentence::afterTrial(7, false, 40).months, 6);
    EXPECT_EQ(sentence::afterTrial(241, false, 76).months, 360);
    const std::pair<int, const char*> texts[] = {{1, "1 MONTH"},    {6, "6 MONTHS"},   {12, "1 YEAR"},
                                                 {15, "1.2 YEARS"}, {18, "1.5 YEARS"}, {21, "1.8 YEARS"},
                                                 {24, "2 YEARS"}};
    for (auto [months, text] : texts) EXPECT_EQ(sentence::text(months), text);
    EXPECT_EQ(sentence::weeksText(2), "1 MONTH");
}

struct Prison : testing::Test {
    Career career{2024};
    db::Connection& db = career.db;
    const int who = 1;
    Prison() {
        career.open();
        difficulty::effects::enabled = true;
        db.exec("UPDATE data SET cash = 50000, popularity = 40, weekpoints = 100");
    }
    ~Prison() override { difficulty::effects::enabled = false; }
    int64_t number(const std::string& sql) { return db.value<int64_t>(sql); }
    bool told(const std::string& part) {
        return number("SELECT COUNT(*) FROM noti WHERE message LIKE '%" + part + "%'") > 0;
    }
    convict::VerdictResult tried(int crime, int risk, Verdict::Kind verdict) {
        store::openCase(db, who, crime, risk);
        store::PrisonCase open = store::pendingCase(db, who).value();
        return convict::resolve(db, who, open, {verdict, convict::charge(db, who, open).months});
    }
};

TEST_F(Prison, ASentenceEndsWhatWasGoingOn) {
    db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) VALUES (1, 6, 100, 0, 10)");
    career::setJob(db, who, {1, 20, 100, 5});
    store::startParole(db, who, 10);
    store::openCase(db, who, 2, 50);
    EXPECT_TRUE(told("PAROLE REVOKED"));
    convict::CourtCharge charge = convict::charge(db, who, *store::pendingCase(db, who));
    EXPECT_EQ(charge.months, 27);
    EXPECT_EQ(charge.weeks, 108);
    convict::VerdictResult result = convict::resolve(db, who, *store::pendingCase(db, who), {Verdict::TIME, 27});
    EXPECT_EQ(result.text, "2.2 YEARS");
    EXPECT_FALSE(store::pendingCase(db, who));
    EXPECT_EQ(number("SELECT jail * 1000 + out FROM data"), 1108);
    EXPECT_EQ(number("SELECT popularity FROM data"), 60);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ava_actions WHERE type > 1"), 0);
    EXPECT_EQ(career::job(db, who).id, 0);
    EXPECT_EQ(store::record(db, who).convictions, 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM news WHERE headline LIKE '% goes to prison'"), 1);
    // The next one is never shorter than what is left.
    EXPECT_EQ(convict::writeSentence(db, who, 24, 30, false, true), 108);
    EXPECT_EQ(tried(19, 98, Verdict::LIFE).weeks, 5200);
    EXPECT_EQ(tried(2, 0, Verdict::TIME).verdict, Verdict::LIFE);
}

TEST_F(Prison, AnAcquittalChangesNothingButTheCase) {
    EXPECT_EQ(tried(3, 80, Verdict::FREE).text, "NOT GUILTY");
    EXPECT_FALSE(store::pendingCase(db, who));
    EXPECT_EQ(number("SELECT jail FROM data"), 0);
    EXPECT_EQ(store::record(db, who).convictions, 0);
    EXPECT_EQ(
        number("SELECT COUNT(*) FROM news WHERE headline IN ('Test was arrested', 'Test was acquitted and went "
               "home')"),
        2);
}

TEST_F(Prison, WeeksAreServedThenAParole) {
    convict::writeSentence(db, who, 20, 2, false);
    db.exec("UPDATE data SET out = 2");
    week::weeks(db, who, 1);
    EXPECT_EQ(number("SELECT out FROM data"), 1);
    week::weeks(db, who, 1);
    EXPECT_EQ(number("SELECT jail FROM data"), 0);
    EXPECT_EQ(store::paroleWeeks(db, who), 4);
    EXPECT_TRUE(told("Ms. Ortega"));
    week::weeks(db, who, 2);
    EXPECT_TRUE(told("On parole: 2 weeks left"));
    week::weeks(db, who, 2);
    EXPECT_TRUE(told("Parole complete"));
    EXPECT_EQ(store::paroleFor(400), 26);
}

TEST_F(Prison, TheBoardHearsWhoHasServedHalf) {
    convict::writeSentence(db, who, 80, 2, false);
    EXPECT_FALSE(store::hearingDue(db, who, store::now(db, who)));
    db.exec("UPDATE data SET out = 40");
    EXPECT_TRUE(store::hearingDue(db, who, store::now(db, who)));
    db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) VALUES (?, ?, 0, 0, 0)", who, career::offer::HEARING);
    EXPECT_EQ(week::waiting(db, who)[1].line, "The parole board hears you this week");
    EXPECT_EQ(parole::chance(1, 40, 80), 50);
    EXPECT_EQ(parole::chance(12, 80, 80), 10);
    EXPECT_EQ(parole::plead(db, who, 51), false);
    EXPECT_FALSE(store::hearingDue(db, who, store::now(db, who) + 3));
    EXPECT_TRUE(store::hearingDue(db, who, store::now(db, who) + 4));
    EXPECT_EQ(parole::plead(db, who, 50), true);
    EXPECT_EQ(number("SELECT out FROM data"), 1);
}

TEST_F(Prison, AnUnfinishedEscapeHasFailedAndASuccessTakesItBack) {
    using namespace escape;
    EXPECT_FALSE(available(db, who));
    convict::writeSentence(db, who, 40, 2, false);
    db.exec("UPDATE data SET weekpoints = 10");
    EXPECT_EQ(begin(db, who).lack, Outcome::Lack::ENERGY);
    db.exec("UPDATE data SET weekpoints = 100");
    EscapeAttempt attempt = begin(db, who);
    EXPECT_EQ(number("SELECT weekpoints * 1000 + out FROM data"), 70'052);
    EXPECT_EQ(week::waiting(db, who)[0].line, "You are in prison (weeks left: 52)");
    EXPECT_FALSE(available(db, who));
    EXPECT_EQ(succeed(db, who, attempt, 1), 26);
    EXPECT_EQ(number("SELECT jail + out FROM data"), 0);
    EXPECT_EQ(store::record(db, who).fugitiveLeft, 40);
    EXPECT_EQ(manhuntWeeks(false, 2), 20);
    EXPECT_EQ(manhuntWeeks(true, 3), 52);

    EXPECT_EQ(escape::weekly(db, who, 0.9), Manhunt::RUNNING);
    EXPECT_EQ(week::waiting(db, who)[0].line, "On the run: 26 weeks until the manhunt ends");
    // Who stands before a court meanwhile goes back, guilty or not.
    EXPECT_EQ(tried(2, 50, Verdict::FREE).weeks, 66);
    db.exec("UPDATE prison_record SET convictions = 5, fugitiveUntil = 1, fugitiveLeft = 20");
    db.exec("UPDATE data SET jail = 0, out = 0");
    store::endSentence(db, who);
    EXPECT_EQ(tried(3, 80, Verdict::FREE).weeks, 46); // though it would have been for life
    succeed(db, who, {done()}, 3);
    EXPECT_EQ(escape::weekly(db, who, 0.001), Manhunt::CAUGHT);
    EXPECT_EQ(number("SELECT jail * 1000 + out FROM data"), 1072);
    EXPECT_FALSE(store::record(db, who).fugitive());
    EXPECT_FALSE(available(db, who));

    succeed(db, who, {done()}, 3);
    db.exec("UPDATE prison_record SET fugitiveUntil = ?", store::now(db, who));
    EXPECT_EQ(escape::weekly(db, who, 0), Manhunt::OVER);
    EXPECT_EQ(escape::weekly(db, who, 0), Manhunt::NONE);
}

TEST_F(Prison, TheDeadAreNeitherTriedNorJailed) {
    store::openCase(db, who, 2, 50);
    death::store::die(db, who);
    EXPECT_FALSE(store::pendingCase(db, who));
    store::openCase(db, who, 2, 50);
    EXPECT_FALSE(store::pendingCase(db, who));
    convict::writeSentence(db, who, 20, 2, false);
    EXPECT_EQ(number("SELECT jail FROM data"), 2);
}

TEST_F(Prison, AnOlderSaveKeepsItsPrisoner) {
    db.exec("DELETE FROM prison_record");
    db.exec("UPDATE data SET jail = 1, out = 5200");
    schema::ensure(db, who);
    schema::ensure(db, who);
    EXPECT_TRUE(store::life(db, who));
    EXPECT_EQ(store::record(db, who).convictions, 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM prison_record"), 1);
}
