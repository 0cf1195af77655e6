// The week that has just begun may bring nominations or a ceremony.
#include "career/pipeline.h"
#include "music/awards/store.h"

namespace game::week::awards {

static void update(db::Connection& db, int who, const WeekState& state) {
    if (game::awards::schema::enabled) game::awards::store::weekly(db, who, state.abs() + 1);
}

static const pipeline::Part entry("week.awards.update", update);

} // namespace game::week::awards
