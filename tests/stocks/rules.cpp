// How prices move, what papers are worth, and that it is the same everywhere.
#include "business/stocks/exact.h"
#include "business/stocks/model.h"
#include "core/time/calendar.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace game;
using namespace game::stocks;
using time::calendar::absWeek;

namespace {

struct Drawn : Random {
    std::vector<double> draws;
    size_t next = 0;
    explicit Drawn(std::vector<double> draws) : draws(std::move(draws)) {}
    double fraction() override { return draws.at(next++); }
};

const Instrument& get(const char* ticker) { return *catalog::get(ticker); }

} // namespace

TEST(MarketRules, NumbersAreThoseOfTheMathematicians) {
    for (double x : {1e-9, 0.0023, 0.5, 0.7071, 1.0, 1.0007, 2.0, 12.5, 3e5, 1e12})
        EXPECT_NEAR(exact::log(x), std::log(x), 1e-15 * std::max(1.0, std::abs(std::log(x))) * 2) << x;
    for (double x : {-30.0, -2.5, -0.3466, -1e-9, 0.0, 0.1, 0.3466, 1.0, 12.6})
        EXPECT_NEAR(exact::exp(x) / std::exp(x), 1, 4e-15) << x;
    for (int i = 0; i <= 64; i++) EXPECT_NEAR(exact::cosOfTurn(i / 64.0), std::cos(i / 32.0 * M_PI), 1e-15) << i;
    EXPECT_EQ(exact::exp(0), 1);
    EXPECT_EQ(exact::log(1), 0);
}

TEST(MarketRules, AWeekDrawsTheSameEverywhere) {
    MarketRandom random(model::seed(1, absWeek(2000, 1), "market"));
    for (double draw : {0.069609674, 0.929786316, 0.918614465}) EXPECT_NEAR(random.fraction(), draw, 5e-10);
}

TEST(MarketRules, NoWeekRepeatsAnEarlierOne) {
    constexpr int WEEKS = 58 * 48;
    for (std::string tag : {"market", "tips", "career"})
        for (int place = 0; place < 3; place++) {
            std::vector<double> draws;
            for (int week = 0; week < WEEKS; week++) {
                MarketRandom random = model::luck(1, absWeek(1970, 1) + week, tag);
                for (int i = 0; i < place; i++) random.fraction();
                draws.push_back(random.fraction() - 0.5);
            }
            for (int apart = 1; apart < 130; apart++) {
                double alike = 0;
                for (int i = apart; i < WEEKS; i++) alike += 12 * draws[size_t(i)] * draws[size_t(i - apart)];
                EXPECT_LT(std::abs(alike) / WEEKS, 0.12) << tag << " " << place << ", " << apart << " weeks apart";
            }
        }
}

TEST(MarketRules, TheCatalogFillsWithTheYears) {
    std::set<std::string> tickers;
    for (const Instrument& each : catalog::INSTRUMENTS) {
        tickers.insert(each.ticker);
        EXPECT_TRUE(!catalog::splits(each) || catalog::priceAt(each, 2024) <= 400) << each.ticker;
        for (auto [member, weight] : each.members) EXPECT_TRUE(catalog::get(member)) << member;
    }
    EXPECT_EQ(tickers.size(), 33u);
    for (auto [year, count] : {std::pair{1970, 4}, {1975, 8}, {1990, 15}, {2000, 23}, {2010, 28}, {2018, 33}})
        EXPECT_EQ(std::ranges::count_if(catalog::INSTRUMENTS,
                                        [&](const Instrument& each) { return catalog::listed(each, year); }),
                  count)
            << year;
    EXPECT_NEAR(catalog::priceAt(get("PEAR"), 1990), 97.05, 0.005);
    EXPECT_NEAR(catalog::priceAt(get("PEAR"), 2024), 275, 1e-9);
    EXPECT_DOUBLE_EQ(catalog::rate(1981), 0.125);
    EXPECT_DOUBLE_EQ(catalog::rate(2015), 0.022);
    EXPECT_DOUBLE_EQ(catalog::rate(2060), 0.038);
}

