// The market of players' companies, as the broker's app sees it. There is no connection to it yet: everybody is
// asked to sign in.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::stocks::online {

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

inline void weekly(db::Connection&, int, int /* abs */) {}

} // namespace game::stocks::online
