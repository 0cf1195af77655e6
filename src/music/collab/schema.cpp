/*
 * Creates the tables for joint albums, offers and the time of the last offer, and hands ensure()
 * to the career's boot through a static entry.
 */
#include "music/collab/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::collab::schema {

// May run again on the same database: existing tables stay as they are, so a column added here
// does not reach them.
void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec(
            "CREATE TABLE IF NOT EXISTS collab_album (who INT, album INT, artist INT, rapper INT, name TEXT, split "
            "REAL, startedAbs INT, releasedAbs INT, income INT DEFAULT 0, share INT DEFAULT 0, PRIMARY KEY (who, "
            "album))");
        db.exec("CREATE TABLE IF NOT EXISTS collab_offer (who INT, id INTEGER PRIMARY KEY, rapper INT, name TEXT, "
                "split REAL, madeAbs INT, expiresAbs INT)");
        db.exec("CREATE TABLE IF NOT EXISTS collab_state (who INTEGER PRIMARY KEY, lastOfferAbs INT)");
    });
    enabled = true;
}

static const career::boot::Schema entry("collab", ensure);

} // namespace game::collab::schema
