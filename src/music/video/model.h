// Music videos aren't built yet; this much the streams need to know of live sessions and lyric videos.
#pragma once

#include <algorithm>
#include <cmath>
#include <string_view>

namespace game::video::model {

// The part of a song's casual listeners that an extra reaches.
inline double extraReach(std::string_view kind, double quality) {
    double part = std::clamp(quality, 0.0, 100.0) / 100;
    if (kind == "live") return 0.15 + 0.25 * part;
    if (kind == "lyric") return 0.08 + 0.07 * part;
    return 0;
}

// The director level whose videos reach that part.
inline double directorForReach(double ratio) {
    if (ratio <= 0.1) return 1;
    return std::pow(12, std::min(1.0, std::pow((ratio - 0.1) / 1.1, 1 / 0.8)));
}

} // namespace game::video::model
