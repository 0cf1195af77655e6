// What explains the world to whoever opens it for the first time.
#pragma once

#include <array>
#include <string>

namespace game::world::strings {

inline const std::string HINT_TITLE = "Your music, around the world";
inline const std::array<std::string, 3> HINTS{
    "Every country has its own charts. Where you are known - your reach - decides how much you stream there.",
    "Break out abroad with hits, continental and world tours, and collabs with foreign stars.",
    "Tap a country in WHERE YOU CHART for its rules: certifications, visas, radio quotas and what a stream pays."};

} // namespace game::world::strings
