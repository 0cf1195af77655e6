// The genre market in words.
#pragma once

#include "core/i18n/i18n.h"

namespace game::era::strings {

extern const i18n::Table TEXTS;

} // namespace game::era::strings
