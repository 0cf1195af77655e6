/*
 * Prepares the table of due days in one transaction, then raises the shared flag; the static entry
 * registers that step with the career boot.
 */
#include "week/actions/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::actions::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS action_slot (who INT, type INT, day INT)");
        db.index("action_slot", "who");
        db.exec("DELETE FROM action_slot WHERE who = ?", who);
    });
    enabled = true;
}

static const career::boot::Schema entry("actions", ensure);

} // namespace game::actions::schema
