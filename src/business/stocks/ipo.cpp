#include "business/stocks/ipo.h"

#include "business/labelco/catalog.h"
#include "business/labelco/empire.h"
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/purse.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <numeric>

namespace game::stocks::ipo {

namespace {

constexpr int LABEL = labelco::catalog::PLAYER_ID;
constexpr int LEAST_WEEKS = 48, LEAST_ARTISTS = 3;
constexpr double LEAST_SHARE = 0.03, LEAST_PRESTIGE = 60; // either of them will do

// Its initials, or else its first letters; a number follows where another has them already.
std::string tickerFor(db::Connection& db, int who, const std::string& name) {
    auto letter = [](char c) { return c >= 'A' && c <= 'Z'; };
    std::string letters, initials;
    bool inside = false;
    for (char c : engine::utf8::upper(name)) {
        if (letter(c)) {
            if (!inside) initials += c;
            letters += c;
        }
        inside = letter(c);
    }
    std::string ticker = (initials.size() < 3 ? letters : initials).substr(0, 4);
    if (ticker.size() < 2) ticker = "MYLB";
    auto taken = [&](const std::string& ticker) {
        return catalog::get(ticker) ||
               db.value<bool>("SELECT EXISTS (SELECT 1 FROM stock_listing WHERE who = ? AND ticker = ?)", who,
                              ticker);
    };
    std::string free = ticker;
    for (int n = 2; taken(free); n++) free = ticker.substr(0, 3) + std::to_string(n);
    return free;
}

bool onLiveMarket(db::Connection& db, int who) {
    return db.has("online_listing") &&
           db.value<bool>("SELECT EXISTS (SELECT 1 FROM online_listing WHERE who = ? AND kind = 'label')", who);
}

} // namespace

bool IpoStatus::eligible() const { return std::ranges::all_of(needs, &Need::ok); }
double IpoStatus::buyback() const {
    return listing ? (listing->shares - held) * std::max(price, worth) * (1 + model::BUYBACK_PREMIUM) : 0;
}

std::optional<IpoStatus> status(db::Connection& db, int who) {
    if (!schema::enabled || !db.has("label_co") || !db.has("label_week")) return {};
    auto label = db.row<std::string, double, double, int>(
        "SELECT name, prestige, share, founded FROM label_co WHERE who = ? AND id = ?", who, LABEL);
    if (!label) return {};
    IpoStatus status;
    int founded = 0;
    std::tie(status.name, status.prestige, status.share, founded) = *label;

    std::vector<double> profits = labelco::store::profits(db, who, model::WEEKS);
    auto sum = [&](size_t from, size_t to) {
        from = std::min(from, profits.size());
        to = std::min(to, profits.size());
        return std::accumulate(profits.begin() + long(from), profits.begin() + long(to), 0.0);
    };
    status.profit48 = sum(0, model::WEEKS);
    if (double before = sum(12, 24); before != 0) status.growth = (sum(0, 12) - before) / std::abs(before);
    status.artists = db.value<int>(
        "SELECT COUNT(*) FROM label_roster WHERE who = ? AND labelId = ? AND state = 'active'", who, LABEL);
    status.weeks = week::state::stored(db, who).abs() - founded * model::WEEKS;

    status.listing =
        db.row<Listing>("SELECT ticker, totalShares, lockupAbs FROM stock_ipo WHERE who = ? AND state = "
                        "'listed'",
                        who);
    if (status.listing) {
        status.price = store::price(db, who, status.listing->ticker).value_or(store::Price{}).now;
        status.held = store::position(db, who, status.listing->ticker).value_or(store::Position{}).shares;
        status.worth = quote(db, who, status, 0).price;
    }
    double share = std::floor(status.share * 1000 + 0.5) / 10;
    status.needs = {
        {strings::IPO_NEED_WEEKS, status.weeks >= LEAST_WEEKS, double(status.weeks), LEAST_WEEKS},
        {strings::IPO_NEED_ARTISTS, status.artists >= LEAST_ARTISTS, double(status.artists), LEAST_ARTISTS},
        {strings::IPO_NEED_STANDING, status.share >= LEAST_SHARE || status.prestige >= LEAST_PRESTIGE, share,
         LEAST_SHARE * 100}};
    return status;
}

IpoQuote quote(db::Connection& db, int who, const IpoStatus& status, double part) {
    auto [worth, multiple] = model::ipoValuation(status.profit48, status.prestige, status.growth);
    IpoQuote quote{.valuation = worth * labelco::empire::effects(db, who).valuation, .multiple = multiple};
    quote.price = quote.valuation / model::IPO_SHARES;
    quote.floatShares = std::floor(model::IPO_SHARES * std::clamp(part, 0.1, 0.49));
    double gross = quote.floatShares * quote.price;
    quote.fee = gross * model::IPO_FEE;
    quote.proceeds = gross - quote.fee;
    return quote;
}

IpoDay launch(db::Connection& db, int who, double part) {
    return db::transaction::run(db, [&]() -> IpoDay {
        auto label = status(db, who);
        if (!label) return {refuse(strings::IPO_NO_LABEL)};
        if (label->listing || onLiveMarket(db, who)) return {refuse(strings::IPO_ALREADY)};
        if (!label->eligible()) return {refuse(strings::IPO_NOT_READY)};
        IpoQuote sold = quote(db, who, *label, part);
        int now = week::state::stored(db, who).abs();
        std::string ticker = tickerFor(db, who, label->name);

        MarketRandom random(model::seed(who, now, "ipo"));
        double strength =
            std::min(1.0, label->prestige / 100 * 0.6 + label->share * 2 + std::max(0.0, label->growth) * 0.3);
        double pop = model::ipoPop(strength, random);

        db.exec("INSERT INTO stock_listing (who, ticker, listedAbs, delistedAbs, fair, shares, kind, name, "
                "labelId) "
                "VALUES (?, ?, ?, NULL, ?, ?, 'stock', ?, ?)",
                who, ticker, now, decimals(sold.price, 6), model::IPO_SHARES, label->name, LABEL);
        db.exec("INSERT INTO stock_quote (who, ticker, abs, close) "
                "VALUES (?1, ?2, ?3, ?4), (?1, ?2, ?3 + 1, ?5)",
                who, ticker, now - 1, decimals(sold.price, 6),
                decimals(std::max(model::MIN_PRICE, sold.price * (1 + pop)), 6));
        db.exec("INSERT INTO stock_ipo (who, ticker, labelId, totalShares, floatShares, ipoAbs, ipoPrice, "
                "lockupAbs, state) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, 'listed')",
                who, ticker, LABEL, model::IPO_SHARES, sold.floatShares, now, decimals(sold.price, 6),
                now + model::LOCKUP_WEEKS);
        store::setPosition(db, who, ticker, {model::IPO_SHARES - sold.floatShares, 0, now});
        purse::earn(db, who, int64_t(std::floor(sold.proceeds)));
        store::log(db, who, {now, ticker, "in", sold.floatShares, sold.price, sold.fee, sold.proceeds, "ipo"});
        store::report(db, who, now, ticker,
                      strings::IPO_NEWS(label->name, ticker,
                                        (pop >= 0 ? "+" : "") + functions::fixed(std::floor(pop * 100 + 0.5), 0)),
                      true);
        return {done(strings::IPO_DONE(ticker)), ticker, pop, sold.proceeds};
    });
}

static void delist(db::Connection& db, int who, const std::string& ticker, int now) {
    db.exec("UPDATE stock_listing SET delistedAbs = ? WHERE who = ? AND ticker = ?", now, who, ticker);
    db.exec("UPDATE stock_ipo SET state = 'private' WHERE who = ? AND ticker = ?", who, ticker);
    store::setPosition(db, who, ticker, {});
}

void collapse(db::Connection& db, int who) {
    if (!schema::enabled) return;
    if (auto ticker = db.row<std::string>("SELECT ticker FROM stock_ipo WHERE who = ? AND state = 'listed'", who))
        delist(db, who, *ticker, week::state::stored(db, who).abs());
}

Outcome buyback(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto label = status(db, who);
        if (!label || !label->listing) return refuse(strings::IPO_NO_LABEL);
        double cost = label->buyback();
        if (!purse::pay(db, who, {.cash = int64_t(std::ceil(decimals(cost, 2)))}))
            return refuse(strings::NEED_CASH, Outcome::Lack::CASH);
        const std::string& ticker = label->listing->ticker;
        int now = week::state::stored(db, who).abs();
        delist(db, who, ticker, now);
        store::log(db, who,
                   {now, ticker, "buy", label->listing->shares - label->held, label->price, 0, cost, "buyback"});
        return done(strings::BUYBACK_DONE(label->name));
    });
}

} // namespace game::stocks::ipo
