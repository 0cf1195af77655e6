// The texts of the roster's editor.
#pragma once

#include "core/i18n/i18n.h"

namespace game::roster::strings {

namespace newrap {
using Text = i18n::TextOf<"newrap">;

inline constexpr Text NAME = "NAME";
inline constexpr Text PRICE = "PRICE";
inline constexpr Text FORMULA = "OUR FORMULA FOR FEAT PRICE";
inline constexpr Text LISTENERS = "monthly listeners";
inline constexpr Text EXAMPLE = "for example";
} // namespace newrap

namespace edrapp {
using Text = i18n::TextOf<"edrapp">;

inline constexpr Text CHANGE_NAME = "CHANGE NAME";
inline constexpr Text CHANGE_PRICE = "CHANGE FEAT. PRICE";
inline constexpr Text DELETE = "DELETE";
} // namespace edrapp

} // namespace game::roster::strings
