#include "online/market_rules.h"

#include "online/amm.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

namespace game::online::market_rules {

namespace {

using amm::SHARES;
constexpr size_t LARGEST = 1000; // bytes of a record
constexpr size_t LONGEST = 64;   // of a trade's name
constexpr double TINY = 1e-9, SMALL = 1e-6, HOUR = 3'600'000;
// Where a cent too much costs the writer nothing it could be taken again and again, from what others are owed.
constexpr double ROUNDING = 1e-7;

// A rule that isn't met ends the check; its text reaches the server's log.
struct Refusal {
    std::string why;
};
void demand(bool met, const std::string& why) {
    if (!met) throw Refusal{why};
}

double number(const Json& value) { return value.is_number() ? value.get<double>() : 0; }
double number(const Json& record, const std::string& path) { return number(get(record, path)); }
bool same(const Json& value, double expected, double slack = amm::TOLERANCE) {
    return value.is_number() && std::abs(value.get<double>() - expected) <= slack + 1e-9 * std::abs(expected);
}
bool isTime(const Json& value, double time) { return value.is_number() && value.get<double>() == time; }
bool isText(const Json& value) { return value.is_string(); }
bool isPlain(const std::string& key) { return !key.empty() && key.find('/') == std::string::npos; }

std::vector<std::string> split(const std::string& path) {
    std::vector<std::string> parts;
    for (size_t at = 0; at <= path.size();) {
        size_t end = std::min(path.find('/', at), path.size());
        parts.push_back(path.substr(at, end - at));
        at = end + 1;
    }
    return parts;
}

amm::AmmPool pool(const Json& company) {
    return {number(company, "pool/cash"), number(company, "pool/virtual"), number(company, "pool/shares")};
}

// As "t1800000000000bob001042", of a trade, with the time in milliseconds: the newest lines are found by their
// names, and nobody's stays above those to come.
bool isDated(const std::string& id, char kind, double now) {
    constexpr size_t DIGITS = 13;
    constexpr double AHEAD = 60'000, LATE = 600'000; // a phone's clock is a little off, and an order takes its time
    if (id.size() <= DIGITS || id.size() > LONGEST || id[0] != kind) return false;
    double time = 0;
    const char *from = id.data() + 1, *end = from + DIGITS;
    return std::all_of(from, end, [](char c) { return c >= '0' && c <= '9'; }) &&
           std::from_chars(from, end, time).ptr == end && time <= now + AHEAD && time >= now - LATE;
}

struct Write {
    const Json &before, &after;
    const std::vector<std::string>& paths;
    const std::string& uid;
    double now;
    std::set<std::string> allowed; // paths that belong to what the companies' changes are

