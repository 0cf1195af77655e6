// The market in a career: its past, its weeks, and what a trade takes and brings.
#include "market.h"
#include "business/solvency/store.h"
#include "business/stocks/career.h"
#include "business/stocks/drivers.h"
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/wealth/store.h"
#include "career/week/ledger.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::stocks;
using store::Unit;

namespace {

struct Exchange {
    Market career;
    db::Connection& db = career.db;
    int who = career.who;
    explicit Exchange(int year = 2024, int week = 1) : career(year) {
        db.exec("UPDATE data SET week = ?", week);
        career.open();
        setCash(1'000'000);
    }
    int64_t cash() { return db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who); }
    void setCash(int64_t cash) { db.exec("UPDATE data SET cash = ? WHERE who = ?", cash, who); }
    int now() { return week::state::stored(db, who).abs(); }
    // The market alone.
    void weeks(int count) {
        for (int i = 0; i < count; i++) {
            db.exec("UPDATE data SET year = year + week / 48, week = week % 48 + 1");
            store::weekly(db, who, now(), {.drift = 0.55});
        }
    }
    bool noticed(const std::string& text) {
        return db.value<bool>("SELECT EXISTS (SELECT 1 FROM noti WHERE message LIKE '%' || ? || '%')", text);
    }
    std::string prices() {
        std::string all;
        for (auto& [ticker, close] : db.rows<std::string, std::string>(
                 "SELECT ticker, printf('%.6f', close) FROM stock_quote ORDER BY rowid"))
            all += ticker + " " + close + "\n";
        return all;
    }
};

} // namespace

TEST(StockMarket, OpensWithAPastThatEndsToday) {
    Exchange modern;
    EXPECT_EQ(modern.db.value<int>("SELECT COUNT(*) FROM stock_listing"), 33);
    auto star = store::history(modern.db, modern.who, "STAR");
    ASSERT_EQ(star.size(), 105u);
    EXPECT_NEAR(star.back().value, catalog::priceAt(*catalog::get("STAR"), 2024), 1e-5);
    EXPECT_EQ(star.back().abs, modern.now());

    std::string before = modern.prices();
    schema::ensure(modern.db, modern.who);
    EXPECT_EQ(modern.prices(), before);

    Exchange old(1990, 10);
    EXPECT_EQ(old.db.value<int>("SELECT COUNT(*) FROM stock_listing"), 15);
    EXPECT_EQ(store::history(old.db, old.who, "TUNE").size(), 10u); // listed this year
}

