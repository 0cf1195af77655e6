#include "online/market_build.h"

#include "online/market_rules.h"
#include "online/read.h"

#include <algorithm>
#include <cmath>

namespace game::online::market {

namespace rules = market_rules;
using amm::SHARES;
using rizidi_rules::TIMESTAMP;

namespace {

constexpr double HOUR = 3'600'000, MINUTE = 60'000;
constexpr double NOTHING = 1e-9;

Json pool(const amm::AmmPool& pool) {
    return {{"cash", pool.cash}, {"virtual", pool.virtual_}, {"shares", pool.shares}};
}
std::string known(const std::string& nick) { return nick.empty() ? "?" : nick; }

} // namespace

LiveCompany company(const std::string& id, const Json& record) {
    const Json &there = read::field(record, "pool"), &report = read::field(record, "report");
    LiveCompany company{.id = id,
                        .owner = read::text(record, "owner", 128),
                        .nick = read::text(record, "nick", 64),
                        .kind = read::text(record, "kind", 16),
                        .name = read::text(record, "name", 40),
                        .ticker = read::text(record, "ticker", 5),
                        .status = read::text(record, "status", 16),
                        .createdAt = read::number(record, "createdAt"),
                        .pool = {0, 0, 1},
                        .index = read::number(record, "index"),
                        .divPool = read::number(record, "divPool"),
                        .profit = read::number(report, "profit"),
                        .reportAt = read::number(report, "at"),
                        .paid = read::number(record, "paid")};
    if (there.is_object())
        company.pool = {read::number(there, "cash"), read::number(there, "virtual"), read::number(there, "shares")};
    company.price = amm::price(company.pool);
    company.cap = company.price * SHARES;
    return company;
}

std::optional<LiveHolding> holding(const Json& record) {
    if (!record.is_object()) return {};
    return LiveHolding{read::number(record, "shares"), read::number(record, "cost"), read::number(record, "div"),
                       read::number(record, "rest")};
}

std::optional<Limits> limits(const Json& record) {
    if (!record.is_object()) return {};
    return Limits{read::number(record, "day"), read::number(record, "bought"), read::number(record, "received")};
}

std::optional<Stats> stats(const Json& record) {
    if (!record.is_object()) return {};
    return Stats{read::text(record, "nick", 64), read::number(record, "gains"), read::number(record, "divs")};
}

double owed(const LiveCompany& company, const std::optional<LiveHolding>& holding) {
    return holding ? amm::owed(holding->shares, company.index, holding->div) + holding->rest : 0;
}

const char* key(Side side) {
    constexpr const char* KEYS[] = {"buy", "sell", "cashout", "claim"};
    return KEYS[size_t(side)];
}

std::string coId(const std::string& uid, const std::string& kind) { return uid + "_" + kind; }

std::string ticker(const std::string& typed) {
    std::string ticker;
    for (char c : typed) {
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
        if ((c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')) ticker += c;
    }
    return ticker.substr(0, 5);
}

LiveQuote quote(const std::optional<LiveCompany>& company, const std::optional<LiveHolding>& holding, Side side,
                std::optional<double> amount, const std::string& uid, double time) {
    auto no = [](const char* why) { return LiveQuote{.why = why}; };
    if (!company) return no("LIVE_NONE");
    double held = holding ? holding->shares : 0, claim = owed(*company, holding);
    if (side == Side::CLAIM) return {.claim = claim, .price = company->price};
    const amm::AmmPool& pool = company->pool;
    if (company->status == "delisted") {
        if (side != Side::CASHOUT) return no("LIVE_HALTED");
        double shares = std::min(held, amount.value_or(held));
        amm::CashedOut out = amm::cashOut(pool, shares, SHARES - pool.shares);
        return {.shares = shares,
                .dollars = out.dollars,
                .claim = claim,
                .pool = out.pool,
                .price = shares > 0 ? out.dollars / shares : 0};
    }
    if (company->status != "listed") return no("LIVE_HALTED");
    bool owner = company->owner == uid;
    double wanted = amount.value_or(0);
    if (side == Side::BUY) {
        if (owner) return no("LIVE_OWN");
        if (wanted < rules::MIN_TRADE) return no("LIVE_MIN");
        if (wanted > rules::MAX_TRADE) return no("LIVE_MAX");
        amm::Bought bought = amm::buy(pool, wanted);
        return {"", bought.shares, wanted, claim, bought.pool, bought.price, bought.impact, bought.fee};
    }
    double shares = std::min(held, wanted);
    if (side != Side::SELL || shares <= 0) return no("LIVE_NONE");
    if (owner && time < company->createdAt + rules::LOCKUP) return no("LIVE_LOCKED");
    if (owner && held - shares < amm::OWNER_FLOOR) return no("LIVE_FLOOR");
    amm::Sold sold = amm::sell(pool, shares);
    if (sold.short_) return no("LIVE_NO_BUYERS");
    if (sold.dollars < rules::MIN_TRADE) return no("LIVE_MIN");
    if (sold.dollars > rules::MAX_TRADE) return no("LIVE_MAX");
    return {"", shares, sold.dollars, claim, sold.pool, sold.price, sold.impact, sold.fee};
}

namespace build {

Limits limits(const std::optional<Limits>& old, double time, double bought, double received) {
    double day = old ? old->day : 0;
    if (day > 0 && time < day + rules::DAY) return {day, old->bought + bought, old->received + received};
    return {std::max(time - MINUTE, day > 0 ? day + rules::DAY : 0), bought, received};
}

Trade trade(const TradeSnapshot& before, const std::string& uid, const std::string& nick, Side side,
            std::optional<double> amount, const std::string& tid, double time) {
    LiveQuote quote = market::quote(before.company, before.holding, side, amount, uid, time);
    if (!quote) return {{}, {quote, side, tid}};
    const LiveCompany& company = *before.company;
    LiveHolding held = before.holding.value_or(LiveHolding{});
    bool buys = side == Side::BUY, gives = side == Side::SELL || side == Side::CASHOUT;
    double cash = buys ? quote.dollars : gives ? -quote.dollars : 0, shares = buys ? quote.shares : -quote.shares;

    double gain = 0;
    LiveHolding now{held.shares + shares, held.cost, company.index};
    if (buys) now.cost += quote.dollars;
    if (gives) {
        double cost = held.shares > 0 ? held.cost / held.shares * quote.shares : 0;
        gain = quote.dollars - cost;
        now.cost = std::max(0.0, now.cost - cost);
    }
    if (now.shares <= NOTHING) now.shares = now.cost = 0;

    // An owner's dividends are their own money; others get as much as the day still brings.
    bool owner = company.owner == uid;
    Limits day = limits(before.limits, time, std::max(0.0, cash), std::max(0.0, -cash));
    double due = quote.claim;
    if (!owner) {
        quote.claim = std::clamp(rules::DAILY - day.received, 0.0, due);
        day.received += quote.claim;
    }
    now.rest = due - quote.claim;
    bool nothing = side == Side::CLAIM && due > 0 && quote.claim <= 0;
    if (day.bought > rules::DAILY || day.received > rules::DAILY || nothing) {
        quote.why = "LIVE_DAY_LIMIT";
        return {{}, {quote, side, tid}};
    }

    const amm::AmmPool after = quote.pool.value_or(company.pool);
    const std::string place = "mkt/cos/" + company.id + "/";
    const Stats old = before.stats.value_or(Stats{});
    double price = amm::price(after);
    Json update{
        {place + "pool", pool(after)},
        {place + "price", price},
        {place + "divPool", company.divPool - quote.claim},
        {place + "last", tid},
        {"mkt/holders/" + company.id + "/" + uid, {{"shares", now.shares}, {"cost", now.cost}, {"div", now.div}}},
        {"mkt/port/" + uid + "/" + company.id, now.shares},
        {"mkt/trades/" + company.id + "/" + tid,
         {{"uid", uid},
          {"side", key(side)},
          {"shares", shares},
          {"cash", cash},
          {"div", quote.claim},
          {"price", quote.price},
          {"at", TIMESTAMP}}},
        {"mkt/limits/" + uid,
         {{"day", day.day}, {"bought", day.bought}, {"received", day.received}, {"co", company.id}, {"tid", tid}}},
        {"mkt/history/" + company.id + "/" + std::to_string(int64_t(std::floor(time / HOUR))), price},
        {"mkt/stats/" + uid,
         {{"nick", known(nick.empty() ? old.nick : nick)},
          {"gains", old.gains + gain},
          {"divs", old.divs + quote.claim},
          {"co", company.id},
          {"tid", tid}}}};
    if (now.rest > 0) update["mkt/holders/" + company.id + "/" + uid]["rest"] = now.rest;
    if (std::abs(cash) >= rules::TOLD)
        update["mkt/feed/" + tid] = {
            {"kind", "trade"},          {"uid", uid},        {"nick", known(nick)},      {"co", company.id},
            {"ticker", company.ticker}, {"side", key(side)}, {"amount", std::abs(cash)}, {"at", TIMESTAMP}};
    return {update, {quote, side, tid}};
}

Listing listing(const std::string& uid, const std::string& nick, const std::string& kind, const std::string& name,
                const std::string& ticker, double valuation, double float_) {
    amm::AmmListing made = amm::listing(valuation, float_);
    std::string co = coId(uid, kind);
    return {{{"mkt/cos/" + co,
              {{"owner", uid},
               {"nick", known(nick)},
               {"kind", kind},
               {"name", name},
               {"ticker", ticker},
               {"createdAt", TIMESTAMP},
               {"status", "listed"},
               {"pool", pool(made.pool)},
               {"price", made.price},
               {"index", 0},
               {"divPool", 0},
               {"report", {{"profit", 0}, {"at", 0}}}}},
             {"mkt/holders/" + co + "/" + uid, {{"shares", made.owner}, {"cost", 0}, {"div", 0}}},
             {"mkt/port/" + uid + "/" + co, made.owner},
             {"mkt/tickers/" + ticker, co},
             {"mkt/feed/l" + co + ticker, // a company can be listed again, with another ticker
              {{"kind", "list"},
               {"uid", uid},
               {"nick", known(nick)},
               {"co", co},
               {"ticker", ticker},
               {"amount", made.valuation},
               {"at", TIMESTAMP}}}},
            co,
            made};
}

Json report(const std::string& id, double profit, const std::string& rid) {
    double whole = std::floor(std::clamp(profit, -rules::MAX_PROFIT, rules::MAX_PROFIT));
    Json record{{"profit", whole}, {"at", TIMESTAMP}};
    return {{"mkt/cos/" + id + "/report", record}, {"mkt/reports/" + id + "/" + rid, record}};
}

Dividend dividend(const LiveCompany& company, const Json& holders, double amount, const std::string& uid,
                  const std::string& nick, const std::string& feed) {
    double most = rules::mostDividend(holders, company.owner, company.paid, company.reportAt);
    amount = std::min({amount, std::max(0.0, company.profit), most});
    if (!(amount >= 1) || company.paid == company.reportAt) return {};
    amm::Dividend paid = amm::dividend(company.pool, amount);
    std::string place = "mkt/cos/" + company.id + "/";
    return {{{place + "pool", pool(paid.pool)},
             {place + "price", amm::price(paid.pool)},
             {place + "index", company.index + paid.index},
             {place + "divPool", company.divPool + paid.held},
             {place + "paid", company.reportAt},
             {"mkt/feed/" + feed,
              {{"kind", "div"},
               {"uid", uid},
               {"nick", known(nick)},
               {"co", company.id},
               {"ticker", company.ticker},
               {"amount", amount},
               {"at", TIMESTAMP}}}},
            amount};
}

Json anew(const Json& market, const Json& update, const std::string& uid, double time) {
    auto there = [&](const std::string& path) -> const Json& { return rules::get(market, path); };
    const std::string nick = read::text(there("members/" + uid), "nick");
    for (const auto& [path, record] : update.items()) {
        std::vector<std::string_view> parts = rizidi_rules::split(path, '/');
        bool trades = parts.size() == 4 && parts[1] == "trades",
             pays = parts.size() == 3 && parts[1] == "feed" && parts[2].starts_with("d");
        if (!trades && !pays) continue;
        const std::string id(parts.back()), co = trades ? std::string(parts[2]) : read::text(record, "co");
        LiveCompany company = market::company(co, there("cos/" + co));
        std::string last = read::text(there("cos/" + co), "last");
        if (there("trades/" + co + "/" + last + "/uid") == Json(uid)) return {}; // nobody overtakes themselves
        if (pays)
            return dividend(company, there("holders/" + co), read::number(record, "amount"), uid, nick, id).update;
        TradeSnapshot now{co, company, holding(there("holders/" + co + "/" + uid)),
                          market::limits(there("limits/" + uid)), stats(there("stats/" + uid))};
        for (Side side : {Side::BUY, Side::SELL, Side::CASHOUT, Side::CLAIM}) {
            double amount = side == Side::BUY ? read::number(record, "cash") : -read::number(record, "shares");
            if (read::text(record, "side") == key(side))
                return trade(now, uid, nick, side, amount, id, time).update;
        }
    }
    return {};
}

} // namespace build
} // namespace game::online::market
