// The texts of a new career's form, and the names of its first merchandise.
#pragma once

#include "core/i18n/i18n.h"

namespace game::newgame::strings {

using Text = i18n::TextOf<"newgame">;

inline constexpr Text NAME = "NAME";
inline constexpr Text FULL_NAME = "FULL NAME";
inline constexpr Text SEX = "SEX";
inline constexpr Text AGE = "AGE";
inline constexpr Text YEAR = "YEAR";
inline constexpr Text DIFFICULTY = "DIFFICULTY";
// How long somebody who plays well waits for a song on the charts, by level: bench/README.md has the figures.
inline constexpr std::array<Text, 4> FIRST_HIT = {"FIRST HIT WITHIN 2 YEARS", "FIRST HIT AFTER ABOUT 4 YEARS",
                                                  "FIRST HIT AFTER ABOUT 6 YEARS",
                                                  "FIRST HIT AFTER 10 YEARS OR MORE"};
inline constexpr Text START = "START"; // the situation a career starts in
inline constexpr Text LOADING = "LOADING";
// In the save only.
inline constexpr std::array<const char*, 8> MERCH = {"FACE MASKS", "CUPS",    "PHONE CASES", "SOCKS",
                                                     "T-SHIRTS",   "HOODIES", "VINYLS",      "HEADPHONES"};

} // namespace game::newgame::strings
