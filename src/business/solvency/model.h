// How the bank lends, and what happens to those who stay in the red: three warnings, then the bank sells what they
// own, and what it can't cover ends in a bankruptcy.
#pragma once

#include "business/stocks/store.h"

namespace game::solvency::model {

int64_t loanLimit(int tierScore = 0, double pay = 1); // the most the bank lends
int64_t weeklyInterest(double balance, double upkeep = 1);

inline constexpr int GRACE_WEEKS = 4;        // in the red, until the bank sells
inline constexpr int CREDIT_BAN_WEEKS = 144; // after a bankruptcy

enum class Verdict { NONE, RECOVERED, WARN, SELL };
struct Week {
    int count = 0; // weeks in the red
    Verdict verdict = Verdict::NONE;
    int weeksLeft = 0; // until the bank sells
};
Week week(int weeksRed, int64_t cash);

// In the order in which the bank takes them. The cheapest house is the home, and goes last.
enum class Kind { INVESTMENT, FACTORY, VEHICLE, HOUSE, WEARABLE, HOME };
std::string_view key(Kind); // as the log holds it

struct Asset {
    Kind kind = Kind::INVESTMENT;
    int64_t id = 0;                   // among equals the lower one goes first
    std::string key;                  // of an investment
    std::string table;                // of a possession
    int64_t value = 0;                // what it brings
    stocks::store::Seizable market{}; // of a position on the market
};
struct Plan {
    std::vector<Asset> sales; // in their order
    int64_t cash = 0;         // afterwards
};
// The smallest thing that covers the debt, or else the largest one and so on, kind by kind.
Plan plan(int64_t cash, const std::vector<Asset>& assets);

bool bankrupt(int64_t cash, double loan, int64_t limit);
double popularityAfter(double popularity); // a bankruptcy
constexpr bool banned(int until, int now) { return until > now; }

} // namespace game::solvency::model
