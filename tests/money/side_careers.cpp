// Producing and acting beside the music.
#include "side_careers.h"
#include "business/actor_career/catalog.h"
#include "business/actor_career/store.h"
#include "business/producer_career/store.h"
#include "business/sidecareer/bill.h"
#include "career/week/ledger.h"
#include "career/week/waiting.h"
#include "lived.h"
#include "market.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace game;

static const Lived films({.names = {actor_career::catalog::OPENERS.begin(), actor_career::catalog::OPENERS.end()}});
static const Lived clients({.names = {"GHOST ON LINE #"}});

TEST(SideCareers, BillsGrowWithTheCashAndBecomeDebts) {
    using namespace sidecareer;
    struct Case {
        double cash;
        int64_t bill;
    };
    for (const Case& each : std::vector<Case>{{-5000, 1000},
                                              {10'000, 1000},
                                              {20'000, 1623},
                                              {100'000, 5000},
                                              {10'000'000, 100'000},
                                              {200'000'000, 300'000}})
        EXPECT_EQ(weeklyBill(each.cash), each.bill);
    SettleResult poor = settleCash(3000, 10'000, 4000);
    EXPECT_EQ(poor.debtPaid, 750);
    EXPECT_EQ(poor.billPaid, 2250);
    EXPECT_EQ(poor.debt, 11'000);
    EXPECT_EQ(settleCash(-2000, 500, 1000).debt, 1500);
    EXPECT_EQ(nextHeat(50, false, true), 55);
    EXPECT_EQ(nextHeat(3, false, false), 0);
}

TEST(SideCareers, ProducersAreAsGoodAsTheirStudio) {
    using namespace producer_career;
    EXPECT_EQ(model::staffCapacity(299, "executive"), 1);
    EXPECT_EQ(model::staffCapacity(1200, "executive"), 5);
    EXPECT_EQ(model::jobSpeed(catalog::JOBS[0], 0, {}, 0, "songwriter"), 50);
    EXPECT_EQ(model::jobSpeed(catalog::JOBS[0], 0, {}, 0, "beatmaker"), 65);
    model::CatalogEntry entry{.quality = 5};
    EXPECT_EQ(model::royalty(entry, {}), 550);
    entry.weeksOut = 12;
    EXPECT_EQ(model::royalty(entry, {}), 275);
    EXPECT_EQ(model::satisfaction(catalog::JOBS[0], 0.9 * model::jobExpectation(catalog::JOBS[0]), 0).reputation,
              3);
}

TEST(SideCareers, OddsAndPayOfAnActorFollowTheirRules) {
    using namespace actor_career::model;
    Profile player{.acting = 40, .moves = {{"EMOTION", 10}}, .popularity = 20, .agentTier = 1, .reputation = 10};
    EXPECT_EQ(chance(38, player, true, false), 80);
    EXPECT_EQ(walkChance(0, 0, 0), 22);
    EXPECT_EQ(walkChance(3, 0, 0), 76);
    EXPECT_EQ(expected(approach("SAFE"), player, "Drama", 4), 61);
    EXPECT_EQ(moodAfter(60, 30, approach("IMPROVISE")), 46);
    EXPECT_DOUBLE_EQ(fame(type("sitcom"), size("LEAD"), 70), 3.8);
    EXPECT_EQ(xp(type("sitcom"), size("LEAD"), 75), 166);
    EXPECT_EQ(renewChance(7), 55);
    Listing offer{.fee = 100'000};
    push(offer, 2);
    EXPECT_EQ(offer.fee, 118'000);
    EXPECT_EQ(offer.backend, 0);
    EXPECT_EQ(locked(type("sitcom"), {}), "NEEDS AN AGENT (TIER 1)");
}

TEST(SideCareers, ABoardStaysForItsWeek) {
    Market career(2010);
    career.open();
    side_careers::begin(career.db, career.who);
    auto titles = [&] {
        std::string all;
        for (const auto& row : actor_career::store::board(career.db, career.who))
            all += row.title + row.size + "\n";
        return all;
    };
    std::string first = titles();
    EXPECT_EQ(titles(), first);
    career.week();
    EXPECT_NE(titles(), first);
    std::set<std::string> made;
    for (std::string_view opener : actor_career::catalog::OPENERS)
        for (size_t i = 0; i < actor_career::catalog::NOUNS.size(); i += 2) {
            std::string title = std::string(opener) + " " + std::string(actor_career::catalog::NOUNS[i]);
            career.db.exec(
                "INSERT INTO actor_contract (who, type, kind, title, phase) VALUES (?, 'indie', 'film', ?, "
                "'fired')",
                career.who, title);
            made.insert(title);
        }
    for (int week = 0; week < 12; week++) {
        career.week();
        std::set<std::string> different = made;
        auto board = actor_career::store::board(career.db, career.who);
        for (const auto& row : board) different.insert(row.title);
        EXPECT_EQ(different.size(), made.size() + board.size());
    }
}

TEST(SideCareers, AFilmIsPaidHalfNowAndHalfAtTheWrap) {
    Market career(2010);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    db.exec("UPDATE data SET cash = 9000");
    side_careers::begin(db, who);
    auto cash = [&] { return db.value<int64_t>("SELECT cash FROM data"); };
    db.exec("INSERT INTO actor_audition (who, slot, type, kind, title, maker, director, genre, size, fee, weeks, "
            "stage, "
            "expires) VALUES (?, 60, 'indie', 'film', 'Crimson Alibi', 'Lantern House', 'Ruth Ellingboe', 'Drama', "
            "'CAMEO', 10000, 2, 'offer', ?)",
            who, career::record(db, who).abs() + 1);
    auto told = [&](const char* line = "They want you in Crimson Alibi: answer the casting") {
        return std::ranges::count(week::waiting(db, who), line, &week::Decision::line);
    };
    EXPECT_EQ(told(), 1);
    career.week();
    EXPECT_EQ(told(), 0);
    EXPECT_EQ(told("Last week to answer: Crimson Alibi"), 1);
    int64_t before = cash();
    auto film = actor_career::store::accept(db, who, 60);
    ASSERT_TRUE(film);
    EXPECT_EQ(told(), 0);
    EXPECT_EQ(cash() - before, 4500); // less the agent's tenth
    EXPECT_FALSE(actor_career::store::take(db, who, film.contract, "SAFE"));
    for (int week = 0; week < 2; week++) {
        career.week();
        before = cash();
        EXPECT_TRUE(actor_career::store::take(db, who, film.contract, "METHOD"));
        EXPECT_FALSE(actor_career::store::take(db, who, film.contract, "SAFE"));
    }
    EXPECT_EQ(cash() - before, 4500);
    EXPECT_EQ(actor_career::store::contract(db, who, film.contract)->phase, "post");
    for (int week = 0; week < 6; week++) career.week();
    EXPECT_EQ(actor_career::store::contract(db, who, film.contract)->phase, "release");
}

TEST(SideCareers, WhoNeverTurnsUpIsWarnedAndFired) {
    Market career(2010);
    career.open();
    side_careers::begin(career.db, career.who);
    career.db.exec(
        "INSERT INTO actor_contract (who, type, kind, title, director, size, phase, scenes, per_week) VALUES (1, "
        "'studio', 'film', 'Paper Storm', 'Suki Narimoto', 'SUPPORTING', 'shooting', 10, 2)");
    for (const char* line : {"Your scenes in Paper Storm are waiting", "Your scenes in Paper Storm are waiting",
                             "Suki Narimoto is about to fire you from Paper Storm"}) {
        EXPECT_EQ(std::ranges::count(week::waiting(career.db, career.who), line, &week::Decision::line), 1) << line;
        career.week();
    }
    EXPECT_EQ(career.db.value<std::string>("SELECT phase FROM actor_contract"), "fired");
    EXPECT_EQ(actor_career::store::read(career.db, 1).fired, 1);
}

TEST(SideCareers, AProductionIsDeliveredPaidAndKeepsPaying) {
    Market career(2010);
    career.open();
    db::Connection& db = career.db;
    producer_career::store::join(db, 1, "beatmaker");
    EXPECT_EQ(producer_career::store::board(db, 1).size(), 3u);
    db.exec("UPDATE producer_job SET job_id = 1, pay = 2000 WHERE slot = 1");
    EXPECT_TRUE(producer_career::store::takeJob(db, 1, 1));
    EXPECT_FALSE(producer_career::store::takeJob(db, 1, 2));
    career.week();
    EXPECT_EQ(producer_career::store::read(db, 1).productions, 1);
    int64_t fee = week::ledger::earned(db, 1, "PRODUCER");
    EXPECT_GT(fee, 0);
    career.week();
    int64_t royalty = week::ledger::earned(db, 1, "PRODUCER");
    EXPECT_GT(royalty, 0);
    EXPECT_LT(royalty, fee);
    EXPECT_TRUE(producer_career::store::takeJob(db, 1, 1)); // a new week, a new booking
    producer_career::store::leave(db, 1);
    producer_career::store::join(db, 1, "beatmaker");
    EXPECT_EQ(producer_career::store::takeJob(db, 1, 1).message, "ONE COMMISSION PER WEEK"); // with a break between
}

TEST(SideCareers, SayThatTheirDecisionsWait) {
    Market career(2010);
    career.open();
    db::Connection& db = career.db;
    side_careers::begin(db, 1);
    producer_career::store::join(db, 1, "beatmaker");
    db.exec("INSERT INTO producer_catalog (who, prod_id, name, artist, genre, type, quality, fee, released, boost, "
            "weeks_out) "
            "VALUES (1, 1, 'Demo Beat', 'Otis Farrow', 'Pop', 'BEAT', 5, 900, 1, 0, 0)");
    auto waits = [&](const char* scene) {
        return std::ranges::count(week::waiting(db, 1), scene, &week::Decision::scene) == 1;
    };
    EXPECT_FALSE(waits("producerevent"));
    producer_career::store::generateEvent(db, 1, 3);
    EXPECT_TRUE(waits("producerevent"));
    const producer_career::catalog::Event* event = producer_career::store::currentEvent(db, 1);
    ASSERT_TRUE(event);
    db.exec("UPDATE data SET cash = 100000");
    EXPECT_TRUE(producer_career::store::resolveEvent(db, 1, event->choices[0].id));
    EXPECT_FALSE(waits("producerevent"));
    EXPECT_FALSE(waits("producercareer"));
    db.exec("UPDATE producer_career SET debt = 500");
    EXPECT_TRUE(waits("producercareer")) << "the bills eat what comes in";
    db.exec("INSERT INTO actor_contract (who, id, kind, title, phase) VALUES (1, 7, 'film', 'Paper Storm', "
            "'shooting')");
    db.exec("INSERT INTO actor_event (who, contract, event_id, week) VALUES (1, 7, 1, 0)");
    EXPECT_TRUE(waits("actor_set"));
}
