// What the press says of a feud; the rival's name comes first.
#pragma once

#include "core/i18n/i18n.h"

namespace game::rivals::strings {

using Text = i18n::TextOf<"rivals">;

inline constexpr Text STARTS = "# is talking about you in every interview",
                      RIVAL = "RIVAL: # is talking about you in every interview",
                      DISS = "You dropped a diss track on #: #",                      // its title
    WIN = "You beat # (# / #)", LOSS = "You lost the chart battle against # (# / #)", // both places: "#3"
    COOLED = "The beef with # has cooled off", SETTLED = "You and # settled it with a joint track";

} // namespace game::rivals::strings
