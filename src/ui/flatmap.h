// Places on a world map, as coloured dots. The flat map is a card for scrolling pages; ui/globe.h shows the same
// dots on a globe.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <string>
#include <vector>

namespace game::ui {

struct MapDot {
    double lat = 0, lon = 0; // degrees, north and east positive
    Color colour{0, 0.8, 0.66};
    double size = 4;    // radius
    double glow = 0;    // of the halo, 0 to 1
    bool home = false;  // a white ring around it
    bool pulse = false; // the halo breathes
    std::string code;   // for whoever hears the tap
};

namespace flatmap {

// Answers the height it used.
double draw(Group& parent, double y, double width, const std::vector<MapDot>& dots,
            const std::function<void(const std::string& code)>& onTap = {});

// How far the player's name has come in a country, 0 to 1: grey, blue, teal.
Color reachColour(double reach);

} // namespace flatmap
} // namespace game::ui
