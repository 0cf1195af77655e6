// The texts about retired careers.
#pragma once

#include "core/i18n/i18n.h"

namespace game::story::strings {

using Text = i18n::TextOf<"story">;

inline constexpr Text RETIRED_UPLOADED = "RETIRED · ON THE GLOBAL LEADERBOARD";
inline constexpr Text RETIRED_PENDING = "RETIRED · NOT ON THE LEADERBOARD YET";
inline constexpr Text DELETE = "DELETE";
inline constexpr Text DELETE_SURE = "SURE?";
inline constexpr Text DELETE_HINT = "The save goes. The career stays in the Hall of Fame and on the board.";
inline constexpr Text DELETE_SENDING = "SENDING…";
inline constexpr Text DELETE_OFFLINE = "DELETE ANYWAY";
inline constexpr Text DELETE_OFFLINE_HINT = "No connection. The career is kept on this phone and sent later.";
inline constexpr Text DELETE_FAILED = "COULD NOT DELETE";

} // namespace game::story::strings
