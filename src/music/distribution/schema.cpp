#include "music/distribution/store.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"

namespace game::distribution::schema {

void ensure(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists()) return;
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS distribution (who INT, key, since INT, lastNet INT)");
        db.exec("CREATE TABLE IF NOT EXISTS dist_pending (who INT, due INT, amount INT)");
        db.exec("CREATE TABLE IF NOT EXISTS dist_release (who INT, kind, id INT)");
        db.exec("CREATE TABLE IF NOT EXISTS dist_advance (who INT, key, amount INT, left INT, state)");
        db.index("distribution", "who");
        db.index("dist_pending", "who, due");
        db.index("dist_release", "who, kind, id");
        db.index("dist_advance", "who, state");
        if (db.row<int>("SELECT 1 FROM distribution WHERE who = ?", who)) return;
        db.exec("INSERT INTO distribution (who, key, since, lastNet) "
                "VALUES (?, ?, ?, 0)",
                who, catalog::first(me.year), me.abs());
        // What is out already costs nothing any more.
        db.exec("INSERT INTO dist_release (who, kind, id) "
                "SELECT who, 'song', id FROM songs WHERE who = ? AND released = 1",
                who);
        db.exec("INSERT INTO dist_release (who, kind, id) "
                "SELECT who, 'album', id FROM albums WHERE who = ? AND released = 1 AND "
                "id > 1",
                who);
    });
    enabled = true;
}

static const career::boot::Schema entry("distribution", ensure);

} // namespace game::distribution::schema
