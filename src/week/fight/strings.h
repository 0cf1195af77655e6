// What the freak fight says.
#pragma once

#include "core/i18n/i18n.h"

namespace game::fight::strings {

using Text = i18n::TextOf<"fight">;

inline constexpr Text WON = "YOU WON THE FIGHT";
inline constexpr Text LOST = "YOU LOST THE FIGHT";
inline constexpr Text DECISION = "DECISION";
inline constexpr Text SUBMISSION = "SUBMISSION";
inline constexpr Text PAYOUT = "TAKE THE PAYOUT";

} // namespace game::fight::strings
