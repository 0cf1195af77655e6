// The rules of a band: what its members can do, what they are paid, how they feel, and what playing well together
// adds to a song.
#pragma once

#include "core/outcome.h"
#include "core/random.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game::band::model {

inline constexpr int BUDGET = 14;            // skill points everybody starts with; all of them are spent
inline constexpr int MAX_START = 8;          // of them in one skill
inline constexpr size_t MOST = 5, LEAST = 2; // members
inline constexpr int SHARE = 10, MIN_SHARE = 5, MAX_SHARE = 20; // of the revenue, in percent
inline constexpr std::array<std::string_view, 4> SKILLS{"lyrics", "flow", "voice", "prod"};

struct Role {
    std::string_view name, skill;
};
inline constexpr std::array<Role, 4> ROLES{
    {{"VOCALIST", "voice"}, {"RAPPER", "flow"}, {"LYRICIST", "lyrics"}, {"PRODUCER", "prod"}}};

struct Trait {
    std::string_view name;
    double improves; // the chance to get better without practice, a week
    int patience;    // weeks in a bad mood before leaving
    const char* hint;
};
inline constexpr std::array<Trait, 6> TRAITS{{{"LOYAL", 0.25, 5, "Stays longer when things go wrong."},
                                              {"AMBITIOUS", 0.35, 3, "Learns fast, and knows what others pay."},
                                              {"WILD", 0.25, 3, "Good for headlines, of every kind."},
                                              {"PERFECTIONIST", 0.3, 3, "Learns well, and argues about it."},
                                              {"LAZY", 0.12, 3, "Hardly learns without practice."},
                                              {"CHARMING", 0.25, 3, "Good days lift the whole band."}}};

using SkillPoints = std::map<std::string, int, std::less<>>; // "lyrics", "flow", "voice" and "prod", up to 100
inline int pointsOf(const SkillPoints& points, std::string_view skill) {
    auto found = points.find(skill);
    return found == points.end() ? 0 : found->second;
}

struct BandMember {
    int id = 0; // within the band, from 1
    std::string name, role, trait;
    double morale = 0;
    int pay = 0, share = 0; // a weekly wage, or a part of the revenue in percent
    std::string status;
    bool isPlayer = false;
    int weeksLow = 0; // in a row with a bad mood
    int sex = 1;
    SkillPoints skills;

    int skill(std::string_view key) const { return pointsOf(skills, key); }
};

// ---- starting points

Outcome allocate(const SkillPoints&); // may somebody start with them?
SkillPoints suggest(std::string_view role);
SkillPoints randomAllocation(std::string_view role, Random&);
// Different offsets keep the surnames of one band apart.
std::string memberName(Random&, int offset = 0);
bool related(const std::string& name, const std::string& other); // as far as their surnames tell
int sexOf(const std::string& name);                              // of one that `memberName` gave

// ---- money; the tier score is 0 for the unknown to 12 for the most famous

int wage(int tierScore); // a week
inline int hireCost(int tierScore) { return 4 * wage(tierScore); }
int64_t shareOf(int64_t amount, int percent = SHARE);

// ---- moods

constexpr double BAD_MOOD = 20;
inline double morale(double value, double delta) { return std::clamp(value + delta, 0.0, 100.0); }

struct MoraleFactors {
    bool paid = false, trained = false, topTen = false, unpaid = false;
    int feud = 0;
};
constexpr int moraleWeek(const MoraleFactors& week) {
    return 2 * week.paid + 3 * week.trained + 4 * week.topTen - 3 * week.unpaid - 5 * week.feud;
}
double improveChance(std::string_view trait);
int leaveWeeks(std::string_view trait);
inline bool leaves(double morale, int weeksLow, std::string_view trait) {
    return morale < BAD_MOOD && weeksLow >= leaveWeeks(trait);
}

// ---- songs

// Of a song's parts; up to 1.12.
inline double chemistryBonus(double chemistry) { return 1 + 0.12 * std::clamp(chemistry, 0.0, 100.0) / 100; }

// Of two who are equally good, the one who joined first. nullptr for nobody.
const BandMember* bestOf(const std::vector<BandMember>& members, std::string_view skill);

} // namespace game::band::model
