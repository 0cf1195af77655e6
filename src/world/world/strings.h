// What explains the world to whoever opens it for the first time.
#pragma once

#include "core/i18n/i18n.h"

#include <string>
#include <vector>

namespace game::world::strings {

// The career's own country. Apps have a "Home" too, and other languages have another word for it.
inline constexpr i18n::TextOf<"world"> HOME = "HOME", HOME_IN_A_LIST = "Home";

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

} // namespace game::world::strings
