#include "progress/events/schema.h"

#include "career/boot.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "progress/events/store.h"

namespace game::events::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS goal (who INT, key, progress REAL, done INT, year INT, week INT)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS trend (who INT, id INTEGER PRIMARY KEY, genre, mult REAL, weeksLeft INT, "
            "startedYear INT, startedWeek INT)");
        db.index("goal", "who, key");
        db.index("trend", "who");
        // What a career has done before the goals knew it counts without a word.
        StoredWeek now = week::state::stored(db, who);
        if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM goal WHERE who = ?)", who))
            store::reachGoals(db, who, now.year, now.week);
    });
    enabled = true;
}

static const career::boot::Schema entry("events", ensure);

} // namespace game::events::schema
