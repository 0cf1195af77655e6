// What the title screens tell: the subtitle, and what came with each version.
#pragma once

#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::title::catalog {

inline constexpr const char* VERSION = "2.7";
inline constexpr const char* SUBTITLE = "A LIFE IN MUSIC";

struct Note {
    std::string tag; // "VERSION 2.7", or the name of a feature
    Color tagColor;
    std::string headline, body;
};

// A version's own card, and the features that came with it.
struct Version {
    Note lead;
    std::vector<Note> items;
};
const std::vector<Version>& versions(); // the newest first

// What this version is about, in one line.
inline constexpr const char* NEWS = "VudevOdoro, Sandbox mode and a living genre market.";

// Raised with every new version's notes: whoever has not seen them gets the "NEW" chip.
inline constexpr const char* ANNOUNCEMENT = "33";

} // namespace game::title::catalog
