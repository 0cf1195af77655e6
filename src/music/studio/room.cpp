#include "music/studio/room.h"

namespace game::studio::room {

using namespace engine;

namespace {

constexpr double RADIUS = 14;
constexpr double OVERLAP = 1; // of wide pictures, so that the wall doesn't shine through at their ends

// Stands on (x, bottom), as high as asked.
void stand(Group& parent, const std::string& file, double x, double bottom, double height, bool mirrored = false) {
    Ref<Image> picture = addImage(parent, file);
    if (!picture) return;
    double scale = height / picture->height();
    picture->anchorY = 1;
    picture->x = x;
    picture->y = bottom;
    picture->xScale = mirrored ? -scale : scale;
    picture->yScale = scale;
    picture->takesTouches = false;
}

constexpr Color NIGHT{0.09, 0.06, 0.17}, INK{0.1, 0.05, 0.13}, LAMPLIGHT{1, 0.78, 0.46};

Ref<Rect> box(Group& parent, double x, double y, double w, double h, const Paint& fill) {
    Ref<Rect> rect = parent.add<Rect>(w, h);
    rect->anchorX = rect->anchorY = 0;
    rect->x = x;
    rect->y = y;
    rect->fill = fill;
    rect->takesTouches = false;
    return rect;
}

// Slats, and the evening that darkens them.
void evening(Group& room, double width, double height) {
    constexpr double SLAT = 9;
    for (double x = 0; x < width; x += SLAT) box(room, x, 0, 2, height, INK.withAlpha(0.16));
    box(room, 0, 0, width, height, Gradient{NIGHT.withAlpha(0.86), NIGHT.withAlpha(0.5)});
}

// The city behind the desk, with a light in every other flat.
void window(Group& room, double x, double y, double w, double h) {
    constexpr double FRAME = 3, HOUSE = 0.1;
    box(room, x - FRAME, y - FRAME, w + 2 * FRAME, h + 2 * FRAME, INK);
    box(room, x, y, w, h, Gradient{{0.08, 0.09, 0.27}, {0.3, 0.2, 0.46}});
    Ref<Circle> moon = room.add<Circle>(0.08 * h);
    moon->x = x + 0.16 * w;
    moon->y = y + 0.24 * h;
    moon->fill = Color{0.98, 0.94, 0.8};
    constexpr double SKYLINE[] = {0.42, 0.6, 0.36, 0.72, 0.5, 0.3, 0.66, 0.44, 0.56, 0.34};
    for (int i = 0; i < 10; i++) {
        double left = x + i * HOUSE * w, high = SKYLINE[i] * h;
        box(room, left, y + h - high, HOUSE * w + 0.5, high, Color{0.12, 0.1, i % 2 ? 0.28 : 0.24});
        for (int flat = 0; flat < 6; flat++)
            if (double at = y + h - high + 4 + 6 * flat; (i * 5 + flat * 3) % 4 == 0 && at < y + h - 4)
                box(room, left + 0.03 * w, at, 2.4, 2.4, LAMPLIGHT.withAlpha(0.85));
    }
    for (double part : {1 / 3.0, 2 / 3.0}) box(room, x + part * w - 1, y, 2, h, INK);
    box(room, x, y + 0.5 * h - 1, w, 2, INK);
}

void lamp(Group& room, double x, double height, double floor) {
    double drop = 0.13 * height, shade = 0.085 * height;
    box(room, x - 0.75, 0, 1.5, drop, INK);
    Ref<engine::Polygon> light = room.add<engine::Polygon>(std::vector<Point>{{x - shade, drop + 0.7 * shade},
                                                                              {x + shade, drop + 0.7 * shade},
                                                                              {x + 3.4 * shade, floor},
                                                                              {x - 3.4 * shade, floor}});
    light->fill = Gradient{LAMPLIGHT.withAlpha(0.42), LAMPLIGHT.withAlpha(0.04)};
    light->takesTouches = false;
    room.add<engine::Polygon>(std::vector<Point>{{x - 0.35 * shade, drop},
                                                 {x + 0.35 * shade, drop},
                                                 {x + 1.15 * shade, drop + 0.75 * shade},
                                                 {x - 1.15 * shade, drop + 0.75 * shade}})
        ->fill = Color{0.84, 0.31, 0.24};
}

} // namespace

void Room::paint(int walls, int deskStyle) const {
    wall->fill = catalog::wallColor(walls);
    if (desk) desk->tint = catalog::deskColor(deskStyle);
}

Room draw(Group& parent, const store::Studio& studio, double left, double top, double width, double height) {
    Ref<Group> room = parent.add<Group>();
    room->x = left;
    room->y = top;
    room->clip = Box{0, 0, width, height};
    room->clipRadius = RADIUS;

    auto band = [&](double y, double tall) {
        Ref<Rect> rect = room->add<Rect>(width, tall);
        rect->anchorX = 0;
        rect->anchorY = 0;
        rect->y = y;
        return rect;
    };
    Room drawn;
    drawn.wall = band(0, height);
    double desk = height * 0.52;
    evening(room, width, height);
    if (studio.adapt >= FULLY_ADAPTED)
        if (Ref<Image> panels = addImage(room, "studio/acowall_mini.png", width + 2 * OVERLAP, height * 0.22)) {
            panels->x = width / 2;
            panels->y = height * 0.11;
            panels->yScale = -1;
        }
    window(room, 0.33 * width, 0.09 * height, 0.34 * width, 0.36 * height);
    for (double x : {0.2, 0.8}) lamp(room, x * width, height, desk);
    drawn.desk = addImage(room, "images/table.jpg", width + 2 * OVERLAP, height - desk + OVERLAP);
    if (drawn.desk) {
        drawn.desk->anchorX = 0;
        drawn.desk->anchorY = 0;
        drawn.desk->x = -OVERLAP;
        drawn.desk->y = desk;
    }
    box(room, 0, desk, width, height - desk, Gradient{NIGHT.withAlpha(0.15), NIGHT.withAlpha(0.6)});
    std::string speakers = "studio/mon" + std::to_string(studio.monitors) + ".png";
    stand(room, speakers, width * 0.2, desk + 8, height * 0.62);
    stand(room, speakers, width * 0.8, desk + 8, height * 0.62, true);
    std::string machine = studio.analog ? "tape" + std::to_string(studio.laptop < 3   ? 1
                                                                  : studio.laptop < 6 ? 2
                                                                                      : 3)
                                        : "lap" + std::to_string(studio.laptop);
    stand(room, "studio/" + machine + ".png", width / 2, desk + height * 0.3, height * 0.42);
    drawn.paint(studio.walls, studio.desk);
    return drawn;
}

} // namespace game::studio::room
