// Picture files as the painter needs them: looked up, decoded once, scaled to the size at which they are shown.
#pragma once

#include "engine/paint/pixels.h"

#include <optional>
#include <string>

namespace engine::pictures {

// In content units; nothing when the file is missing or broken. Read from the file's head, without decoding it.
std::optional<Point> naturalSize(const std::string& file);

// With its whole canvas so many device pixels wide and high. Nothing when there is none, or not yet: with a window,
// large files are decoded beside the game, and the display changes when they are ready.
Picture scaled(const std::string& file, double width, double height);
// In the file's own pixels.
Picture whole(const std::string& file);

// Decodes the bytes of a PNG, JPEG or another picture file; nothing when they are broken or larger than any phone's
// camera makes them. A JPEG that is shown smaller may be read at half its size or less, but not below these.
std::shared_ptr<Pixels> decode(const std::string& bytes, double width = 0, double height = 0);

void setScale(double pixelsPerUnit); // chooses between a picture and its "@2x" and "@4x" versions
void wait();                         // until everything that was asked for is decoded
void forget(const std::string& path);

} // namespace engine::pictures
