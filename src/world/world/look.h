// Flags, and the countries as dots on a globe or a map.
#pragma once

#include "core/numbers.h"
#include "ui/flatmap.h"
#include "world/world/store.h"

#include <string>
#include <vector>

namespace game::world::look {

// Centred on (x, y), two thirds as high as wide.
void flag(Group& parent, size_t country, double x, double y, double width);

std::vector<ui::MapDot> dots(const std::vector<store::CountrySummary>&);

// How a globe is turned to show the player's home first.
struct Facing {
    double lon = 0, tilt = 0;
};
Facing facing(size_t country);

using functions::percent;
std::string status(const store::CountrySummary&);    // "Now #3  ·  Peak #1"
const char* uncharted(const store::CountrySummary&); // in place of a peak

} // namespace game::world::look
