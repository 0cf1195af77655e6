// Loans, licences, staff, investments and debts in a career.
#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/labelco/store.h"
#include "business/solvency/store.h"
#include "business/solvency/strings.h"
#include "business/stocks/schema.h"
#include "business/wealth/store.h"
#include "career/week/ledger.h"
#include "career/week/single_part.h"
#include "career/week/waiting.h"
#include "career_player.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "market.h"
#include "ui/numbers.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

struct Money : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    Money() { career.open(); }
    int64_t cash() { return db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who); }
    void setCash(int64_t cash) { db.exec("UPDATE data SET cash = ? WHERE who = ?", cash, who); }
    bool noticed(const std::string& text) {
        return db.value<bool>("SELECT EXISTS (SELECT 1 FROM noti WHERE message LIKE '%' || ? || '%')", text);
    }
};

} // namespace

TEST_F(Money, TheBankLendsUpToItsLimitAndIsPaidBack) {
    setCash(0);
    int64_t limit = business::store::bank(db, who).available;
    EXPECT_FALSE(business::store::borrow(db, who, limit + 1));
    EXPECT_TRUE(business::store::borrow(db, who, limit));
    EXPECT_EQ(cash(), limit);
    EXPECT_FALSE(business::store::borrow(db, who, 1));
    EXPECT_TRUE(business::store::repay(db, who, limit * 9));
    EXPECT_EQ(cash(), 0);
    EXPECT_FALSE(business::store::repay(db, who, 1));
}

TEST(Bank, AsksBeforeItLendsMoreThanAYearBrings) {
    CareerPlayer player;
    auto owed = [&] { return player.number("SELECT balance FROM loan"); };
    player.save().exec("UPDATE tax_log SET profit = 0, cashEnd = (SELECT cash FROM data)");
    player.enter("bank").tap("$12,000").wait();
    EXPECT_TRUE(player.sees("That is more than you earn in a year.")) << player.texts();
    EXPECT_EQ(owed(), 0);
}

TEST_F(Money, ALicencePaysTheArtistsPartOnce) {
    int64_t song = career.release({});
    db.exec("UPDATE songs SET label = 7 WHERE id = ?", song);
    db.exec("INSERT INTO label_terms (who, labelId, share, key) VALUES (?, 7, 0.35, 'friendly')", who);
    db.exec("INSERT INTO offer (who, id, kind, song, pay, weeksLeft, year, week) "
            "VALUES (?, 1, 3, ?, 10000, 4, 2010, 1)",
            who, song);
    setCash(0);
    EXPECT_TRUE(business::store::accept(db, who, 1));
    EXPECT_FALSE(business::store::accept(db, who, 1));
    EXPECT_EQ(cash(), 3500);
    EXPECT_DOUBLE_EQ(db.value<double>("SELECT heat FROM song_state WHERE id = ?", song), 1.2);
}

// "# WANTS #" would lose the article.
TEST(Licences, AreAskedForInTheWordsOfTheirKind) {
    CareerPlayer player;
    player.save().exec(
        "INSERT INTO songs (who, id, title, album, released, year, month) VALUES (1, 5, 'Home', 1, 1, "
        "2010, 1)");
    player.save().exec("INSERT INTO offer (who, id, kind, song, pay, weeksLeft, year, week) "
                       "VALUES (1, 1, 2, 5, 10000, 4, 2010, 1)");
    globals.L = 7;
    player.enter("offers");
    EXPECT_TRUE(player.sees("UN VIDEOGIOCO CERCA Home")) << player.texts();
    globals.L = i18n::ENGLISH;
}

TEST_F(Money, ALicenceIsAnnouncedAsItIsPaid) {
    db.exec("UPDATE listener_base SET fans = 5000000");
    career.release({});
    for (int i = 0; i < 4; i++) career.week();
    db.exec("DELETE FROM offer");
    db.exec("DELETE FROM noti");
    db.exec("UPDATE songs SET label = 7");
    db.exec("UPDATE data SET week = week - 1"); // whose streams are counted
    WeekTotals totals{&db, who};
    scriptChance({0, 0, 0, 0});
    week::pipeline::run("week.business.update", db, who, career.state(), totals);
    seedChance(1);
    auto offers = business::store::offers(db, who);
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_LT(offers[0].mine, offers[0].pay);
    EXPECT_TRUE(noticed(" - " + functions::dollars(offers[0].mine)));
}

