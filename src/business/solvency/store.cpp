#include "business/solvency/store.h"

#include "business/labelco/schema.h"
#include "business/labelco/store.h"
#include "business/solvency/strings.h"
#include "business/stocks/ipo.h"
#include "business/stocks/schema.h"
#include "business/wealth/store.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/state.h"
#include "character/shop/store.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "ui/numbers.h"

#include <algorithm>
#include <cmath>

namespace game::solvency {

namespace store {

namespace {

namespace resale = shop::store::resale;
using model::Asset;
using model::Kind;

struct Possession {
    int64_t id = 0, price = 0;
};

} // namespace

State state(db::Connection& db, int who) {
    if (!db.has("solvency")) return {};
    return db.row<State>("SELECT weeksRed, bankruptUntil, bankruptcies FROM solvency WHERE who = ?", who)
        .value_or(State{});
}

bool banned(db::Connection& db, int who) {
    return schema::enabled && model::banned(state(db, who).bankruptUntil, career::record(db, who).abs());
}

double loan(db::Connection& db, int who) { return db.value<double>("SELECT balance FROM loan WHERE who = ?", who); }

int64_t limit(db::Connection& db, int who) {
    return model::loanLimit(week::state::tierScore(db, who),
                            difficulty::profiles::get(career::record(db, who).level).pay);
}

std::string warning(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    career::Record me = career::record(db, who);
    State now = state(db, who);
    int64_t cash = me.cash;
    if (now.bankruptUntil == me.abs() + model::CREDIT_BAN_WEEKS) return std::string(strings::BANKRUPT); // this week
    if (cash >= 0) return {};
    int left = model::GRACE_WEEKS - now.weeksRed;
    double owed = loan(db, who), most = 2 * double(limit(db, who));
    model::Plan plan = model::plan(cash, assets(db, who));
    if (owed - double(plan.cash) > most)
        return left <= 1 ? std::string(strings::BANK_LAST) : strings::BANK_END(left);
    if (plan.sales.empty())
        return strings::BANK_LIMIT(ui::numbers::money(owed - double(cash)), ui::numbers::money(most));
    return left <= 1 ? std::string(strings::BANK_SELLING) : strings::BANK_RED(left);
}

std::vector<Asset> assets(db::Connection& db, int who) {
    std::vector<Asset> all;
    if (stocks::schema::enabled)
        for (const stocks::store::Seizable& paper : stocks::store::seizable(db, who))
            all.push_back({Kind::INVESTMENT, int64_t(all.size()) + 1, paper.label, "",
                           int64_t(std::floor(paper.value)), paper});
    for (const auto& holding : wealth::store::holdings(db, who))
        all.push_back({Kind::INVESTMENT, int64_t(all.size()) + 1, holding.asset, "",
                       int64_t(std::floor(holding.units * holding.price))});

    auto add = [&](Kind kind, const char* table, double part, const char* condition = "") {
        auto owned = db.rows<Possession>(
            std::string("SELECT id, price FROM ") + table + " WHERE who = ? AND bought = 1" + condition, who);
        if (kind == Kind::HOUSE)
            std::ranges::sort(owned, {}, [](const Possession& house) { return std::pair(house.price, house.id); });
        for (size_t i = 0; i < owned.size(); i++)
            all.push_back({kind == Kind::HOUSE && i == 0 ? Kind::HOME : kind, owned[i].id, "", table,
                           int64_t(std::floor(double(owned[i].price) * part))});
    };
    add(Kind::FACTORY, "merch", resale::factory);
    add(Kind::VEHICLE, "vehicles", resale::vehicle);
    add(Kind::HOUSE, "houses", resale::home);
    add(Kind::WEARABLE, "clothes", resale::wearable, " AND COALESCE(now, 0) != 1");
    add(Kind::WEARABLE, "jew", resale::wearable, " AND COALESCE(now, 0) != 1");
    return all;
}

void sell(db::Connection& db, int who, const Asset& asset, int abs) {
    constexpr const char* LINE = "SOLD BY THE BANK";
    int64_t brought = asset.value;
    if (asset.market.paper) {
        brought = stocks::store::seize(db, who, asset.market);
    } else {
        if (asset.kind == Kind::INVESTMENT)
            brought = wealth::store::close(db, who, asset.key);
        else
            db.exec("UPDATE " + asset.table + " SET bought = 0" + (asset.table == "merch" ? "" : ", flex = 0") +
                        " WHERE who = ? AND id = ?",
                    who, asset.id);
        week::ledger::earn(db, who, LINE, brought);
    }
    db.exec("INSERT INTO solvency_log (who, abs, kind, item, amount) "
            "VALUES (?, ?, ?, ?, ?)",
            who, abs, model::key(asset.kind), asset.kind == Kind::INVESTMENT ? asset.key : std::to_string(asset.id),
            brought);
}

void bankrupt(db::Connection& db, int who, int abs, int64_t debt) {
    career::Record me = career::record(db, who);
    week::ledger::earn(db, who, "DEBT WRITTEN OFF", -me.cash);
    db.exec("UPDATE data SET popularity = ? WHERE who = ?", model::popularityAfter(me.popularity), who);
    db.exec("UPDATE loan SET balance = 0 WHERE who = ?", who);
    // What was written off isn't next year's profit.
    db.exec("UPDATE tax_log SET cashEnd = 0 WHERE cashEnd < 0 AND rowid = (SELECT MAX(rowid) FROM tax_log WHERE "
            "who = ?)",
            who);
    db.exec("UPDATE solvency SET weeksRed = 0, bankruptUntil = ?, bankruptcies = bankruptcies + 1 WHERE who = ?",
            abs + model::CREDIT_BAN_WEEKS, who);
    db.exec("INSERT INTO solvency_log (who, abs, kind, item, amount) "
            "VALUES (?, ?, 'bankrupt', '', ?)",
            who, abs, debt);
}

bool labelAtRisk(db::Connection& db, int who) {
    constexpr int FORGIVEN = 2; // bankruptcies within the ban that follows one
    return labelco::schema::enabled && labelco::store::mine(db, who) &&
           db.value<int>("SELECT COUNT(*) FROM solvency_log WHERE who = ? AND kind = 'bankrupt' AND abs > ?", who,
                         career::record(db, who).abs() - model::CREDIT_BAN_WEEKS) >= FORGIVEN;
}

std::string closeLabel(db::Connection& db, int who) {
    std::string name = labelco::store::mine(db, who)->name;
    stocks::ipo::collapse(db, who);
    return labelco::store::close(db, who) ? name : ""; // on the live market others have shares in it
}

} // namespace store
} // namespace game::solvency
