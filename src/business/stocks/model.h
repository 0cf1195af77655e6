// How the market moves and what its papers are worth: pure rules on dollars and weeks.
#pragma once

#include "business/stocks/catalog.h"
#include "core/random.h"

#include <array>
#include <cmath>
#include <optional>

namespace game::stocks {

// The market's own luck. The same slot, week and tag always draw the same.
class MarketRandom : public ChartRandom {
public:
    explicit MarketRandom(int64_t seed);
    double between(double low, double high) { return low + fraction() * (high - low); }
};

namespace model {

inline constexpr int WEEKS = 48;          // a year
inline constexpr int CONTRACT = 100;      // shares
inline constexpr int MOST_CONTRACTS = 50; // of each paper, open at one time
inline constexpr std::array EXPIRIES{4, 8, 16};
inline constexpr double OPTION_SPREAD = 0.02; // lost when an option is sold back
inline constexpr double MIN_PRICE = 0.01;

int64_t seed(int who, int abs, std::string_view tag);
MarketRandom luck(int who, int abs, std::string_view tag); // of one week
double normal(Random&);                                    // two draws

// ---- the market as a whole

enum class Regime { BULL, BEAR, CRASH, RECOVERY };
std::string_view key(Regime); // as saves hold it
Regime regime(std::string_view key);
struct Mood {
    Regime regime = Regime::BULL;
    int weeks = 0;
};
Mood next(const Mood&, Random&); // one draw

double shockMove(double total, int weeks); // a week's part of it
struct ActiveShock {
    const Shock* shock = nullptr;
    bool first = false; // its first week
};
std::vector<ActiveShock> activeShocks(int abs);
double marketMove(Regime, Random&, const std::vector<ActiveShock>&); // two draws

// ---- one instrument

double forwardDrift(const Instrument&);   // growth a week beyond what it takes from the market
double expectedYearly(const Instrument&); // return
double yearlyVol(const Instrument&);
double weeklyVol(const Instrument&); // as players are told

struct StepInputs {
    double market = 0, sector = 0, fair = 0;
    std::optional<double> drift; // the difficulty's factor of growth
    double shock = 0, shockSector = 0;
    int year = 0;
};
struct Step {
    double price = 0, move = 0;
    std::string_view event; // its key, or ""
};
Step step(const Instrument&, double price, const StepInputs&, Random&);
double fairStep(const Instrument&, double fair, double push, std::optional<double> drift);

// ---- what papers pay and cost

double dividend(const Instrument&, double value); // a week
double coupon(double face, double rate);          // a week
double bondPrice(double face, double rate, double marketRate, int weeksLeft);

enum class Side { BUY, SELL };
enum class Option { CALL, PUT };
struct OptionInputs {
    double rate = 0, vol = 0;
};
OptionInputs optionInputs(const Instrument&, double rate);
double cdf(double x);
double optionPrice(Option, double spot, double strike, int weeks, const OptionInputs&); // a share
double payoff(Option, double strike, double spot);
double breakeven(Option, double strike, double premium);
std::array<double, 5> strikes(double spot);

double fee(double amount, const Commission&);
double fill(double price, double spread, Side);
double change(double now, std::optional<double> before); // per cent, to one decimal

// ---- a label goes public

inline constexpr double IPO_SHARES = 10'000'000, IPO_FEE = 0.07, MIN_STAKE = 0.51, BUYBACK_PREMIUM = 0.2;
inline constexpr int LOCKUP_WEEKS = 24;
struct Valuation {
    double worth = 0, multiple = 0;
};
Valuation ipoValuation(double profit48, double prestige = 50, double growth = 0);
double ipoPop(double quality, Random&); // the first day's move

// ---- who knew too much

inline constexpr double INSIDER_FINE = 3; // times the profit
double insiderChance(double profit, int fame);

} // namespace model
} // namespace game::stocks
