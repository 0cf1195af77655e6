// What the equipment of the home studio is called.
#pragma once

#include "core/i18n/i18n.h"

namespace game::studio::strings {

using Equipment = i18n::TextOf<"studio2">;

inline constexpr Equipment MICROPHONE = "MICROPHONE";
inline constexpr Equipment SPEAKERS = "SPEAKERS";
inline constexpr Equipment ACOUSTICS = "ACOUSTICS";
inline constexpr Equipment LAPTOP = "LAPTOP", TAPE_MACHINE = "TAPE MACHINE"; // of its time

} // namespace game::studio::strings
