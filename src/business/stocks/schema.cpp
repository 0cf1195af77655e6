#include "business/stocks/schema.h"

#include "business/stocks/model.h"
#include "business/stocks/online.h"
#include "business/stocks/store.h"
#include "career/boot.h"
#include "career/record.h"
#include "core/db/batch.h"
#include "core/decimals.h"

#include <algorithm>

namespace game::stocks::schema {

namespace {

void create(db::Connection& db) {
    for (const char* table :
         {"stock_meta (who INT, startAbs INT, regime TEXT, regimeWeeks INT, migrated INT)",
          "stock_kv (who INT, key TEXT, value REAL)",
          "stock_listing (who INT, ticker TEXT, listedAbs INT, delistedAbs INT, fair REAL, shares REAL, kind TEXT, "
          "name TEXT, labelId INT)",
          "stock_quote (who INT, ticker TEXT, abs INT, close REAL)", "stock_value (who INT, abs INT, value REAL)",
          "stock_holding (who INT, ticker TEXT, shares REAL, cost REAL, firstAbs INT)",
          "stock_trade (who INT, id INTEGER PRIMARY KEY, abs INT, ticker TEXT, side TEXT, shares REAL, price REAL, "
          "fee REAL, amount REAL, kind TEXT)",
          "stock_option (who INT, id INTEGER PRIMARY KEY, ticker TEXT, kind TEXT, strike REAL, expiryAbs INT, "
          "contracts INT, premium REAL, boughtAbs INT, state TEXT)",
          "stock_bond (who INT, id INTEGER PRIMARY KEY, ticker TEXT, face REAL, rate REAL, startAbs INT, "
          "maturityAbs INT)",
          "stock_news (who INT, id INTEGER PRIMARY KEY, abs INT, ticker TEXT, headline TEXT)",
          "stock_event (who INT, id INTEGER PRIMARY KEY, abs INT, ticker TEXT, shock REAL, key TEXT)",
          "stock_tip (who INT, id INTEGER PRIMARY KEY, abs INT, ticker TEXT, direction INT, source TEXT, "
          "insider INT, untilAbs INT, state TEXT, profit REAL)",
          "stock_probe (who INT, id INTEGER PRIMARY KEY, startAbs INT, endAbs INT, ticker TEXT, profit REAL, "
          "state TEXT, outcome TEXT, amount REAL)",
          "stock_vest (who INT, id INTEGER PRIMARY KEY, ticker TEXT, sharesLeft REAL, perWeek REAL, brand TEXT)",
          "stock_ipo (who INT, ticker TEXT, labelId INT, totalShares REAL, floatShares REAL, ipoAbs INT, "
          "ipoPrice REAL, lockupAbs INT, state TEXT)"})
        db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
    db.exec("CREATE INDEX IF NOT EXISTS stock_quote_ticker ON stock_quote (who, ticker, abs)");
}

} // namespace

void list(db::Connection& db, int who, const Instrument& instrument, int abs, int year, int backfill) {
    double fair = decimals(catalog::priceAt(instrument, year), 6);
    db.exec("INSERT INTO stock_listing (who, ticker, listedAbs, delistedAbs, fair, shares, kind, name, labelId) "
            "VALUES (?, ?, ?, NULL, ?, 0, ?, ?, ?)",
            who, instrument.ticker, abs, fair, catalog::key(instrument.kind), instrument.name,
            instrument.labelId ? std::optional(instrument.labelId) : std::nullopt);

    int start = std::max(abs - backfill, time::calendar::absWeek(instrument.listed, 1));
    if (instrument.kind == Kind::BOND) start = abs;
    std::vector<double> path{1};
    MarketRandom random(model::seed(who, abs, instrument.ticker + ":past"));
    for (int week = start; week < abs; week++) {
        double market = 0.0015 + 0.014 * model::normal(random);
        path.push_back(model::step(instrument, path.back(), {.market = market, .year = year}, random).price);
    }
    std::vector<std::tuple<int, std::string, int, double>> quotes;
    for (size_t i = 0; i < path.size(); i++)
        quotes.emplace_back(who, instrument.ticker, start + int(i),
                            decimals(std::max(model::MIN_PRICE, path[i] * (fair / path.back())), 6));
    db::batch::insertAll(db, "stock_quote (who, ticker, abs, close)", quotes);
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        create(db);
        online::ensure(db);
        game::career::Record me = game::career::record(db, who);
        int abs = me.exists() ? me.abs() : 0, year = me.exists() ? me.year : 1970;
        db.exec("INSERT INTO stock_meta (who, startAbs, regime, regimeWeeks, migrated) "
                "SELECT ?1, ?2, 'bull', 0, 0 WHERE NOT EXISTS (SELECT 1 FROM stock_meta "
                "WHERE who = ?1)",
                who, abs);
        store::listNew(db, who, abs, year, BACKFILL);
        online::catchUp(db, who);
    });
    enabled = true;
}

bool opening(db::Connection& db, int who) {
    return db.exec("UPDATE stock_meta SET migrated = 1 WHERE who = ? AND migrated = 0", who) > 0;
}

static const career::boot::Schema entry("stocks", ensure);

} // namespace game::stocks::schema
