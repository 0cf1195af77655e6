// Asks for a rating in the store, once in the life of the installation. It counts the summaries of weeks that the
// player has seen, of all careers together.
#pragma once

#include "ui/theme.h"

#include <string>

namespace game::review::prompt {

void noteWeek(); // one summary more

// Lays the card over `view` a moment later, and answers whether it will: after 12 summaries at the end of a "week",
// after 6 at the end of a "year".
bool maybeAsk(Group& view, const std::string& kind);

} // namespace game::review::prompt
