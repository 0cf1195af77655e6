// The labels of the OPTIONS tab.
#pragma once

#include "core/i18n/i18n.h"

namespace game::options::strings {

using Text = i18n::TextOf<"options">;

inline constexpr Text HELP = "HELP";
inline constexpr Text EDIT_NICK = "EDIT NICK";
inline constexpr Text RESOLUTION = "RESOLUTION";
inline constexpr Text END_CAREER = "END CAREER";
inline constexpr Text FOR_SURE = "FOR SURE?";
inline constexpr Text NO_HALL = "This skips the Hall of Fame: STATS > LEGACY leads there";
inline constexpr Text LOG_OUT = "LOG OUT";
inline constexpr Text ENTER_CODE = "ENTER CODE";

} // namespace game::options::strings
