// What the browser says of its own accord.
#pragma once

#include "core/i18n/i18n.h"

#include <array>

namespace game::goggle::strings {

using Text = i18n::TextOf<"goggle">;

inline constexpr Text NOT_ENOUGH = "Not enough cash.";

inline constexpr Text AD_UNRELEASED = "Only a released song can be promoted.",
                      AD_OLD = "Ads push new music: this song is more than # weeks old.",
                      AD_RUNS = "An ad is already running on this song.", AD_NO_BUDGET = "Pick a budget.",
                      AD_NO_WEEKS = "Pick how long it runs.", AD_LIVE = "Your ad is live for # weeks.";

// First the name, then by how many points; or as the sentence has them.
inline constexpr std::array<Text, 5> BREAKOUT{
    "# is breaking out on Goggle: searches up # points this week", "Searches for # jump # points in a week",
    "Everyone is goggling #: up # points", "# is the week's breakout search, up # points",
    "Who is #? Searches up # points this week"};
inline constexpr Text RELEASED = "Released"; // one song, in a year
inline constexpr Text ALERT = "Goggle Alert: # new stories about #",
                      ALERT_ONE = "Goggle Alert: 1 new story about #";

} // namespace game::goggle::strings
