// The market of players' companies, as the broker's app sees it. There is no connection to it yet: everybody is
// asked to sign in.
#pragma once

#include "business/stocks/ipo.h"
#include "business/stocks/strings.h"

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

namespace game::stocks::online {

inline bool open = false; // players can go there

struct Company {
    std::string id, ticker, name, nick; // nick: its owner's
    bool studio = false, halted = false;
    bool mine = false;
    double price = 0, cap = 0; // a share, and all of them
};
struct Stake {
    Company company;
    double shares = 0, value = 0;
};
struct FeedEntry {
    std::string kind, side, nick, ticker; // "list", "div" or "trade", and of a trade "buy" or another
    double amount = 0;
};
struct LiveSnapshot {
    double claimed = 0;                   // dividends that came with it
    bool tooNew = false;                  // the player, to trade
    std::vector<Company> mine, companies; // these by their worth, the largest first
    std::vector<Stake> portfolio;
    std::vector<FeedEntry> feed; // newest first
};
struct Loaded {
    enum Answer { SIGN_IN, OFFLINE, MARKET } answer = SIGN_IN;
    LiveSnapshot market = {};
};

// The answer may come later.
using Load = std::function<void(db::Connection&, int who, std::function<void(const Loaded&)> answer)>;
inline Load load = [](db::Connection&, int, const std::function<void(const Loaded&)>& answer) { answer({}); };

// What of the player's could go there.
struct Candidate {
    bool studio = false;
    std::string name, ticker; // the ticker that it would get
    double valuation = 0;     // in dollars of that market
    std::vector<ipo::Need> needs;
    std::string listed; // the company's id there, once it is
    bool eligible() const { return std::ranges::all_of(needs, &ipo::Need::ok); }
};
inline constexpr double SHARES = 1'000'000; // of every company
using Candidates = std::function<std::vector<Candidate>(db::Connection&, int who)>;
inline Candidates candidates = [](db::Connection&, int) { return std::vector<Candidate>(); };
// `part` of it is sold. Answers why not, or the new company's id.
using List = std::function<void(db::Connection&, int who, bool studio, double part,
                                std::function<void(const Outcome&, const std::string& id)> answer)>;
inline List list = [](db::Connection&, int, bool, double, const auto& answer) {
    answer(refuse(strings::LIVE_OFFLINE), "");
};

inline std::function<double()> factor = [] { return 1.0; }; // career dollars for one of that market
struct LiveQuote {
    double shares = 0, dollars = 0, fee = 0;
    double impact = 0; // of the order on the price, as a part
};
// The amount in that market's dollars on a purchase, in shares on a sale. Nothing where it would be refused.
inline std::function<std::optional<LiveQuote>(const std::string& id, model::Side, double amount)> quote =
    [](const std::string&, model::Side, double) { return std::optional<LiveQuote>(); };
// The amount in career dollars on a purchase, in shares on a sale. Settles the career's cash by itself.
using Trade = std::function<void(db::Connection&, int who, const std::string& id, model::Side, double amount,
                                 std::function<void(const Outcome&)> done)>;
inline Trade trade = [](db::Connection&, int, const std::string&, model::Side, double, const auto& done) {
    done(refuse(strings::LIVE_OFFLINE));
};

inline void weekly(db::Connection&, int, int /* abs */) {}

} // namespace game::stocks::online
