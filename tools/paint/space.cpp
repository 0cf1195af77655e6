/*
 * Carries points in metres through the camera onto the sheet, and paints plain boxes and upright
 * cylinders from the outlines this gives. seenFrom() turns the world about the pivot, at() adds
 * the perspective, and the outlines, circles and faces are built on at(). block() and drum() have
 * no depth to compare, so what is painted later covers what is there.
 */
#include "paint/space.h"

#include <algorithm>
#include <cmath>

namespace paint {

Metres Camera::seenFrom(Metres p) const {
    double c = std::cos(turn), s = std::sin(turn), x = p.x - pivotX, z = p.z - pivotZ;
    return {pivotX + x * c - z * s, p.y, pivotZ + x * s + z * c};
}

Point Camera::at(Metres p) const {
    p = seenFrom(p);
    // Units on the sheet for a metre at that distance: a lens of 800 gives 200 at 4 metres, so a
    // point 1 metre below the eye lies 200 under the horizon. The distance must be above 0; behind
    // the camera the picture would come out upside down.
    double k = lens / p.z;
    return {middle + p.x * k, horizon + (eye - p.y) * k};
}

Points Camera::outline(const std::vector<Metres>& corners) const {
    Points out;
    for (Metres p : corners) out.push_back(at(p));
    return out;
}

// With y running downwards, the sum is positive for corners that go clockwise on the sheet.
// Corners must therefore be listed clockwise as seen from outside.
bool Camera::faces(const std::vector<Metres>& corners) const {
    Points p = outline(corners);
    double area = 0;
    for (size_t i = 0; i < p.size(); i++) {
        Point a = p[i], b = p[(i + 1) % p.size()];
        area += a.x * b.y - b.x * a.y;
    }
    return area > 0;
}

Points Camera::lying(Metres middle, double radius, int count) const {
    return circle(middle, radius, {1, 0, 0}, {0, 0, 1}, count);
}

// `u` and `v` should be unit vectors at right angles, or an ellipse comes out. The first point is
// not repeated at the end.
Points Camera::circle(Metres middle, double radius, Metres u, Metres v, int count) const {
    Points out;
    for (int i = 0; i < count; i++) {
        double a = 2 * M_PI * i / count;
        out.push_back(at(middle + u * (radius * std::cos(a)) + v * (radius * std::sin(a))));
    }
    return out;
}

Points Face::area(double left, double low, double right, double high, double radius) const {
    // The rounding is made in millimetres, since curves are smoothed by the unit.
    Points flat = box(left * 1000, low * 1000, (right - left) * 1000, (high - low) * 1000, radius * 1000);
    // Back from millimetres to metres before the points are placed on the face.
    return shape(scaled(flat, .001, .001, 0, 0));
}

Points Face::shape(const Points& flat) const {
    Points out;
    for (const Point& p : flat) {
        Point q = at(p.x, p.y);
        out.push_back({q.x, q.y, p.width, p.corner});
    }
    return out;
}

void block(Layer& layer, const Camera& camera, const Block& b, const Material& m, double line, double topLight) {
    struct Side {
        std::vector<Metres> corners;
        Colour colour;
    };
    // No side of a box hides another that faces the camera, so hidden ones are simply skipped.
    // There is no entry for the back, so the camera should not be turned far enough to see it.
    Side sides[] = {
        {{{b.left, b.high, b.back},
          {b.right, b.high, b.back},
          {b.right, b.high, b.front},
          {b.left, b.high, b.front}},
         mix(m.base, m.light, topLight)},
        {{{b.left, b.high, b.back}, {b.left, b.high, b.front}, {b.left, b.low, b.front}, {b.left, b.low, b.back}},
         mix(m.base, m.shadow1, .35)},
        {{{b.right, b.high, b.front},
          {b.right, b.high, b.back},
          {b.right, b.low, b.back},
          {b.right, b.low, b.front}},
         m.shadow2},
        {{{b.left, b.low, b.front}, {b.right, b.low, b.front}, {b.right, b.low, b.back}, {b.left, b.low, b.back}},
         m.shadow2},
        {{{b.left, b.high, b.front},
          {b.right, b.high, b.front},
          {b.right, b.low, b.front},
          {b.left, b.low, b.front}},
         m.base},
    };
    for (const Side& side : sides) {
        if (!camera.faces(side.corners)) continue;
        Points outline = camera.outline(side.corners);
        layer.fill(outline, side.colour);
        if (line <= 0) continue;
        // The first corner is added again to close the ink line.
        outline.push_back(outline.front());
        layer.line(outline, line, INK);
    }
}

void drum(Layer& layer, const Camera& camera, Metres foot, double radius, double height, const Material& side,
          const Material& top, double line) {
    Metres lid = foot + Metres{0, height, 0};
    Points low = camera.lying(foot, radius), high = camera.lying(lid, radius);
    double left = 1e9, right = -1e9, deep = 0, highY = camera.at(lid).y, lowY = camera.at(foot).y;
    for (const Point& p : high) left = std::min(left, p.x), right = std::max(right, p.x);
    // How far the front rim of the foot hangs below its centre; it gives the depth of the body's
    // rounded lower edge.
    for (const Point& p : low) deep = std::max(deep, p.y - lowY);
    Points body = {{left, highY}, {right, highY}};
    // Half an ellipse from the right side under the foot to the left, which joins the two upper
    // corners into a closed body.
    for (int i = 0; i <= 36; i++) {
        double a = M_PI * i / 36;
        body.push_back({(left + right) / 2 + (right - left) / 2 * std::cos(a), lowY + deep * std::sin(a)});
    }
    double width = right - left;
    layer.fill(body, side.base);
    layer.clipped(body, [&] {
        auto band = [&](double from, double to, Colour c) {
            layer.fill(box(left + width * from, -1e4, width * (to - from), 2e4), c);
        };
        // Bands are shares of the width, painted over each other: the first shade stays visible
        // from .62 to .84 and the darker one covers the rest. What reaches past the edge is
        // clipped.
        band(.62, 1.1, side.shadow1);
        band(.84, 1.1, side.shadow2);
        band(.12, .24, side.light);
    });
    if (camera.horizon >= highY) return; // the lid is above the eye
    layer.fill(high, top.base);
    if (line <= 0) return;
    high.push_back(high.front());
    layer.line(high, line, INK);
}

} // namespace paint
