/*
 * Creates the band tables where they are absent and tells from the mode in `band_meta` whether a
 * career is a band's or still planned. `ensure` is registered for the career boot, and also sets
 * the shared `enabled` flag for the career it was called with.
 */
#include "world/band/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::band::schema {

namespace {

// Each entry completes a CREATE TABLE IF NOT EXISTS, so a column added here doesn't reach a table
// that already exists.
constexpr const char* TABLES[] = {
    "band_meta (who INT, mode, name, chemistry REAL, formedAbs INT, lastEventAbs INT)",
    "band_member (who INT, id INTEGER, slot INT, name, sex INT, age INT, role, trait, morale REAL, pay INT, share "
    "INT, joinedAbs INT, status, isPlayer INT, weeksLow INT)",
    "band_move (who INT, member INT, skill, move, level INT, touched INT)",
    "band_coach (who INT, member INT, id, weeks INT)",
    "band_week (who INT, abs INT, member INT, skill, move)",
    "band_song (who INT, song INT, writer INT, vocal INT, rapper INT, producer INT, chemistry REAL)",
    "band_pool (who INT, id INTEGER PRIMARY KEY, name, sex INT, role, trait, points, ask INT)",
    "band_event (who INT, id INTEGER PRIMARY KEY, abs INT, member INT, kind, state)"};

} // namespace

// The table is looked for first, since selecting from one that doesn't exist is an SQL error.
static bool hasMode(db::Connection& db, int who, const char* mode) {
    return db.has("band_meta") && db.row<int>("SELECT 1 FROM band_meta WHERE who = ? AND mode = ?", who, mode);
}
bool isBand(db::Connection& db, int who) { return hasMode(db, who, "band"); }
bool isPlanned(db::Connection& db, int who) { return hasMode(db, who, "planned"); }

void plan(db::Connection& db, int who) {
    // The insert needs `band_meta` to exist. 'planned' isn't 'band', so this row doesn't turn
    // `enabled` on.
    ensure(db, who);
    db.exec("INSERT INTO band_meta (who, mode) VALUES (?, 'planned')", who);
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        for (const char* table : TABLES) db.exec("CREATE TABLE IF NOT EXISTS " + std::string(table));
        db.index("band_member", "who");
        db.index("band_move", "who, member");
        db.index("band_week", "who, abs");
        db.index("band_song", "who, song");
    });
    // Set anew on every call, so a career without a band switches it off again after one that had
    // it.
    enabled = isBand(db, who);
}

static const career::boot::Schema entry("band", ensure);

} // namespace game::band::schema
