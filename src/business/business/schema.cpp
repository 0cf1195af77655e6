#include "business/business/schema.h"

#include "business/business/staff.h"
#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

namespace game::business::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS label_terms (who INT, labelId INT, share REAL, key)");
        db.exec("CREATE TABLE IF NOT EXISTS offer (who INT, id INTEGER PRIMARY KEY, kind INT, song INT, pay INT, "
                "weeksLeft INT, year INT, week INT)");
        db.exec("CREATE TABLE IF NOT EXISTS staff (who INT, role, level INT, sinceAbs INT)");
        db.exec("CREATE TABLE IF NOT EXISTS loan (who INT, balance REAL, borrowedYear REAL, repaidYear REAL)");
        // `cashEnd` is what the next year's profit is measured from.
        db.exec("CREATE TABLE IF NOT EXISTS tax_log (who INT, year INT, cashEnd INT, profit INT, tax INT, "
                "invested REAL)");
        db.column("tax_log", "invested REAL");
        db.index("label_terms", "who, labelId");
        db.index("offer", "who");
        db.index("staff", "who, role");
        db.index("loan", "who");
        db.index("tax_log", "who, year");

        if (!db.row<int>("SELECT 1 FROM loan WHERE who = ?", who))
            db.exec("INSERT INTO loan (who, balance, borrowedYear, repaidYear) VALUES (?, 0, 0, 0)", who);
        if (!db.row<int>("SELECT 1 FROM tax_log WHERE who = ?", who)) {
            constexpr int SOME_YEAR = 2024; // without a character
            career::Record me = career::record(db, who);
            db.exec("INSERT INTO tax_log (who, year, cashEnd, profit, tax, invested) "
                    "VALUES (?, ?, ?, 0, 0, NULL)",
                    who, me.exists() ? me.year : SOME_YEAR, me.cash);
        }
    });
    enabled = true;
    refresh(db, who);
}

int level(db::Connection& db, int who, std::string_view role) {
    return db.value<int>("SELECT level FROM staff WHERE who = ? AND role = ?", who, role);
}

void refresh(db::Connection& db, int who) {
    auto factor = [&](std::string_view role) { return staff::factor(*staff::find(role), level(db, who, role)); };
    difficulty::effects::staff = {factor("manager"), factor("accountant"), factor("lawyer")};
}

static const saga::boot::Schema entry("business", ensure);

} // namespace game::business::schema