TEST(MarketRules, BadTimesEnd) {
    using model::Regime;
    for (int seed = 1; seed < 300; seed++) {
        MarketRandom random(seed);
        model::Mood mood{Regime::CRASH};
        int weeks = 0;
        for (; mood.regime == Regime::CRASH; weeks++) mood = model::next(mood, random);
        EXPECT_GE(weeks, 2);
        EXPECT_LE(weeks, 5);
        for (weeks = 0; mood.regime == Regime::RECOVERY; weeks++) mood = model::next(mood, random);
        EXPECT_GE(weeks, 9);
        EXPECT_LE(weeks, 21);
        EXPECT_EQ(mood.regime, Regime::BULL);
    }
    Drawn crash({0.0017}), bear({0.0117}), same({0.0119});
    EXPECT_EQ(model::next({Regime::BULL, 7}, crash).regime, Regime::CRASH);
    EXPECT_EQ(model::next({Regime::BULL, 7}, bear).regime, Regime::BEAR);
    EXPECT_EQ(model::next({Regime::BULL, 7}, same).weeks, 8);
}

TEST(MarketRules, HistoryTakesItsShare) {
    EXPECT_NEAR(std::pow(1 + model::shockMove(-0.3, 4), 4), 0.7, 1e-12);
    for (auto [year, week, running, first] : {std::tuple{1987, 39, 1, true},
                                              {1987, 40, 0, false},
                                              {2000, 12, 1, true},
                                              {2002, 11, 1, false},
                                              {2002, 12, 0, false},
                                              {2008, 36, 1, true},
                                              {2020, 12, 1, false},
                                              {2020, 13, 0, false}}) {
        auto active = model::activeShocks(absWeek(year, week));
        ASSERT_EQ(active.size(), size_t(running)) << year << " " << week;
        if (running) {
            EXPECT_EQ(active[0].first, first) << year << " " << week;
        }
    }
}

TEST(MarketRules, APriceMovesAsItsDrawsSay) {
    // A quarter turn draws a normal value of 0, so only the rest is left.
    struct Case {
        const char* ticker;
        model::StepInputs in;
        std::vector<double> draws;
        double move;
        const char* event;
    };
    double star = model::forwardDrift(get("STAR"));
    EXPECT_NEAR(star, 0.000221, 5e-7);
    for (const Case& each : std::vector<Case>{
             {"STAR", {.market = 0.01}, {0.5, 0.25}, star + 0.01, ""},
             {"STAR", {.drift = 0.5}, {0.5, 0.25}, star / 2, ""},
             {"STAR", {.fair = 150}, {0.5, 0.25}, star + 0.06 * std::log(1.5), ""},
             {"TB10", {.market = 0.5}, {}, 0, ""},
             {"PEAR", {}, {0.5, 0.25, 0.06}, model::forwardDrift(get("PEAR")), ""},
             {"PEAR", {}, {0.5, 0.25, 0.01, 0.44, 0.99, 0.5}, model::forwardDrift(get("PEAR")) + 0.1, "rumor"},
             {"PEAR", {}, {0.5, 0.25, 0.01, 0.45, 0.0, 0.5}, model::forwardDrift(get("PEAR")) - 0.08, "breach"},
             {"PEAR",
              {.fair = 100.000001},
              {0.5, 0.25, 0.01, 0.61, 0.0, 0.5},
              model::forwardDrift(get("PEAR")) + 0.08,
              "launch"},
             {"VNTR", {}, {0.5, 0.25, 0.0039, 1}, model::forwardDrift(get("VNTR")) + 0.4, "exit"},
             {"VNTR", {}, {0.5, 0.25, 0.0099, 0}, model::forwardDrift(get("VNTR")) - 0.08, "collapse"},
             {"BTCN", {.year = 2016}, {0.5, 0.25, 0.0119, 0}, model::forwardDrift(get("BTCN")) + 0.35, "rally"},
             {"BTCN", {.year = 2017}, {0.5, 0.25, 0.0119, 0}, model::forwardDrift(get("BTCN")) - 0.3, "crash"},
             {"ETHN", {.shock = -3, .year = 2016}, {0.5, 0.25, 0.5}, -0.6, ""}}) {
        Drawn random(each.draws);
        model::Step step = model::step(get(each.ticker), 100, each.in, random);
        EXPECT_NEAR(step.move, each.move, 1e-8) << each.ticker;
        EXPECT_NEAR(step.price, 100 * (1 + each.move), 1e-6) << each.ticker;
        EXPECT_EQ(step.event, each.event);
        EXPECT_EQ(random.next, each.draws.size()) << each.ticker;
    }
}

