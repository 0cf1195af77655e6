// What is said of the halftime show.
#pragma once

#include "core/i18n/i18n.h"

namespace game::superbowl::strings {

using Text = i18n::TextOf<"superbowl">;

inline constexpr Text SUPERBOWL = "SUPER BOWL", SUBTITLE = "THE HALFTIME SHOW OF THE YEAR",
                      HEADLINE = "The halftime show is here -",
                      SUNDAY = "Super Bowl Sunday: The halftime show is here - #",
                      YOUR_SUNDAY = "Super Bowl Sunday: The halftime show is here - YOU headline it.",
                      YOU = "YOU headline it.", ACTNOTE = "the biggest act of the business",
                      AFTER = "The halftime show drew # million - #",
                      YOU_OWNED_IT = "The halftime show drew # million. You owned the night.",
                      YOU_WATCHED = "The halftime show drew # million. You watched from the stands.",
                      MILLION = " million", VIEWERS = "watched, live", YOU_OWNED = "You owned the night.",
                      WATCHED = "You watched from the stands.", PAYDAY = "HALFTIME PAY",
                      FANS = "New listeners arrived with the show.", POPULARITY = "POPULARITY",
                      WATCH = "IT'S YOUR TURN NEXT YEAR", FROM_AFAR = "FROM FAME LEVEL # ON IT COULD BE YOU",
                      CLOSE = "BACK TO THE LOCKER ROOM";

} // namespace game::superbowl::strings
