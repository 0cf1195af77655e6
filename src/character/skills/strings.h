// The texts of the skills' pages.
#pragma once

#include "core/i18n/i18n.h"

namespace game::skills::strings {

inline const i18n::Table
    TEXTS("skills",
          {{"PRACTICE", "PRACTICE"},
           {"LEFT", "LEFT"},
           {"FOCUS", "SKILL OF THE WEEK"},
           {"LEVEL", "LEVEL"},
           {"STREAK", "STREAK"},
           {"COACH", "COACH"},
           {"LET_GO", "LET GO"},
           {"CONTRACT", "WEEKS LEFT"},
           {"NO_COACH", "No coach. Hire one and his skill grows faster."},
           {"STUDIO_BOARD", "SONGS IN PROGRESS"},
           {"NO_SONGS", "No song in progress."},
           {"QUALITY", "QUALITY"},
           {"DONE", "DONE"},
           {"NOT_ENOUGH", "Not enough energy."},
           {"NO_SESSIONS", "No sessions left this week."},
           {"WEEK_SESSIONS", "SESSIONS THIS WEEK"},
           {"OVR", "OVR"},
           {"SESSION_HINT", "A session works on one move. The skill of the week and a streak give more."}});

} // namespace game::skills::strings
