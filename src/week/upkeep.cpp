// The week begins: energy is back, and last week's messages are gone.
#include "core/db/connection.h"
#include "week/pipeline.h"

namespace game::week::upkeep {

static void start(db::Connection& db, int who, const WeekState& state) {
    db.exec("UPDATE data SET weekpoints = 100, buzzX = 1, buzzMax = MAX(buzzMax, ?) WHERE who = ?",
            state.popularity, who);
    db.exec("DELETE FROM noti WHERE who = ?", who);
}

static const pipeline::Part entry("week.upkeep.start", start);

} // namespace game::week::upkeep
