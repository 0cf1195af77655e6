#include "business/business/schema.h"

#include "business/business/staff.h"
#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

namespace game::business::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS offer (who INT, id INTEGER PRIMARY KEY, kind INT, song INT, pay INT, "
                "weeksLeft INT, year INT, week INT)");
        db.exec("CREATE TABLE IF NOT EXISTS staff (who INT, role, level INT, sinceAbs INT)");
        db.index("offer", "who");
        db.index("staff", "who, role");
    });
    refresh(db, who);
}

int level(db::Connection& db, int who, std::string_view role) {
    return db.value<int>("SELECT level FROM staff WHERE who = ? AND role = ?", who, role);
}

void refresh(db::Connection& db, int who) {
    auto factor = [&](std::string_view role) { return staff::factor(*staff::find(role), level(db, who, role)); };
    difficulty::effects::staff = {factor("manager"), factor("accountant"), factor("lawyer")};
}

static const career::boot::Schema entry("business", ensure);

} // namespace game::business::schema
