#include "business/wealth/schema.h"

#include "business/stocks/model.h"
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/wealth/model.h"
#include "business/wealth/store.h"
#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

namespace game::wealth::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS market (who INT, asset, week INT, price REAL)");
        db.exec("CREATE TABLE IF NOT EXISTS holding (who INT, asset, units REAL, cost REAL)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS brand_offer (who INT, id INTEGER PRIMARY KEY, brand, pay INT, weeks INT, "
            "morals INT, weeksLeft INT)");
        db.exec("CREATE TABLE IF NOT EXISTS brand_deal (who INT, id INTEGER PRIMARY KEY, brand, pay INT, weeksLeft "
                "INT, morals INT)");
        db.exec("CREATE TABLE IF NOT EXISTS wealth_meta (who INT, startAbs INT)");
        db.index("market", "who, asset, week");
        db.index("holding", "who, asset");

        career::Record me = career::record(db, who);
        int now = me.exists() ? me.abs() : 0;
        db.exec("INSERT INTO wealth_meta (who, startAbs) "
                "SELECT ?1, ?2 WHERE NOT EXISTS (SELECT 1 FROM wealth_meta WHERE who = ?1)",
                who, now);
        for (const model::AssetSpec& asset : model::ASSETS)
            db.exec("INSERT INTO market (who, asset, week, price) "
                    "SELECT ?1, ?2, ?3, ?4 WHERE NOT EXISTS (SELECT 1 FROM market WHERE who = ?1 "
                    "AND asset = ?2)",
                    who, asset.key, now, model::START_PRICE);
    });
    enabled = true;
    refresh(db, who);
}

void refresh(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    int start =
        db.row<int>("SELECT startAbs FROM wealth_meta WHERE who = ?", who).value_or(me.exists() ? me.abs() : 0);
    int years = me.exists() ? (me.abs() - start) / time::calendar::WEEKS_IN_YEAR : 0;
    difficulty::effects::inflation = model::inflation(years, &difficulty::profiles::get(me.level));
}

// What was invested before there was a market goes on as shares of the same worth.
static void move(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        if (!stocks::schema::opening(db, who)) return;
        career::Record me = career::record(db, who);
        int abs = me.exists() ? me.abs() : 0, year = me.exists() ? me.year : 1970;
        for (const store::Holding& older : store::holdings(db, who)) {
            const stocks::Instrument* target = stocks::catalog::get(stocks::catalog::heir(older.asset));
            if (!target || !stocks::catalog::listed(*target, year)) target = stocks::catalog::get("STAR");
            double value = older.units * older.price;
            auto price = stocks::store::price(db, who, target->ticker);
            if (!price || price->now <= 0 || value <= 0) continue;
            double shares = value / price->now;
            // Bought before this year, or the income tax would take it for this year's profit.
            stocks::store::addShares(db, who, target->ticker, shares, older.cost, abs - stocks::model::WEEKS);
            stocks::store::log(db, who,
                               {.abs = abs,
                                .ticker = target->ticker,
                                .side = "buy",
                                .shares = shares,
                                .price = price->now,
                                .amount = value,
                                .kind = "moved"});
        }
        db.exec("DELETE FROM holding WHERE who = ?", who);
    });
}

static const career::boot::Schema entry("wealth", ensure);
static const career::boot::Schema shares("wealth.shares", move);

} // namespace game::wealth::schema
