// The studio's signature as the way of a pen, for the intro that writes it.
#pragma once

#include "engine/value.h"

#include <string>
#include <vector>

namespace game::ui::intro_sign {

inline constexpr double width = 681, height = 283.5; // of the sheet, whose middle is the origin
inline constexpr double stroke = 8;                  // of the pen
inline constexpr double STEP = 2;                    // between the points, along the pen's way

struct Stroke {
    double start = 0; // how far the pen has written in this line before it
    double length = 0;
    std::vector<engine::Point> points;
};
struct Line {
    std::string text; // what it spells; never drawn
    std::vector<Stroke> strokes;
    double length = 0;
};
const std::vector<Line>& lines(); // in the order in which they are written

} // namespace game::ui::intro_sign
