// Picture files as the painter needs them: looked up, decoded once, scaled to the size at which they are shown.
#pragma once

#include "engine/paint/pixels.h"

#include <functional>
#include <optional>
#include <string>

namespace engine::pictures {

// In content units; nothing when the file is missing or broken. Read from the file's head, without decoding it.
std::optional<Point> naturalSize(const std::string& file);
// Where on its canvas there is something, from 0 to 1 each way. The layers of a person are mostly margin.
Box painted(const std::string& file);

// These answer from the cache. What isn't there is noted, and `load` fetches it.
Picture scaled(const std::string& file, double width, double height); // the whole canvas in so many device pixels
Picture whole(const std::string& file);                               // in the file's own pixels
struct Grid {
    int columns = 1, rows = 1, cell = 0;
};
Picture cell(const std::string& file, const Grid& grid, double width, double height); // about that large

// How often the answer was a picture that is still on its way.
size_t awaited();

// Fetches what was asked for and missing; true when something has come, or can't be read. Without a window
// everything is there when it returns. With one, photos and whatever would hold up the frame are decoded beside the
// game, and `woken` is called (on another thread) when one has come.
bool load(bool patient = false); // `patient`: waits for everything, with a window too
void loadBeside(std::function<void()> woken);

// Decodes the bytes of a PNG, JPEG or another picture file; nothing when they are broken or larger than any phone's
// camera makes them. A JPEG that is shown smaller may be read at half its size or less, but not below these.
std::shared_ptr<Pixels> decode(const std::string& bytes, double width = 0, double height = 0);

struct Shape {
    int width = 0, height = 0; // as shown
    bool upright = true;       // false: stored the way the camera was held
};
std::optional<Shape> shapeOf(const std::string& bytes); // from its head

void setScale(double pixelsPerUnit);  // chooses between a picture and its "@2x" and "@4x" versions
void forget(const std::string& path); // the file has changed

} // namespace engine::pictures
