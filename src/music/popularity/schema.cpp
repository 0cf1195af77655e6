#include "music/popularity/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "music/popularity/shadow.h"

namespace game::popularity::schema {

namespace {

void createTables(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS pop_state (who INT PRIMARY KEY, fame REAL, heat REAL, rep REAL, live INT "
            "DEFAULT 0)");
    db.exec("CREATE TABLE IF NOT EXISTS pop_shadow (who INT, abs INT, old REAL, fame REAL, heat REAL, rep REAL, "
            "composite REAL, impulse REAL)");
    db.exec("CREATE INDEX IF NOT EXISTS pop_shadow_who ON pop_shadow (who, abs)");
    db.exec("CREATE TABLE IF NOT EXISTS pop_parts (who INT PRIMARY KEY, abs INT, release REAL, streams REAL, chart "
            "REAL, activity REAL, capped INT, audience REAL, appeal REAL, wins INT, plaques INT, momentum REAL, "
            "chartBest INT, released INT)");
    db.column("pop_state", "live INT DEFAULT 0");
}

// The parts with which the composite is the popularity that the career already has.
void seed(db::Connection& db, int who) {
    model::PopularityInputs inputs = shadow::read(db, who);
    double fame = model::fameTarget(inputs.audience);
    double rep = model::repTarget(inputs.appeal, inputs.wins, inputs.plaques, fame);
    double heat = model::heatFor(inputs.old, fame, rep);
    db.exec("INSERT OR REPLACE INTO pop_state (who, fame, heat, rep, live) "
            "VALUES (?, ?, ?, ?, ?)",
            who, decimals(fame, 4), decimals(heat, 4), decimals(rep, 4), true);
    int before = inputs.abs > 0 ? inputs.abs - 1 : 0;
    db.exec("INSERT INTO pop_shadow (who, abs, old, fame, heat, rep, composite, impulse) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, 0)",
            who, before, decimals(inputs.old, 3), decimals(fame, 3), decimals(heat, 3), decimals(rep, 3),
            decimals(inputs.old, 3));
}

} // namespace

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        auto live = db.row<bool>("SELECT live FROM pop_state WHERE who = ?", who);
        if (!live.value_or(false)) seed(db, who); // in older saves it only stood beside the popularity
    });
    enabled = true;
}

static const career::boot::Schema entry("popularity", ensure);

} // namespace game::popularity::schema
