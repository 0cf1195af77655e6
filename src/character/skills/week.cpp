// The coach is paid, until the contract ends.
#include "career/week/pipeline.h"
#include "character/skills/schema.h"
#include "character/skills/store.h"
#include "core/db/connection.h"

namespace game::skills {

static void update(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    if (!schema::enabled) return;
    store::SkillCoach hired = store::coach(db, who);
    const model::CoachDef* coach = hired.weeks > 0 ? model::coach(hired.id) : nullptr;
    if (!coach) return;
    totals.spend("COACH", coach->salary);
    if (hired.weeks > 1)
        db.exec("UPDATE skill_coach SET weeks = ? WHERE who = ?", hired.weeks - 1, who);
    else
        store::letGoCoach(db, who);
}

static const week::pipeline::Part part("week.skills.update", update);

} // namespace game::skills
