// The texts of the INTERNET tab, by number.
#pragma once

#include "core/i18n/i18n.h"

namespace game::internet::strings {

using Text = i18n::TextOf<"actions">;

inline constexpr Text OTHER = "OTHER";
inline constexpr Text SEE_MORE = "SEE MORE";

} // namespace game::internet::strings