TEST(StockMarket, AWeekReplaysToTheLastDecimal) {
    Exchange one, two;
    for (Exchange* each : {&one, &two}) {
        store::buy(each->db, each->who, "PEAR", 50'000);
        each->weeks(60);
    }
    EXPECT_EQ(one.prices(), two.prices());
    EXPECT_NEAR(store::portfolio(one.db, one.who).history.back().value, store::held(one.db, one.who).value, 0.01);
    // Some of them as they were when this was written, whatever the machine.
    Exchange eighties(1986);
    eighties.weeks(100);
    std::string closes;
    for (const char* ticker : {"PEAR", "STAR", "VNTR", "SKYR"})
        closes += functions::fixed(store::price(eighties.db, eighties.who, ticker)->now, 6) + " ";
    EXPECT_EQ(closes, "42.534683 183.886326 102.252367 61.871284 ");
}

TEST(StockMarket, OldInvestmentsBecomeShares) {
    Market career(2010);
    db::Connection& db = career.db;
    int who = career.who;
    career.open();
    db.exec("DELETE FROM stock_meta");
    db.exec("INSERT INTO market (who, asset, week, price) "
            "SELECT who, asset, week, 120 FROM market WHERE asset = 'index'");
    db.exec("INSERT INTO holding (who, asset, units, cost) "
            "VALUES (?1, 'index', 10, 1000), (?1, 'painting', 2, 200)",
            who);
    career.open();
    auto held = store::holdings(db, who);
    ASSERT_EQ(held.size(), 1u);
    EXPECT_EQ(held[0].inst.ticker, "STAR");
    EXPECT_NEAR(held[0].value(), 1400, 0.01);
    EXPECT_DOUBLE_EQ(held[0].cost, 1200);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM holding"), 0);
    EXPECT_NEAR(wealth::store::portfolioValue(db, who), 1400, 0.01);
}

TEST(StockMarket, WhatATradeTakesTheAccountLoses) {
    struct Case {
        int year;
        double shares, fee, total; // of $1,000 at $50
    };
    for (const Case& each : {Case{1990, 950 / 50.05, 49.5, 999.5},
                             {2005, 990.01 / 50.05, 9.99, 1000},
                             {2024, 1000 / 50.05, 0, 1000}}) {
        Exchange market(each.year);
        db::Connection& db = market.db;
        int who = market.who;
        db.exec("INSERT INTO stock_quote (who, ticker, abs, close) VALUES (?, 'PEAR', ?, 50)", who, market.now());
        int64_t before = market.cash();
        ASSERT_TRUE(store::buy(db, who, "PEAR", 1000));
        EXPECT_EQ(before - market.cash(), 1000) << each.year;
        store::Line bought = store::activity(db, who).at(0);
        EXPECT_NEAR(bought.shares, each.shares, 1e-8);
        EXPECT_NEAR(bought.price, 50.05, 1e-9);
        EXPECT_DOUBLE_EQ(bought.fee, each.fee);
        EXPECT_DOUBLE_EQ(bought.amount, each.total);
        EXPECT_DOUBLE_EQ(store::position(db, who, "PEAR")->cost, each.total);

        ASSERT_TRUE(store::sell(db, who, "PEAR", bought.shares / 2));
        EXPECT_NEAR(store::position(db, who, "PEAR")->cost, each.total / 2, 0.01);
        before = market.cash();
        ASSERT_TRUE(store::sell(db, who, "PEAR", 1e9));
        EXPECT_EQ(market.cash() - before, int64_t(store::activity(db, who).at(0).amount));
        EXPECT_FALSE(store::position(db, who, "PEAR"));
        EXPECT_EQ(store::sell(db, who, "PEAR", 1).message, "You don't own any.");
    }
}

TEST(StockMarket, ARefusedOrderCostsNothing) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    EXPECT_EQ(store::buy(db, who, "PEAR", 1'000'002).message, "Not enough cash.");
    EXPECT_EQ(store::buy(db, who, "PEAR", 0.5).message, "That's too little to trade.");
    EXPECT_EQ(store::buy(db, who, "SOAP", 500).message, "Not on the market.");
    EXPECT_EQ(store::buyBond(db, who, "TN5", 99).message, "That's too little to trade.");
    EXPECT_EQ(store::buyBond(db, who, "PEAR", 1000).message, "Not on the market.");
    EXPECT_FALSE(store::chain(db, who, "BTCN", 8));
    EXPECT_FALSE(store::buyOption(db, who, "TB1", model::Option::CALL, 100, 8, 1));
    EXPECT_FALSE(store::buyOption(db, who, "STAR", model::Option::CALL, 100, 8, 50));
    EXPECT_EQ(market.cash(), 1'000'000);
    EXPECT_TRUE(store::activity(db, who).empty());
    EXPECT_TRUE(store::buy(db, who, "PEAR", 1'000'000)); // all of it, to the dollar
    EXPECT_EQ(market.cash(), 0);
}

