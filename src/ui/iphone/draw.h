// Shapes and lines of text around a point, as everything on the phone is drawn.
#pragma once

#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/iphone/fonts.h"
#include "ui/kit.h"

namespace game::ui::iphone::draw {

inline Ref<Rect> box(Group& group, double x, double y, double w, double h, double radius, const Paint& paint) {
    Ref<Rect> rect = group.add<Rect>(w, h, radius);
    rect->x = x;
    rect->y = y;
    rect->fill = paint;
    return rect;
}

inline Ref<Circle> disc(Group& group, double x, double y, double radius, const Paint& paint) {
    Ref<Circle> circle = group.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = paint;
    return circle;
}

using Points = std::vector<engine::Point>;

inline Ref<engine::Polygon> polygon(Group& group, const Points& points, const Paint& paint) {
    Ref<engine::Polygon> polygon = group.add<engine::Polygon>(points);
    polygon->fill = paint;
    return polygon;
}

inline void line(Group& group, const Points& points, double width, const Paint& paint) {
    group.add<engine::Polyline>(points, engine::Stroke{.paint = paint, .width = width});
}

// A line of text on the height `y`. `width` above 0: it gets smaller until it fits, down to `smallest`; then
// its end is left out.
struct Written {
    const char* font = FONT.regular;
    double size = 11;
    Color color = engine::WHITE;
    Align align = Align::LEFT;
    double width = 0, smallest = 7, step = 0.5;
};
inline Ref<Label> text(Group& group, const std::string& text, double x, double y, const Written& how) {
    double anchor = how.align == Align::LEFT ? 0 : how.align == Align::CENTER ? 0.5 : 1;
    Ref<Label> label =
        kit::label(group, text, x, y,
                   {.font = how.font, .size = how.size, .color = how.color, .anchorX = anchor, .anchorY = 0.5});
    if (how.width > 0)
        engine::fitText(label, {.width = how.width, .smallest = how.smallest, .step = how.step, .ending = "…"});
    return label;
}

} // namespace game::ui::iphone::draw
