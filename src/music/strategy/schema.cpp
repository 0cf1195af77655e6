#include "music/strategy/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::strategy::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS release_plan (who INT, id INT, kind, year INT, week INT, level INT)");
        db.index("release_plan", "who, id");
    });
    enabled = true;
}

void recordTeaser(db::Connection& db, int who, int64_t song, int year, int week, int level) {
    if (enabled && level > 0)
        db.exec("INSERT INTO release_plan (who, id, kind, year, week, level) "
                "VALUES (?, ?, 'teaser', ?, ?, ?)",
                who, song, year, week, level);
}

static const career::boot::Schema entry("strategy", ensure);

} // namespace game::strategy::schema
