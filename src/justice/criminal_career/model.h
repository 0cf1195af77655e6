// What the standing of a criminal opens and how hot the ground is.
#pragma once

#include <algorithm>

namespace game::criminal_career::model {

inline constexpr int DEALING = 2, ROBBERY = 3, KILLING = 19; // types of offers
inline constexpr int KILLING_XP = 700;

inline bool canOffer(int type, bool active, int xp) {
    return active && (type == DEALING || type == ROBBERY || (type == KILLING && xp >= KILLING_XP));
}

// Percent: one more for every five points of heat. A contract killing goes wrong almost always.
inline int crimeRisk(int risk, int heat, bool killing = false) {
    if (killing) return std::clamp(risk, 98, 100);
    return std::min(99, std::max(0, risk) + std::clamp(heat, 0, 100) / 5);
}

} // namespace game::criminal_career::model
