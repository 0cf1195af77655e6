// The texts of preparing an album and of choosing its cover.
#pragma once

#include "core/i18n/i18n.h"

namespace game::releases::strings {

namespace newalbum {
using Text = i18n::TextOf<"newalbum">;

inline constexpr Text PLACEHOLDER = "enter an album title...";
} // namespace newalbum

namespace u_album {
using Text = i18n::TextOf<"u_album">;

inline constexpr Text RELEASE = "RELEASE";
inline constexpr Text CHANGE_TITLE = "CHANGE TITLE";
inline constexpr Text ADD_SINGLES = "ADD SINGLES";
inline constexpr Text TRACKLIST = "TRACKLIST";
inline constexpr Text DELETE = "DELETE THIS ALBUM";
inline constexpr Text LP_FROM = "LP from # tracks";
} // namespace u_album

namespace createcover2 {
using Text = i18n::TextOf<"createcover2">;

inline constexpr Text COVER = "COVER";
inline constexpr Text OR = "OR";
} // namespace createcover2

} // namespace game::releases::strings