    const Json& old(const std::string& path) const { return get(before, "mkt/" + path); }
    const Json& fresh(const std::string& path) const { return get(after, "mkt/" + path); }
    void allow(std::initializer_list<std::string> more) {
        for (const std::string& path : more) allowed.insert("mkt/" + path);
    }
    void named(const Json& nick) const {
        demand(nick.is_null() || nick == "?" || rizidi_rules::ownName(before, uid, nick), "only your own name");
    }
    // The line that tells all players of a change comes with it, and says what it was.
    void tells(const std::string& id, const char* kind, const Json& company, double amount,
               const Json& side = nullptr) {
        const Json& line = fresh("feed/" + id);
        if (!line.is_object()) return;
        bool trade = std::string_view(kind) == "trade";
        demand(amount >= (trade ? TOLD - 0.01 : 1), "no news of nothing");
        demand(kind == std::string_view("list") || isDated(id, *kind, now),
               "the news are in the order of their time");
        demand(get(line, "kind") == Json(kind) && get(line, "ticker") == get(company, "ticker") &&
                   get(line, "side") == side && same(get(line, "amount"), amount),
               "the feed tells what happened");
        allow({"feed/" + id});
    }
};

// What every phone reads has these fields, and those that an older record has already.
void hasKnownFields(const std::vector<std::string>& path, const Json& there, const Json& value) {
    static const std::map<std::string, std::set<std::string>> FIELDS{
        {"cos",
         {"owner", "nick", "kind", "name", "ticker", "createdAt", "status", "pool", "price", "index", "divPool",
          "report", "paid", "last"}},
        {"pool", {"cash", "virtual", "shares"}},
        {"report", {"profit", "at"}},
        {"reports", {"profit", "at"}},
        {"members", {"joined", "seen", "nick"}},
        {"holders", {"shares", "cost", "div", "rest"}},
        {"limits", {"day", "bought", "received", "co", "tid"}},
        {"stats", {"nick", "gains", "divs", "co", "tid"}},
        {"trades", {"uid", "side", "shares", "cash", "div", "price", "at"}},
        {"feed", {"kind", "uid", "nick", "co", "ticker", "side", "amount", "at"}}};
    if (!value.is_object()) return;
    auto names = FIELDS.find(path[1] == "cos" && path.size() == 4 ? path[3] : path[1]);
    for (const auto& [name, field] : value.items())
        demand((names != FIELDS.end() && names->second.contains(name)) || there.contains(name), "unknown field");
}

// Companies that the path belongs to, after the rules that need to know only the path.
void look(const Write& write, const std::string& path, std::set<std::string>& companies) {
    std::vector<std::string> part = split(path);
    part.resize(std::max<size_t>(part.size(), 2));
    const std::string branch = part[1], third = part.size() > 2 ? part[2] : "",
                      fourth = part.size() > 3 ? part[3] : "";
    auto depth = [&](size_t exact) { demand(part.size() == exact, "not where " + branch + " are written"); };
    const Json &there = get(write.before, path), &value = get(write.after, path);
    demand(value.dump().size() <= LARGEST, "too large"); // every phone reads all companies
    hasKnownFields(part, there, value);

    if (branch == "cos") {
        demand(!third.empty(), "the companies are written one by one");
        companies.insert(third);
    } else if (branch == "members") {
        demand(third == write.uid, "an account writes only its own membership");
        depth(3);
        demand(value.is_object() && isTime(get(value, "seen"), write.now), "seen is the server's time");
        if (there.is_null()) {
            demand(isTime(get(value, "joined"), write.now), "joined is the server's time");
            write.named(get(value, "nick"));
        } else
            demand(get(value, "joined") == get(there, "joined") && get(value, "nick") == get(there, "nick"),
                   "an account joins once");
    } else if (branch == "holders") {
        demand(fourth == write.uid, "a player writes only their own holding");
        companies.insert(third);
    } else if (branch == "port" || branch == "limits" || branch == "stats") {
        demand(third == write.uid, "a player writes only their own " + branch);
        if (branch == "port") { // an index of the holdings, written with them
            depth(4);
            companies.insert(fourth);
            return;
        }
        if (branch == "stats") write.named(get(value, "nick"));
        demand(isText(get(value, "co")), "the " + branch + " are written with their trade");
        companies.insert(get(value, "co").get<std::string>());
    } else if (branch == "trades" || branch == "history") {
        companies.insert(third);
    } else if (branch == "tickers") {
        demand(there.is_null(), "the ticker is taken");
        demand(isText(value) && value.get<std::string>().starts_with(write.uid + "_"),
               "a ticker is reserved by its listing");
        companies.insert(value.get<std::string>());
    } else if (branch == "reports") {
        demand(there.is_null(), "a report is new");
        companies.insert(third);
    } else if (branch == "feed") {
        depth(3);
        demand(there.is_null() && get(value, "uid") == Json(write.uid) && isTime(get(value, "at"), write.now),
               "a feed item is new, the writer's, now");
        write.named(get(value, "nick"));
    } else {
        demand(false, "unknown market branch " + branch);
    }
}

void unchanged(const Json& old, const Json& fresh, std::initializer_list<const char*> fields,
               const std::string& what) {
    for (const char* field : fields)
        demand(get(old, field) == get(fresh, field), "a " + what + " changed " + field);
}

void listing(Write& write, const std::string& co, const Json& old, const Json& fresh) {
    demand(old.is_null() || get(old, "status") == Json("delisted"), "already listed");
    const Json& kind = get(fresh, "kind");
    demand(get(fresh, "owner") == Json(write.uid) && isText(kind) &&
               std::ranges::count(KINDS, kind.get<std::string>()) &&
               co == write.uid + "_" + kind.get<std::string>(),
           "a company is listed by its owner, one of each kind");
    demand(write.old("members/" + write.uid).is_object(), "join the market first");
    demand(rizidi_rules::ownsNick(write.before, write.uid, get(fresh, "nick")), "no nickname");
    demand(!rizidi_rules::isNew(write.before, write.uid, int64_t(write.now)), "the account is too new");
    demand(!rizidi_rules::sanctioned(write.before, "mutes", write.uid, int64_t(write.now)), "muted");
    demand(isTime(get(fresh, "createdAt"), write.now) && get(fresh, "status") == Json("listed") &&
               same(get(fresh, "index"), 0, 0) && same(get(fresh, "divPool"), 0, 0) &&
               number(fresh, "report/profit") == 0 && number(fresh, "report/at") == 0 &&
               get(fresh, "paid").is_null() && get(fresh, "last").is_null(),
           "a listing starts fresh");
    const Json &name = get(fresh, "name"), &ticker = get(fresh, "ticker");
    demand(isText(name) && !name.get<std::string>().empty() && name.get<std::string>().size() <= 40, "the name");
    std::string letters = isText(ticker) ? ticker.get<std::string>() : "";
    auto upper = [](char c) { return c >= 'A' && c <= 'Z'; };
    demand(!letters.empty() && letters.size() <= 5 && upper(letters[0]) &&
               std::ranges::all_of(letters, [&](char c) { return upper(c) || (c >= '0' && c <= '9'); }),
           "the ticker");
    amm::AmmPool start = pool(fresh);
    demand(start.cash == 0 && start.shares >= SHARES * amm::MIN_FLOAT && start.shares <= SHARES * amm::MAX_FLOAT,
           "the float");
    double opening = start.virtual_ / start.shares;
    demand(opening * SHARES >= amm::MIN_VALUATION * 0.999999999 &&
               opening * SHARES <= amm::MAX_VALUATION * 1.000000001,
           "the valuation");
    demand(same(get(fresh, "price"), opening, TINY), "the price");
    const Json& holding = write.fresh("holders/" + co + "/" + write.uid);
    demand(same(get(holding, "shares"), SHARES - start.shares, TINY) && same(get(holding, "div"), 0, 0) &&
               same(get(holding, "cost"), 0, 0) && get(holding, "rest").is_null(),
           "the owner holds the rest");
    demand(same(write.fresh("port/" + write.uid + "/" + co), SHARES - start.shares, TINY), "the portfolio");
    demand(write.fresh("tickers/" + letters) == Json(co), "the ticker is reserved with the listing");
    if (old.is_object()) { // whoever still holds the old shares has a right to their part of its cash
        double owners = number(write.old("holders/" + co + "/" + write.uid), "shares");
        const Json& holding = write.old("holders/" + co + "/" + write.uid);
        double due = amm::owed(owners, number(old, "index"), number(holding, "div")) + number(holding, "rest");
        demand(pool(old).cash <= amm::TOLERANCE && pool(old).shares + owners >= SHARES - SMALL &&
                   number(old, "divPool") <= due + 1,
               "the old shares are cashed out first");
    }
    write.tells("l" + co + letters, "list", fresh, opening * SHARES);
    write.allow(
        {"cos/" + co, "holders/" + co + "/" + write.uid, "port/" + write.uid + "/" + co, "tickers/" + letters});
}

// A trade, as the rules look at it step by step.
struct Trade {
    Write& write;
    const std::string& co;
    const Json &old, &fresh; // the company
    const std::string &uid = write.uid,
                      id = isText(get(fresh, "last")) ? get(fresh, "last").get<std::string>() : "",
                      place = "holders/" + co + "/" + uid, record = "trades/" + co + "/" + id;
    const Json &trade = write.fresh(record), &heldBefore = write.old(place), &held = write.fresh(place);
    const amm::AmmPool was = pool(old), is = pool(fresh);
    const double moved = is.shares - was.shares, paid = is.cash - was.cash; // what the pool has gained
    const double had = number(heldBefore, "shares"), has = number(held, "shares"), owed = number(trade, "div");
    const bool owner = get(old, "owner") == Json(uid);
    const std::string side = isText(get(trade, "side")) ? get(trade, "side").get<std::string>() : "";

