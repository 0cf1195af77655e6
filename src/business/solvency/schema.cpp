#include "business/solvency/store.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::solvency::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS solvency (who INT, weeksRed INT, bankruptUntil INT, bankruptcies INT)");
        db.exec("CREATE TABLE IF NOT EXISTS solvency_log (who INT, abs INT, kind, item, amount INT)");
        db.index("solvency", "who");
        db.index("solvency_log", "who");
        db.exec("INSERT INTO solvency (who, weeksRed, bankruptUntil, bankruptcies) "
                "SELECT ?1, 0, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM solvency WHERE who = ?1)",
                who);
    });
    enabled = true;
}

static const saga::boot::Schema entry("solvency", ensure);

} // namespace game::solvency::schema
