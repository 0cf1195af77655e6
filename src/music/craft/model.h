// What working with the same people does to songs, and time to those that nobody hears.
#pragma once

#include <algorithm>

namespace game::craft::model {

inline constexpr int CHEMISTRY_MAX = 5;
inline constexpr double CHEMISTRY_STEP = 0.03;
inline double chemistryFactor(int chemistry) {
    return 1 + CHEMISTRY_STEP * std::clamp(chemistry, 0, CHEMISTRY_MAX);
}

// An unreleased song keeps its luck for some weeks and then loses a little in each.
inline constexpr int ROT_AFTER = 8;
inline constexpr double ROT_RATE = 0.99, ROT_FLOOR = 0.3;

} // namespace game::craft::model
