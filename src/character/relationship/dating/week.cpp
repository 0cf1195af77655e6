#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "character/relationship/dating/store.h"
#include "character/relationship/schema.h"
#include "music/streams/schema.h"

namespace game::relationship::dating {

static void update(db::Connection& db, int who, const WeekState& state) {
    if (!relationship::schema::enabled) return;
    for (const std::string& name : goCold(db, who, state.abs()))
        week::notify(db, who, name + " stopped replying. You waited too long.");
}
static const week::pipeline::Part part("week.dating.update", update);

} // namespace game::relationship::dating
