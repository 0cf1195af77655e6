// What the standing of a criminal opens, how likely a job goes well, and how hot the ground gets.
#pragma once

#include "justice/criminal_career/catalog.h"

#include <optional>
#include <string>
#include <vector>

namespace game::criminal_career::model {

using sidecareer::CareerRank;
CareerRank rank(int xp);
const catalog::Path& path(std::string_view id);
const catalog::Job* job(int id); // nullptr for none

struct CrewMember {
    int id = 0;
    std::string name, role;
    int skill = 0, loyalty = 0;
    int64_t pay = 0;
    std::string status = "ready"; // or "jailed", or "left"
    bool assigned = false;        // to the next job

    bool ready() const { return status == "ready"; }
    bool works() const { return ready() && assigned; }
};
int crewCapacity(int xp, std::string_view path);
int64_t payroll(const std::vector<CrewMember>&, std::string_view path);
struct Team { // those who come along
    int count = 0, skills = 0;
    int average() const { return count == 0 ? 0 : skills / count; }
};
Team team(const std::vector<CrewMember>&);

// In percent. The skill is the average of the crew that comes along, 0 without any.
int jobChance(const catalog::Job&, int skill, int heat, std::string_view path, catalog::Approach);
int jobHeat(const catalog::Job&, catalog::Approach, bool succeeded);
int jobArrestChance(int heat, const catalog::Job&); // after a job that failed
int defenceChance(int skills, int heat);            // of the district, by the sum of the skills

bool canOffer(int type, bool active, int xp);
// Percent: one more for every five points of heat. A contract killing goes wrong almost always.
int crimeRisk(int risk, int heat, bool killing = false);

int64_t bribeCost(int64_t bill);

} // namespace game::criminal_career::model
