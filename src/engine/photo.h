// Photos and pictures as files, without anything on the display.
#pragma once

#include "engine/display.h"

namespace engine::photo {

// Turns a photo the way the camera was held and makes its longer side at most so many pixels, over the same file: a
// JPEG on black, or a PNG with its transparency. One that is upright and small enough stays untouched. False when
// it can't be read or written.
bool shrink(const std::string& file, int longest = 1280);

// What a group shows in this box of its own coordinates, as a JPEG on black. `quality` is 0 to 1.
bool snapshot(const Group& group, const Box& box, double pixelsPerUnit, const std::string& file, double quality);
// Has the pictures that it shows fetched beside the game; true when all of them are there.
bool prepare(const Group& group, const Box& box, double pixelsPerUnit);

} // namespace engine::photo
