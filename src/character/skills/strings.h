// The texts of the skills' pages.
#pragma once

#include "core/i18n/i18n.h"

namespace game::skills::strings {

using Text = i18n::TextOf<"skills">;

inline constexpr Text PRACTICE = "PRACTICE";
inline constexpr Text LEFT = "LEFT";
inline constexpr Text FOCUS = "SKILL OF THE WEEK";
inline constexpr Text LEVEL = "LEVEL";
inline constexpr Text STREAK = "STREAK";
inline constexpr Text COACH = "COACH";
inline constexpr Text LET_GO = "LET GO";
inline constexpr Text CONTRACT = "WEEKS LEFT";
inline constexpr Text NO_COACH = "No coach. Hire one and his skill grows faster.";
inline constexpr Text STUDIO_BOARD = "SONGS IN PROGRESS";
inline constexpr Text NO_SONGS = "No song in progress.";
inline constexpr Text QUALITY = "QUALITY";
inline constexpr Text DONE = "DONE";
inline constexpr Text NOT_ENOUGH = "Not enough energy.";
inline constexpr Text NO_SESSIONS = "No sessions left this week.";
inline constexpr Text WEEK_SESSIONS = "SESSIONS THIS WEEK";
inline constexpr Text OVR = "OVR";
inline constexpr Text FULL = "MAX";
inline constexpr Text SESSION_HINT = "A session works on one move. The skill of the week and a streak give more.";

} // namespace game::skills::strings
