#include "portrait/sketch.h"

namespace portrait {

using namespace paint;

Material tones(const Entry& entry, unsigned otherwise) {
    return material(entry.colour("colour", hex(otherwise)), entry.number("shine", .30));
}

void Sketch::sides(const Entry& mark, const std::function<void(const Points&, int)>& paint) {
    auto ready = [&](Points p) { return fit ? fit(std::move(p)) : p; };
    bool both = mark.has("both"), left = mark.has("left");
    if (both || left) paint(ready(mirrored(mark.points)), -1);
    if (!left) paint(ready(mark.points), 1);
}

bool Sketch::draw(const Entry& mark) {
    const std::string& kind = mark.name;
    bool sharp = mark.has("sharp");
    double strength = mark.number("strength", kind == "light" ? .26 : 1);
    auto outline = [&](const Points& p) { return sharp ? p : form(p); };
    auto faded = [&](Colour c) { return alpha(c, c.a * strength); };
    if (kind == "tone") {
        Colour c = faded(mark.colour("colour", alpha(CAST, .27)));
        sides(mark, [&](const Points& p, int) { layer.fill(outline(p), c); });
    } else if (kind == "light") {
        Colour c = faded(mark.colour("colour", GLOW));
        sides(mark, [&](const Points& p, int) { layer.fill(outline(p), c); });
    } else if (kind == "line") {
        Colour c = faded(mark.colour("colour", FACE_INK));
        sides(mark, [&](const Points& p, int) { ink(layer, p, c); });
    } else if (kind == "pen") {
        Colour c = faded(mark.colour("colour", INK));
        double width = mark.number("width", 3), peak = mark.number("peak", .5), thin = mark.number("thin", .12);
        sides(mark, [&](const Points& p, int) { pen(layer, p, width, c, peak, thin); });
    } else if (kind == "dots") {
        Colour c = faded(mark.colour("colour", INK));
        sides(mark, [&](const Points& dots, int) {
            for (const Point& p : dots) layer.oval(p.x, p.y, p.width, p.width, c);
        });
    } else if (kind == "stitch") {
        Colour c = faded(mark.colour("colour", hex(0xf0b25a)));
        double width = mark.number("width", 1.8);
        sides(mark, [&](const Points& p, int) { layer.dashes(sharp ? p : curve(p), width, c); });
    } else if (kind == "soft") {
        Colour c = faded(mark.colour("colour", alpha(CAST, .2)));
        double blur = mark.number("blur", 9);
        sides(mark,
              [&](const Points& p, int) { soft(layer, form(p), c, blur, box(-AXIS, -50, WIDTH, HEIGHT + 100)); });
    } else if (kind == "rub") {
        sides(mark, [&](const Points& p, int) { layer.erase(outline(p), strength); });
    } else if (kind == "piece") {
        Material m = tones(mark, 0xf0bb4a);
        double dx = mark.number("dx", 6), dy = mark.number("dy", 4);
        double thin = mark.number("thin", 1.8), thick = mark.number("thick", 4);
        sides(mark, [&](const Points& p, int side) {
            Points closed = sharp ? dense(p, 4) : form(p);
            shaded(layer, closed, m, dx, dy);
            layer.clipped(closed, [&] {
                Sketch inner(layer, [&](Points q) {
                    return fit ? fit(side < 0 ? mirrored(q) : q) : side < 0 ? mirrored(q) : q;
                });
                inner.from(mark);
            });
            if (thick > 0) contour(layer, closed, thin, thick, INK, .55);
        });
    } else {
        return false;
    }
    mark.expectAllRead();
    return true;
}

void Sketch::all(const std::vector<Entry>& marks) {
    for (const Entry& mark : marks)
        if (!draw(mark)) mark.fail("no such mark: " + mark.name);
}

} // namespace portrait
