// Taxes, loans, salaries, brand deals and the order in which the bank sells.
#include "business/business/staff.h"
#include "business/business/sync.h"
#include "business/business/tax.h"
#include "business/solvency/model.h"
#include "business/wealth/model.h"
#include "core/difficulty/profiles.h"
#include "core/random.h"

#include <gtest/gtest.h>
#include <vector>

using namespace game;

namespace {

struct Drawn : Random {
    std::vector<double> draws;
    size_t next = 0;
    explicit Drawn(std::vector<double> draws) : draws(std::move(draws)) {}
    double fraction() override { return draws.at(next++); }
};

} // namespace

TEST(MoneyRules, TaxesRiseWithTheProfit) {
    using business::tax::tax;
    EXPECT_EQ(tax(0), 0);
    EXPECT_EQ(tax(-5), 0);
    EXPECT_EQ(tax(100'000), 10'000);
    EXPECT_EQ(tax(1'000'000), 190'000);
    EXPECT_EQ(tax(100'000, 0.7), 7'000);
    EXPECT_EQ(tax(25'000'000, 1, 0.5), tax(25'000'000));
    EXPECT_EQ(tax(50'000'000, 1, 0.5) - tax(50'000'000), 2'500'000);
}

TEST(MoneyRules, TheBankLendsToTheFamous) {
    using namespace solvency::model;
    EXPECT_EQ(loanLimit(), 50'000);
    EXPECT_EQ(loanLimit(1), 200'000);
    EXPECT_EQ(loanLimit(12), 37 * 50'000);
    EXPECT_EQ(loanLimit(0, 1.25), 63'000);
    EXPECT_EQ(weeklyInterest(200'000, 1.2), 1'200);
    EXPECT_EQ(weeklyInterest(-10), 0);
}

TEST(MoneyRules, StaffCostsWhatItsEmployerCanPay) {
    using namespace business::staff;
    const Role &manager = *find("manager"), &accountant = *find("accountant");
    EXPECT_EQ(salary(manager, 1, 0), 400);
    EXPECT_EQ(salary(manager, 3, 12), 7'300);
    EXPECT_EQ(salary(accountant, 2, 4), 1'400);
    EXPECT_EQ(hireCost(manager, 1, 0), 1'600);
    EXPECT_EQ(salary(manager, 0, 12), 0);
    EXPECT_DOUBLE_EQ(factor(*find("lawyer"), 3), 0.55);
    EXPECT_EQ(find("driver"), nullptr);
}

TEST(MoneyRules, LicencesPayForStreams) {
    Drawn half({0.5, 0.5});
    EXPECT_EQ(business::sync::offer(half, business::sync::KINDS[2], 100'000), 60'000);
    EXPECT_EQ(business::sync::offer(half, business::sync::KINDS[0], 10), 500);
    EXPECT_FALSE(business::sync::eligible(1, 9'000));
    EXPECT_FALSE(business::sync::eligible(5, 4'999));
}

TEST(MoneyRules, InvestmentsMoveWithinTheirBounds) {
    using namespace wealth::model;
    Drawn crash({0, 0, 0, 0.007});
    Step coin = step(*asset("coin"), 100, crash);
    EXPECT_EQ(coin.event, Event::CRASH);
    EXPECT_NEAR(coin.price, 100 * (1.001 - 0.27) * 0.5, 1e-9);
    struct {
        const char* asset;
        double fate;
        Event event;
        double factor;
    } fates[] = {{"startup", 0.0019, Event::EXIT, 5.5},  {"startup", 0.0021, Event::COLLAPSE, 0.1},
                 {"startup", 0.0104, Event::NONE, 1},    {"coin", 0.0049, Event::RALLY, 1.001 * 1.8},
                 {"coin", 0.0051, Event::CRASH, 0.5005}, {"coin", 0.0101, Event::NONE, 1.001}};
    for (const auto& each : fates) {
        Drawn draws({0.5, 0.5, 0.5, each.fate, 0.5});
        Step next = step(*asset(each.asset), 100, draws);
        EXPECT_EQ(next.event, each.event) << each.asset << each.fate;
        EXPECT_NEAR(next.price, 100 * each.factor, 1e-9) << each.asset << each.fate;
    }
    Drawn low({0, 0, 0});
    EXPECT_EQ(step(*asset("index"), 1, low).price, 1);
    EXPECT_EQ(rent(*asset("estate"), 100'000), 60);
    EXPECT_DOUBLE_EQ(change(101.26, 100), 1.3);
    EXPECT_EQ(change(5, 0), 0);
    EXPECT_DOUBLE_EQ(inflation(2, &difficulty::profiles::get(0.6)), 1.024 * 1.024);
}

TEST(MoneyRules, BrandsLookForFamousFaces) {
    using namespace wealth::model;
    EXPECT_EQ(dealPay(4, 1, false), 4'800);
    EXPECT_EQ(dealPay(4, 1, true), 6'000);
    Drawn none({});
    EXPECT_FALSE(rollOffer(none, 3, 1, 0, 0));
    EXPECT_FALSE(rollOffer(none, 9, 1, 2, 0));
    EXPECT_FALSE(rollOffer(none, 9, 1, 0, 1));
    Drawn late({0.045}), lucky({0.045, 0, 0, 0.1}), strict({0.01, 0.99, 0.99, 0.1});
    EXPECT_FALSE(rollOffer(late, 4, 1, 0, 0));
    EXPECT_TRUE(rollOffer(lucky, 4, 1, 0, 0, {.factor = 1.3})->morals);
    auto offer = rollOffer(strict, 4, 1, 0, 0, {.morals = false});
    EXPECT_EQ(offer->brand, "STREAMBOX");
    EXPECT_EQ(offer->weeks, 48);
    EXPECT_FALSE(offer->morals);
}

TEST(MoneyRules, TheBankWarnsThreeTimes) {
    using namespace solvency::model;
    struct Case {
        int red;
        int64_t cash;
        int count;
        Verdict verdict;
        int left;
    };
    for (const Case& each : std::vector<Case>{{0, 100, 0, Verdict::NONE, 0},
                                              {0, -1, 1, Verdict::WARN, 3},
                                              {2, -1, 3, Verdict::WARN, 1},
                                              {3, -1, 4, Verdict::SELL, 0},
                                              {9, -5, 10, Verdict::SELL, 0},
                                              {3, 0, 0, Verdict::RECOVERED, 0}}) {
        Week week = solvency::model::week(each.red, each.cash);
        EXPECT_EQ(week.count, each.count);
        EXPECT_EQ(week.verdict, each.verdict);
        EXPECT_EQ(week.weeksLeft, each.left);
    }
    EXPECT_FALSE(bankrupt(-10, 0, 50'000));
    EXPECT_TRUE(bankrupt(-60'000, 50'000, 50'000));
    EXPECT_FALSE(bankrupt(-60'000, 40'000, 50'000));
    EXPECT_DOUBLE_EQ(popularityAfter(55.55), 44.4);
}

TEST(MoneyRules, TheBankTakesTheLeastThatCovers) {
    using namespace solvency::model;
    std::vector<Asset> assets{{Kind::HOME, 1, "", "houses", 38'400},      {Kind::HOUSE, 3, "", "houses", 100'000},
                              {Kind::HOUSE, 2, "", "houses", 76'000},     {Kind::VEHICLE, 2, "", "vehicles", 6'600},
                              {Kind::VEHICLE, 5, "", "vehicles", 21'900}, {Kind::INVESTMENT, 1, "index", "", 3'000},
                              {Kind::FACTORY, 1, "", "merch", 0},         {Kind::WEARABLE, 1, "", "clothes", 70}};
    struct Case {
        int64_t debt, cash;
        size_t sales;
    };
    for (const Case& each : std::vector<Case>{
             {2'000, 1'000, 1}, {10'000, 14'900, 2}, {40'000, 67'500, 4}, {500'000, -254'030, 7}, {-5, 5, 0}}) {
        Plan plan = solvency::model::plan(-each.debt, assets);
        EXPECT_EQ(plan.cash, each.cash);
        EXPECT_EQ(plan.sales.size(), each.sales);
        EXPECT_EQ(each.sales == 7, !plan.sales.empty() && plan.sales.back().kind == Kind::HOME);
    }
    EXPECT_EQ(
        plan(-50, {{Kind::VEHICLE, 9, "", "vehicles", 100}, {Kind::VEHICLE, 4, "", "vehicles", 100}}).sales[0].id,
        4);
}
