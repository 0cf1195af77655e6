#include "portrait/figure.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

Figure::Figure(const std::string& file) {
    for (const Entry& entry : readDescription(file)) {
        const Points& p = entry.points;
        Body* own = entry.has("broad") ? &body[MALE] : entry.has("slim") ? &body[FEMALE] : nullptr;
        if (entry.name == "head")
            head = form(symmetric(p));
        else if (entry.name == "ear")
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

Layer canvas() { return Layer(WIDTH, HEIGHT, AXIS, 0); }
Layer bodyCanvas() { return Layer(WIDTH, HEIGHT, AXIS, -BODY_LIFT); }

// Beyond the neck everything moves in to 82 %, at the waist further, and the shoulders drop a little.
Points fitted(Points points, Sex sex) {
    if (sex == MALE) return points;
    for (Point& p : points) {
        double x = std::fabs(p.x), side = p.x < 0 ? -1 : 1;
        if (x <= 56) continue;
        double out = x - 56, share = .82;
        p.y += 6 * std::min(1., out / 90);
        if (p.y > 890 && x < 159)
            share -= .13 * std::sin(M_PI * std::min(1., (p.y - 890) / 190)) * std::min(1., out / 60);
        p.x = side * (56 + out * share);
    }
    return points;
}

} // namespace portrait
