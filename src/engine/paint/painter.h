// Paints lists of commands with Cairo.
#pragma once

#include "engine/paint/list.h"

namespace engine {

// A strip of whole rows, painted by one thread.
struct Band {
    uint32_t* data; // its first row
    int width, top, bottom;
    bool transparent; // else everything lies on the opaque ground:
    uint32_t ground;
};
// The commands with these indices, in their order.
void paintBand(const List& list, const std::vector<uint32_t>& commands, const Band& band);
// Everything onto a picture of its own, whatever was in its memory. It may hold only some rows of its canvas.
void paintAll(const List& list, Pixels& picture);

} // namespace engine
