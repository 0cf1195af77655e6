// Headlines and messages of the story feed. A headline has three wordings, written with "#" for each name.
#pragma once

#include "core/i18n/i18n.h"

namespace game::events::strings {

using Text = i18n::TextOf<"events">;

inline constexpr Text YOU_ONE = "You are number one on the Hot 100 with #";

using Wordings = std::array<Text, 3>;
inline constexpr Wordings BOOM_V = {"# is booming: fans are looking for new #",
                                    "Everybody wants # right now, and nobody has enough #",
                                    "Clubs, cars, kitchens: # is everywhere, and fans ask for more #"};
inline constexpr Wordings SLUMP_V = {"# is out of fashion: fewer people stream #",
                                     "The crowd has moved on from #, and # pays for it",
                                     "Quiet weeks for #: listeners skip #"};
inline constexpr Wordings BOOM_OVER_V = {"The # boom is over", "The rush for # has passed",
                                         "# comes back down to earth"};
inline constexpr Wordings SLUMP_OVER_V = {"# is back to normal", "Listeners return to #",
                                          "The dry weeks of # are over"};
inline constexpr Wordings GOAL_V = {"Goal reached: #", "Another one for the wall: #",
                                    "Done, and nobody can take it away: #"};
inline constexpr Wordings TAKES_ONE_V = {"# takes number one on the Hot 100 with \"#\"", "New on top: # and \"#\"",
                                         "Nobody beats # this week: \"#\" leads the Hot 100"};
inline constexpr Wordings YOU_ONE_V = {"You are number one on the Hot 100 with \"#\"",
                                       "Top of the Hot 100: your \"#\"",
                                       "The whole country sings \"#\", and it is yours"};
inline constexpr Wordings NEW_SONG_V = {"# released \"#\"", "New music from #: \"#\" is out",
                                        "Out now from #: \"#\""};
inline constexpr Wordings WORLD_ONE_V = {"# is number one in #", "# tops the charts of #",
                                         "Nobody is bigger than # in # this week"};
inline constexpr Wordings WORLD_ENTRY_V = {"# enters the charts of #", "First steps abroad: # charts in #",
                                           "# has found listeners in #"};
inline constexpr Wordings WORLD_STAR_V = {"# leads the charts of # with \"#\"",
                                          "Local hero # is number one in # with \"#\"",
                                          "# rules #: \"#\" is on top"};

} // namespace game::events::strings
