// The genre market in words.
#pragma once

#include "core/i18n/i18n.h"

namespace game::era::strings {

using Text = i18n::TextOf<"era">;

inline constexpr Text NEW_LEADER = "is now the biggest genre in music";
inline constexpr Text LEAVES = "# left the stage after # {year|years}";
inline constexpr Text INTERNET = "THE INTERNET HAS ARRIVED: streaming services and social media are open to you!";
inline constexpr Text INTERNET_NEWS = "The internet has arrived, and music moves in";
inline constexpr Text TITLE = "GENRE MARKET";
inline constexpr Text SUB_ANALOG = "Analog era";
inline constexpr Text SUB_DIGITAL = "Digital era";
inline constexpr Text NOW = "SHARE OF ALL LISTENING NOW";
inline constexpr Text SINCE = "SINCE YOUR CAREER STARTED";
inline constexpr Text DECADES = "THE DECADES";
inline constexpr Text YOUR_GENRE = "YOUR GENRE";
inline constexpr Text YOUR_GENRE_INFO =
    "A genre that is bigger than usual lifts your releases in it; a smaller one holds them back.";
inline constexpr Text STILL_BIG = "# {week|weeks} left, still bigger than usual", // of a slump
    STILL_SMALL = "# {week|weeks} left, still smaller than usual";                // of a boom
inline constexpr Text BOOST = "effect on your releases";
inline constexpr Text LEADS = "leads";
inline constexpr Text NO_HISTORY = "The history starts filling after a few weeks.";

} // namespace game::era::strings
