// What the rest of the game says about prison.
#pragma once

#include "core/i18n/i18n.h"

namespace game::prison::strings {

using Text = i18n::TextOf<"prison">;

inline constexpr Text PAROLE_HEARING = "PAROLE HEARING";
inline constexpr Text PAROLE_BOARD = "Before the board";
inline constexpr Text ESCAPE_OFFER = "ESCAPE ATTEMPT";
inline constexpr Text ESCAPE_SUB = "A night run";
inline constexpr Text LIFE_SERVING = "You are serving a life sentence";

} // namespace game::prison::strings
