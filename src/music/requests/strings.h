// The texts of answering another artist's request.
#pragma once

#include "core/i18n/i18n.h"

namespace game::requests::strings {

using Text = i18n::TextOf<"request2">;

inline constexpr Text PRICE = "YOUR PRICE FOR A FEAT";
inline constexpr Text AGREED = "You get $# for it.";
inline constexpr Text REFUSED = "we can't accept this price.";
inline constexpr Text TITLE_PLACEHOLDER = "suggest a title...";
inline constexpr Text PREMIERE = "\"#\" comes out in # {week|weeks}, with a verse of yours";

} // namespace game::requests::strings
