// How the papers quote somebody.
#pragma once

#include "core/i18n/i18n.h"

namespace game::news::strings {

using Text = i18n::TextOf<"news">;

inline constexpr Text SAID = "\"#,\" said #."; // what, and who

} // namespace game::news::strings
