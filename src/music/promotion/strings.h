// The texts of announcing a release.
#pragma once

#include "core/i18n/i18n.h"

namespace game::promotion::strings {

inline const i18n::Table STEPS("prepromo2", {{"1", "ANNOUNCE"}, {"2", "RELEASE DATE"}});

} // namespace game::promotion::strings
