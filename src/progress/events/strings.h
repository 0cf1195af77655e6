// Headlines and messages of the story feed. A headline has three wordings, written with "#" for each name.
#pragma once

#include "core/i18n/i18n.h"

namespace game::events::strings {

using Text = i18n::TextOf<"events">;

inline constexpr Text YOU_ONE = "You are number one on the Hot 100 with #",
                      YOU_ONE_ALBUM = "You are number one on the Hot 200 with #";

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
inline constexpr Text GOAL = "Goal reached: #";
inline constexpr Wordings GOAL_V = {"Crossed off the list of #: #", "One line less on the list of #: #",
                                    "A good week for # and the list on the fridge: #"};
inline constexpr std::array<Text, 6> TAKES_ONE_V = {
    "# took number one on the Hot 100 with \"#\"",       "New on top: # and \"#\"",
    "Nobody beats # this week: \"#\" leads the Hot 100", "The view from the top belongs to # and \"#\"",
    "The whole country plays #: \"#\" is number one",    "Another week, another number one: # with \"#\""};
inline constexpr Wordings TAKES_ONE_ALBUM_V = {"# took number one on the Hot 200 with \"#\"",
                                               "The best-selling album of the week came from #: \"#\"",
                                               "On top of the Hot 200: # and \"#\""};
inline constexpr std::array<Text, 7> NEW_SONG_V = {"# released \"#\"",
                                                   "New music from #: \"#\" is out",
                                                   "Out now from #: \"#\"",
                                                   "A new song by #, and it is called \"#\"",
                                                   "# can't keep a secret: \"#\" is here",
                                                   "Fresh from the studio of #: \"#\"",
                                                   "One more from #: listen to \"#\""};
inline constexpr Wordings NEW_ALBUM_V = {"# released the album \"#\"", "A whole album from #: \"#\" is out",
                                         "The wait for a record from # is over: \"#\""};

} // namespace game::events::strings
