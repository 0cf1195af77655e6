// The text that other rooms show of albums with other artists.
#pragma once

#include "core/i18n/i18n.h"

namespace game::collab::strings {

inline const i18n::Table TEXTS("collab", {{"COLLAB_ROW", "MAKE IT A COLLAB"}});

} // namespace game::collab::strings
