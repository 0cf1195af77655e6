/*
 * Keeps one career's market in database tables and works out prices, holdings and yearly figures
 * from them at each call, with nothing cached here. Every query is bound to `who`. Quotes,
 * positions, bonds, options and trades have tables of their own; held() values the papers,
 * portfolio() adds cash and history, and wrapped() sets stored weekly values against the money
 * that paidIn() finds in the trades. Writers take the week from their caller, while bonds() and
 * options() value at the week that is stored for the career.
 */
#include "business/stocks/store.h"

#include "business/labelco/catalog.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "career/news.h"
#include "core/decimals.h"

#include <algorithm>

namespace game::stocks::store {

namespace {

// Of two quotes of one week the later one counts.
const std::string NEWEST =
    "(SELECT close FROM stock_quote q WHERE q.who = t.who AND q.ticker = t.ticker ORDER BY abs "
    "DESC, rowid DESC LIMIT 1";
// Two columns, the newest close and the one before it. NEWEST leaves its bracket open so that
// OFFSET can still follow LIMIT. The outer query must call its table `t`, and with a single quote
// the second column is NULL.
const std::string PRICES = NEWEST + "), " + NEWEST + " OFFSET 1)";

// The catalog wins over the stored name and label. Whatever it doesn't know is taken for the
// player's own label and marked `mine`.
Instrument known(const std::string& ticker, const std::string& name, int labelId) {
    if (const Instrument* found = catalog::get(ticker)) return *found;
    return {.ticker = ticker,
            .name = name,
            .vol = 0.04,
            .beta = 0.9,
            .spread = 0.002,
            .driver = Driver::MYLABEL,
            .labelId = labelId,
            .mine = true};
}

// Text columns hold NULL rather than an empty string where there is no ticker.
std::optional<std::string_view> orNothing(std::string_view text) {
    return text.empty() ? std::nullopt : std::optional(text);
}

} // namespace

std::map<std::string, Instrument> listed(db::Connection& db, int who) {
    std::map<std::string, Instrument> all;
    for (auto& [ticker, name, label] : db.rows<std::string, std::string, int>(
             "SELECT ticker, name, labelId FROM stock_listing WHERE who = ? AND delistedAbs IS NULL", who))
        all.emplace(ticker, known(ticker, name, label));
    return all;
}

// Tries the current listing, then the catalog, and at last a bare instrument that bears its ticker
// as its name, so the caller gets something to show even for a paper that has gone.
Instrument instrument(db::Connection& db, int who, std::string_view ticker) {
    auto row = db.row<std::string, int>(
        "SELECT name, labelId FROM stock_listing WHERE who = ? AND ticker = ? AND delistedAbs IS NULL", who,
        ticker);
    if (row) return known(std::string(ticker), std::get<0>(*row), std::get<1>(*row));
    const Instrument* found = catalog::get(ticker);
    return found ? *found : Instrument{.ticker = std::string(ticker), .name = std::string(ticker)};
}

void listNew(db::Connection& db, int who, int abs, int year, int backfill, bool tell) {
    // Delisted papers are read too, without a filter on delistedAbs, so one that has left the
    // market isn't listed a second time.
    auto seen = db.rows<std::string>("SELECT ticker FROM stock_listing WHERE who = ?", who);
    for (const Instrument& each : catalog::INSTRUMENTS) {
        if (!catalog::listed(each, year) || std::ranges::find(seen, each.ticker) != seen.end()) continue;
        schema::list(db, who, each, abs, year, backfill);
        // Bonds are listed without a headline.
        if (tell && each.kind != Kind::BOND)
            report(db, who, abs, each.ticker, strings::LISTED_TODAY(each.name), true);
    }
}

// Nothing without a quote. With a single quote there is a price, but no `before` to measure a
// change against.
std::optional<Price> price(db::Connection& db, int who, std::string_view ticker) {
    auto closes = db.rows<double>(
        "SELECT close FROM stock_quote WHERE who = ? AND ticker = ? ORDER BY abs DESC, rowid DESC LIMIT 2", who,
        ticker);
    if (closes.empty()) return {};
    return Price{closes[0], closes.size() > 1 ? std::optional(closes[1]) : std::nullopt};
}

// In week 120 with `weeks` at 52 the bound is 68, and weeks 69 to 120 come back: 52 of them.
// Without `weeks` the bound is 0.
std::vector<Point> history(db::Connection& db, int who, std::string_view ticker, std::optional<int> weeks) {
    return db.rows<Point>(
        "SELECT abs, close FROM stock_quote WHERE who = ? AND ticker = ? AND abs > ? ORDER BY abs, rowid", who,
        ticker, weeks ? week::state::stored(db, who).abs() - *weeks : 0);
}

std::vector<Quote> quotes(db::Connection& db, int who) {
    std::vector<Quote> all;
    for (auto& [ticker, name, label, now, before, held] :
         db.rows<std::string, std::string, int, double, std::optional<double>, double>(
             "SELECT ticker, name, labelId, " + PRICES +
                 ", (SELECT shares FROM stock_holding h WHERE h.who = t.who AND h.ticker = t.ticker) FROM "
                 "stock_listing t WHERE who = ? AND delistedAbs IS NULL ORDER BY ticker",
             who))
        all.push_back({known(ticker, name, label), {now, before}, held});
    return all;
}

// The numbered parameters let the ticker be bound once and tested twice. Without a ticker all news
// pass; with one, news of the whole market stay out, as their ticker is NULL.
std::vector<News> news(db::Connection& db, int who, std::string_view ticker, int most) {
    return db.rows<News>("SELECT abs, ticker, headline FROM stock_news WHERE who = ?1 AND (?2 = '' OR ticker = ?2) "
                         "ORDER BY id DESC LIMIT ?3",
                         who, ticker, most);
}

void report(db::Connection& db, int who, int abs, std::string_view ticker, const std::string& headline,
            bool everywhere) {
    db.exec("INSERT INTO stock_news (who, id, abs, ticker, headline) "
            "VALUES (?, NULL, ?, ?, ?)",
            who, abs, orNothing(ticker), headline);
    // The career's news want year and week apart, so `abs` is split here.
    if (everywhere)
        game::career::report(db, who, time::calendar::yearOf(abs), time::calendar::weekOf(abs), "market", headline);
}

std::optional<double> kv(db::Connection& db, int who, std::string_view key) {
    return db.row<double>("SELECT value FROM stock_kv WHERE who = ? AND key = ?", who, key);
}
void kv(db::Connection& db, int who, std::string_view key, double value) {
    // Updates first and inserts only when no row was changed, which keeps one row a key.
    if (db.exec("UPDATE stock_kv SET value = ? WHERE who = ? AND key = ?", decimals(value, 6), who, key) == 0)
        db.exec("INSERT INTO stock_kv (who, key, value) VALUES (?, ?, ?)", who, key, decimals(value, 6));
}

// ---- what the player holds

std::vector<Holding> holdings(db::Connection& db, int who) {
    std::vector<Holding> all;
    for (auto& [ticker, shares, cost, now, before] :
         db.rows<std::string, double, double, double, std::optional<double>>(
             "SELECT ticker, shares, cost, " + PRICES +
                 " FROM stock_holding t WHERE who = ? AND shares > 0 ORDER BY "
                 "ticker",
             who))
        all.push_back({instrument(db, who, ticker), shares, cost, {now, before}});
    // The rows arrive by ticker and the sort is stable, so holdings of equal value stay in that
    // order.
    std::ranges::stable_sort(all, std::ranges::greater(), &Holding::value);
    return all;
}

// Filters by the week in which a position began. addShares() keeps that week, so shares added
// later to an old position count with it at their full cost.
Invested invested(db::Connection& db, int who, int before) {
    if (!schema::enabled) return {};
    // The live dollars are one sum without a week, so they join only when no week is asked for,
    // and never below 0.
    double live = before == EVER ? std::max(0.0, kv(db, who, LIVE).value_or(0)) : 0;
    return {live +
                db.value<double>("SELECT SUM(cost) FROM stock_holding WHERE who = ? AND firstAbs < ?", who, before),
            db.value<double>("SELECT SUM(face) FROM stock_bond WHERE who = ? AND startAbs < ?", who, before)};
}

std::vector<Bond> bonds(db::Connection& db, int who) {
    StoredWeek now = week::state::stored(db, who);
    auto all = db.rows<Bond>("SELECT id, ticker, face, rate, maturityAbs, 0 FROM stock_bond WHERE who = ? ORDER BY "
                             "maturityAbs, id",
                             who);
    // The query fills `value` with 0. The model prices 100 of face and the result is scaled: at
    // 98, a face of 5,000 is worth 4,900.
    for (Bond& bond : all)
        bond.value =
            model::bondPrice(100, bond.rate, catalog::rate(now.year), bond.maturity - now.abs()) * bond.face / 100;
    return all;
}

std::vector<OptionHeld> options(db::Connection& db, int who) {
    StoredWeek now = week::state::stored(db, who);
    auto all =
        db.rows<OptionHeld>("SELECT id, ticker, kind = 'put', strike, expiryAbs, contracts, premium, 0, 0, 0 "
                            "FROM stock_option WHERE who = ? AND state = 'open' ORDER BY expiryAbs, id",
                            who);
    // The three zeros of the query are filled here, spot and weeks first, since the value is
    // worked out from both. A paper without a quote counts with a spot of 0. The model's price is
    // for one share, hence the factors CONTRACT and `contracts`.
    for (OptionHeld& option : all) {
        option.spot = price(db, who, option.ticker).value_or(Price{}).now;
        option.weeksLeft = option.expiry - now.abs();
        option.value =
            model::optionPrice(option.kind, option.spot, option.strike, option.weeksLeft,
                               model::optionInputs(instrument(db, who, option.ticker), catalog::rate(now.year))) *
            model::CONTRACT * double(option.contracts);
    }
    return all;
}

// `value` is the sum of the three lists; cash stays out of it.
Portfolio held(db::Connection& db, int who) {
    Portfolio all{.holdings = holdings(db, who), .bonds = bonds(db, who), .options = options(db, who)};
    for (const Holding& each : all.holdings) all.value += each.value();
    for (const Bond& each : all.bonds) all.value += each.value;
    for (const OptionHeld& each : all.options) all.value += each.value;
    return all;
}

Portfolio portfolio(db::Connection& db, int who) {
    Portfolio all = held(db, who);
    all.cash = game::career::record(db, who).cash;
    all.history = db.rows<Point>("SELECT abs, value FROM stock_value WHERE who = ? ORDER BY abs, rowid", who);
    return all;
}

std::optional<Position> position(db::Connection& db, int who, std::string_view ticker) {
    return db.row<Position>(
        "SELECT shares, cost, firstAbs FROM stock_holding WHERE who = ? AND ticker = ? AND shares > 0", who,
        ticker);
}

// Replaces the whole row, so the caller passes the new totals and not a difference. A position
// sold down to 0 leaves no row, and a later purchase starts with a new week.
void setPosition(db::Connection& db, int who, std::string_view ticker, const Position& position) {
    db.exec("DELETE FROM stock_holding WHERE who = ? AND ticker = ?", who, ticker);
    if (position.shares > 0)
        db.exec("INSERT INTO stock_holding (who, ticker, shares, cost, firstAbs) "
                "VALUES (?, ?, ?, ?, ?)",
                who, ticker, decimals(position.shares, 8), decimals(position.cost, 2), position.since);
}

// `cost` is the total paid, not a price a share: 10 shares for 200 and 5 more for 150 make 15 for
// 350. The first week stays.
void addShares(db::Connection& db, int who, std::string_view ticker, double shares, double cost, int abs) {
    Position held = position(db, who, ticker).value_or(Position{.since = abs});
    setPosition(db, who, ticker, {held.shares + shares, held.cost + cost, held.since});
}

// Income and expired options are left out: the first goes to cash, the second is a loss that
// gain() should see. Were IPO_SHARES 1,000, an IPO that sells 300 at 10 would count 700 * 10 =
// 7,000 in, and a buyback of those 300 at 10 would count 7,000 out.
std::vector<Point> paidIn(db::Connection& db, int who) {
    // The week's run settles what is due before it looks at the portfolio; the player trades afterwards. A label
    // that goes public brings the shares that its owner keeps, and takes them back.
    return db.rows<Point>(
        "SELECT abs + (kind NOT IN ('vest', 'matured', 'exercised')), CASE kind WHEN 'ipo' THEN (?1 - shares) * "
        "price WHEN 'buyback' THEN (shares - ?1) * price ELSE amount * CASE WHEN side = 'buy' OR kind = 'vest' "
        "THEN 1 ELSE -1 END END FROM stock_trade WHERE who = ?2 AND kind NOT IN ('income', 'expired') ORDER BY id",
        model::IPO_SHARES, who);
}

// Payments after `from` and up to `to` move the stake, in the order given. From 100, with 50 paid
// in and 180 at the end, the gain is 30, or 20% of 150. Money taken out lowers the stake but not
// `most`, so the percentage isn't blown up by a small rest.
Gain gain(const Point& from, const Point& to, const std::vector<Point>& paidIn) {
    double stake = from.value, most = stake;
    for (const Point& paid : paidIn)
        if (paid.abs > from.abs && paid.abs <= to.abs) most = std::max(most, stake += paid.value);
    double amount = to.value - stake;
    return {amount, most > 0 ? amount / most * 100 : 0};
}

WrappedStats wrapped(db::Connection& db, int who, int year) {
    int start = year * model::WEEKS, end = start + model::WEEKS; // the year's last week is the latter
    WrappedStats stats;
    auto values = db.rows<Point>(
        "SELECT abs, value FROM stock_value WHERE who = ? AND abs > ? AND abs <= ? ORDER BY abs, rowid", who, start,
        end);
    // The year's first stored value is the base, so payments already counted in it aren't counted
    // again.
    if (!values.empty()) stats.ret = gain(values.front(), values.back(), paidIn(db, who)).percent;
    // From the year's first close to its last: 50 to 60 gives 20. A single close gives 0, none at
    // all gives nothing.
    auto move = [&](const std::string& ticker) -> std::optional<double> {
        auto closes =
            db.rows<double>("SELECT close FROM stock_quote WHERE who = ? AND ticker = ? AND abs > ? AND abs <= ? "
                            "ORDER BY abs, rowid",
                            who, ticker, start, end);
        if (closes.empty() || closes.front() <= 0) return {};
        return (closes.back() / closes.front() - 1) * 100;
    };
    stats.star = move("STAR").value_or(0);
    std::vector<WrappedStats::Mover> movers;
    for (const Holding& each : holdings(db, who))
        if (auto moved = move(each.inst.ticker)) movers.push_back({each.inst.name, *moved});
    std::ranges::stable_sort(movers, std::ranges::greater(), &WrappedStats::Mover::move);
    // With one mover there is a winner and no loser. The loser is merely the last in order and may
    // have risen too.
    if (!movers.empty()) stats.winner = movers.front();
    if (movers.size() > 1) stats.loser = movers.back();
    // A comparison is 1 or 0 in SQL, so its sum counts the rows. Purchases and sales both count;
    // payouts, vesting and the IPO don't.
    std::tie(stats.income, stats.trades) =
        db.row<double, int>(
              "SELECT SUM(CASE kind WHEN 'income' THEN amount END), SUM(kind IN ('trade', 'call', 'put', "
              "'bond')) FROM stock_trade WHERE who = ? AND abs > ? AND abs <= ?",
              who, start, end)
            .value_or(std::tuple(0.0, 0));
    return stats;
}

// Shares keep more decimals than money, as a purchase in dollars can end in a small fraction of a
// share.
void log(db::Connection& db, int who, const Line& line) {
    db.exec("INSERT INTO stock_trade (who, id, abs, ticker, side, shares, price, fee, amount, kind) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, ?, ?)",
            who, line.abs, orNothing(line.ticker), line.side, decimals(line.shares, 8), decimals(line.price, 6),
            decimals(line.fee, 2), decimals(line.amount, 2), line.kind);
}

// Columns stand in the order of the fields of Line, which the rows are read into.
std::vector<Line> activity(db::Connection& db, int who, int most) {
    return db.rows<Line>(
        "SELECT abs, ticker, side, shares, price, fee, amount, kind FROM stock_trade WHERE who = ? "
        "ORDER BY id DESC LIMIT ?",
        who, most);
}

} // namespace game::stocks::store
