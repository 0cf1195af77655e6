// Boxes with or without round corners, discs, frames, and pictures that lie on the device's pixels: the bulk of
// every screen. They are painted straight into the pixels, several times as fast as through Cairo.
#pragma once

#include "engine/paint/list.h"

namespace engine {

struct Band;

// Paints the fill or the stroke of a shape, if it is of this kind, and answers whether it was.
bool paintBox(const List& list, const Command& command, const Ink& ink, bool stroke, const Band& band);
// The same for the fill of a box that isn't upright, as when a camera sways.
bool paintSlanted(const List& list, const Command& command, const Band& band);
// The same for a box that is filled with a repeated picture.
bool paintTiles(const List& list, const Command& command, const Band& band);
// The same for a picture.
bool paintPicture(const List& list, const Command& command, const Band& band);

} // namespace engine
