// What the freak fight says.
#pragma once

#include "core/i18n/i18n.h"

namespace game::fight::strings {

inline const i18n::Table TEXTS("fight", {{"WON", "YOU WON THE FIGHT"},
                                         {"LOST", "YOU LOST THE FIGHT"},
                                         {"DECISION", "DECISION"},
                                         {"SUBMISSION", "SUBMISSION"},
                                         {"PAYOUT", "TAKE THE PAYOUT"}});

} // namespace game::fight::strings
