// The coach is paid, until the contract ends.
#include "character/skills/schema.h"
#include "character/skills/store.h"
#include "core/db/connection.h"
#include "week/pipeline.h"

namespace game::skills {

static void update(db::Connection& db, int who) {
    if (!schema::enabled) return;
    store::SkillCoach hired = store::coach(db, who);
    const model::CoachDef* coach = hired.weeks > 0 ? model::coach(hired.id) : nullptr;
    if (!coach) return;
    db.exec("UPDATE data SET cash = cash - ? WHERE who = ?", coach->salary, who);
    if (hired.weeks > 1)
        db.exec("UPDATE skill_coach SET weeks = ? WHERE who = ?", hired.weeks - 1, who);
    else
        store::letGoCoach(db, who);
}

static const week::pipeline::Part part("week.skills.update", update);

} // namespace game::skills
