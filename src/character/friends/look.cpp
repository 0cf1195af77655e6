#include "character/friends/look.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/motion.h"

#include <algorithm>

namespace game::friends::look {

using namespace ui;

Color relationshipColor(double relationship) {
    if (relationship >= 85) return {0.13, 0.6, 0.13};
    if (relationship >= 65) return {0.2, 0.8, 0.2};
    if (relationship >= 35) return {0.93, 0.93, 0};
    return relationship >= 15 ? Color{0.89, 0.51, 0.09} : Color{0.7, 0.13, 0.13};
}

void bar(Group& parent, double x, double y, double width, double height, double relationship, double before) {
    auto filled = [&](double value) { return std::max(height, width * std::clamp(value, 0.0, 100.0) / 100); };
    kit::rect(parent, x, y, width, height, engine::WHITE.withAlpha(0.1), height / 2);
    Ref<Rect> bar = kit::rect(parent, x, y, filled(before), height, relationshipColor(relationship), height / 2);
    if (relationship != before)
        engine::move(bar, {.width = filled(relationship)}, {.time = 1000, .easing = engine::ease::outQuad});
}

void figure(Group& parent, double x, double y, double by, double anchorX) {
    if (by == 0) return;
    Ref<Label> label = kit::label(parent, signed_(by), x, y,
                                  {.font = theme::font::black,
                                   .size = 15,
                                   .color = by > 0 ? theme::color::good : theme::color::bad,
                                   .anchorX = anchorX,
                                   .anchorY = 0.5});
    engine::move(label, {.alpha = 0}, {.time = 3000, .easing = engine::ease::inQuad});
}

std::string signed_(double by) { return (by > 0 ? "+" : "") + functions::plain(by); }

} // namespace game::friends::look
