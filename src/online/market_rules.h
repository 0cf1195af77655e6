// What keeps the live market honest. Players' phones write it themselves; the server looks at the tree before and
// after each write with this function and refuses whatever a fair trade, listing, report or dividend wouldn't have
// written.
#pragma once

#include "online/rizidi_rules.h"

#include <vector>

namespace game::online::market_rules {

using rizidi_rules::Json;
using rizidi_rules::Verdict;

inline constexpr double DAY = 86'400'000, AGE = 86'400'000; // milliseconds; a member trades after so long
inline constexpr double LOCKUP = 604'800'000;               // the owner sells nothing for so long after a listing
inline constexpr double REPORT_GAP = 600'000;
inline constexpr double MIN_TRADE = 100, MAX_TRADE = 500'000; // dollars
inline constexpr double DAILY = 2'000'000;                    // bought by one member in a day, and as much received
inline constexpr double MAX_PROFIT = 50'000'000;
inline constexpr double TOLD = 100'000; // dollars of a trade that the others hear of
// Of what shareholders have paid for their shares: dividends bring everybody but the owner so much of it in a day.
inline constexpr double GROWTH = 0.1;
inline constexpr const char* KINDS[] = {"label", "studio"};

double mostProfit(double last); // that a report may tell after this one, either sign

// As a whole, with the owner's part. `holders`: all holdings of the company; `reported`: when it made the report
// that this dividend follows; `paid`: the same of the last dividend.
double mostDividend(const Json& holders, const std::string& owner, double paid, double reported);

const Json& get(const Json& tree, const std::string& path); // null where there is nothing

// `paths`: all that one request writes, without a leading "/". `now`: its time, in milliseconds.
Verdict check(const Json& before, const Json& after, const std::vector<std::string>& paths, const std::string& uid,
              int64_t now, bool isAdmin);

} // namespace game::online::market_rules
