#include "business/solvency/store.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::solvency::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS solvency (who INT, weeksRed INT, bankruptUntil INT, bankruptcies INT)");
        db.exec("CREATE TABLE IF NOT EXISTS solvency_log (who INT, abs INT, kind, item, amount INT)");
        db.exec("CREATE TABLE IF NOT EXISTS loan (who INT, balance REAL, borrowedYear REAL, repaidYear REAL)");
        // `cashEnd` is what the next year's profit is measured from.
        db.exec("CREATE TABLE IF NOT EXISTS tax_log (who INT, year INT, cashEnd INT, profit INT, tax INT, "
                "invested REAL)");
        db.column("tax_log", "invested REAL");
        db.index("solvency", "who");
        db.index("solvency_log", "who");
        db.index("loan", "who");
        db.index("tax_log", "who, year");
        db.exec("INSERT INTO solvency (who, weeksRed, bankruptUntil, bankruptcies) "
                "SELECT ?1, 0, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM solvency WHERE who = ?1)",
                who);
        db.exec("INSERT INTO loan (who, balance, borrowedYear, repaidYear) "
                "SELECT ?1, 0, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM loan WHERE who = ?1)",
                who);
        db.exec("INSERT INTO tax_log (who, year, cashEnd, profit, tax) "
                "SELECT who, year, cash, 0, 0 FROM data WHERE who = ?1 AND NOT EXISTS "
                "(SELECT 1 FROM tax_log WHERE who = ?1)",
                who);
    });
    enabled = true;
}

static const career::boot::Schema entry("solvency", ensure);

} // namespace game::solvency::schema
