#include "music/superbowl/schema.h"

#include "career/boot.h"
#include "core/db/connection.h"

namespace game::superbowl::schema {

void ensure(db::Connection& db, int) {
    db.exec("CREATE TABLE IF NOT EXISTS superbowl_year (who INT, id INTEGER PRIMARY KEY, year INT, headliner INT, "
            "payday REAL, viewers INT, cashDone INT)");
    enabled = true;
}

static const career::boot::Schema entry("superbowl", ensure);

} // namespace game::superbowl::schema
