#include "progress/story/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::story::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS arc (who INT, id INTEGER PRIMARY KEY, kind, beat INT, state, "
                "startedAbs INT, openedAbs INT, answeredAbs INT, choices TEXT)");
        db.index("arc", "who");
    });
    enabled = true;
}

static const career::boot::Schema entry("story", ensure);

int64_t bestLegacy(db::Connection& db) { return db.value<int64_t>("SELECT MAX(score) FROM hall"); }

} // namespace game::story::schema