    void isNew() const {
        demand(isPlain(id) && id.size() <= LONGEST && get(old, "last") != Json(id), "a trade needs a new trade id");
        demand(trade.is_object() && write.old(record).is_null(), "the trade record is missing or not new");
        demand(get(trade, "uid") == Json(uid), "a trade is written by its trader");
        demand(isTime(get(trade, "at"), write.now), "a trade's time is the server's");
        const Json& joined = write.old("members/" + uid + "/joined");
        demand(joined.is_number() && write.now >= number(joined) + AGE, "the account is too new to trade");
        unchanged(old, fresh,
                  {"owner", "nick", "kind", "name", "ticker", "createdAt", "status", "index", "report", "paid"},
                  "trade");
    }

    void movesShares() const {
        demand(same(get(fresh, "pool/virtual"), was.virtual_, SMALL), "the reserve cannot change");
        demand(get(fresh, "pool/cash").is_number() && is.cash >= -0.01,
               "the pool's real cash cannot go below zero");
        demand(held.is_object(), "the trader's holding is missing");
        demand(same(get(held, "shares"), had - moved, SMALL) && has >= -TINY,
               "the holding does not match the pool");
        demand(same(write.fresh("port/" + uid + "/" + co), has, SMALL), "the portfolio does not match the holding");
    }

