// What chemistry with a featured artist does to a song.
#pragma once

#include <algorithm>

namespace game::craft::model {

inline double chemistryFactor(int chemistry) { return 1 + 0.03 * std::clamp(chemistry, 0, 5); }

} // namespace game::craft::model
