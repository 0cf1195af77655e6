// What a career can reach, in three tiers. Each goal asks for so much of one of its figures.
#pragma once

#include "progress/goals/metrics.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::goals::catalog {

using metrics::CareerFigures;

enum Tier { BRONZE = 1, SILVER, GOLD };
inline constexpr const char* TIERS[] = {"BRONZE", "SILVER", "GOLD"};
inline constexpr int REWARD[] = {1, 2, 3}; // popularity, by tier

struct Goal {
    const char* key; // under which the save remembers it
    Tier tier;
    double CareerFigures::*metric;
    double threshold;
    const char* text;
    const char* abroad = nullptr; // where the chart at home counts, too

    double figure(const CareerFigures& figures) const { return figures.*metric; }
    bool personal() const;                // nobody's news, as love and health
    std::string words(bool analog) const; // before it, "plays" and "fan club members"
    std::string words(db::Connection&, int who, bool analog) const;
};
// The scene where the player comes nearer to it; "" for what comes by itself.
std::string_view place(double CareerFigures::*metric);
extern const std::span<const Goal> GOALS;
const Goal* find(std::string_view key); // nullptr for what is none

std::vector<const Goal*> reached(const CareerFigures&); // all that hold now, in their order

} // namespace game::goals::catalog
