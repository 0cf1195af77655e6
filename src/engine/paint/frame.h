// The screen's picture. Only the bands of it whose commands have changed are painted again.
#pragma once

#include "engine/paint/pixels.h"

namespace engine::frame {

struct Screen {
    int width = 0, height = 0; // device pixels
    double pixelsPerUnit = 1;
    double left = 0, top = 0; // of the content, in device pixels
    Color background = BLACK;
    bool operator==(const Screen&) const = default;
};
void setScreen(const Screen& screen);
const Screen& screen();

const Pixels& picture();
const std::vector<PixelBox>& changedRows(); // since the last call of drawFrame, from top to bottom

} // namespace engine::frame
