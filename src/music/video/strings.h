// The texts that were translated word by word.
#pragma once

#include "core/i18n/i18n.h"

namespace game::video::strings {

namespace video1 {
using Text = i18n::TextOf<"video1">;
inline constexpr Text RELEASED = "RELEASED";
inline constexpr Text UNRELEASED = "UNRELEASED";
} // namespace video1

namespace video2 {
using Text = i18n::TextOf<"video2">;
inline constexpr Text SONG = "SONG";
inline constexpr Text DIRECTOR = "DIRECTOR";
inline constexpr Text COST = "COST";
inline constexpr Text VIEWS = "VIEWS";
} // namespace video2

namespace u_video {
using Text = i18n::TextOf<"u_video">;
inline constexpr Text UPLOAD = "UPLOAD ON UTUBE";
inline constexpr Text DELETE = "DELETE THIS VIDEO";
inline constexpr Text NOT_OUT = "this song isn't released";
} // namespace u_video

} // namespace game::video::strings
