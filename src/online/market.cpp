#include "online/market.h"

#include "core/random.h"
#include "engine/time.h"
#include "online/config.h"
#include "online/market_rules.h"
#include "online/net.h"
#include "online/read.h"

#include <algorithm>
#include <charconv>
#include <cstdio>

namespace game::online::market {

namespace {

std::string me() { return net::user ? net::user->uid : ""; }
std::string nick() { return net::user ? net::user->name : ""; }

Error key(const Error& error) {
    bool refused = error == "denied" || engine::utf8::lower(error).find("permission") != std::string::npos;
    return error.empty() ? "" : refused ? "LIVE_DENIED" : "LIVE_OFFLINE";
}
// Of a write, which may have arrived unless it is known that it didn't.
Error written(const Error& error) {
    bool unsent = error == config::NOT_CONNECTED || error == "signin-needed";
    Error plain = key(error);
    return plain == "LIVE_OFFLINE" && !unsent ? NO_ANSWER : plain;
}

template <class Type>
void fail(const Got<Type>& done, const Error& why) {
    net::later([=] { done(why, Type{}); });
}

void get(const std::string& path, const std::string& query, Got<Json> done) {
    net::get("/mkt/" + path, query, [=](const Error& error, const Json& value) { done(key(error), value); });
}
void get(const std::string& path, Got<Json> done) { get(path, "", std::move(done)); }
void write(const Json& update, net::Done done) {
    net::patch("/", update, [=](const Error& error, const Json&) { done(written(error)); });
}

double deviceNow() { return double(engine::clock::seconds()) * 1000; }
std::string whole(double number) { return std::to_string(int64_t(std::floor(number))); }

FeedItem readItem(const std::string& id, const Json& record) {
    return {.id = id,
            .kind = read::text(record, "kind", 8),
            .side = read::text(record, "side", 8),
            .uid = read::text(record, "uid", 128),
            .nick = read::text(record, "nick", 64),
            .co = read::text(record, "co", 128),
            .ticker = read::text(record, "ticker", 5),
            .amount = read::number(record, "amount"),
            .at = read::number(record, "at")};
}

std::vector<LiveCompany> readCompanies(const Json& branch) {
    std::vector<LiveCompany> all;
    read::each(branch, [&](const std::string& id, const Json& record) {
        if (record.is_object() && read::text(record, "status") != "delisted") all.push_back(company(id, record));
    });
    // Anybody can claim a worth, and as many companies as they have accounts.
    std::ranges::stable_sort(all, {},
                             [](const LiveCompany& each) { return std::pair(-each.pool.cash, each.createdAt); });
    return all;
}

} // namespace

double serverNow() { return deviceNow() + offset; }
bool tooNew() { return member && member->uid == me() && serverNow() < member->joined + market_rules::AGE; }

void join(Got<LiveMember> done) {
    if (!net::user) return fail(done, "LIVE_DENIED");
    std::string place = "members/" + me();
    get(place, [=](const Error& error, const Json& known) {
        if (!error.empty()) return done(error, {});
        Json record{{"joined", net::TIMESTAMP}, {"seen", net::TIMESTAMP}, {"nick", nick().empty() ? "?" : nick()}};
        if (known.is_object()) {
            record = known;
            record["seen"] = net::TIMESTAMP;
        }
        double sent = deviceNow();
        write({{"mkt/" + place, record}}, [=](const Error& error) {
            if (!error.empty()) return done(error == NO_ANSWER ? "LIVE_OFFLINE" : error, {});
            get(place, [=](const Error& error, const Json& read) {
                if (!error.empty() || !read.is_object()) return done(error.empty() ? "LIVE_OFFLINE" : error, {});
                member = LiveMember{me(), read::number(read, "joined"), read::number(read, "seen")};
                offset = member->seen - std::floor((sent + deviceNow()) / 2);
                done("", *member);
            });
        });
    });
}

// ---- reading

void companies(Got<std::vector<LiveCompany>> done) {
    get("cos", [=](const Error& error, const Json& branch) { done(error, readCompanies(branch)); });
}

void company(const std::string& id, Got<LivePage> done) {
    get("cos/" + id, [=](const Error& error, const Json& record) {
        if (!error.empty() || !record.is_object()) return done(error.empty() ? "LIVE_NONE" : error, {});
        LivePage page{company(id, record), {}};
        if (!net::user) return done("", page);
        get("holders/" + id + "/" + me(), [=](const Error& error, const Json& mine) mutable {
            page.holding = holding(mine);
            done(error, page);
        });
    });
}

void history(const std::string& id, Got<std::vector<PricePoint>> done) {
    get("history/" + id, "orderBy=\"$key\"&limitToLast=168", [=](const Error& error, const Json& branch) {
        std::vector<PricePoint> points;
        read::each(branch, [&](const std::string& key, const Json& price) {
            int64_t hour = 0;
            std::from_chars(key.data(), key.data() + key.size(), hour);
            points.push_back({hour, read::number(price)});
        });
        std::ranges::stable_sort(points, {}, &PricePoint::hour);
        done(error, points);
    });
}

void holders(const std::string& id, Got<int> done) {
    get("holders/" + id, [=](const Error& error, const Json& branch) {
        int count = 0;
        read::each(branch,
                   [&](const std::string&, const Json& each) { count += read::number(each, "shares") > 0; });
        done(error, count);
    });
}

void portfolio(Got<std::vector<LivePosition>> done) {
    if (!net::user) return fail(done, "LIVE_DENIED");
    get("port/" + me(), [=](const Error& error, const Json& entries) {
        if (!error.empty()) return done(error, {});
        std::vector<std::string> held;
        read::each(entries, [&](const std::string& id, const Json& shares) {
            if (read::number(shares) > 0) held.push_back(id);
        });
        if (held.empty()) return done("", {});
        struct Reading {
            std::vector<LivePosition> found;
            size_t open;
        };
        auto reading = std::make_shared<Reading>(Reading{{}, held.size()});
        for (const std::string& id : held)
            company(id, [=](const Error& error, const LivePage& page) {
                if (error.empty() && page.holding) {
                    double value =
                        page.company.status == "delisted" ? 0 : page.holding->shares * page.company.price;
                    reading->found.push_back(
                        {page.company, *page.holding, owed(page.company, page.holding), value});
                }
                if (--reading->open) return;
                std::ranges::sort(reading->found, {}, [](const auto& each) { return each.company.id; });
                std::ranges::stable_sort(reading->found, std::ranges::greater(), &LivePosition::value);
                done("", reading->found);
            });
    });
}

void feed(Got<std::vector<FeedItem>> done) {
    get("feed", "orderBy=\"$key\"&limitToLast=60", [=](const Error& error, const Json& branch) {
        std::vector<FeedItem> items;
        read::each(branch,
                   [&](const std::string& id, const Json& record) { items.push_back(readItem(id, record)); });
        std::ranges::stable_sort(items, std::ranges::greater(), &FeedItem::at);
        done(error, items);
    });
}

void feedItem(const std::string& id, Got<std::optional<FeedItem>> done) {
    get("feed/" + id, [=](const Error& error, const Json& record) {
        done(error, record.is_object() ? std::optional(readItem(id, record)) : std::nullopt);
    });
}

void board(Got<std::vector<BoardRow>> done) {
    get("stats", [=](const Error& error, const Json& branch) {
        std::vector<BoardRow> rows;
        read::each(branch, [&](const std::string& uid, const Json& record) {
            std::string nick = read::text(record, "nick", 64);
            rows.push_back(
                {uid, nick.empty() ? "?" : nick, read::number(record, "gains"), read::number(record, "divs")});
        });
        std::ranges::stable_sort(rows, std::ranges::greater(), &BoardRow::total);
        done(error, rows);
    });
}

void snapshot(const std::string& id, Got<TradeSnapshot> done) {
    company(id, [=](const Error& error, const LivePage& page) {
        if (!error.empty()) return done(error, {});
        get("limits/" + me(), [=](const Error& error, const Json& day) {
            if (!error.empty()) return done(error, {});
            get("stats/" + me(), [=](const Error& error, const Json& stats) {
                done(error, {id, page.company, page.holding, limits(day), market::stats(stats)});
            });
        });
    });
}

void tradeRecord(const std::string& id, const std::string& tid, Got<std::optional<TradeRecord>> done) {
    get("trades/" + id + "/" + tid, [=](const Error& error, const Json& record) {
        if (!record.is_object()) return done(error, {});
        done(error, TradeRecord{read::text(record, "uid", 128), read::text(record, "side", 8),
                                read::number(record, "shares"), read::number(record, "cash"),
                                read::number(record, "div"), read::number(record, "price")});
    });
}

// ---- changing

// "t", its time, who made it, and what tells it from the others of the same moment.
constexpr size_t TIME = 13, WHO = 6;

std::string newTid(const std::string& uid, double time) {
    static int made = 0;
    made = (made + 1) % 1000;
    int luck = int(chance().integer(0, 999));
    char end[8];
    std::snprintf(end, sizeof end, "%03d%03d", made, luck);
    return "t" + whole(time) + uid.substr(0, WHO) + end;
}
double madeAt(const std::string& tid) {
    double time = 0;
    if (tid.size() > TIME) std::from_chars(tid.data() + 1, tid.data() + 1 + TIME, time);
    return time;
}
bool madeBy(const std::string& tid, const std::string& uid) {
    return tid.size() > TIME && tid.compare(1 + TIME, std::min(uid.size(), WHO), uid, 0, WHO) == 0;
}

LiveQuote quote(const LiveCompany& company, const std::optional<LiveHolding>& holding, Side side,
                std::optional<double> amount) {
    return quote(std::optional(company), holding, side, amount, me(), serverNow());
}

double mostSold(const LivePage& page) {
    const amm::AmmPool& pool = page.company.pool;
    double reserve = pool.cash + pool.virtual_,
           paid = std::min(market_rules::MAX_TRADE, pool.cash) / (1 - amm::FEE),
           taken = paid < reserve ? reserve * pool.shares / (reserve - paid) - pool.shares : amm::SHARES,
           held = page.holding ? page.holding->shares : 0,
           free = page.company.owner == me() ? held - amm::OWNER_FLOOR : held;
    return std::max(0.0, std::min(taken, free));
}

void trade(const std::string& id, Side side, std::optional<double> amount, const std::string& tid,
           Got<LiveTrade> done) {
    if (!net::user) return fail(done, "LIVE_DENIED");
    if (tooNew()) return fail(done, "LIVE_TOO_NEW");
    snapshot(id, [=](const Error& error, const TradeSnapshot& now) {
        if (!error.empty()) return done(error, {});
        build::Trade made = build::trade(now, me(), nick(), side, amount, tid, serverNow());
        if (!made.trade) return done(made.trade.why, made.trade);
        write(made.update, [=](const Error& error) { done(error == "LIVE_DENIED" ? BUSY : error, made.trade); });
    });
}

void list(const std::string& kind, const std::string& name, const std::string& typed, double valuation,
          double float_, Got<Listed> done) {
    if (!net::user) return fail(done, "LIVE_DENIED");
    std::string symbol = ticker(typed);
    get("tickers/" + symbol, [=](const Error& error, const Json& taken) {
        if (!error.empty() || !taken.is_null()) return done(error.empty() ? "LIVE_TICKER_TAKEN" : error, {});
        get("cos/" + coId(me(), kind), [=](const Error& error, const Json& there) {
            if (!error.empty()) return done(error, {});
            if (there.is_object() && read::text(there, "status") != "delisted") return done("LIVE_LISTED", {});
            build::Listing made = build::listing(me(), nick(), kind, name, symbol, valuation, float_);
            const amm::AmmListing& how = made.listing;
            Listed listed{made.id, symbol, how.price, how.valuation, how.owner};
            write(made.update, [=](const Error& error) {
                done(error == "LIVE_DENIED" && tooNew() ? "LIVE_TOO_NEW" : error, listed);
            });
        });
    });
}

void report(const std::string& id, double profit, net::Done done) {
    get("cos/" + id + "/report", [=](const Error& error, const Json& last) {
        if (!error.empty()) return done(error);
        double most = market_rules::mostProfit(read::number(last, "profit")); // the rest with the next ones
        write(build::report(id, std::clamp(profit, -most, most), "r" + whole(serverNow())), done);
    });
}

std::string newFeedId() { return "d" + whole(serverNow()); }

void payDividend(const std::string& id, double amount, const std::string& feed, Got<double> done) {
    company(id, [=](const Error& error, const LivePage& page) {
        if (!error.empty()) return done(error, 0);
        get("holders/" + id, [=](const Error& error, const Json& holders) {
            if (!error.empty()) return done(error, 0);
            build::Dividend made = build::dividend(page.company, holders, amount, me(), nick(), feed);
            if (made.update.is_null()) return done("LIVE_NONE", 0);
            write(made.update, [=](const Error& error) { done(error, made.amount); });
        });
    });
}

// ---- for admins

void halt(const std::string& id, bool on, net::Done done) {
    write({{"mkt/cos/" + id + "/status", on ? "halted" : "listed"}}, std::move(done));
}

void delist(const std::string& id, net::Done done) {
    company(id, [=](const Error& error, const LivePage& page) {
        if (!error.empty()) return done(error);
        amm::AmmPool pool = page.company.pool;
        pool.virtual_ = 0;
        std::string place = "mkt/cos/" + id + "/";
        write({{place + "status", "delisted"},
               {place + "pool", {{"cash", pool.cash}, {"virtual", 0}, {"shares", pool.shares}}},
               {place + "price", amm::price(pool)}},
              done);
    });
}

} // namespace game::online::market
