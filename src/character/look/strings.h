// The texts of the look editors.
#pragma once

#include "core/i18n/i18n.h"

namespace game::look::strings {

using Text = i18n::TextOf<"look">;

inline constexpr Text CHANGE_YOUR_LOOK = "CHANGE YOUR LOOK";
inline constexpr Text BODY = "Body";
inline constexpr Text FACE = "Face";
inline constexpr Text HAIR = "Hair";
inline constexpr Text CHANGE_YOUR_OUTFIT = "CHANGE YOUR OUTFIT";
inline constexpr Text CLOTHES = "Clothes";
inline constexpr Text JEWELRY = "Jewelry";

} // namespace game::look::strings

namespace game::look_body::strings {

using Text = i18n::TextOf<"look_body">;

inline constexpr Text SKIN_COLOR = "SKIN COLOR";
inline constexpr Text CHEST = "CHEST";

} // namespace game::look_body::strings