TEST(MarketRules, PatienceIsPaid) {
    std::vector<double> yearly;
    for (int seed = 1; seed <= 600; seed++) {
        MarketRandom random(seed * 7919);
        model::Mood mood;
        double price = 100;
        for (int week = 0; week < 480; week++) {
            mood = model::next(mood, random);
            double market = model::marketMove(mood.regime, random, {});
            price = model::step(get("STAR"), price, {.market = market}, random).price;
        }
        yearly.push_back(std::pow(price / 100, 0.1) - 1);
    }
    std::ranges::sort(yearly);
    EXPECT_GT(yearly[300], 0.045);
    EXPECT_LT(yearly[300], 0.095);
    EXPECT_LT(yearly[60], 0.02);
}

TEST(MarketRules, PapersHaveTheirWorth) {
    using namespace model;
    OptionInputs in{0.04, 0.3};
    double call = optionPrice(Option::CALL, 100, 100, 8, in), put = optionPrice(Option::PUT, 100, 100, 8, in);
    EXPECT_NEAR(call, 5.2062, 5e-5);
    EXPECT_NEAR(put, 4.5417, 5e-5);
    EXPECT_NEAR(call - put, 100 - 100 * std::exp(-0.04 * 8 / 48), 1e-9);
    EXPECT_EQ(optionPrice(Option::PUT, 80, 100, 0, in), 20);
    EXPECT_EQ(optionPrice(Option::CALL, 120, 100, 8, {0.04, 0}), 20);
    EXPECT_NEAR(cdf(0), 0.5, 1e-6);
    EXPECT_EQ(strikes(100), (std::array{90.0, 95.0, 100.0, 105.0, 110.0}));
    EXPECT_EQ(strikes(250), (std::array{225.0, 240.0, 250.0, 265.0, 275.0}));
    EXPECT_EQ(strikes(37.3), (std::array{33.5, 35.5, 37.5, 39.0, 41.0}));

    EXPECT_DOUBLE_EQ(coupon(10'000, 0.048), 10);
    EXPECT_LT(bondPrice(100, 0.03, 0.05, 240), 100);
    EXPECT_GT(bondPrice(100, 0.05, 0.03, 240), 100);
    EXPECT_EQ(bondPrice(100, 0.05, 0.03, 0), 100);
    EXPECT_EQ(bondPrice(100, 0.01, 0.9, 480), 50);

    EXPECT_DOUBLE_EQ(fee(1000, catalog::commission(1990)), 50);
    EXPECT_DOUBLE_EQ(fee(1000, catalog::commission(2005)), 9.99);
    EXPECT_EQ(fee(1000, catalog::commission(2013)), 0);
    EXPECT_EQ(change(110, 100), 10);
    EXPECT_EQ(change(110, 0), 0);

    EXPECT_DOUBLE_EQ(ipoValuation(1'000'000, 90, 0.2).multiple, 27);
    EXPECT_EQ(ipoValuation(-5, 90, 0.2).worth, 1'000'000);
    EXPECT_DOUBLE_EQ(insiderChance(1'000'000, 12), 0.8);
    EXPECT_DOUBLE_EQ(insiderChance(-5, 0), 0.1);
}
