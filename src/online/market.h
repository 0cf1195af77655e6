// The live market, in which players trade shares of each other's companies. It knows nothing of a career's cash:
// business/stocks/online.h brings the two together.
//
// An error is the key of one of the stock market's texts, such as "LIVE_BUSY", or "" when it went well.
#pragma once

#include "online/market_build.h"
#include "online/records.h"

namespace game::online::market {

using net::Error;

// Something was sent and nobody answered: the market may have taken it all the same.
inline constexpr const char* NO_ANSWER = "LIVE_NO_ANSWER";
inline constexpr const char* BUSY = "LIVE_BUSY"; // an order was refused that looked good on the phone

struct LiveMember {
    std::string uid;
    double joined = 0, seen = 0; // milliseconds since 1970
};
inline double offset = 0;                // of the server's clock, in milliseconds, as measured by `join`
inline std::optional<LiveMember> member; // who joined last on this phone
double serverNow();
bool tooNew(); // to trade

void join(Got<LiveMember> done);

// ---- reading
struct LivePage {
    LiveCompany company;
    std::optional<LiveHolding> holding; // the player's
};
struct LivePosition {
    LiveCompany company;
    LiveHolding holding;
    double owed = 0, value = 0;
};
struct PricePoint {
    int64_t hour = 0;
    double price = 0;
};
struct FeedItem {
    std::string id, kind, side, uid, nick, co, ticker; // "list", "div" or "trade", and of a trade "buy" or another
    double amount = 0, at = 0;
};
struct BoardRow {
    std::string uid, nick;
    double gains = 0, divs = 0;
    double total() const { return gains + divs; }
};
struct TradeRecord {
    std::string uid, side;
    double shares = 0, cash = 0, div = 0, price = 0;
};
void companies(Got<std::vector<LiveCompany>> done); // by what others have paid in, then the oldest first
void company(const std::string& id, Got<LivePage> done);
void history(const std::string& id, Got<std::vector<PricePoint>> done); // of a week, oldest first
void holders(const std::string& id, Got<int> done);
void portfolio(Got<std::vector<LivePosition>> done);
void feed(Got<std::vector<FeedItem>> done); // newest first
void feedItem(const std::string& id, Got<std::optional<FeedItem>> done);
void board(Got<std::vector<BoardRow>> done);
void snapshot(const std::string& id, Got<TradeSnapshot> done);
void tradeRecord(const std::string& id, const std::string& tid, Got<std::optional<TradeRecord>> done);

// ---- changing
std::string newTid(const std::string& uid, double time = serverNow());
double madeAt(const std::string& tid); // its time
bool madeBy(const std::string& tid, const std::string& uid);

LiveQuote quote(const LiveCompany&, const std::optional<LiveHolding>&, Side, std::optional<double> amount);
double mostSold(const LivePage&); // shares, in one order
void trade(const std::string& id, Side, std::optional<double> amount, const std::string& tid, Got<LiveTrade> done);

struct Listed {
    std::string id, ticker;
    double price = 0, valuation = 0, ownerShares = 0;
};
void list(const std::string& kind, const std::string& name, const std::string& ticker, double valuation,
          double float_, Got<Listed> done);
void report(const std::string& id, double profit, net::Done done);
std::string newFeedId();
// Answers what was paid. `feed` names the line that tells of it, which is written with it.
void payDividend(const std::string& id, double amount, const std::string& feed, Got<double> done);

// ---- for admins
void halt(const std::string& id, bool on, net::Done done);
void delist(const std::string& id, net::Done done);

} // namespace game::online::market
