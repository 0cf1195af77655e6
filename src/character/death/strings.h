// The words of the death screen.
#pragma once

#include "core/i18n/i18n.h"

namespace game::death::strings {

using Text = i18n::TextOf<"death">;

inline constexpr Text IS_DEAD = "# is dead";
inline constexpr Text DIED = "# died this year, at the age of #.";
inline constexpr Text POSTHUMOUS = "You can still play and\nmanage a posthumous career";
inline constexpr Text DEATH_NEWS = "# has died at the age of #";

} // namespace game::death::strings
