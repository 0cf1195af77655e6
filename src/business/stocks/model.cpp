#include "business/stocks/model.h"

#include "business/stocks/exact.h"

#include <algorithm>
#include <cstdlib>

namespace game::stocks {

MarketRandom::MarketRandom(int64_t seed) : ChartRandom(std::abs(seed)) { fraction(); }

namespace model {

namespace {

constexpr double MARKET_MEAN = 0.00145; // a week, which beta carries
constexpr double PULL = 0.06;           // towards the fair value, a week
constexpr double EVENT_CHANCE = 0.06;   // of company news, a week

struct Weather {
    std::string_view key;
    double mean, vol; // a week
};
constexpr Weather REGIMES[] = {
    {"bull", 0.003, 0.014}, {"bear", -0.0022, 0.024}, {"crash", -0.085, 0.035}, {"recovery", 0.0065, 0.02}};

struct News {
    std::string_view key;
    double low, high;
};
constexpr News NEWS[] = {{"launch", 0.04, 0.12},   {"record", 0.03, 0.10}, {"rumor", 0.05, 0.15},
                         {"breach", -0.12, -0.04}, {"ceo", -0.15, -0.05},  {"lawsuit", -0.10, -0.03}};
constexpr int GOOD = 3; // the first ones of them

double grown(double yearly) { return exact::pow(1 + yearly, 1.0 / WEEKS) - 1; }

// What may happen to it besides the market; answers the move that this adds.
double event(const Instrument& instrument, double price, const StepInputs& in, Random& random,
             std::string_view& key) {
    if (instrument.ticker == "VNTR") {
        double fate = random.fraction();
        if (fate < 0.004) {
            key = "exit";
            return 0.15 + 0.25 * random.fraction();
        }
        if (fate >= 0.01) return 0;
        key = "collapse";
        return -(0.08 + 0.07 * random.fraction());
    }
    if (instrument.kind == Kind::STOCK) {
        if (random.fraction() >= EVENT_CHANCE) return 0;
        double good = in.fair > 0 && price < in.fair ? 0.62 : 0.45;
        int side = random.fraction() < good ? 0 : GOOD;
        const News& news = NEWS[side + int(std::floor(GOOD * random.fraction()))];
        key = news.key;
        return news.low + (news.high - news.low) * random.fraction();
    }
    if (instrument.kind == Kind::CRYPTO) {
        int since = in.year - 2012;
        bool halving = instrument.halving > 0 && in.year > 0 && since % instrument.halving == 0;
        double fate = random.fraction();
        if (fate < (halving ? 0.012 : 0.006)) {
            key = "rally";
            return 0.35 + 0.4 * random.fraction();
        }
        if (fate >= (halving ? 0.016 : 0.012)) return 0;
        key = "crash";
        return -(0.3 + 0.2 * random.fraction());
    }
    return 0;
}

} // namespace

int64_t seed(int who, int abs, std::string_view tag) {
    int64_t h = 0;
    for (unsigned char byte : tag) h = (h * 31 + byte) % 1000003;
    return (who * int64_t(7907) + abs * int64_t(104723) + h * 613 + 11) % 2147483646 + 1;
}

// The seeds of the weeks lie in a row, and so would the draws at any one place after them: the market would repeat
// itself every 39 weeks. So the first number says how many others are left out.
MarketRandom luck(int who, int abs, std::string_view tag) {
    MarketRandom random(seed(who, abs, tag));
    for (int left = int(random.fraction() * 1000); left > 0; left--) random.fraction();
    return random;
}

double normal(Random& random) {
    double first = std::max(random.fraction(), 1e-9);
    double second = random.fraction();
    return std::sqrt(-2 * exact::log(first)) * exact::cosOfTurn(second);
}

std::string_view key(Regime regime) { return REGIMES[size_t(regime)].key; }

Regime regime(std::string_view key) {
    auto found = std::ranges::find(REGIMES, key, &Weather::key);
    return found == std::end(REGIMES) ? Regime::BULL : Regime(found - std::begin(REGIMES));
}

Mood next(const Mood& mood, Random& random) {
    double r = random.fraction();
    Mood same{mood.regime, mood.weeks + 1};
    if (mood.regime == Regime::CRASH) return 1 + std::floor(4 * r) <= mood.weeks ? Mood{Regime::RECOVERY} : same;
    if (mood.regime == Regime::RECOVERY) return 8 + std::floor(13 * r) <= mood.weeks ? Mood{Regime::BULL} : same;
    bool bull = mood.regime == Regime::BULL;
    double crash = bull ? 0.0018 : 0.004, turn = bull ? 0.01 : 0.035;
    if (r < crash) return {Regime::CRASH};
    if (r - crash < turn) return {bull ? Regime::BEAR : Regime::BULL};
    return same;
}

double shockMove(double total, int weeks) { return exact::pow(1 + total, 1.0 / std::max(1, weeks)) - 1; }

std::vector<ActiveShock> activeShocks(int abs) {
    std::vector<ActiveShock> active;
    for (const Shock& shock : catalog::SHOCKS)
        if (int start = shock.start(); start <= abs && abs < start + shock.weeks)
            active.push_back({&shock, abs == start});
    return active;
}

double marketMove(Regime regime, Random& random, const std::vector<ActiveShock>& shocks) {
    const Weather& weather = REGIMES[size_t(regime)];
    double move = weather.mean + weather.vol * normal(random);
    for (const ActiveShock& active : shocks)
        move = move - weather.mean + shockMove(active.shock->market, active.shock->weeks);
    return move;
}

double forwardDrift(const Instrument& instrument) {
    bool coin = instrument.kind == Kind::CRYPTO;
    double drift = grown(std::min(instrument.cagr, coin ? 0.3 : 0.13));
    if (!coin) {
        double carried = instrument.beta * REGIMES[0].vol;
        drift += 0.5 * (instrument.vol * instrument.vol + carried * carried);
    }
    return drift - instrument.beta * MARKET_MEAN;
}

double expectedYearly(const Instrument& instrument) {
    return exact::pow(1 + forwardDrift(instrument) + instrument.beta * MARKET_MEAN, WEEKS) - 1;
}

double weeklyVol(const Instrument& instrument) {
    double carried = instrument.beta * 0.018;
    return std::sqrt(instrument.vol * instrument.vol + carried * carried);
}

double yearlyVol(const Instrument& instrument) { return weeklyVol(instrument) * std::sqrt(double(WEEKS)); }

Step step(const Instrument& instrument, double price, const StepInputs& in, Random& random) {
    if (instrument.kind == Kind::BOND) return {price, 0, ""};
    double drift = forwardDrift(instrument);
    if (drift > 0) drift *= in.drift.value_or(1);
    double move = drift + instrument.beta * in.market + in.sector + instrument.vol * normal(random) + in.shock +
                  in.shockSector;
    if (in.fair > 0 && price > 0) move += PULL * exact::log(in.fair / price);
    std::string_view key;
    move += event(instrument, price, in, random, key);
    move = std::clamp(move, -0.6, 1.5);
    return {std::max(MIN_PRICE, price * (1 + move)), move, key};
}

double fairStep(const Instrument& instrument, double fair, double push, std::optional<double> drift) {
    double growth = forwardDrift(instrument) + instrument.beta * MARKET_MEAN;
    if (growth > 0) growth *= drift.value_or(1);
    return std::max(MIN_PRICE, fair * (1 + growth + push));
}

double dividend(const Instrument& instrument, double value) { return value * instrument.yield / WEEKS; }

double coupon(double face, double rate) { return face * rate / WEEKS; }

double bondPrice(double face, double rate, double marketRate, int weeksLeft) {
    double years = double(std::max(0, weeksLeft)) / WEEKS;
    return std::max(face * 0.5, face * (1 - 0.9 * years * (marketRate - rate)));
}

OptionInputs optionInputs(const Instrument& instrument, double rate) {
    constexpr double MARKUP = 1.2;
    return {std::max(rate, expectedYearly(instrument)), yearlyVol(instrument) * MARKUP};
}

double cdf(double x) {
    double k = 1 / (1 + 0.2316419 * std::abs(x)), p = 0.3989422804014327 * exact::exp(-x * x / 2);
    double tail =
        p * k * (0.31938153 + k * (-0.356563782 + k * (1.781477937 + k * (-1.821255978 + k * 1.330274429))));
    return x >= 0 ? 1 - tail : tail;
}

double optionPrice(Option kind, double spot, double strike, int weeks, const OptionInputs& in) {
    double t = double(weeks) / WEEKS, s = weeks > 0 ? in.vol * std::sqrt(t) : 0;
    if (s <= 0 || spot <= 0) return payoff(kind, strike, spot);
    double d1 = (exact::log(spot / strike) + (in.rate + in.vol * in.vol / 2) * t) / s, d2 = d1 - s;
    double discount = exact::exp(-in.rate * t);
    return kind == Option::CALL ? spot * cdf(d1) - strike * discount * cdf(d2)
                                : strike * discount * cdf(-d2) - spot * cdf(-d1);
}

double payoff(Option kind, double strike, double spot) {
    return std::max(0.0, kind == Option::CALL ? spot - strike : strike - spot);
}

double breakeven(Option kind, double strike, double premium) {
    return kind == Option::CALL ? strike + premium : strike - premium;
}

std::array<double, 5> strikes(double spot) {
    std::array<double, 5> strikes{-0.1, -0.05, 0, 0.05, 0.1};
    for (double& strike : strikes) {
        double at = spot * (1 + strike), increment = at >= 200 ? 5 : at >= 50 ? 1 : at >= 10 ? 0.5 : 0.1;
        strike = std::max(increment, std::floor(at / increment + 0.5) * increment);
    }
    return strikes;
}

double fee(double amount, const Commission& terms) { return terms.fixed + std::abs(amount) * terms.rate; }

double fill(double price, double spread, Side side) {
    return price * (side == Side::BUY ? 1 + spread : 1 - spread);
}

double change(double now, std::optional<double> before) {
    if (!before || *before <= 0) return 0;
    return std::floor((now / *before - 1) * 1000 + 0.5) / 10;
}

Valuation ipoValuation(double profit48, double prestige, double growth) {
    double multiple = 12 + 13 * std::clamp((prestige - 40) / 50, 0.0, 1.0) + std::clamp(growth * 10, -3.0, 5.0);
    return {std::max(1'000'000.0, profit48 * multiple), multiple};
}

double ipoPop(double quality, Random& random) {
    return -0.1 + 0.5 * std::clamp(quality * 0.7 + random.fraction() * 0.3, 0.0, 1.0);
}

double insiderChance(double profit, int fame) {
    return std::min(0.8, 0.1 + 0.1 * std::max(0.0, profit) / 100'000 + 0.02 * fame);
}

} // namespace model
} // namespace game::stocks
