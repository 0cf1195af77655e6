// What the equipment of the home studio is called.
#pragma once

#include "core/i18n/i18n.h"

namespace game::studio::strings {

using Text = i18n::TextOf<"studio2">;

inline constexpr Text MICROPHONE = "MICROPHONE";
inline constexpr Text SPEAKERS = "SPEAKERS";
inline constexpr Text ACOUSTICS = "ACOUSTICS";
inline constexpr Text LAPTOP = "LAPTOP";

} // namespace game::studio::strings
