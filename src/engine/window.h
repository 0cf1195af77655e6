// The window: shows the frame, and tells the engine what fingers, mouse and keys do.
#pragma once

#include "engine/paint/pixels.h"

#include <string>

namespace engine::window {

struct Size {
    int width = 0, height = 0; // device pixels
};
// As large as asked, or as fits on the display. Throws when there is no display.
Size open(const std::string& title, Size size);
void close();
bool isOpen();

void show(const Pixels& picture, const std::vector<PixelBox>& rows);
void handleEvents(double milliseconds); // waits so long for the first one
void wake();                            // ends that wait; from any thread

} // namespace engine::window
