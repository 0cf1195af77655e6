#include "character/skills/model.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::skills::model {

namespace {
template <class Def, size_t N, class Key>
const Def* byKey(const std::array<Def, N>& all, std::string_view key, Key member) {
    auto found = std::ranges::find(all, key, member);
    return found == all.end() ? nullptr : &*found;
}
} // namespace

const SkillDef* find(std::string_view key) { return byKey(ALL, key, &SkillDef::key); }
const SkillDef& skill(std::string_view key) {
    const SkillDef* found = find(key);
    return found ? *found : ALL.front();
}
const CoachDef* coach(std::string_view id) { return byKey(COACHES, id, &CoachDef::id); }
const SongSessionDef* session(std::string_view id) { return byKey(SONG_SESSIONS, id, &SongSessionDef::id); }

int total(const Levels& levels) { return std::min(MAX_SKILL, std::accumulate(levels.begin(), levels.end(), 0)); }

Levels levelsFor(double value) {
    double most = std::min(double(MAX_SKILL), std::max(0.0, value));
    int each = int(std::floor(most / 3)), rest = int(std::floor(most - 3 * each));
    return {each + (rest > 0), each + (rest > 1), each};
}

} // namespace game::skills::model
