#include "business/wealth/store.h"

#include "business/labelco/rights.h"
#include "business/stocks/career.h"
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/wealth/schema.h"
#include "business/wealth/strings.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"

#include <algorithm>
#include <cmath>

namespace game::wealth::store {

namespace {

// Of two prices of one week the later one counts.
const std::string PRICE = "COALESCE((SELECT price FROM market m WHERE m.who = h.who AND m.asset = h.asset ORDER BY "
                          "week DESC, rowid DESC LIMIT 1), 100)";

double price(db::Connection& db, int who, std::string_view asset) {
    return db
        .row<double>("SELECT price FROM market WHERE who = ? AND asset = ? ORDER BY week DESC, rowid DESC LIMIT 1",
                     who, asset)
        .value_or(model::START_PRICE);
}

Holding holding(db::Connection& db, int who, std::string_view asset) {
    Holding held{.asset = std::string(asset), .price = price(db, who, asset)};
    if (auto row =
            db.row<double, double>("SELECT units, cost FROM holding WHERE who = ? AND asset = ?", who, asset))
        std::tie(held.units, held.cost) = *row;
    return held;
}

void write(db::Connection& db, int who, const Holding& held) {
    db.exec("DELETE FROM holding WHERE who = ? AND asset = ?", who, held.asset);
    if (held.units > 0)
        db.exec("INSERT INTO holding (who, asset, units, cost) "
                "VALUES (?, ?, ?, ?)",
                who, held.asset, decimals(held.units, 6), decimals(held.cost, 2));
}

} // namespace

double portfolioValue(db::Connection& db, int who) {
    if (db.has("stock_holding")) return stocks::store::held(db, who).value;
    if (!schema::enabled) return 0;
    double sum = 0;
    for (const Holding& held : holdings(db, who)) sum += held.units * held.price;
    return sum;
}

std::vector<Holding> holdings(db::Connection& db, int who) {
    if (!db.has("holding")) return {};
    return db.rows<Holding>(
        "SELECT asset, units, cost, " + PRICE + " FROM holding h WHERE who = ? AND units > 0 ORDER BY asset", who);
}

int64_t close(db::Connection& db, int who, std::string_view asset) {
    Holding held = holding(db, who, asset);
    db.exec("DELETE FROM holding WHERE who = ? AND asset = ?", who, asset);
    return int64_t(std::floor(held.units * held.price));
}

InvestView market(db::Connection& db, int who) {
    InvestView view{.cash = career::record(db, who).cash};
    for (const model::AssetSpec& spec : model::ASSETS) {
        InvestView::Asset asset{.spec = &spec};
        asset.history = db.rows<double>("SELECT price FROM market WHERE who = ? AND asset = ? ORDER BY week, rowid",
                                        who, spec.key);
        Holding held = holding(db, who, spec.key);
        asset.price = held.price;
        size_t count = asset.history.size();
        asset.change = model::change(asset.price, count < 2 ? std::optional<double>() : asset.history[count - 2]);
        asset.units = held.units;
        asset.cost = held.cost;
        asset.value = held.units * held.price;
        asset.rent = model::rent(spec, asset.value);
        view.portfolio += asset.value;
        view.assets.push_back(std::move(asset));
    }
    return view;
}

Outcome buy(db::Connection& db, int who, std::string_view asset, double fraction) {
    return db::transaction::run(db, [&]() -> Outcome {
        constexpr int64_t LEAST = 100;
        auto amount = int64_t(std::floor(double(career::record(db, who).cash) * fraction));
        if (!model::asset(asset)) return refuse("");
        if (amount < LEAST) return refuse(strings::TOO_LITTLE, Outcome::Lack::CASH);
        if (Outcome paid = purse::pay(db, who, {.cash = amount}); !paid) return paid;
        Holding held = holding(db, who, asset);
        held.units += double(amount) / held.price;
        held.cost += double(amount);
        write(db, who, held);
        return done(strings::BOUGHT);
    });
}

Outcome sell(db::Connection& db, int who, std::string_view asset, double fraction) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!model::asset(asset)) return refuse("");
        Holding held = holding(db, who, asset);
        if (held.units <= 0) return refuse(strings::NOTHING_TO_SELL);
        double sold = held.units * fraction;
        purse::earn(db, who, int64_t(std::floor(sold * held.price)));
        constexpr double ALL = 0.999;
        held.units = fraction < ALL ? held.units - sold : 0;
        held.cost *= 1 - fraction;
        write(db, who, held);
        return done(strings::SOLD);
    });
}

BrandDeals deals(db::Connection& db, int who) {
    using Deal = BrandDeals::Deal;
    return {db.rows<Deal>(
                "SELECT id, brand, pay, morals, weeks, weeksLeft FROM brand_offer WHERE who = ? ORDER BY id", who),
            db.rows<Deal>("SELECT id, brand, pay, morals, weeksLeft, 0 FROM brand_deal WHERE who = ? ORDER BY id",
                          who)};
}

double fee(double level, int64_t pay) {
    namespace effects = difficulty::effects;
    return effects::income(level, &difficulty::profiles::DifficultyProfile::incomeScale,
                           effects::pay(level, double(pay)));
}

int64_t payout(db::Connection& db, int who, int64_t pay) {
    double whole = std::floor(fee(career::record(db, who).level, pay));
    return int64_t(whole - std::floor(whole * labelco::rights::cut360(db, who)));
}

Outcome sign(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        BrandDeals open = deals(db, who);
        if (open.full()) return refuse(strings::FULL);
        auto offer = std::ranges::find(open.offers, id, &BrandDeals::Deal::id);
        if (offer == open.offers.end()) return refuse("");
        db.exec("DELETE FROM brand_offer WHERE id = ?", id);
        int64_t pay = stocks::career::onSign(db, who, id, offer->brand, offer->pay, offer->weeks);
        db.exec("INSERT INTO brand_deal (who, id, brand, pay, weeksLeft, morals) "
                "VALUES (?, NULL, ?, ?, ?, ?)",
                who, offer->brand, pay, offer->weeks, offer->morals);
        return done();
    });
}

Outcome decline(db::Connection& db, int who, int64_t offer) {
    db.exec("DELETE FROM brand_offer WHERE who = ? AND id = ?", who, offer);
    return done();
}

} // namespace game::wealth::store
