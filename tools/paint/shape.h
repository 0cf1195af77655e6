// Points, smooth curves and closed forms: everything that is only geometry.
#pragma once

#include <vector>

namespace paint {

// One point of an outline or a line. `width` is the line's width there (for a ribbon: half its width).
struct Point {
    double x = 0, y = 0, width = 1;
    bool corner = false; // the curve breaks here instead of passing smoothly
};
using Points = std::vector<Point>;

double distance(Point a, Point b);
double length(const Points& line);

Points mirrored(Points points); // at x = 0
Points reversed(Points points);
Points moved(Points points, double dx, double dy);
Points scaled(Points points, double kx, double ky, double cx, double cy);
Points turned(Points points, double cx, double cy, double radians);
Points joined(Points a, const Points& b);
// Right half, from top to bottom, made whole by its mirror image.
Points symmetric(const Points& rightHalf);

// A smooth line through the points; `form` closes it.
Points curve(const Points& points, bool closed = false);
inline Points form(const Points& points) { return curve(points, true); }
// The same straight outline with a point every `step`, so that ink can swell along it.
Points dense(const Points& outline, double step = 6);

Points oval(double x, double y, double rx, double ry, double radians = 0, int count = 72);
Points box(double x, double y, double width, double height, double radius = 0);
Points star(double x, double y, double radius, int tips = 5, double inner = .45, double radians = 0);

// The area that a line of changing width covers.
Points strokeOutline(const Points& line);

// A band along a guide line whose points carry half widths: hair locks, ropes, seams, leaves.
// `along` runs from 0 to 1, `across` from -1 to 1.
class Ribbon {
public:
    explicit Ribbon(const Points& guide, int count = 70);
    Point at(double along, double across) const;
    Points outline() const;
    // A pointed leaf inside the band.
    Points sliver(double from, double to, double side1, double side2, double fullness = .6) const;
    Points strand(double from, double to, double side1, double side2, int count = 12) const;
    Points zone(double side1, double side2, double from = 0, double to = 1) const;
    // Which side looks at the light from the upper left: 1 or -1.
    double lightSide() const;
    double length() const;
    double slope(double along) const; // direction in radians

private:
    Points middle;
    Points normal;
};

} // namespace paint
