// Headlines and messages of the story feed. A headline has three wordings, written with "#" for each name.
#pragma once

#include "core/i18n/i18n.h"

namespace game::events::strings {

inline constexpr int WORDINGS = 3; // "BOOM_V1" to "BOOM_V3"

extern const i18n::Table TEXTS;

} // namespace game::events::strings
