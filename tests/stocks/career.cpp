// Tips, the office that watches, and brands that pay in shares.
#include "business/stocks/career.h"
#include "business/stocks/store.h"
#include "business/wealth/store.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "market.h"

#include <gtest/gtest.h>

using namespace game;
namespace insider = stocks::career;
namespace store = stocks::store;
namespace model = stocks::model;

namespace {

// Gives each test a career of its own in 2024 with a million in cash. The members after star take
// their values from it, so star has to stay the first. The week in now is read once the career is
// open, and it doesn't move when a test changes the week in data.
struct Insiders : testing::Test {
    Market star{2024};
    db::Connection& db = star.db;
    int who = star.who;
    int now = 0;
    Insiders() {
        star.open();
        db.exec("UPDATE data SET cash = 1000000");
        now = week::state::stored(db, who).abs();
    }
    void tip(const char* ticker, int direction, bool insider = true) {
        db.exec("INSERT INTO stock_tip (who, id, abs, ticker, direction, source, insider, untilAbs, state, "
                "profit) "
                "VALUES (?, NULL, ?, ?, ?, 'Kim', ?, ?, 'new', 0)",
                who, now, ticker, direction, insider, now + 1);
    }
    std::string states() {
        std::string all;
        // Each state is put in front of the earlier ones, which turns the inbox, newest first,
        // into the order in which the test gave the tips.
        for (const insider::Tip& tip : insider::inbox(db, who).tips) all = tip.state + " " + all;
        return all;
    }
};

} // namespace

TEST_F(Insiders, FriendsTellWhatIsComing) {
    db.exec("UPDATE rappers SET relationship = 100, name = 'Kim' WHERE id = 1");
    db.exec("INSERT INTO stock_ipo (who, ticker, state) VALUES (?, 'OWN', 'listed')", who); // the player's label
    int told = 0;
    for (int abs = now; abs < now + 200; abs++) {
        // Each round starts with no events and no tips, so the 200 weeks are separate tries.
        db.exec("DELETE FROM stock_event");
        db.exec("DELETE FROM stock_tip");
        // Of three events due next week only the fall of PEAR may be told. AMZE moves by just 3
        // percent, and OWN, though it moves the most, is the player's own label.
        db.exec("INSERT INTO stock_event (who, id, abs, ticker, shock, key) "
                "VALUES (?1, NULL, ?2, 'PEAR', -0.08, 'scandal'), (?1, NULL, ?2, 'AMZE', 0.03, "
                "'awards'), (?1, NULL, ?2, 'OWN', 0.09, 'awards')",
                who, abs + 1);
        insider::onWeekEvents(db, who, abs);
        for (const insider::Tip& tip : insider::inbox(db, who).tips) {
            // Tips from other sources may turn up as well and say nothing about friends.
            if (!tip.insider) continue;
            told++;
            EXPECT_EQ(tip.source + " " + tip.ticker, "Kim PEAR");
            // The direction follows the sign of the shock, here a fall, and the tip lasts until
            // the week in which it happens.
            EXPECT_EQ(tip.direction, -1);
            EXPECT_EQ(tip.until, abs + 1);
        }
    }
    // 90 are expected, with a spread of about 7, so the bounds lie some three and a half spreads
    // away on both sides.
    EXPECT_GT(told, 65); // of 200, with a chance of 0.45
    EXPECT_LT(told, 115);
}

