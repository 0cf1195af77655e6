// A career that sets its own numbers.
#include "business/business/store.h"
#include "career.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "music/era/store.h"
#include "progress/sandbox/schema.h"
#include "progress/sandbox/store.h"

#include <numeric>

using namespace game;
using namespace sandbox;

TEST(Sandbox, SetsWhatItSaysAndOnlyThere) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    EXPECT_FALSE(store::set(db, 1, "cash", 5));
    EXPECT_FALSE(store::hold(db, 1, 5));
    EXPECT_FALSE(store::setShare(db, 1, 0, 0.5));
    schema::mark(db, 1);
    EXPECT_FALSE(store::set(db, 1, "name", 5));
    for (const store::SandboxField& field : store::FIELDS) {
        EXPECT_EQ(store::set(db, 1, field.key, field.max + 1), field.max) << field.key;
        EXPECT_EQ(store::value(db, 1, field.key), field.max) << field.key;
    }
    EXPECT_EQ(store::set(db, 1, "lyrics", 50), 50);
    EXPECT_EQ(db.rows<int>("SELECT level FROM skill_move WHERE skill = 'lyrics' ORDER BY rowid"),
              (std::vector<int>{17, 17, 16}));
}

TEST(Sandbox, HoldsAPopularityFromWeekToWeek) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    schema::mark(db, 1);
    store::set(db, 1, "popularity", 80);
    week::weeks(db, 1, 6);
    EXPECT_EQ(career::record(db, 1).popularity, 80);
    store::hold(db, 1, std::nullopt);
    week::weeks(db, 1, 6);
    EXPECT_LT(career::record(db, 1).popularity, 80);
}

TEST(Sandbox, SharesTheMarketAsTold) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    schema::mark(db, 1);
    EXPECT_FALSE(schema::setMarket(db, 1, "wild"));
    schema::setMarket(db, 1, "frozen");
    store::setShare(db, 1, 5, 0.95);
    auto shares = *era::store::shares(db, 1);
    EXPECT_NEAR(std::accumulate(shares.begin(), shares.end(), 0.0), 1, 1e-5);
    EXPECT_NEAR(shares[5], 0.9, 0.01);
    week::weeks(db, 1, 4);
    EXPECT_EQ(*era::store::shares(db, 1), shares);
    db.exec("INSERT INTO genre_move (who, genre, kind) VALUES (1, 'Pop', 'boom')");
    store::resetMarket(db, 1);
    EXPECT_LT((*era::store::shares(db, 1))[5], 0.1);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM genre_move"), 0);
}

TEST(Sandbox, TaxesOnlyWhatWasEarned) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    schema::mark(db, 1);
    auto profit = [&] { return business::store::incomeTax(db, 1, 2015)->profit; };
    int64_t before = profit();
    db.exec("UPDATE data SET cash = cash + 50000");
    store::set(db, 1, "cash", 10'000'000'000);
    EXPECT_EQ(profit(), before + 50'000);
    store::set(db, 1, "cash", 20'000);
    EXPECT_EQ(profit(), 20'000) << "what isn't there any more";
}

TEST(Sandbox, IsEditedFromHome) {
    CareerPlayer player(2015);
    schema::mark(player.save(), 1);
    player.enter("home").enter("sandbox_edit").tap("Money").wait().tap("$10K");
    for (int i = 0; i < 12; i++) player.tap("00"); // more digits than there is money
    player.tap("Set").wait(400);
    EXPECT_EQ(player.number("SELECT cash FROM data"), 1'000'000'000'000);
    EXPECT_TRUE(player.sees("Money set to $1,000,000,000,000."));
    player.tap("Popularity").wait().tap("Set").wait().tap("Held at 1. Tap to let it move with your career.").wait();
    EXPECT_FALSE(store::held(player.save(), 1));
}
