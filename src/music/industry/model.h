// Long golden eras and dry spells of a genre, new listeners through featured artists, and the price of a campaign.
#pragma once

#include "core/random.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

namespace game::industry::model {

struct IndustryEra {
    std::string_view genre;
    double mult = 1; // on the genre's streams and chart strength
    int weeks = 0;
};
std::optional<IndustryEra> rollEra(Random&, std::span<const std::string_view> genres, bool active);

struct Campaign {
    std::string_view label;
    int64_t cost;
    int energy;
    double factor; // on the bars of the classic awards
};
inline constexpr std::array<Campaign, 3> CAMPAIGNS{{{"SCREENINGS", 20'000, 10, 0.92},
                                                    {"FOR YOUR CONSIDERATION ADS", 100'000, 20, 0.85},
                                                    {"FULL AWARD SEASON", 400'000, 40, 0.75}}};

int64_t cost(int level, int fameScore = 0, double priceFactor = 1); // levels count from 1
double factor(int level);                                           // 1 without a campaign
bool isOpen(int week);

// The share of casual listeners that the featured artists of a new song bring along.
double crossover(std::span<const double> powers);

} // namespace game::industry::model
