// Jewellery: ornaments on the body, or on the face when the description says so.
#include "portrait/ornament.h"
#include "portrait/parts.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

namespace {

// Two lenses with their frame: the description gives the right lens and the bridge.
void glasses(Layer& layer, const Entry& mark) {
    Material frame = tones(mark, 0xe6ac45);
    double width = mark.number("width", 4.2);
    Colour top = mark.colour("top", hex(0x3a1440, .93)), bottom = mark.colour("bottom", hex(0xe8743c, .72));
    for (int side : {-1, 1}) {
        Points lens = form(side > 0 ? mark.points : mirrored(mark.points));
        // The bounds start beyond any real coordinate, so the first point replaces all four.
        double high = 1e9, low = -1e9, left = 1e9, right = -1e9;
        for (const Point& p : lens)
            high = std::min(high, p.y), low = std::max(low, p.y), left = std::min(left, p.x),
            right = std::max(right, p.x);
        layer.gradient(lens, {0, high}, {0, low}, top, bottom);
        // Two slanted streaks of reflected light. Their lower ends shift left by .4 of the lens
        // height, 20 units for a lens 50 high, and they stick out 4 units above and below so that
        // the clip cuts them along the rim. They are not mirrored: both lenses reflect the same
        // light.
        layer.clipped(lens, [&] {
            double x = (left + right) / 2, h = low - high;
            layer.fill(
                {{x - 24, high - 4}, {x - 6, high - 4}, {x - 6 - h * .4, low + 4}, {x - 24 - h * .4, low + 4}},
                hex(0xffffff, .22));
            layer.fill({{x + 2, high - 4}, {x + 9, high - 4}, {x + 9 - h * .4, low + 4}, {x + 2 - h * .4, low + 4}},
                       hex(0xffffff, .16));
        });
        // Repeating the first two points lets the stroke overlap its own start, so the rim closes
        // without a gap.
        Points ring = lens;
        ring.push_back(lens.front());
        ring.push_back(lens[1]);
        // The ink goes below the frame and is 4.2 wider, so 2.1 units of it show on either side.
        layer.line(ring, width + 4.2, INK);
        layer.line(ring, width, frame.base);
        // Only points in the top 16% of the lens catch the light: with y from 500 to 550, those
        // above 508.
        Points shine;
        for (const Point& p : lens)
            if (p.y < high + (low - high) * .16) shine.push_back(p);
        if (shine.size() > 3) layer.line(shine, width * .36, mix(frame.light, hex(0xffffff), .4));
        double y = high + (low - high) * .20, edge = side * (std::max(std::fabs(left), std::fabs(right)) - 1);
        if (!mark.has("rimless")) {
            for (auto [w, c] : {std::pair{width + 3.4, INK}, std::pair{width * .86, frame.base}})
                layer.line({{edge, y}, {side * 121., y + 4}}, w, c);
        }
    }
}

} // namespace

Pictures paintJewel(const Figure&, const Entry& style) {
    bool face = style.has("face");
    Layer layer = face ? canvas() : bodyCanvas();
    Ornaments ornaments(layer);
    for (const Entry& mark : style.parts) {
        if (mark.name == "glasses") {
            glasses(layer, mark);
            // An option counts as read once it is asked for, so this check has to follow the
            // drawing.
            mark.expectAllRead();
        } else if (!ornaments.draw(mark)) {
            mark.fail("jewellery has no " + mark.name);
        }
    }
    Pictures out;
    out.push_back({"jew/" + style.words.at(0), std::move(layer)});
    return out;
}

} // namespace portrait
