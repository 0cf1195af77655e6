#include "world/band/store.h"

#include "career/state.h"
#include "character/skills/model.h"
#include "core/db/connection.h"
#include "world/band/schema.h"

namespace game::band::store {

using model::BandMember;
using model::SkillPoints;

namespace {

// The player's own skills, or what another member has practised.
SkillPoints totals(db::Connection& db, int who, const BandMember& member) {
    SkillPoints totals;
    for (const skills::model::SkillDef& skill : skills::model::SKILLS) {
        std::string key(skill.key);
        int points = member.isPlayer
                         ? db.value<int>("SELECT " + key + " FROM data WHERE who = ?", who)
                         : db.value<int>("SELECT SUM(level) FROM band_move WHERE who = ? AND member = ? "
                                         "AND skill = ?",
                                         who, member.id, key);
        totals[key] = std::min(points, skills::model::MAX_SKILL);
    }
    return totals;
}

} // namespace

std::vector<BandMember> members(db::Connection& db, int who, bool all) {
    if (!schema::isBand(db, who)) return {};
    auto found = db.rows<BandMember>(
        "SELECT id, name, role, trait, COALESCE(morale, 0), COALESCE(pay, 0), COALESCE(share, 0), status, "
        "COALESCE(isPlayer, 0), COALESCE(weeksLow, 0) FROM band_member WHERE who = ?1 AND (?2 OR status = "
        "'active') ORDER BY id",
        who, all);
    for (BandMember& member : found) member.skills = totals(db, who, member);
    return found;
}

double chemistry(db::Connection& db, int who) {
    return schema::isBand(db, who) ? db.value<double>("SELECT chemistry FROM band_meta WHERE who = ?", who) : 0;
}

std::optional<double> best(db::Connection& db, int who, std::string_view skill) {
    std::vector<BandMember> band = members(db, who);
    if (const BandMember* best = model::bestOf(band, skill)) return best->skill(skill);
    return std::nullopt;
}

// A band works with its best players.
static void atItsBest(db::Connection& db, int who, WeekState& state) {
    if (auto found = best(db, who, "prod")) state.prod = *found;
    if (auto found = best(db, who, "lyrics")) state.lyrics = *found;
}
static const week::state::Adjust entry(atItsBest);

} // namespace game::band::store
