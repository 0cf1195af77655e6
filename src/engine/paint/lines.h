// Open lines with round joins and ends: charts, strings, signatures. Through Cairo a chart of many points takes
// several times as long.
#pragma once

#include "engine/paint/list.h"

namespace engine {

struct Band;

// Paints the stroke of a shape, if it is such a line, and answers whether it was.
bool paintLine(const List& list, const Command& command, const Band& band);

} // namespace engine