    // What a day can't bring any more stays with the holding as its `rest`.
    void claimsDividends() const {
        double index = number(old, "index"),
               due = amm::owed(had, index, number(heldBefore, "div")) + number(heldBefore, "rest");
        demand(get(held, "div") == Json(index), "the holding's dividend checkpoint must be the index");
        demand(get(trade, "div").is_number() && owed >= 0 && number(held, "rest") >= 0 &&
                   std::abs(owed + number(held, "rest") - due) <= ROUNDING,
               "the dividend claimed is not what is owed");
        double divPool = number(old, "divPool") - owed;
        demand(same(get(fresh, "divPool"), divPool) && number(fresh, "divPool") >= divPool - ROUNDING,
               "the dividend pool does not match the claim");
        demand(number(fresh, "divPool") >= -0.01, "the dividend pool cannot go below zero");
        demand(same(get(trade, "cash"), paid) && same(get(trade, "shares"), -moved, SMALL),
               "the trade record does not match the pool");
    }

    void keepsToTheCurve() const {
        double reserve = was.cash + was.virtual_, least = amm::k(was) * 0.999999999;
        if (get(old, "status") == Json("delisted")) {
            demand(side == "cashout" || side == "claim", "a delisted company can only be cashed out");
            double outside = SHARES - was.shares, part = outside > 0 ? was.cash * moved / outside : 0;
            demand(side == "claim" || (moved > 0 && outside > 0 && same(-paid, part) && -paid <= part + ROUNDING),
                   "a cash-out is the pool's cash pro rata");
        } else {
            demand(get(old, "status") == Json("listed"), "the company is halted");
            demand(side == "claim" || side == "buy" || side == "sell", "unknown side");
        }
        if (side == "claim") {
            demand(std::abs(moved) <= TINY && std::abs(has - had) <= TINY && std::abs(paid) <= ROUNDING,
                   "a claim moves no shares");
        } else if (side == "buy") {
            demand(moved < 0 && paid > 0, "a buy takes shares out and puts cash in");
            demand(!owner, "an owner cannot buy their own company");
            demand(is.shares * (reserve + paid * (1 - amm::FEE)) >= least, "more shares than the curve gives");
        } else if (side == "sell") {
            demand(moved > 0 && paid < 0, "a sale puts shares in and takes cash out");
            demand(is.shares * (reserve + paid / (1 - amm::FEE)) >= least, "more cash than the curve gives");
            demand(!owner || write.now >= number(old, "createdAt") + LOCKUP, "the owner's shares are locked");
            demand(!owner || has >= amm::OWNER_FLOOR - SMALL, "the owner keeps 51%");
        }
        double dollars = std::abs(paid);
        demand(side == "claim" ||
                   (dollars <= MAX_TRADE + 0.01 && (side == "cashout" || dollars >= MIN_TRADE - 0.01)),
               "a trade is between $100 and $500,000");
        demand(same(get(fresh, "price"), amm::price(is), SMALL), "the price is the pool's");
    }

    bool comesWith(const Json& written) const {
        return written.is_object() && get(written, "co") == Json(co) && get(written, "tid") == Json(id);
    }

