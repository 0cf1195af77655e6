/*
 * Prepares the database for tours and then switches the feature flags on. ensure can run
 * repeatedly for the same artist: tables are created only if absent, and the starting credit is
 * inserted only when the artist has no row.
 */
#include "world/tours/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "world/tours/access.h"

namespace game::tours::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        for (const char* table :
             {"tour_state (who INT, tourId INT, area INT, freq INT, ticketsPlanned INT, revWeek "
              "INT, costsWeek INT, fatigue REAL, sold INT, cancelled INT, weeks INT)",
              "tour_credit (who INT, value REAL)",
              "tour_offer (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, area INT, shows INT, "
              "bonus REAL, weeksLeft INT, year INT, week INT)",
              "tour_rest (who INT, weeksLeft INT)"})
            db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        db.index("tour_state", "who, tourId");
        if (!db.row<int>("SELECT 1 FROM tour_credit WHERE who = ?", who))
            db.exec("INSERT INTO tour_credit (who, value) VALUES (?, ?)", who, access::CREDIT_START);
    });
    // Set after the transaction call returns, so an exception from it leaves both flags as they
    // were.
    enabled = gated = true;
}

static const career::boot::Schema entry("tours", ensure);

} // namespace game::tours::schema
