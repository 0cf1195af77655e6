// Golden eras, dry spells and award campaigns in words.
#pragma once

#include "core/i18n/i18n.h"

#include <array>

namespace game::industry::strings {

using Text = i18n::TextOf<"industry">;

inline constexpr Text ERA_BOOM = "enters a golden era - the whole scene is moving to";
inline constexpr Text ERA_SLUMP = "is fading: a long dry spell begins for";
inline constexpr Text ERA_OVER = "era is over";
// With the featured artist, who may be a group, the song, and how many came.
inline constexpr std::array<Text, 12> CROSSOVERS{"Fans of # have found \"#\" (+#)",
                                                 "With # came a crowd: \"#\" has new listeners (+#)",
                                                 "They came for # and stayed for \"#\" (+#)",
                                                 "Thanks to #, new people are playing \"#\" (+#)",
                                                 "Whoever only wanted # got \"#\", too (+#)",
                                                 "The name of # opened doors for \"#\" (+#)",
                                                 "Old fans of #, new fans of \"#\" (+#)",
                                                 "Because of #, \"#\" is heard in other cars now (+#)",
                                                 "The listeners of # have taken \"#\" home (+#)",
                                                 "One guest, many coats: # filled the room for \"#\" (+#)",
                                                 "Everybody who follows # has heard \"#\" by now (+#)",
                                                 "First they knew #, now they know \"#\" (+#)"};
inline constexpr Text TITLE = "AWARD CAMPAIGN";
inline constexpr Text INFO =
    "Spend in the autumn (weeks 36-48) to be nominated more often at the awards in February and March.";
inline constexpr Text CLOSED = "OPEN IN WEEKS 36 - 48";
inline constexpr Text BOUGHT = "CAMPAIGN BOOKED";
inline constexpr Text ALREADY = "YOU ALREADY BOOKED ONE THIS YEAR";
inline constexpr Text NOMINATIONS = "NOMINATION BARS";
inline constexpr Text BUZZ = "BUZZ WITH VOTERS";
inline constexpr Text BOOKED = "BOOKED FOR THE NEXT AWARDS";
inline constexpr Text BOOK = "BOOK";

} // namespace game::industry::strings