    void countsForTheDay() const {
        const Json &before = write.old("limits/" + uid), &limits = write.fresh("limits/" + uid);
        demand(comesWith(limits), "the daily counter is written with its trade");
        // An owner's dividends are what they have paid in themselves.
        double bought = std::max(0.0, paid), received = std::max(0.0, -paid) + (owner ? 0 : owed);
        const Json &dayBefore = get(before, "day"), &day = get(limits, "day");
        if (!dayBefore.is_null() && day == dayBefore) {
            bought += number(before, "bought");
            received += number(before, "received");
        } else {
            demand(day.is_number() && number(day) <= write.now && number(day) > write.now - DAY &&
                       (dayBefore.is_null() || number(day) >= number(dayBefore) + DAY),
                   "a new day starts a day after the last");
        }
        demand(same(get(limits, "bought"), bought) && same(get(limits, "received"), received),
               "the daily counter does not add up");
        demand(number(limits, "bought") <= DAILY + 0.01, "over the day's buying limit");
        demand(number(limits, "received") <= DAILY + 0.01, "over the day's receiving limit");
    }

    void countsForTheBoard() const {
        const Json &before = write.old("stats/" + uid), &stats = write.fresh("stats/" + uid);
        demand(comesWith(stats), "the stats are written with their trade");
        demand(same(get(stats, "divs"), number(before, "divs") + owed), "the stats' dividends do not add up");
        // What the shares had cost leaves the holding with them; the rest of the price is the gain.
        double cost = number(heldBefore, "cost"), part = moved > 0 && had > 0 ? cost / had * moved : 0;
        double gain = moved > 0 ? -paid - part : 0, left = has > TINY ? cost + std::max(0.0, paid) - part : 0;
        demand(same(get(held, "cost"), std::max(0.0, left)), "the holding's cost does not add up");
        demand(same(get(stats, "gains"), number(before, "gains") + gain), "the stats' gains do not add up");
    }

