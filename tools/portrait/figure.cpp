/*
 * Loads the figure's outlines from a description and adapts shared points to one head or build.
 * Figure::bent moves points measured on the middle head by the difference between its outline and
 * another head's. canvas() prepares the head's layer with domed() as its bend, and fitted()
 * narrows clothes for the slim body.
 */
#include "portrait/figure.h"
#include "ui/pose.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

namespace {

// Half the head's width at a height, on its right side.
double halfWidth(const Points& outline, double y) {
    // Takes the rightmost crossing with this height, or 0 without one. The half-open test skips
    // level edges, which would divide by zero.
    double widest = 0;
    for (size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        const Point &a = outline[i], &b = outline[j];
        if ((a.y > y) != (b.y > y)) widest = std::max(widest, a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
    }
    return widest;
}

double lowest(const Points& outline) {
    // y grows downwards, hence the maximum; the outline must not be empty.
    return std::max_element(outline.begin(), outline.end(), [](Point a, Point b) { return a.y < b.y; })->y;
}

double eased(double t) {
    t = std::clamp(t, 0., 1.);
    return t * t * (3 - 2 * t);
}

} // namespace

Points Figure::bent(Points points, const Head& own) const {
    constexpr double MOUTH_WIDE = 50, BELOW_MOUTH = 636, CHEEKS = 470, JAW = 660;
    double chin = lowest(own.outline) - lowest(head);
    for (Point& p : points) {
        // Within 50 of the axis nothing moves sideways; on the outline a point moves all the way.
        // With half widths 110 and 116, a point at 80 moves by eased(30 / 60) * 6 = 3.
        double y = std::clamp(p.y, CHEEKS, JAW), wide = halfWidth(head, y), side = std::fabs(p.x);
        double moved = (halfWidth(own.outline, y) - wide) * eased((side - MOUTH_WIDE) / (wide - MOUTH_WIDE));
        p.x += p.x < 0 ? -moved : moved;
        p.y += chin * eased((p.y - BELOW_MOUTH) / 45);
    }
    return points;
}

Figure::Figure(const std::string& file) {
    Points skull;
    for (const Entry& entry : readDescription(file)) {
        const Points& p = entry.points;
        Body* own = entry.has("broad") ? &body[MALE] : entry.has("slim") ? &body[FEMALE] : nullptr;
        if (entry.name == "head") {
            head = form(symmetric(p));
            // Each jaw is joined to these five points, so the head has to come first in the
            // description.
            skull.assign(p.begin(), p.begin() + 5);
        } else if (entry.name == "jaw") {
            Sex sex = entry.has("man") ? MALE : FEMALE;
            std::string number = std::to_string(sex) + entry.words.at(0);
            heads.push_back({number == "11" ? "" : number, sex, form(symmetric(joined(skull, p)))});
        } else if (entry.name == "ear")
            ear = form(p);
        else if (entry.name == "neck" && own)
            broadNeck = form(symmetric(p));
        else if (entry.name == "neck")
            neck = form(symmetric(p));
        else if (entry.name == "edge" && own)
            own->edge = p;
        else if (entry.name == "arm" && own)
            own->armInner = p;
        else if (entry.name == "torso" && own)
            own->torso = p;
        else if (entry.name == "top" && own)
            own->top = p;
        else
            entry.fail("the figure has no \"" + entry.name + "\"");
    }
}

namespace {

// Rounds the skull and the hairline with all that grows there: the further out, the lower. Beside the head this
// ends more slowly, or long hair would have a corner.
Point domed(Point p) {
    constexpr double ROUND = 17, FULL = 400, NONE = 480, SKULL = 112;
    double side = std::fabs(p.x), out = std::min(side, SKULL) / 100;
    double end = NONE + 2.4 * std::clamp(side - SKULL, 0., 50.);
    // At x = 100 the drop is 17 down to y = 400, 8.5 at 440 and nothing from 480.
    p.y += ROUND * out * out * eased((end - p.y) / (end - FULL));
    return p;
}

} // namespace

Layer canvas() {
    using namespace game::ui::avatar;
    Layer layer(WIDTH, HEIGHT, AXIS, CHIN + LOWER);
    // cairo applies the later call first: points shift up by CHIN, then scale, so that height
    // stays put.
    cairo_scale(layer.cairo(), WIDE, HIGH);
    cairo_translate(layer.cairo(), 0, -CHIN);
    layer.bent(domed);
    return layer;
}
Layer bodyCanvas() { return Layer(WIDTH, HEIGHT, AXIS, -BODY_LIFT); }

// Beyond the neck everything moves in to 82 %, at the waist further, and the shoulders drop a little.
Points fitted(Points points, Sex sex) {
    if (sex == MALE) return points;
    for (Point& p : points) {
        double x = std::fabs(p.x), side = p.x < 0 ? -1 : 1;
        if (x <= 56) continue;
        double out = x - 56, share = .82;
        p.y += 6 * std::min(1., out / 90);
        // This tests the lowered height: x = 146, y = 979 drops to 985, gets the share .82 - .13 =
        // .69 and ends at 118.1.
        if (p.y > 890 && x < 159)
            share -= .13 * std::sin(M_PI * std::min(1., (p.y - 890) / 190)) * std::min(1., out / 60);
        p.x = side * (56 + out * share);
    }
    return points;
}

} // namespace portrait
