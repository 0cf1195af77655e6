// The texts of the shops for real estate and factories.
#pragma once

#include "core/i18n/i18n.h"

namespace game::shop::houses_strings {

using Text = i18n::TextOf<"houses">;

inline constexpr Text WEEK = "week";

} // namespace game::shop::houses_strings

namespace game::merch::strings {

using Text = i18n::TextOf<"merch">;

inline constexpr Text INCOME = "Income";
inline constexpr Text SPENDING = "Spending";
inline constexpr Text WEEK = "week";
inline constexpr std::array<Text, 12> FACTORIES = {"POSTERS",  "CD'S",    "PHONE CASES", "SOCKS",
                                                   "T-SHIRTS", "HOODIES", "VINYLS",      "HEADPHONES",
                                                   "CAPS",     "JACKETS", "SNEAKERS",    "POSTERS"};

} // namespace game::merch::strings