    void allow() const {
        write.tells(id, "trade", fresh, std::abs(paid), side);
        std::string company = "cos/" + co;
        double hour = std::floor(write.now / HOUR); // the trader's clock may be a little off
        for (double near : {hour - 1, hour, hour + 1})
            write.allow({"history/" + co + "/" + std::to_string(int64_t(near))});
        write.allow({company + "/pool", company + "/price", company + "/divPool", company + "/last", place, record,
                     "port/" + uid + "/" + co, "limits/" + uid, "stats/" + uid});
    }
};

void trade(Write& write, const std::string& co, const Json& old, const Json& fresh) {
    demand(old.is_object() && fresh.is_object(), "no such company");
    const Trade trade{write, co, old, fresh};
    trade.isNew();
    trade.movesShares();
    trade.claimsDividends();
    trade.keepsToTheCurve();
    trade.countsForTheDay();
    trade.countsForTheBoard();
    trade.allow();
}

void dividend(Write& write, const std::string& co, const Json& old, const Json& fresh) {
    demand(get(old, "owner") == Json(write.uid) && get(old, "status") == Json("listed"),
           "only the owner of a listed company pays dividends");
    const Json& at = get(old, "report/at");
    demand(!at.is_null() && get(fresh, "paid") == at && get(old, "paid") != at, "one dividend per report");
    double rise = number(fresh, "index") - number(old, "index");
    demand(rise > 0 && rise * SHARES <= std::max(0.0, number(old, "report/profit")) + 0.01,
           "at most the reported profit");
    double most = mostDividend(write.old("holders/" + co), write.uid, number(old, "paid"), number(at));
    demand(rise * SHARES <= most + 0.01, "more than a tenth of what shareholders have paid in");
    amm::AmmPool was = pool(old), is = pool(fresh);
    demand(same(get(fresh, "pool/shares"), was.shares, TINY) &&
               same(get(fresh, "pool/virtual"), was.virtual_, SMALL),
           "a dividend moves no shares");
    demand(same(get(fresh, "pool/cash"), was.cash + rise * was.shares), "the pool's part");
    demand(same(get(fresh, "divPool"), number(old, "divPool") + rise * (SHARES - was.shares)), "the holders' part");
    demand(same(get(fresh, "price"), amm::price(is), SMALL), "the price is the pool's");
    unchanged(old, fresh, {"owner", "nick", "kind", "name", "ticker", "createdAt", "status", "last", "report"},
              "dividend");
    auto line = [](const std::string& path) { return path.starts_with("mkt/feed/d"); };
    demand(std::ranges::count_if(write.paths, line) <= 1, "one line for each dividend");
    for (const std::string& path : write.paths)
        if (line(path)) write.tells(split(path)[2], "div", fresh, rise * SHARES);
    std::string company = "cos/" + co;
    write.allow(
        {company + "/pool", company + "/price", company + "/index", company + "/divPool", company + "/paid"});
}

void report(Write& write, const std::string& co, const Json& old, const Json& fresh) {
    demand(get(old, "owner") == Json(write.uid), "only the owner reports");
    double before = number(old, "report/profit");
    const Json &at = get(fresh, "report/at"), &profit = get(fresh, "report/profit");
    demand(isTime(at, write.now) && write.now >= number(old, "report/at") + REPORT_GAP,
           "too soon for another report");
    demand(profit.is_number() && std::abs(number(profit)) <= mostProfit(before), "the profit is out of bounds");
    unchanged(old, fresh,
              {"owner", "nick", "kind", "name", "ticker", "createdAt", "status", "last", "paid", "index", "divPool",
               "price", "pool"},
              "report");
    write.allow({"cos/" + co + "/report"});
    for (const std::string& path : write.paths) // their own rule looks at what they say
        if (path.starts_with("mkt/reports/" + co + "/") && split(path).size() == 4) write.allowed.insert(path);
}

void judge(Write& write, const std::string& co) {
    demand(isPlain(co), "no such company"); // else it could be a part of another one
    const Json &old = write.old("cos/" + co), &fresh = write.fresh("cos/" + co);
    auto changed = [&](const char* field) { return get(old, field) != get(fresh, field); };
    if (old.is_object() && fresh.is_object())
        demand(changed("last") || changed("paid") || changed("status") || changed("report/at") ||
                   changed("pool/cash") || changed("pool/shares"),
               "a holding, trade or history needs its company's write");
    demand(fresh.is_object(), "a company is not deleted");
    if (old.is_null() || (get(old, "status") == Json("delisted") && get(fresh, "status") == Json("listed")))
        listing(write, co, old, fresh);
    else if (changed("last"))
        trade(write, co, old, fresh);
    else if (changed("paid"))
        dividend(write, co, old, fresh);
    else if (changed("report/at") || changed("report/profit"))
        report(write, co, old, fresh);
    else
        demand(false, "only an admin changes a company like that");

    for (const std::string& path : write.paths) {
        const Json& value = get(write.after, path);
        if (path.starts_with("mkt/history/" + co + "/"))
            demand(same(value, number(fresh, "price"), SMALL), "history is the new price");
        if (path.starts_with("mkt/reports/" + co + "/"))
            demand(isTime(get(value, "at"), write.now) &&
                       same(get(value, "profit"), number(fresh, "report/profit"), SMALL),
                   "the report record");
    }
}

} // namespace

const Json& get(const Json& tree, const std::string& path) {
    static const Json NOTHING;
    const Json* node = &tree;
    for (const std::string& key : split(path)) {
        if (!node->is_object()) return NOTHING;
        auto found = node->find(key);
        if (found == node->end()) return NOTHING;
        node = &*found;
    }
    return *node;
}

double mostProfit(double last) {
    return last == 0 ? MAX_PROFIT : std::min(MAX_PROFIT, 5 * std::abs(last) + 100'000);
}

double mostDividend(const Json& holders, const std::string& owner, double paid, double reported) {
    double cost = 0, shares = number(holders, owner + "/shares"), others = std::max(SHARES - shares, 1.0);
    if (holders.is_object())
        for (const Json& holding : holders) cost += std::max(0.0, number(holding, "cost"));
    return GROWTH * cost * std::clamp((reported - paid) / DAY, 0.0, 1.0) * SHARES / others;
}

Verdict check(const Json& before, const Json& after, const std::vector<std::string>& paths, const std::string& uid,
              int64_t now, bool isAdmin) {
    if (uid.empty()) return {false, "sign in"};
    if (rizidi_rules::sanctioned(before, "bans", uid, now)) return {false, "banned"};
    try {
        for (const std::string& path : paths) demand(split(path)[0] == "mkt", "not the market");
        if (isAdmin) return {};
        Write write{before, after, paths, uid, double(now), {}};
        std::set<std::string> companies;
        for (const std::string& path : paths) look(write, path, companies);
        for (const std::string& co : companies) {
            try {
                judge(write, co);
            } catch (const Refusal& refusal) {
                return {false, co + ": " + refusal.why};
            }
        }
        // Whatever rides along with a change that is fair by itself.
        for (const std::string& path : paths) {
            std::string branch = split(path)[1];
            demand(branch == "members" || write.allowed.contains(path), path + " doesn't belong to this");
        }
        return {};
    } catch (const Refusal& refusal) {
        return {false, refusal.why};
    }
}

} // namespace game::online::market_rules
