// Headlines and messages about challenges.
#pragma once

#include "core/i18n/i18n.h"

namespace game::liveops::strings {

using Text = i18n::TextOf<"liveops">;

inline constexpr Text DONE = "Challenge complete: #";
inline constexpr Text MISSED = "Challenge missed: #";
inline constexpr Text NEW = "A new challenge: #";
inline constexpr Text DAILY_DONE = "Daily challenge done: #";
inline constexpr Text DAILY_MISSED = "Daily challenge missed: #";
inline constexpr Text DAILY_STREAK = "Day streak: # day streak! Bonus: $#";

} // namespace game::liveops::strings
