// What the news say of two who work well together; the artist's name stands before it.
#pragma once

#include "core/i18n/i18n.h"

namespace game::craft::strings {

using Text = i18n::TextOf<"craft">;

inline constexpr Text CHEMISTRY_3 = "and you have real chemistry in the studio";
inline constexpr Text CHEMISTRY_5 = "is your closest studio partner now";

} // namespace game::craft::strings
