// What the player reads about the streams of a week.
#pragma once

#include "core/i18n/i18n.h"

namespace game::streams::strings {

extern const i18n::Table TEXTS;

} // namespace game::streams::strings
