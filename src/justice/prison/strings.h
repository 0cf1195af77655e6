// What the rest of the game says about prison.
#pragma once

#include "core/i18n/i18n.h"

namespace game::prison::strings {

inline const i18n::Table TEXTS("prison", {{"PAROLE_HEARING", "PAROLE HEARING"},
                                          {"PAROLE_BOARD", "Before the board"},
                                          {"ESCAPE_OFFER", "ESCAPE ATTEMPT"},
                                          {"ESCAPE_SUB", "A night run"},
                                          {"LIFE_SERVING", "You are serving a life sentence"}});

} // namespace game::prison::strings
