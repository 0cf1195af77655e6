#include "justice/criminal_career/model.h"
#include "career/offer.h"

#include <algorithm>

namespace game::criminal_career::model {

using namespace catalog;

CareerRank rank(int xp) { return sidecareer::rankOf(RANKS, xp); }

const Path& path(std::string_view id) { return sidecareer::pathOf(PATHS, id); }

const Job* job(int id) {
    auto found = std::ranges::find(JOBS, id, &Job::id);
    return found == JOBS.end() ? nullptr : &*found;
}

int crewCapacity(int xp, std::string_view path) { return std::min(4, 1 + xp / 300 + (path == "organizer")); }

int64_t payroll(const std::vector<CrewMember>& crew, std::string_view path) {
    int64_t sum = 0;
    for (const CrewMember& member : crew)
        if (member.ready()) sum += std::max<int64_t>(0, member.pay);
    return path == "organizer" ? sum * 85 / 100 : sum;
}

Team team(const std::vector<CrewMember>& crew) {
    Team team;
    for (const CrewMember& member : crew)
        if (member.works()) team.count++, team.skills += member.skill;
    return team;
}

int jobChance(const Job& job, int skill, int heat, std::string_view path, Approach approach) {
    int chance = 78 - 5 * job.difficulty + 3 * skill - heat * 15 / 100;
    if (path == "enforcer" && approach == Approach::FORCE) chance += 12;
    if (path == "organizer" && skill > 0) chance += 4;
    chance += approach == Approach::QUIET ? 10 : approach == Approach::INSIDE ? 5 : -6;
    return std::clamp(chance, 10, 95);
}

int jobHeat(const Job& job, Approach approach, bool succeeded) {
    int heat = approach == Approach::QUIET    ? job.heat / 2
               : approach == Approach::INSIDE ? std::max(0, job.heat - 2)
                                              : job.heat + 8;
    return succeeded ? heat : heat + 8;
}

int jobArrestChance(int heat, const Job& job) { return std::min(60, 5 + heat / 8 + job.risk / 4); }

int defenceChance(int skills, int heat) { return std::min(90, 55 + 3 * skills - heat / 5); }

bool canOffer(int type, bool active, int xp) {
    using namespace career::offer;
    return active && (type == DEALING || type == ROBBERY || (type == KILLING && xp >= ENFORCER));
}

int crimeRisk(int risk, int heat, bool killing) {
    if (killing) return std::clamp(risk, 98, 100);
    return std::min(99, std::max(0, risk) + std::clamp(heat, 0, 100) / 5);
}

int64_t bribeCost(int64_t bill) { return std::max<int64_t>(250, bill / 4); }

} // namespace game::criminal_career::model
