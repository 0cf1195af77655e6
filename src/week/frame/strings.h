// The titles that HOME's ways share with the screens they lead to.
#pragma once

#include "core/i18n/i18n.h"

namespace game::frame::strings {

using Text = i18n::TextOf<"home">;

inline constexpr Text FEAT_REQUESTS = "FEAT REQUESTS";
inline constexpr Text ACTIONS = "ACTIONS";
inline constexpr Text ARTISTS = "ARTISTS";
inline constexpr Text STATS = "STATS";

} // namespace game::frame::strings
