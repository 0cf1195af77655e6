// What explains the world to whoever opens it for the first time, and its headlines.
#pragma once

#include "core/i18n/i18n.h"

#include <array>
#include <string>
#include <vector>

namespace game::world::strings {

using Text = i18n::TextOf<"world">;

// The career's own country. Apps have a "Home" too, and other languages have another word for it.
inline constexpr Text HOME = "HOME", HOME_IN_A_LIST = "Home";

inline const std::string HINT_TITLE = "Your music, around the world";
inline std::vector<std::string> hints(bool analog) {
    return {
        std::string("Every country has its own charts. Where you are known - your reach - decides how much you ") +
            (analog ? "are played there." : "stream there."),
        "Break out abroad with hits, continental and world tours, and collabs with foreign stars.",
        std::string(
            "Tap a country in WHERE YOU CHART for its rules: certifications, visas, radio quotas and what a ") +
            (analog ? "play pays." : "stream pays.")};
}

// Headlines have several wordings.
inline constexpr std::array<Text, 3> NUMBER_ONE = {"# went to number one in #", "Number one for # in #",
                                                   "Nobody is bigger than # in # this week"};
inline constexpr std::array<Text, 3> ENTERED = {
    "# entered the charts of #", "A new stamp in the passport: # charted in #", "New listeners for # in #"};
inline constexpr std::array<Text, 7> LOCAL_HERO = {"# took the top of the charts of # with \"#\"",
                                                   "Local hero # went to number one in # with \"#\"",
                                                   "Everybody hums # in #: \"#\" is on top",
                                                   "First place for # in #, thanks to \"#\"",
                                                   "The taxi drivers play # in #: \"#\" is number one",
                                                   "Nobody sleeps through # in #: \"#\" leads the charts",
                                                   "The home crowd of # in # has chosen \"#\""};

} // namespace game::world::strings
