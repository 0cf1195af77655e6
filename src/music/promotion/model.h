// What promotion costs: the paid tiers of a released song or video, and the steps that announce a release.
#pragma once

#include "engine/value.h"

#include <array>
#include <cstdint>

namespace game::promotion::model {

struct Tier {
    const char* name;
    int64_t price; // dollars, the same at every difficulty
    engine::Color color;
};
// Songs and videos hold a tier's number, from 1.
inline constexpr std::array<Tier, 7> PROMO_TIERS{{{"BRONZE PROMO", 3'400, {0.74, 0.55, 0.35}},
                                                  {"SILVER PROMO", 13'000, {0.66, 0.66, 0.68}},
                                                  {"GOLD PROMO", 100'000, {0.92, 0.75, 0.19}},
                                                  {"DIAMOND PROMO", 130'000, {0.52, 0.7, 0.86}},
                                                  {"DOUBLE DIAMOND PROMO", 2'300'000, {0.26, 0.51, 0.96}},
                                                  {"ULTRA PROMO", 7'800'000, {0.85, 0.35, 0.98}},
                                                  {"MEGA PROMO", 32'000'000, {0.98, 0.3, 0.3}}}};

inline constexpr int STEP_ENERGY = 5;

} // namespace game::promotion::model
