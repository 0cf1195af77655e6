// A career on the live market: which of its companies may go there, and what it pays and gets. The career's cash is
// in its own dollars; one of the market's is worth `factor` of them.
//
// Whatever is sent stands in a journal of the save before. What the market did is booked once, together with the
// end of its row there: by its answer, or by the next look when the game was closed or the line broke before.
//
// An error is a key of `strings::ANSWERS` or a sentence, "" when it went well; `strings::answer` says it.
#pragma once

#include "business/stocks/ipo.h"
#include "online/market.h"

namespace game::stocks::online {

namespace market = game::online::market;
using game::online::Got;
using game::online::net::Error;

inline constexpr double PAYOUT = 0.3;         // of a reported profit, as dividends
inline constexpr double STUDIO_MULTIPLE = 10; // a studio is worth so many yearly profits
inline constexpr int STUDIO_PRODUCTIONS = 10; // finished ones, before it may be listed

void ensure(db::Connection&); // its tables
// Books the orders that the market has and this save doesn't: it is an older copy that was put back.
void catchUp(db::Connection&, int who);
bool connected(); // the game knows a server
double factor();

struct Listing {
    std::string co, kind, ticker, name; // "label" or "studio"
    int listedAbs = 0;
};
std::vector<Listing> listings(db::Connection&, int who);
std::optional<Listing> listedKind(db::Connection&, int who, const std::string& kind);

struct LiveCandidate {
    std::string kind, name;
    double profit48 = 0; // career dollars in the last 48 weeks
    std::vector<ipo::Need> needs;
    double valuation = 0; // in the market's dollars
    std::optional<Listing> listed;
    bool eligible() const;
};
std::vector<LiveCandidate> candidates(db::Connection&, int who); // the label first
std::string tickerFor(const std::string& name);

// Without a ticker the company gets one from its name that nobody else has.
void list(db::Connection&, int who, const std::string& kind, double float_, const std::string& ticker,
          Got<market::Listed> done);

struct LiveTrade : market::LiveTrade {
    int64_t career = 0; // what the career got; negative when it paid
    double factor = 1;
};
// The amount is in career dollars for a purchase, in shares for a sale or a cash-out, and 0 for a claim.
void trade(db::Connection&, int who, const std::string& id, market::Side, double amount, Got<LiveTrade> done);
void claimAll(db::Connection&, int who, Got<int64_t> done);
void reconcile(db::Connection&, int who, Got<int> done); // what was sent and not yet booked

double recentProfit(db::Connection&, int who, const std::string& kind); // of four weeks
void weekly(db::Connection&, int who, int abs);                         // notes what will be told; sends nothing
void flush(db::Connection&, int who, Got<int64_t> done);                // tells it, and pays the dividends

struct LiveSnapshot {
    bool tooNew = false;           // the player, to trade
    int64_t claimed = 0, paid = 0; // career dollars: dividends that came, and that the player's companies paid
    std::vector<market::LiveCompany> mine, companies;
    std::vector<market::LivePosition> portfolio;
    std::vector<market::FeedItem> feed;
    bool admin = false;
};
void load(db::Connection&, int who, Got<LiveSnapshot> done);

} // namespace game::stocks::online
