// What the press says of a feud; the artist's name comes before the rival's.
#pragma once

#include "core/i18n/i18n.h"

#include <array>

namespace game::rivals::strings {

using Text = i18n::TextOf<"rivals">;

inline constexpr Text RIVAL = "RIVAL: # can't stop talking about you in interviews";
inline constexpr Text DISS = "# recorded a diss track on #: \"#\"", // its title
    SETTLED = "# and # settled it with a joint track";
// They take turns.
inline constexpr std::array<Text, 3> STARTS{"No good word about # in any interview with #",
                                            "Something is wrong between # and #",
                                            "Please don't put # and # at the same table"};
inline constexpr std::array<Text, 4> BATTLE{
    // whoever won comes first; and both places: "#3"
    "# finished ahead of # on the charts (# / #)", "The stairs were kinder to # than to # this week (# / #)",
    "This week it was # before # (# / #)", "A point for #, and a long face for # (# / #)"};
inline constexpr std::array<Text, 3> COOLED{"The beef between # and # has cooled off",
                                            "# and # were seen at the same buffet, and both had the soup",
                                            "# and # nod at each other again"};

} // namespace game::rivals::strings
