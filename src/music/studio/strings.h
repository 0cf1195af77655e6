// What the equipment of the home studio is called.
#pragma once

#include "core/i18n/i18n.h"

namespace game::studio::strings {

inline const i18n::Table EQUIPMENT("studio2", {{"MICROPHONE", "MICROPHONE"},
                                               {"SPEAKERS", "SPEAKERS"},
                                               {"ACOUSTICS", "ACOUSTICS"},
                                               {"LAPTOP", "LAPTOP"}});

} // namespace game::studio::strings
