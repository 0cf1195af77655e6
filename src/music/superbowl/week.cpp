// The halftime show is announced in one week of the year and played in the next.
#include "career/week/pipeline.h"
#include "music/superbowl/model.h"
#include "music/superbowl/schema.h"
#include "music/superbowl/store.h"

namespace game::superbowl {

static void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled) return;
    if (state.week == model::ANNOUNCE_WEEK) store::announce(db, who, state);
    if (state.week == model::SHOW_WEEK) store::settle(db, who, state, totals);
}

static const week::pipeline::Part entry("week.superbowl.update", update);

} // namespace game::superbowl
