// The card that asks for a rating isn't built yet.
#pragma once

#include "ui/theme.h"

namespace game::review::prompt {

inline void noteWeek() {}                                                     // counts a played week
inline bool maybeAsk(Group&, const std::string& /* kind */) { return false; } // true when it will ask

} // namespace game::review::prompt
