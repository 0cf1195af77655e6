#include "music/awards/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::awards::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS award_ceremony (who INT, year INT, ceremony INT, state TEXT, "
                "nominatedAbs INT, heldAbs INT)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS award_nominee (who INT, year INT, ceremony INT, category INT, rank INT, "
            "kind TEXT, ref INT, npc INT, artist TEXT, name TEXT, title TEXT, genre TEXT, pChart REAL, pAudience "
            "REAL, pCraft REAL, pBuzz REAL, score REAL, odds REAL, won INT)");
        db.exec("CREATE TABLE IF NOT EXISTS award_campaign (who INT, year INT, ceremony INT, level INT)");
        db.exec("CREATE INDEX IF NOT EXISTS award_nominee_edition ON award_nominee (who, year, ceremony)");
        db.index("award_nominee", "who, artist");
    });
    enabled = true;
}

static const career::boot::Schema entry("awards", ensure);

} // namespace game::awards::schema