TEST_F(Insiders, OnlyWhoFollowsATipHasTradedOnIt) {
    for (int direction : {1, -1}) {
        tip("PEAR", direction);
        tip("AMZE", direction);
    }
    // The fifth tip says the same as the first but is not from an insider. It counts as unread
    // like the others, yet buying PEAR must not mark it as traded.
    tip("PEAR", 1, false);
    EXPECT_EQ(insider::unread(db, who), 5);
    insider::markSeen(db, who);
    EXPECT_EQ(insider::unread(db, who), 0);
    ASSERT_TRUE(store::buy(db, who, "PEAR", 10'000));
    // A put gains when the price falls, so it follows the downward tip on AMZE and leaves the
    // upward one alone. The shares bought above follow the upward tip on PEAR.
    ASSERT_TRUE(store::buyOption(db, who, "AMZE", model::Option::PUT, store::price(db, who, "AMZE")->now, 8, 1));
    EXPECT_EQ(states(), "traded seen seen traded seen ");
    db.exec("UPDATE data SET week = week + 1");
    // The tips run until this week. Those that were traded on become done, the rest expire.
    store::weekly(db, who, now + 1);
    EXPECT_EQ(states().substr(0, 39), "done expired expired done expired ");
}

TEST_F(Insiders, ATipIsWorthWhatTheOptionsGained) {
    tip("PEAR", 1);
    double spot = store::price(db, who, "PEAR")->now;
    ASSERT_TRUE(store::buyOption(db, who, "PEAR", model::Option::CALL, spot, 8, 10));
    double paid = store::options(db, who).at(0).value;
    db.exec("UPDATE data SET week = week + 1");
    // The tip comes true with a jump of 30 percent in the week it was given for.
    db.exec("INSERT INTO stock_event (who, id, abs, ticker, shock, key) "
            "VALUES (?, NULL, ?, 'PEAR', 0.3, 'record')",
            who, now + 1);
    store::weekly(db, who, now + 1);
    double gain = store::options(db, who).at(0).value - paid;
    EXPECT_GT(gain, paid) << "more than the share itself";
    // The profit on file is what the options themselves gained, within a dollar, and not the rise
    // of the share.
    EXPECT_NEAR(db.value<double>("SELECT profit FROM stock_tip WHERE ticker = 'PEAR' AND insider = 1"), gain, 1);
}

TEST_F(Insiders, TheWatchBureauClosesItsFiles) {
    std::map<std::string, int> outcomes;
    for (int i = 0; i < 600; i++) {
        // The first 300 files are closed without courts and the other 300 with them, so both
        // endings of a serious case are seen.
        prison::schema::enabled = i >= 300; // without courts a case is a larger fine
        db.exec("DELETE FROM stock_probe");
        db.exec("INSERT INTO stock_probe (who, id, startAbs, endAbs, ticker, profit, state, outcome, amount) "
                "VALUES (?, NULL, ?, ?, 'PEAR', 9000, 'open', NULL, 0)",
                who, now, now + i);
        int64_t before = db.value<int64_t>("SELECT cash FROM data");
        insider::onWeekEnd(db, who, now + i, true);
        insider::Probe probe = insider::inbox(db, who).probes.at(0);
        outcomes[probe.outcome + " " + std::to_string(int(probe.amount))]++;
        // The fine on file is exactly what leaves the account. Where the amount is 0, the cash
        // must not change.
        EXPECT_EQ(before - db.value<int64_t>("SELECT cash FROM data"), int64_t(probe.amount));
    }
    EXPECT_EQ(outcomes.size(), 4u);
    // Half of the files end with a fine of three times the profit of 9000, and about three eighths
    // are cleared. The remaining eighth, some 75, is split evenly: a fine of four and a half times
    // the profit without courts, a case with them.
    EXPECT_NEAR(outcomes["fine 27000"], 300, 40);
    EXPECT_NEAR(outcomes["cleared 0"], 226, 40);
    EXPECT_NEAR(outcomes["fine 40500"], 37, 20);
    EXPECT_NEAR(outcomes["case 0"], 37, 20);
    EXPECT_EQ(prison::store::pendingCase(db, who)->crime, 40);
    EXPECT_EQ(prison::store::pendingCase(db, who)->risk, 36);
    // A scandal of severity 3 adds one to this sum and one of severity 2 adds nothing, so the sum
    // has to match the number of cases.
    EXPECT_EQ(db.value<int>("SELECT SUM(severity - 2) FROM scandal WHERE kind = 'A SUSPICIOUS TRADE'"),
              outcomes["case 0"]);
}

TEST_F(Insiders, ABrandPaysHalfInShares) {
    db.exec("INSERT INTO brand_offer (who, id, brand, pay, weeks, morals, weeksLeft) "
            "VALUES (?, 7, 'STREAMBOX', 10000, 12, 0, 4)",
            who);
    EXPECT_FALSE(insider::offerStock(db, who, 7, "STREAMBOX"));
    // Whether a brand offers shares is left to chance, so the offer is made again each week until
    // it does, with thirty weeks as the limit.
    for (int abs = now; !insider::offerStock(db, who, 7, "STREAMBOX"); abs++) {
        ASSERT_LT(abs, now + 30);
        insider::newOffer(db, who, 7);
        insider::onWeekEnd(db, who, abs, true);
    }
    ASSERT_TRUE(wealth::store::sign(db, who, 7));
    // Half of the weekly 10000 stays as money.
    EXPECT_EQ(wealth::store::deals(db, who).active.at(0).pay, 5000);
    EXPECT_EQ(insider::runningStock(db, who, "STREAMBOX")->ticker, "STBX");
    // The other half, 5000 for each of twelve weeks, is 60'000. The shares are worth 75'000, a
    // quarter more, and arrive in twelve equal parts.
    double shares = 75'000 / store::price(db, who, "STBX")->now;
    // One call hands over one part, even though forty weeks are skipped.
    insider::onWeekEnd(db, who, now + 40, true);
    EXPECT_NEAR(store::position(db, who, "STBX")->shares, shares / 12, 1e-6);
    EXPECT_EQ(store::activity(db, who).at(0).kind, "vest");
    db.exec("DELETE FROM brand_deal"); // what hasn't come by then is lost
    // Without the deal no further part is paid out, and what was still to come is cleared away.
    insider::onWeekEnd(db, who, now + 41, true);
    EXPECT_NEAR(store::position(db, who, "STBX")->shares, shares / 12, 1e-6);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM stock_vest"), 0);
}

TEST_F(Insiders, TheYearIsReviewedWhenThereWasOne) {
    // The year has 48 weeks, so this is its last one. With no trade there is nothing to look back
    // on, and no year is noted until something was bought.
    int december = time::calendar::absWeek(2024, 48);
    insider::onWeekEnd(db, who, december, false);
    EXPECT_FALSE(store::kv(db, who, "wrapped"));
    ASSERT_TRUE(store::buy(db, who, "PEAR", 1000));
    insider::onWeekEnd(db, who, december, false);
    EXPECT_EQ(store::kv(db, who, "wrapped"), 2024);
}
