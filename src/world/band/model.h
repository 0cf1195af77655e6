// What a band's members can do, and what playing well together adds to a song.
#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game::band::model {

using SkillPoints = std::map<std::string, int, std::less<>>; // "lyrics", "flow", "voice" and "prod", up to 100

struct BandMember {
    int id = 0; // within the band, from 1
    std::string name, role, trait;
    double morale = 0;
    int pay = 0, share = 0; // a weekly wage, or a part of the revenue in percent
    std::string status;
    bool isPlayer = false;
    int weeksLow = 0;
    SkillPoints skills;

    int skill(std::string_view key) const {
        auto found = skills.find(key);
        return found == skills.end() ? 0 : found->second;
    }
};

// Of a song's parts; up to 1.12.
inline double chemistryBonus(double chemistry) { return 1 + 0.12 * std::clamp(chemistry, 0.0, 100.0) / 100; }

// Of two who are equally good, the one who joined first. nullptr for nobody.
inline const BandMember* bestOf(const std::vector<BandMember>& members, std::string_view skill) {
    const BandMember* best = nullptr;
    for (const BandMember& member : members)
        if (!best || member.skill(skill) > best->skill(skill) ||
            (member.skill(skill) == best->skill(skill) && member.id < best->id))
            best = &member;
    return best;
}

} // namespace game::band::model
