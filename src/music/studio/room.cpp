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
    band(height * 0.08, height * 0.4)->fill = BLACK.withAlpha(0.15);
    if (studio.adapt >= FULLY_ADAPTED)
        if (Ref<Image> panels = addImage(room, "studio/acowall_mini.png", width + 2 * OVERLAP, height * 0.22)) {
            panels->x = width / 2;
            panels->y = height * 0.11;
            panels->yScale = -1;
        }
    double desk = height * 0.52;
    drawn.desk = addImage(room, "images/table.jpg", width + 2 * OVERLAP, height - desk + OVERLAP);
    if (drawn.desk) {
        drawn.desk->anchorX = 0;
        drawn.desk->anchorY = 0;
        drawn.desk->x = -OVERLAP;
        drawn.desk->y = desk;
    }
    std::string speakers = "studio/mon" + std::to_string(studio.monitors) + ".png";
    stand(room, speakers, width * 0.2, desk + 8, height * 0.62);
    stand(room, speakers, width * 0.8, desk + 8, height * 0.62, true);
    stand(room, "studio/lap" + std::to_string(studio.laptop) + ".png", width / 2, desk + height * 0.3,
          height * 0.42);
    drawn.paint(studio.walls, studio.desk);
    return drawn;
}

} // namespace game::studio::room
