// The week that has just begun may bring nominations or a ceremony.
#include "career/week/pipeline.h"
#include "music/awards/store.h"

namespace game::awards {

static void update(db::Connection& db, int who, const WeekState& state) {
    if (schema::enabled) store::weekly(db, who, state.abs() + 1);
}

static const week::pipeline::Part entry("week.awards.update", update);

} // namespace game::awards
