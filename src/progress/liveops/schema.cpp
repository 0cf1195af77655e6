#include "progress/liveops/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::liveops::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS weekly_challenge (who INT, id INTEGER PRIMARY KEY, key, startAbs INT, "
                "startValue REAL, endAbs INT, state)");
        db.exec("CREATE TABLE IF NOT EXISTS daily_challenge (who INT, id INTEGER PRIMARY KEY, key, irlDay INT, "
                "startValue REAL, streak INT, state)");
        db.index("weekly_challenge", "who, state");
        db.index("daily_challenge", "who, irlDay");
    });
    enabled = true;
}

static const career::boot::Schema entry("liveops", ensure);

} // namespace game::liveops::schema
