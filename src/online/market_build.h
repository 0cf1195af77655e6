// What a phone writes into the live market, as one update for each change: the server takes all of it or nothing.
// Nothing here sends anything.
#pragma once

#include "online/amm.h"

#include <nlohmann/json.hpp>
#include <optional>
#include <string>

namespace game::online::market {

using Json = nlohmann::json;

// Times are the server's, in milliseconds since 1970; money is in the market's own dollars.
struct LiveCompany {
    std::string id, owner, nick, kind, name, ticker, status; // "listed", "halted" or "delisted"
    double createdAt = 0;
    amm::AmmPool pool;
    double price = 0, cap = 0;       // of a share, and of all of them
    double index = 0;                // dividends for one share since the listing
    double divPool = 0;              // declared, and not yet claimed
    double profit = 0, reportAt = 0; // the last report; its time is 0 before the first
    double paid = 0;                 // time of the report whose dividend was paid
    bool studio() const { return kind == "studio"; }
};
struct LiveHolding {
    double shares = 0, cost = 0;
    double div = 0;  // the company's index when the holding last got its dividends
    double rest = 0; // of them, that was more than a day may bring
};
struct Limits { // of a day's trades
    double day = 0, bought = 0, received = 0;
};
struct Stats {
    std::string nick;
    double gains = 0, divs = 0;
};
struct TradeSnapshot {
    std::string id;
    std::optional<LiveCompany> company;
    std::optional<LiveHolding> holding;
    std::optional<Limits> limits;
    std::optional<Stats> stats;
};

LiveCompany company(const std::string& id, const Json& record);
std::optional<LiveHolding> holding(const Json& record);
std::optional<Limits> limits(const Json& record);
std::optional<Stats> stats(const Json& record);
double owed(const LiveCompany&, const std::optional<LiveHolding>&);

enum class Side { BUY, SELL, CASHOUT, CLAIM };
const char* key(Side); // "buy"

struct LiveQuote {
    std::string why; // a text's key, such as "LIVE_MIN"; "" where it can be had
    double shares = 0, dollars = 0;
    double claim = 0;                 // dividends that are paid with it
    std::optional<amm::AmmPool> pool; // afterwards; a claim leaves it alone
    double price = 0, impact = 0, fee = 0;
    explicit operator bool() const { return why.empty(); }
};
// The amount is in dollars for a purchase, else in shares; a cash-out without one is of all shares.
LiveQuote quote(const std::optional<LiveCompany>&, const std::optional<LiveHolding>&, Side,
                std::optional<double> amount, const std::string& uid, double time);

struct LiveTrade : LiveQuote {
    Side side = Side::BUY;
    std::string tid;
};

std::string coId(const std::string& uid, const std::string& kind);
std::string ticker(const std::string& typed); // as the market takes it

namespace build {

struct Trade {
    Json update; // null where the trade is refused
    LiveTrade trade;
};
struct Listing {
    Json update;
    std::string id;
    amm::AmmListing listing;
};
struct Dividend {
    Json update; // null where nothing can be paid
    double amount = 0;
};
Limits limits(const std::optional<Limits>& old, double time, double bought, double received);
Trade trade(const TradeSnapshot&, const std::string& uid, const std::string& nick, Side,
            std::optional<double> amount, const std::string& tid, double time);
Listing listing(const std::string& uid, const std::string& nick, const std::string& kind, const std::string& name,
                const std::string& ticker, double valuation, double float_);
Json report(const std::string& id, double profit, const std::string& rid);
Dividend dividend(const LiveCompany&, const Json& holders, double amount, const std::string& uid,
                  const std::string& nick, const std::string& feed);
// A trade or dividend that somebody else's trade has overtaken, on the market as it is now. Null for all else.
Json anew(const Json& market, const Json& update, const std::string& uid, double time);

} // namespace build
} // namespace game::online::market
