// What the press says of a feud; the artist's name comes before the rival's.
#pragma once

#include "core/i18n/i18n.h"

namespace game::rivals::strings {

using Text = i18n::TextOf<"rivals">;

inline constexpr Text RIVAL = "RIVAL: # is talking about you in every interview";
inline constexpr Text STARTS = "No good word about # in any interview with #",
                      DISS = "# recorded a diss track on #: \"#\"", // its title
    BATTLE = "# finished ahead of # on the charts (# / #)",         // whoever won, and both places: "#3"
    COOLED = "The beef between # and # has cooled off", SETTLED = "# and # settled it with a joint track";

} // namespace game::rivals::strings
