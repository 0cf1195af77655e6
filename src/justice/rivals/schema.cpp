#include "justice/rivals/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::rivals::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS rival (who INT, id INTEGER PRIMARY KEY, artist INT, rapper INT, name, "
                "state, heat REAL, startedAbs INT, endAbs INT, dissSong INT, dissOut INT, wins INT, losses INT, "
                "lastBattle INT, lastMoveAbs INT)");
        // A diss track is known from the week in which it was written, whatever the rival is called when it comes
        // out.
        db.exec(
            "CREATE TABLE IF NOT EXISTS rival_diss (who INT, rival INT, song INT, counted INT, PRIMARY KEY (who, "
            "rival, song))");
        db.index("rival", "who, state");
    });
    enabled = true;
}

static const career::boot::Schema entry("rivals", ensure);

} // namespace game::rivals::schema
