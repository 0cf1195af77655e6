#include "week/actions/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/time/calendar.h"

namespace game::actions::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS action_slot (who INT, type INT, day INT)");
        db.index("action_slot", "who");
        db.exec("DELETE FROM action_slot WHERE who = ?", who);
    });
    enabled = true;
}

std::optional<int> dueDay(db::Connection& db, int who, int type) {
    auto day = db.row<int>("SELECT day FROM action_slot WHERE who = ? AND type = ?", who, type);
    return day && *day >= 1 && *day <= time::calendar::DAYS_IN_WEEK ? day : std::nullopt;
}

static const saga::boot::Schema entry("actions", ensure);

} // namespace game::actions::schema
