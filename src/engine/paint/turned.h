// Pictures that are turned or slanted, such as swinging beams of light: mixed from the four pixels around each
// point, several times as fast as through Cairo.
#pragma once

#include "engine/paint/list.h"

namespace engine {

struct Band;

// Paints the picture, if it is of this kind, and answers whether it was.
bool paintTurned(const List& list, const Command& command, const Band& band);

} // namespace engine
