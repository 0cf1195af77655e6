/*
 * Draws small props, and the arm and hand that hold them, from plain rectangles and circles. Each
 * function wraps its group and scale in a Pen, which takes unscaled measures around the group's
 * origin, with y growing downwards. What is added later covers what came before, so palm, draw and
 * fingers must be called in that order for the hand to close around a prop.
 */
#include "saga/film/props.h"

#include "engine/shapes.h"

namespace game::saga::film::props {

namespace {

constexpr Color INK{0.17, 0.09, 0.14};

struct Pen {
    Group& group;
    double s;
    Ref<Rect> box(double w, double h, Color color, double x = 0, double y = 0, double radius = 0, double turn = 0) {
        Ref<Rect> rect = group.add<Rect>(w * s, h * s, radius * s);
        rect->x = x * s;
        rect->y = y * s;
        rect->rotation = turn;
        rect->fill = color;
        return rect;
    }
    // The outline is a larger ink box beneath the coloured one. LINE is shared by both sides: a
    // box 62 wide lies on one of 66.2, which leaves 2.1 at each edge, and the radius grows by the
    // same 2.1 to keep the line even around corners.
    void outlined(double w, double h, Color color, double x = 0, double y = 0, double radius = 0, double turn = 0) {
        constexpr double LINE = 4.2;
        box(w + LINE, h + LINE, INK, x, y, radius + LINE / 2, turn);
        box(w, h, color, x, y, radius, turn);
    }
    void disc(double radius, Color color, double x = 0, double y = 0) {
        Ref<Circle> circle = group.add<Circle>(radius * s);
        circle->x = x * s;
        circle->y = y * s;
        circle->fill = color;
    }
    // The hole isn't cut out: a third disc is painted over the middle, so nothing behind shows
    // through.
    void ring(double radius, double hole, Color color, Color inside, double x, double y) {
        disc(radius + 2, INK, x, y);
        disc(radius, color, x, y);
        disc(hole, inside, x, y);
    }
};

constexpr Color PAPER{0.95, 0.93, 0.84}, STEEL{0.78, 0.78, 0.82};

} // namespace

Ref<Group> draw(Group& parent, std::string_view name, double scale) {
    Ref<Group> group = parent.add<Group>();
    Pen pen{group, scale};
    if (name == "phone") {
        pen.outlined(62, 112, {0.07, 0.07, 0.09}, 0, 0, 9);
        pen.box(52, 98, {0.55, 0.75, 1, 0.9}, 0, 0, 6);
        pen.box(40, 14, {1, 1, 1, 0.55}, 0, -34, 4);
    } else if (name == "notebook") {
        pen.outlined(92, 118, {0.16, 0.16, 0.22}, 0, 0, 5);
        pen.box(5, 112, {0.9, 0.9, 0.95, 0.8}, -36);
        for (int k = -3; k <= 3; k++) pen.box(56, 2, {0.9, 0.9, 0.95, 0.6}, 6, 14 * k);
    } else if (name == "mic") {
        pen.outlined(14, 84, {0.12, 0.12, 0.14}, 0, 40, 6);
        pen.ring(24, 19, {0.55, 0.55, 0.6}, {0.25, 0.25, 0.28}, 0, -14);
    } else if (name == "cup") {
        // The handle comes first, so that the cup's body covers its inner edge.
        pen.outlined(14, 30, {0.9, 0.9, 0.92}, 32, 0, 6);
        pen.outlined(50, 64, {0.9, 0.9, 0.92}, 0, 0, 8);
        pen.box(50, 20, {0.78, 0.18, 0.2}, 0, -10);
    } else if (name == "cash") {
        for (int k = 0; k < 4; k++)
            pen.outlined(100, 50, {0.35 + 0.04 * k, 0.72, 0.4}, 3 * k, -4 * k, 4, 3 * k - 4);
    } else if (name == "card") {
        pen.outlined(90, 58, {0.93, 0.93, 0.96}, 0, 0, 6);
        pen.box(28, 34, {0.55, 0.62, 0.78}, -22);
        for (int y : {-10, 4}) pen.box(36, 4, {0.3, 0.3, 0.35}, 22, y);
    } else if (name == "cuffs") {
        // The rings end 8 from the middle (30 - 22) and the link reaches to 11, so it overlaps
        // both and joins them.
        for (int k : {-1, 1}) pen.ring(22, 14, STEEL, {0.13, 0.13, 0.17}, 30 * k, 0);
        pen.outlined(22, 6, STEEL);
    } else if (name == "letter") {
        pen.outlined(100, 70, PAPER);
        for (int k = -2; k <= 2; k++) pen.box(74, 2, {0.35, 0.3, 0.25, 0.7}, 0, 11 * k);
    } else if (name == "keys") {
        for (int k = -1; k <= 1; k++) pen.outlined(8, 54, {0.75, 0.75, 0.8}, 14 * k, 26, 3, 8 * k);
        pen.ring(18, 9, {0.85, 0.72, 0.2}, {0.1, 0.1, 0.12}, 0, -20);
    } else if (name == "notice") {
        pen.outlined(88, 112, {0.96, 0.62, 0.72});
        for (int k = -3; k <= 2; k++) pen.box(60, 3, {0.55, 0.15, 0.25, 0.8}, 0, 15 * k);
        pen.box(70, 8, {0.55, 0.15, 0.25, 0.9}, 0, -44);
    }
    return group;
}

void forearm(Group& parent, double scale, double width, double length, Color skin) {
    Pen pen{parent, scale};
    constexpr double LINE = 4, PALM = 24; // on the outer side it begins within the palm, without a line
    pen.disc(width / 2 + LINE, INK, 0, length);
    pen.disc(width / 2, skin, 0, length);
    // Each ink box covers one half of the arm. The skin laid over them is narrower by LINE on each
    // side and reaches 1 past the elbow's centre, which hides the ink where arm and disc meet.
    pen.box(width / 2 + LINE, length, INK, -(width / 2 + LINE) / 2, length / 2);
    pen.box(width / 2 + LINE, length - PALM, INK, (width / 2 + LINE) / 2, (length + PALM) / 2);
    pen.box(width, length + LINE + 1, skin, 0, length / 2 - LINE / 2 + 0.5);
}

void palm(Group& parent, double scale, Color skin) {
    Pen pen{parent, scale};
    pen.outlined(66, 70, skin, 4, 66, 26);
}

void fingers(Group& parent, double scale, Color skin) {
    Pen pen{parent, scale};
    // The bars are 19 high and 19 apart, so they touch, and the outline of each separates it from
    // the one above.
    for (int i = 0; i < 4; i++) pen.outlined(34, 19, skin, 31, 4 + 19 * i, 9);
    pen.outlined(21, 56, skin, -31, 14, 10, -6);
}

} // namespace game::saga::film::props
