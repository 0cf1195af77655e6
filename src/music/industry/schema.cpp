#include "music/industry/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::industry::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS era (who INT, id INTEGER PRIMARY KEY, genre, mult REAL, weeksLeft INT, "
                "startedYear INT, startedWeek INT)");
        db.exec("CREATE TABLE IF NOT EXISTS campaign (who INT, year INT, level INT)");
        db.exec("CREATE TABLE IF NOT EXISTS crossover (who INT, song INT)");
        db.exec("CREATE INDEX IF NOT EXISTS crossover_song ON crossover (who, song)");
    });
    enabled = true;
}

static const career::boot::Schema entry("industry", ensure);

} // namespace game::industry::schema
