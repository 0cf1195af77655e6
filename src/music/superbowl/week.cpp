// The halftime show is announced in one week of the year and played in the next.
#include "career/pipeline.h"
#include "music/superbowl/model.h"
#include "music/superbowl/schema.h"
#include "music/superbowl/store.h"

namespace game::week::superbowl {

static void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!game::superbowl::schema::enabled) return;
    if (state.week == game::superbowl::model::ANNOUNCE_WEEK) game::superbowl::store::announce(db, who, state);
    if (state.week == game::superbowl::model::SHOW_WEEK) game::superbowl::store::settle(db, who, state, totals);
}

static const pipeline::Part entry("week.superbowl.update", update);

} // namespace game::week::superbowl