TEST_F(Money, StaffWorksFromTheFirstDayToTheLast) {
    setCash(1'000'000);
    for (int level = 1; level <= 3; level++) EXPECT_TRUE(business::store::hire(db, who, "lawyer"));
    EXPECT_FALSE(business::store::hire(db, who, "lawyer"));
    EXPECT_DOUBLE_EQ(difficulty::effects::staff.lawyer, 0.55);
    business::store::fire(db, who, "lawyer");
    EXPECT_DOUBLE_EQ(difficulty::effects::staff.lawyer, 1);
}

TEST_F(Money, AYearsProfitIsTaxedWithoutItsLoans) {
    db.exec("UPDATE data SET week = 48");
    db.exec("UPDATE tax_log SET cashEnd = 0");
    setCash(0);
    business::store::borrow(db, who, 50'000);
    career.week();
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM tax_log"), 2);
    EXPECT_EQ(week::ledger::spent(db, who, "INCOME TAX"), 0);
    EXPECT_EQ(db.value<int>("SELECT borrowedYear FROM loan"), 0);
    db.exec("UPDATE data SET week = 48");
    setCash(cash() + 1'000'000);
    career.week();
    EXPECT_GT(week::ledger::spent(db, who, "INCOME TAX"), 150'000);
    EXPECT_TRUE(noticed("ON A PROFIT OF"));
}

TEST_F(Money, InvestmentsAreBoughtAndSoldByParts) {
    stocks::schema::enabled = false; // they are what there is without a market
    db.exec("DROP TABLE stock_holding");
    setCash(999);
    EXPECT_FALSE(wealth::store::buy(db, who, "index", 0.1));
    setCash(10'000);
    EXPECT_TRUE(wealth::store::buy(db, who, "index", 0.1));
    db.exec("INSERT INTO market (who, asset, week, price) "
            "SELECT who, asset, week, 200 FROM market WHERE asset = 'index'");
    EXPECT_TRUE(wealth::store::buy(db, who, "index", 1000.0 / 9000));
    EXPECT_EQ(wealth::store::portfolioValue(db, who), 15 * 200);
    EXPECT_TRUE(wealth::store::sell(db, who, "index", 0.5));
    EXPECT_EQ(cash(), 8000 + 1500);
    EXPECT_DOUBLE_EQ(wealth::store::holdings(db, who).at(0).cost, 1000);
    EXPECT_TRUE(wealth::store::sell(db, who, "index", 1));
    EXPECT_FALSE(wealth::store::sell(db, who, "index", 1));
}

TEST_F(Money, ABrandDropsWhoHasAScandal) {
    db.exec("INSERT INTO brand_deal (who, id, brand, pay, weeksLeft, morals) "
            "VALUES (?, NULL, 'STREAMBOX', 4800, 3, 1), (?, NULL, 'NITRO ENERGY', 4800, 1, 0)",
            who, who);
    db.exec("INSERT INTO scandal (who, kind, severity, year, week, open) VALUES (?, 'party', 1, 2010, 1, 1)", who);
    career.week();
    EXPECT_EQ(week::ledger::earned(db, who, "BRAND DEALS"), 3120);
    EXPECT_TRUE(wealth::store::deals(db, who).active.empty());
    EXPECT_TRUE(noticed("dropped you"));
}

TEST_F(Money, WhoStaysInTheRedLosesTheLeastThatCovers) {
    setCash(-30'000);
    for (int week = 1; week <= 3; week++) {
        career.week();
        EXPECT_EQ(solvency::store::state(db, who).weeksRed, week);
    }
    EXPECT_TRUE(noticed("LAST WARNING"));
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM solvency_log"), 0);
    db.exec("INSERT INTO holding (who, asset, units, cost) VALUES (?, 'index', 10, 1000)", who);
    db.exec("INSERT INTO vehicles (who, id, price, bought, flex) VALUES (?, 901, 100000, 1, 1)", who);
    db.exec("INSERT INTO houses (who, id, price, bought, flex) VALUES (?, 901, 100000, 1, 1)", who);
    career.week();
    EXPECT_GT(cash(), 0);
    EXPECT_EQ(solvency::store::state(db, who).weeksRed, 0);
    EXPECT_TRUE(noticed("THE BANK SOLD: INDEX, A VEHICLE"));
    EXPECT_EQ(db.value<int>("SELECT bought FROM vehicles WHERE id = 901"), 0);
    EXPECT_EQ(db.value<int>("SELECT bought FROM houses WHERE id = 901"), 1);
}

TEST_F(Money, WhoIsInTheRedHearsEveryWeekWhatComesNext) {
    const int64_t limit = 2 * solvency::store::limit(db, who);
    auto says = [&](int64_t cash, int weeksRed) {
        setCash(cash);
        db.exec("UPDATE solvency SET weeksRed = ?", weeksRed);
        return solvency::store::warning(db, who);
    };
    std::string harmless = solvency::strings::BANK_LIMIT("$100", ui::numbers::money(double(limit)));
    EXPECT_EQ(says(-100, 1), harmless);
    EXPECT_EQ(says(-100, 9), harmless);
    EXPECT_EQ(says(-limit - 1, 1), std::string(solvency::strings::BANK_END(3)));
    EXPECT_EQ(says(-limit - 1, 4), std::string(solvency::strings::BANK_LAST));
    db.exec("INSERT INTO vehicles (who, id, price, bought, flex) VALUES (?, 901, 100000, 1, 1)", who);
    EXPECT_EQ(says(-limit - 1, 1), std::string(solvency::strings::BANK_RED(3))) << "the car saves them";
    EXPECT_EQ(says(-limit - 1, 9), std::string(solvency::strings::BANK_SELLING));
    EXPECT_EQ(says(0, 3), "");
}

TEST_F(Money, TheThirdBankruptcyInThreeYearsClosesALabel) {
    db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
            "VALUES (?, 100, 'Test Records', 'player', 30, 2010, 'Pop', 0)",
            who);
    auto fail = [&] { // answers whether the label was said to be at risk
        setCash(-50'000'000);
        db.exec("UPDATE solvency SET weeksRed = 3");
        bool warned = std::ranges::count(week::waiting(db, who), std::string(solvency::strings::LABEL_AT_RISK),
                                         &week::Decision::line) > 0;
        career.week();
        EXPECT_TRUE(noticed("BANKRUPT"));
        return warned;
    };
    EXPECT_FALSE(fail());
    db.exec("UPDATE solvency_log SET abs = abs - 144 WHERE kind = 'bankrupt'");
    EXPECT_FALSE(fail()) << "the first one is forgotten";
    EXPECT_FALSE(fail());
    EXPECT_TRUE(labelco::store::mine(db, who));
    EXPECT_TRUE(fail());
    EXPECT_FALSE(labelco::store::mine(db, who));
    EXPECT_TRUE(noticed("The bank has closed Test Records"));
}

TEST_F(Money, ABankruptcyIsANewStart) {
    setCash(-50'000'000);
    db.exec("UPDATE data SET popularity = 60, week = 47");
    db.exec("UPDATE loan SET balance = 200000");
    db.exec("UPDATE solvency SET weeksRed = 3");
    db.exec("UPDATE tax_log SET cashEnd = -40000000");
    career.week();
    EXPECT_EQ(cash(), 0);
    EXPECT_EQ(solvency::store::warning(db, who), std::string(solvency::strings::BANKRUPT)) << "HOME tells it";
    EXPECT_EQ(week::ledger::total(week::ledger::revenue(db, who)) -
                  week::ledger::total(week::ledger::spending(db, who)),
              50'000'000);
    EXPECT_LT(db.value<double>("SELECT popularity FROM data"), 50);
    business::store::BankState bank = business::store::bank(db, who);
    EXPECT_TRUE(bank.banned);
    EXPECT_EQ(bank.available, 0);
    EXPECT_EQ(bank.balance, 0);
    career.week(); // the year's end doesn't tax what was written off
    EXPECT_GE(cash(), 0);
    EXPECT_EQ(week::ledger::spent(db, who, "INCOME TAX"), 0);
}
