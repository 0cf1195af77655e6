// The week begins: energy is back, and last week's messages and books are gone.
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"

namespace game::week::upkeep {

static void start(db::Connection& db, int who, const WeekState& state) {
    db.exec("UPDATE data SET weekpoints = 100, buzzX = 1, buzzMax = MAX(buzzMax, ?) WHERE who = ?",
            state.popularity, who);
    if (ledger::carried(db, who)) // in the middle of a month nobody has read them: its end tells what came and went
        db.exec("DELETE FROM noti WHERE who = ? AND (COALESCE(weight, 0) < ? OR weight = ?)", who, Weight::NEWS,
                Weight::MOMENT);
    else
        db.exec("DELETE FROM noti WHERE who = ?", who);
    ledger::open(db, who);
}

static const pipeline::Part entry("week.upkeep.start", start);

} // namespace game::week::upkeep