TEST(StockMarket, BondsPayEveryWeekAndComeBack) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    ASSERT_TRUE(store::buyBond(db, who, "TB1", 48'000));
    EXPECT_DOUBLE_EQ(store::held(db, who).value, 48'000);
    market.weeks(10);
    EXPECT_EQ(market.cash(), 952'000 + 10 * 42); // 4.2 per cent a year
    auto lines = store::activity(db, who);
    EXPECT_EQ(lines.size(), 1u + 3); // a line a month
    market.weeks(38);
    EXPECT_EQ(market.cash(), 1'000'000 + 48 * 42);
    EXPECT_TRUE(store::held(db, who).bonds.empty());
    EXPECT_TRUE(market.noticed("$48,000 is back in your account"));

    ASSERT_TRUE(store::buyBond(db, who, "TB10", 10'000));
    db.exec("UPDATE stock_bond SET rate = 0.01"); // hardly anybody wants it now
    int64_t before = market.cash();
    ASSERT_TRUE(store::sellBond(db, who, store::held(db, who).bonds.at(0).id));
    EXPECT_EQ(market.cash() - before, int64_t(10'000 * (1 - 0.9 * 10 * 0.032)));
}

TEST(StockMarket, AnOptionIsSettledOnItsDay) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    double spot = store::price(db, who, "STAR")->now;
    ASSERT_TRUE(store::buyOption(db, who, "STAR", model::Option::CALL, spot / 2, 4, 1));
    ASSERT_TRUE(store::buyOption(db, who, "STAR", model::Option::PUT, spot / 2, 4, 1) ||
                db.exec("INSERT INTO stock_option (who, id, ticker, kind, strike, expiryAbs, contracts, premium, "
                        "boughtAbs, state) "
                        "VALUES (?, NULL, 'STAR', 'put', ?, ?, 1, 1, 1, 'open')",
                        who, spot / 2, market.now() + 4));
    market.weeks(2);
    EXPECT_FALSE(market.noticed("expires next week"));
    market.weeks(1);
    EXPECT_TRUE(market.noticed("Your STAR option expires next week"));
    int64_t before = market.cash();
    market.weeks(1);
    double closed = store::price(db, who, "STAR")->now;
    EXPECT_EQ(market.cash() - before, int64_t((closed - std::round(spot / 2 * 1e4) / 1e4) * 100));
    EXPECT_EQ(store::activity(db, who).at(0).kind, "expired");
    EXPECT_TRUE(store::held(db, who).options.empty());

    ASSERT_TRUE(store::buyOption(db, who, "PEAR", model::Option::PUT, store::price(db, who, "PEAR")->now, 8, 2));
    before = market.cash();
    store::OptionHeld option = store::held(db, who).options.at(0);
    ASSERT_TRUE(store::sellOption(db, who, option.id));
    EXPECT_EQ(market.cash() - before, int64_t(option.value * 0.98));
}

TEST(StockMarket, ASplitChangesNobodysWorth) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    db.exec("UPDATE stock_quote SET close = 2400 WHERE ticker = 'PEAR'");
    db.exec("UPDATE stock_listing SET fair = 2400 WHERE ticker = 'PEAR'");
    db.exec("INSERT INTO stock_vest (who, id, ticker, sharesLeft, perWeek, brand) "
            "VALUES (?, NULL, 'PEAR', 12, 1, 'x')",
            who);
    db.exec("INSERT INTO brand_deal (who, id, brand, pay, weeksLeft, morals) VALUES (?, NULL, 'x', 1, 9, 0)", who);
    ASSERT_TRUE(store::buy(db, who, "PEAR", 10, Unit::SHARES));
    market.weeks(1);
    EXPECT_LT(store::price(db, who, "PEAR")->now, 800);
    EXPECT_NEAR(*store::price(db, who, "PEAR")->before, 600, 1e-6);
    EXPECT_DOUBLE_EQ(store::position(db, who, "PEAR")->shares, 44); // with the first of those to come
    EXPECT_DOUBLE_EQ(db.value<double>("SELECT sharesLeft FROM stock_vest"), 44);
}

TEST(StockMarket, WhatFallsToNothingLeavesForGood) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    ASSERT_TRUE(store::buy(db, who, "MRCH", 1000));
    db.exec("UPDATE stock_quote SET close = 0.02 WHERE ticker = 'MRCH'");
    db.exec("UPDATE stock_listing SET fair = 0.02 WHERE ticker = 'MRCH'");
    market.weeks(2);
    EXPECT_FALSE(store::position(db, who, "MRCH"));
    EXPECT_FALSE(store::listed(db, who).contains("MRCH"));
    EXPECT_FALSE(store::buy(db, who, "MRCH", 1000));
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM stock_listing WHERE ticker = 'MRCH'"), 1);
}

TEST(StockMarket, HistoryComesToEveryCareer) {
    Exchange eighties(1987, 38);
    eighties.weeks(1);
    auto star = store::price(eighties.db, eighties.who, "STAR");
    EXPECT_LT(star->change(), -8);
    EXPECT_TRUE(eighties.noticed("Black Monday"));
    EXPECT_EQ(eighties.db.value<std::string>("SELECT kind FROM news WHERE headline LIKE 'Black Monday%'"),
              "market");

    Exchange millennium(2000, 48);
    millennium.weeks(1);
    EXPECT_EQ(millennium.db.value<int>("SELECT COUNT(*) FROM stock_event WHERE key = 'internet'"), 3);
    EXPECT_FALSE(store::listed(millennium.db, millennium.who).contains("GOGL"));
    millennium.weeks(1);
    EXPECT_EQ(
        millennium.db.value<int>("SELECT COUNT(*) FROM stock_news WHERE headline LIKE 'The internet changes%'"), 3);
    millennium.weeks(3 * 48);
    EXPECT_TRUE(store::listed(millennium.db, millennium.who).contains("GOGL"));
    EXPECT_EQ(store::news(millennium.db, millennium.who, "GOGL", 99).back().headline,
              "Goggle lists on the market today");
}

TEST(StockMarket, TheBankSellsPapersFirst) {
    Exchange market;
    db::Connection& db = market.db;
    int who = market.who;
    ASSERT_TRUE(store::buy(db, who, "STAR", 10'000));
    ASSERT_TRUE(store::buy(db, who, "BTCN", 10'000));
    ASSERT_TRUE(store::buyBond(db, who, "TN5", 10'000));
    ASSERT_TRUE(store::buyOption(db, who, "PEAR", model::Option::CALL, 275, 8, 1));
    db.exec("INSERT INTO stock_tip (who, id, abs, ticker, direction, source, insider, untilAbs, state, profit) "
            "VALUES (?, NULL, 1, 'STAR', -1, 'Kim', 1, 999999, 'new', 0)",
            who);
    std::string order;
    for (const store::Seizable& each : store::seizable(db, who)) order += each.label + ", ";
    EXPECT_EQ(order, "PEAR CALL, Bitcorn, Star 500 Index, T-Note 5 Years, ");

    market.setCash(-9'500);
    db.exec("UPDATE solvency SET weeksRed = 3");
    market.career.week();
    EXPECT_GT(market.cash(), 0);
    EXPECT_GT(week::ledger::earned(db, who, "SOLD BY THE BANK"), 9'000);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM solvency_log"), 1);
    EXPECT_EQ(db.value<std::string>("SELECT state FROM stock_tip WHERE source = 'Kim'"),
              "new"); // it wasn't the player
}

TEST(StockMarket, WhatRisesAndFallsBackLeavesNothingBehind) {
    Exchange market(2015);
    db::Connection& db = market.db;
    auto listed = store::listed(db, market.who);
    double worth = 1;
    for (int year = 0; year < 40; year++)
        for (double share : {0.02, 0.3, 0.22, 0.0, 0.16, 0.11, 0.08, 0.06, 0.04, 0.03, 0.02, 0.02}) {
            db.exec("UPDATE label_co SET share = ? WHERE id = 13", share);
            double push = stocks::drivers::pushes(db, market.who, {1, 2015, 1, listed})["RKHS"];
            EXPECT_LE(std::abs(push), 0.06);
            worth *= 1 + push;
        }
    EXPECT_NEAR(worth, 1, 0.4);
}

TEST(StockMarket, TheCareerMovesItsWorld) {
    Exchange market(2015);
    db::Connection& db = market.db;
    int who = market.who;
    auto listed = store::listed(db, who);
    auto moved = [&](int abs) {
        std::string all;
        for (const auto& event : stocks::drivers::events(db, who, {abs, 2015, 9, listed}))
            all += event.ticker + " " + functions::fixed(event.shock, 3) + " ";
        return all;
    };
    EXPECT_EQ(moved(1), "");
    db.exec("INSERT INTO brand_deal (who, id, brand, pay, weeksLeft, morals) "
            "VALUES (?, NULL, 'STREAMBOX', 1, 9, 0)",
            who);
    db.exec("INSERT INTO scandal (who, kind, severity, year, week, open) VALUES (?, 'party', 1, 2015, 1, 1)", who);
    EXPECT_EQ(moved(2), "STBX -0.080 ");
    EXPECT_EQ(moved(3), ""); // it is still open, and known

    db.exec("DELETE FROM label_roster");
    db.exec("INSERT INTO award_ceremony (who, year, ceremony, state, nominatedAbs, heldAbs) "
            "VALUES (?, 2015, 5, 'decided', 0, 4)",
            who);
    for (int i = 0; i < 5; i++) {
        db.exec("INSERT INTO label_roster (who, labelId, artist, state) VALUES (?, 13, ?, 'active')", who, 70 + i);
        db.exec("INSERT INTO award_nominee (who, year, ceremony, npc, artist, won) VALUES (?, 2015, 5, 1, ?, 1)",
                who, "n" + std::to_string(70 + i));
    }
    EXPECT_EQ(moved(4), "VCMD 0.030 RKHS 0.060 ");
}
