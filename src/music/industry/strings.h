// Golden eras, dry spells and award campaigns in words.
#pragma once

#include "core/i18n/i18n.h"

namespace game::industry::strings {

extern const i18n::Table TEXTS;

} // namespace game::industry::strings
