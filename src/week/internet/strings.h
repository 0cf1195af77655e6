// The texts of the INTERNET tab, by number.
#pragma once

#include "core/i18n/i18n.h"

namespace game::internet::strings {

inline const i18n::Table TEXTS("actions", {{"2", "OTHER"}, {"3", "SEE MORE"}});

} // namespace game::internet::strings
