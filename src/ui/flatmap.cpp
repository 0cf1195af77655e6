/*
 * Places dots on a flat picture of the world by plain linear scaling of their degrees. Each dot is
 * stacked from halo, dot, optional ring and, if taps are wanted, a nearly clear circle on top. The
 * card's height follows from its width and is returned, so that a page can go on below it.
 */
#include "ui/flatmap.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::ui::flatmap {

double draw(Group& parent, double y, double width, const std::vector<MapDot>& dots,
            const std::function<void(const std::string& code)>& onTap) {
    constexpr double PICTURE_WIDTH = 1080, PICTURE_HEIGHT = 414, NORTH = 80, DEGREES = 138; // of latitude
    constexpr double SIDE = 4, END = 8;
    // A width of 300 gives a picture height of 115 and, with both ends, a returned height of 131.
    double height = std::floor(width * PICTURE_HEIGHT / PICTURE_WIDTH), mapWidth = width - 2 * SIDE;
    kit::surface(parent, 0, y, width, height + 2 * END, {.radius = 18, .paint = Color{0.11, 0.12, 0.17}});
    if (Ref<Image> map = engine::addImage(parent, "images/world/map.png", mapWidth, height)) {
        map->x = width / 2;
        map->y = y + END + height / 2;
    }
    for (const MapDot& dot : dots) {
        // The picture spans latitude 80 down to -58. At width 300, latitude 0 and longitude 0 land
        // at 150 across and about 74.7 below y.
        double dotX = SIDE + (dot.lon + 180) / 360 * mapWidth,
               dotY = y + END + (NORTH - dot.lat) / DEGREES * height;
        auto circle = [&](double radius, Color color) {
            Ref<Circle> circle = parent.add<Circle>(radius);
            circle->x = dotX;
            circle->y = dotY;
            circle->fill = color;
            return circle;
        };
        Ref<Circle> halo = circle(2.6 * dot.size, dot.colour);
        halo->alpha = 0.1 + 0.25 * dot.glow;
        circle(dot.size, dot.colour);
        if (dot.home) {
            Ref<Circle> ring = circle(dot.size + 4, engine::WHITE);
            ring->fill = Paint{};
            ring->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.85), .width = 1.5};
        }
        if (dot.pulse && motion::enabled())
            engine::move(halo, {.xScale = 1.35, .yScale = 1.35, .alpha = 1},
                         {.time = 1400, .times = 0, .thereAndBack = true});
        // Small dots still offer the finger a radius of 14; one of size 10 gets 18. The handler
        // copies the dot, so the caller's vector may go.
        if (onTap)
            kit::onTap(circle(std::max(14.0, dot.size + 8), engine::BLACK.withAlpha(0.01)),
                       [=] { onTap(dot.code); });
    }
    return height + 2 * END;
}

Color reachColour(double reach) {
    constexpr Color GREY{0.42, 0.44, 0.52}, BLUE{0.4, 0.6, 0.98}, TEAL{0, 0.8, 0.66};
    constexpr double KNOWN = 0.4;
    auto blend = [](Color a, Color b, double t) -> Color {
        t = std::clamp(t, 0.0, 1.0);
        return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t};
    };
    // A reach of 0.2 is halfway from grey to blue, 0.7 halfway from blue to teal. The clamp holds
    // values outside 0 to 1 at the end colours.
    return reach < KNOWN ? blend(GREY, BLUE, reach / KNOWN) : blend(BLUE, TEAL, (reach - KNOWN) / (1 - KNOWN));
}

} // namespace game::ui::flatmap
