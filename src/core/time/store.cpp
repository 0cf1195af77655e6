/*
 * Keeps a career's weekday in the table clock, which ensure must create before day and setDay can
 * use it.
 */
#include "core/time/store.h"

#include "core/db/transaction.h"
#include "core/time/calendar.h"

#include <algorithm>

namespace game::time {

void schema::ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS clock (who INT, day INT)");
        db.index("clock", "who");
        // A row that is already there keeps its day, so ensure can run at each start.
        db.exec("INSERT INTO clock (who, day) "
                "SELECT ?1, 1 WHERE NOT EXISTS (SELECT 1 FROM clock WHERE who = ?1)",
                who);
    });
    enabled = true;
}

int store::day(db::Connection& db, int who) {
    int day = db.value<int>("SELECT day FROM clock WHERE who = ? ORDER BY rowid LIMIT 1", who);
    // A stored value outside the week counts as day 1.
    return day >= 1 && day <= calendar::DAYS_IN_WEEK ? day : 1;
}

void store::setDay(db::Connection& db, int who, int day) {
    day = std::clamp(day, 1, calendar::DAYS_IN_WEEK);
    // No row changed means that this career has none yet.
    if (db.exec("UPDATE clock SET day = ? WHERE who = ?", day, who) == 0)
        db.exec("INSERT INTO clock (who, day) VALUES (?, ?)", who, day);
}

} // namespace game::time
