/*
 * Does the geometry of the pictures on plain lists of points, without painting, and returns new
 * lists. `curve` turns a few guide points into a smooth line, and `strokeOutline` turns a line
 * with widths into a polygon. A Ribbon samples such a curve at even distances and keeps a normal
 * for each sample; its `at` converts a place along and across the ribbon into a point, and its
 * other shapes are built from that. Bands are closed by running up one side and back down the
 * other.
 */
#include "paint/shape.h"

#include <algorithm>
#include <cmath>

namespace paint {

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

double length(const Points& line) {
    double sum = 0;
    for (size_t i = 1; i < line.size(); i++) sum += distance(line[i - 1], line[i]);
    return sum;
}

Points mirrored(Points points) {
    for (Point& p : points) p.x = -p.x;
    return points;
}

Points reversed(Points points) {
    std::reverse(points.begin(), points.end());
    return points;
}

Points moved(Points points, double dx, double dy) {
    for (Point& p : points) p.x += dx, p.y += dy;
    return points;
}

Points scaled(Points points, double kx, double ky, double cx, double cy) {
    for (Point& p : points) p.x = cx + (p.x - cx) * kx, p.y = cy + (p.y - cy) * ky;
    return points;
}

// Positive angles turn from x towards y, which is clockwise where y points down. Both offsets are
// taken before the point is overwritten.
Points turned(Points points, double cx, double cy, double radians) {
    double c = std::cos(radians), s = std::sin(radians);
    for (Point& p : points) {
        double x = p.x - cx, y = p.y - cy;
        p.x = cx + x * c - y * s;
        p.y = cy + x * s + y * c;
    }
    return points;
}

Points joined(Points a, const Points& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// The half must be listed from one end of the axis x = 0 to the other. (0,0) (5,10) becomes (0,0)
// (5,10) (-5,10) (0,0); points on the axis appear twice.
Points symmetric(const Points& rightHalf) { return joined(rightHalf, reversed(mirrored(rightHalf))); }

// Centripetal Catmull-Rom: it never overshoots between points that lie at uneven distances.
Points curve(const Points& points, bool closed) {
    int n = int(points.size()), parts = closed ? n : n - 1;
    if (n < 2) return points;
    // A closed line wraps round; an open one repeats its end point, and `handle` recognises that
    // by the zero distance.
    auto point = [&](int i) { return closed ? points[(i + n) % n] : points[std::clamp(i, 0, n - 1)]; };
    Points out;
    for (int i = 0; i < parts; i++) {
        Point before = point(i - 1), from = point(i), to = point(i + 1), after = point(i + 2);
        double d1 = std::sqrt(std::max(1e-6, distance(from, to)));
        double d0 = std::sqrt(distance(before, from)), d2 = std::sqrt(distance(to, after));
        // Gives the Bézier handle beside `near`. At a corner or a repeated end it lies a third of
        // the way straight to `far`. With equal distances it is near + (far - outer) / 6: outer
        // (0,0), near (3,0), far (6,3) give (4,.5).
        auto handle = [d1](double d, Point outer, Point near, Point far) -> Point {
            if (near.corner || d < 1e-3) return {near.x + (far.x - near.x) / 3, near.y + (far.y - near.y) / 3};
            double k = 3 * d * (d + d1), m = 2 * d * d + 3 * d * d1 + d1 * d1;
            return {(d * d * far.x - d1 * d1 * outer.x + m * near.x) / k,
                    (d * d * far.y - d1 * d1 * outer.y + m * near.y) / k};
        };
        Point h1 = handle(d0, before, from, to), h2 = handle(d2, after, to, from);
        int steps = std::clamp(int(distance(from, to) / 2.5), 4, 60);
        // Stops short of `to`, which the next part adds as its own start. An open line therefore
        // needs its last point appended below, while a closed one does not repeat its first.
        for (int k = 0; k < steps; k++) {
            // Width follows `ease`, which is level at both points, so swelling has no kinks: from
            // 2 to 6, a quarter of the way gives about 2.6.
            double t = double(k) / steps, u = 1 - t, ease = t * t * (3 - 2 * t);
            double a = u * u * u, b = 3 * u * u * t, c = 3 * u * t * t, d = t * t * t;
            out.push_back({a * from.x + b * h1.x + c * h2.x + d * to.x, a * from.y + b * h1.y + c * h2.y + d * to.y,
                           from.width + (to.width - from.width) * ease});
        }
    }
    if (!closed) out.push_back(points.back());
    return out;
}

Points dense(const Points& outline, double step) {
    Points out;
    for (size_t i = 0; i < outline.size(); i++) {
        Point a = outline[i], b = outline[(i + 1) % outline.size()];
        // Rounds down, so pieces may be longer than `step`: an edge of 25 with step 10 becomes two
        // of 12.5. The last point is joined to the first.
        int count = std::max(1, int(distance(a, b) / step));
        for (int j = 0; j < count; j++)
            out.push_back({a.x + (b.x - a.x) * j / count, a.y + (b.y - a.y) * j / count, a.width});
    }
    return out;
}

Points oval(double x, double y, double rx, double ry, double radians, int count) {
    Points out;
    for (int i = 0; i < count; i++) {
        double a = 2 * M_PI * i / count;
        out.push_back({x + rx * std::cos(a), y + ry * std::sin(a)});
    }
    return radians ? turned(out, x, y, radians) : out;
}

Points box(double x, double y, double width, double height, double radius) {
    if (radius < .3) return {{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}};
    // A radius larger than half a side is cut down: 10 by 4 with radius 5 gets 2.
    double r = std::min({radius, width / 2, height / 2});
    double cx[4] = {x + width - r, x + width - r, x + r, x + r},
           cy[4] = {y + r, y + height - r, y + height - r, y + r};
    Points out;
    for (int corner = 0; corner < 4; corner++)
        for (int i = 0; i <= 8; i++) {
            // The corners run top right, bottom right, bottom left, top left, each a quarter turn
            // in eight steps; the first goes from straight up to the right.
            double a = (corner - 1) * M_PI / 2 + M_PI / 2 * i / 8;
            out.push_back({cx[corner] + r * std::cos(a), cy[corner] + r * std::sin(a)});
        }
    return out;
}

Points star(double x, double y, double radius, int tips, double inner, double radians) {
    Points out;
    for (int i = 0; i < tips * 2; i++) {
        // Even points are tips, odd ones lie inwards, and the first tip points up. The corner flag
        // keeps them sharp in `curve`.
        double a = radians - M_PI / 2 + i * M_PI / tips, r = i % 2 ? radius * inner : radius;
        out.push_back({x + r * std::cos(a), y + r * std::sin(a), 1, true});
    }
    return out;
}

Points strokeOutline(const Points& line) {
    int n = int(line.size());
    Points left, right;
    for (int i = 0; i < n; i++) {
        Point a = line[std::max(0, i - 1)], b = line[std::min(n - 1, i + 1)];
        double l = distance(a, b);
        // Coinciding neighbours have no direction and are left out. A line of one point thus gives
        // an empty outline.
        if (l < 1e-6) continue;
        double nx = -(b.y - a.y) / l * line[i].width / 2, ny = (b.x - a.x) / l * line[i].width / 2;
        left.push_back({line[i].x + nx, line[i].y + ny});
        right.push_back({line[i].x - nx, line[i].y - ny});
    }
    return joined(left, reversed(right));
}

Ribbon::Ribbon(const Points& guide, int count) {
    // The guide needs at least two points, and `count` must be at least 1, as segments are read
    // from index j to j + 1.
    Points line = curve(guide);
    std::vector<double> way{0};
    for (size_t i = 1; i < line.size(); i++) way.push_back(way.back() + distance(line[i - 1], line[i]));
    size_t j = 0;
    for (int i = 0; i <= count; i++) {
        double d = way.back() * i / count;
        while (j + 2 < line.size() && way[j + 1] < d) j++;
        double t = std::clamp((d - way[j]) / std::max(1e-6, way[j + 1] - way[j]), 0., 1.);
        Point a = line[j], b = line[j + 1];
        middle.push_back({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.width + (b.width - a.width) * t});
    }
    for (int i = 0; i <= count; i++) {
        Point a = middle[std::max(0, i - 1)], b = middle[std::min(count, i + 1)];
        double l = std::max(1e-6, distance(a, b));
        // The direction turned from x towards y: a ribbon running right has its positive side
        // below.
        normal.push_back({-(b.y - a.y) / l, (b.x - a.x) / l});
    }
}

Point Ribbon::at(double along, double across) const {
    double f = std::clamp(along, 0., 1.) * (middle.size() - 1);
    // At the far end `f` equals the last index; holding `i` one lower keeps i + 1 valid and lets u
    // reach 1.
    size_t i = std::min<size_t>(size_t(f), middle.size() - 2);
    auto side = [&](size_t k) -> Point {
        // The full width is laid off to each side, so `across` -1 and 1 are the edges and the
        // ribbon is twice its points' width, unlike in `strokeOutline`.
        return {middle[k].x + normal[k].x * middle[k].width * across,
                middle[k].y + normal[k].y * middle[k].width * across, middle[k].width};
    };
    Point a = side(i), b = side(i + 1);
    double u = f - i;
    return {a.x + (b.x - a.x) * u, a.y + (b.y - a.y) * u, a.width + (b.width - a.width) * u};
}

Points Ribbon::zone(double side1, double side2, double from, double to) const {
    Points a, b;
    for (int i = 0; i <= 80; i++) {
        double t = from + (to - from) * i / 80;
        a.push_back(at(t, side1));
        b.push_back(at(t, side2));
    }
    return joined(a, reversed(b));
}

Points Ribbon::outline() const { return zone(-1, 1); }

Points Ribbon::sliver(double from, double to, double side1, double side2, double fullness) const {
    Points a, b;
    double middleSide = (side1 + side2) / 2, half = (side2 - side1) / 2;
    for (int i = 0; i <= 40; i++) {
        // `k` is 0 at both ends and 1 in the middle, so the sliver is pointed. A smaller
        // `fullness` makes it fuller: at a quarter, .5 gives .84 and 2 gives .5.
        double u = i / 40., k = std::pow(std::sin(M_PI * u), fullness), t = from + (to - from) * u;
        a.push_back(at(t, middleSide - half * k));
        b.push_back(at(t, middleSide + half * k));
    }
    return joined(a, reversed(b));
}

Points Ribbon::strand(double from, double to, double side1, double side2, int count) const {
    Points out;
    for (int i = 0; i <= count; i++) {
        double u = double(i) / count;
        out.push_back(at(from + (to - from) * u, side1 + (side2 - side1) * u));
    }
    return out;
}

// Sums how far the normals face the upper left and returns the side for `across`. A ribbon running
// right has normals (0,1), so the answer is -1, its upper side.
double Ribbon::lightSide() const {
    double sum = 0;
    for (const Point& n : normal) sum += n.x * -.65 + n.y * -.75;
    return sum > 0 ? 1 : -1;
}

// The qualifier is needed because the member hides the free function of the same name.
double Ribbon::length() const { return paint::length(middle); }

double Ribbon::slope(double along) const {
    // `at` clamps, so at the ends the direction comes from the one half that lies on the ribbon.
    Point a = at(along - .01, 0), b = at(along + .01, 0);
    return std::atan2(b.y - a.y, b.x - a.x);
}

} // namespace paint
