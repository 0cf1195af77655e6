// The craft of songs: how good one is in a word, and what working with the same people does to it.
#pragma once

#include <algorithm>
#include <cmath>
#include <string_view>

namespace game::craft::model {

struct Tier {
    std::string_view word;
    int number;
};
constexpr Tier tier(double rating) {
    if (rating >= 8) return {"CLASSIC", 4};
    if (rating >= 6) return {"HIT", 3};
    if (rating >= 4) return {"SOLID", 2};
    return {"DEMO", 1};
}

// Training brings less above this skill, down to half.
inline constexpr double PLATEAU_FROM = 70, PLATEAU_SPAN = 60;
inline int plateauGain(int gain, double skill) {
    if (skill <= PLATEAU_FROM) return gain;
    double factor = std::max(0.5, 1 - (skill - PLATEAU_FROM) / PLATEAU_SPAN);
    return std::max(1, int(std::floor(gain * factor)));
}

inline constexpr int CHEMISTRY_MAX = 5;
inline constexpr double CHEMISTRY_STEP = 0.03;
inline double chemistryFactor(int chemistry) {
    return 1 + CHEMISTRY_STEP * std::clamp(chemistry, 0, CHEMISTRY_MAX);
}

// An unreleased song keeps its luck for some weeks and then loses a little in each.
inline constexpr int ROT_AFTER = 8;
inline constexpr double ROT_RATE = 0.99, ROT_FLOOR = 0.3;

} // namespace game::craft::model
