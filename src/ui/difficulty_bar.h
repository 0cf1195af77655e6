// The four levels of difficulty as one bar, each with its name below.
#pragma once

#include "ui/theme.h"

#include <functional>

namespace game::difficulty::bar {

// Centred on the point. Answers where the middle of a segment lies, by its position from 1 to 4.
std::function<double(int position)> draw(Group& group, double centerX, double centerY, double width, double height);

} // namespace game::difficulty::bar
