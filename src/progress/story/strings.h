// The texts about retired careers.
#pragma once

#include "core/i18n/i18n.h"

namespace game::story::strings {

inline const i18n::Table
    TEXTS("story", {{"RETIRED_UPLOADED", "RETIRED · ON THE GLOBAL LEADERBOARD"},
                    {"RETIRED_PENDING", "RETIRED · NOT ON THE LEADERBOARD YET"},
                    {"DELETE", "DELETE"},
                    {"DELETE_SURE", "SURE?"},
                    {"DELETE_HINT", "The save goes. The career stays in the Hall of Fame and on the board."},
                    {"DELETE_SENDING", "SENDING…"},
                    {"DELETE_OFFLINE", "DELETE ANYWAY"},
                    {"DELETE_OFFLINE_HINT", "No connection. The career is kept on this phone and sent later."},
                    {"DELETE_FAILED", "COULD NOT DELETE"}});

} // namespace game::story::strings
