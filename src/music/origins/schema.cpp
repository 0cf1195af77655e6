#include "music/origins/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::origins::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec(
            "CREATE TABLE IF NOT EXISTS song_origin (who INT, songId INT, kind, srcKind, srcId INT, artist, title, "
            "year INT, power INT, royalty REAL, revived INT)");
        db.index("song_origin", "who, songId");
    });
    enabled = true;
}

static const career::boot::Schema entry("origins", ensure);

} // namespace game::origins::schema
