// The fame tiers: 1 is the most famous, 12 the least, 13 none.
#pragma once

#include "ui/theme.h"

#include <array>

namespace game::ui::fame {

inline constexpr int NO_TIER = 13;

// By tier; the first entry belongs to none.
inline constexpr std::array<const char*, NO_TIER + 1> names{"",
                                                            "Legendary Artist",
                                                            "Superstar",
                                                            "Household Name",
                                                            "Mainstream Artist",
                                                            "Rising Star",
                                                            "Up And Comer",
                                                            "Underground Artist",
                                                            "Local Celebrity",
                                                            "Local Artist",
                                                            "Unknown",
                                                            "Starter",
                                                            "Starting Artist",
                                                            "Newcomer"};

struct FameStyle {
    Color color;
    std::string label; // of the badge, counting from the bottom: "12" for tier 1
};
FameStyle style(int tier);

} // namespace game::ui::fame
