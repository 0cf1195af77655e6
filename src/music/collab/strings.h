// The text that other rooms show of albums with other artists.
#pragma once

#include "core/i18n/i18n.h"

namespace game::collab::strings {

using Text = i18n::TextOf<"collab">;

inline constexpr Text COLLAB_ROW = "MAKE IT A COLLAB";

} // namespace game::collab::strings
