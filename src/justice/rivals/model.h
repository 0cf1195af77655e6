// How a feud heats up, cools down, and what it does to the charts.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace game::rivals::model {

inline constexpr double START_HEAT = 35, START_CHANCE = 0.03, MOST_HEAT = 100;
inline constexpr int PEACE_WEEKS = 24;                         // after a feud
inline constexpr double SETTLE_BELOW = 80, SETTLE_ENERGY = 15; // heat, energy
inline constexpr double DISS = 40, WIN = 1, LOSS = 3, IGNORED = 0.67;

constexpr double decay(double heat) { return heat * 0.93; } // a week
constexpr double addHeat(double heat, double more) { return std::min(MOST_HEAT, heat + more); }
constexpr bool cooled(double heat) { return heat < 5; }

constexpr double attention(double heat) { return heat > 0 ? 1 + 0.25 * heat / 100 : 1; }    // of the audience
constexpr double rivalStrength(double heat) { return heat > 0 ? 1 + 0.3 * heat / 100 : 1; } // on the charts

// Half of what the rival costs, to the nearest hundred.
inline int64_t settleCost(double price) {
    return std::max<int64_t>(500, int64_t(std::floor(price * 0.5 / 100 + 0.5)) * 100);
}

} // namespace game::rivals::model
