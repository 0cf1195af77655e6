#include "ui/intro_sign.h"

#include <algorithm>
#include <cmath>

namespace game::ui::intro_sign {

using engine::Point;

namespace {

constexpr double SLANT = 0.28; // to the right for each unit upwards

// The letters are drawn upright on a grid: 0 is the line that they stand on, small letters are 10 high. The pen
// passes smoothly through the points and breaks at corners.
struct Mark : Point {
    Mark(double x, double y, bool corner = false) : Point{x, y}, corner(corner) {}
    bool corner;
};
constexpr bool CORNER = true;
using Marks = std::vector<Mark>;

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

// The handle of the curve at `at` on its way to `to`, coming from `from`.
Point handle(const Mark& from, const Mark& at, const Mark& to) {
    double next = std::sqrt(std::max(1e-6, distance(at, to))), last = std::sqrt(distance(from, at));
    if (at.corner || last < 1e-3) return {at.x + (to.x - at.x) / 3, at.y + (to.y - at.y) / 3};
    double all = 3 * last * (last + next), own = 2 * last * last + 3 * last * next + next * next;
    return {(last * last * to.x - next * next * from.x + own * at.x) / all,
            (last * last * to.y - next * next * from.y + own * at.y) / all};
}

std::vector<Point> smooth(const Marks& marks) {
    std::vector<Point> points;
    for (size_t i = 0; i + 1 < marks.size(); i++) {
        const Mark &a = marks[i], &d = marks[i + 1];
        Point b = handle(marks[i ? i - 1 : 0], a, d), c = handle(marks[std::min(i + 2, marks.size() - 1)], d, a);
        for (int step = 0; step < 24; step++) {
            double t = step / 24.0, u = 1 - t;
            double wa = u * u * u, wb = 3 * u * u * t, wc = 3 * u * t * t, wd = t * t * t;
            points.push_back(
                {wa * a.x + wb * b.x + wc * c.x + wd * d.x, wa * a.y + wb * b.y + wc * c.y + wd * d.y});
        }
    }
    points.push_back(marks.back());
    return points;
}

double length(const std::vector<Point>& way) {
    double sum = 0;
    for (size_t i = 1; i < way.size(); i++) sum += distance(way[i - 1], way[i]);
    return sum;
}

std::vector<Point> evenly(const std::vector<Point>& way) {
    std::vector<Point> points{way.front()};
    double missing = STEP; // to the next point
    for (size_t i = 1; i < way.size(); i++) {
        double piece = distance(way[i - 1], way[i]), at = 0;
        while (piece - at >= missing) {
            at += missing;
            missing = STEP;
            double part = at / piece;
            points.push_back(
                {way[i - 1].x + (way[i].x - way[i - 1].x) * part, way[i - 1].y + (way[i].y - way[i - 1].y) * part});
        }
        missing -= piece - at;
    }
    return points;
}

// Puts a line on the sheet: the letters stand at (left, foot), `size` times as large as their grid.
Line write(const std::string& text, const std::vector<Marks>& letters, double size, double left, double foot) {
    Line line{.text = text};
    for (const Marks& marks : letters) {
        std::vector<Point> way = smooth(marks);
        for (Point& p : way) p = {left + (p.x - p.y * SLANT) * size, foot + p.y * size};
        Stroke stroke{.start = line.length, .length = length(way), .points = evenly(way)};
        line.length += stroke.length;
        line.strokes.push_back(std::move(stroke));
    }
    return line;
}

const std::vector<Marks> MADE_BY = {
    // m
    {{0, -9.6},
     {.2, 0, CORNER},
     {.7, -6},
     {3, -9.6},
     {5.4, -8.6},
     {5.7, 0, CORNER},
     {6.2, -6},
     {8.6, -9.6},
     {11, -8.4},
     {11.2, -2},
     {12.6, 0}},
    // a
    {{22.2, -8.4},
     {19.6, -9.8},
     {16.4, -7},
     {16.2, -2.4},
     {18.2, 0},
     {20.8, -2},
     {22.5, -9.2, CORNER},
     {22.5, -3},
     {24.2, 0}},
    // d
    {{33.8, -8},
     {31.2, -9.8},
     {28, -7},
     {27.8, -2.4},
     {30, 0},
     {32.8, -3},
     {34.4, -10},
     {34.8, -17.5, CORNER},
     {34.1, -6},
     {34.4, -1},
     {36, 0}},
    // e
    {{39.4, -4.8}, {44.2, -5.8}, {44.2, -8.8}, {41.8, -9.9}, {39.3, -6.4}, {39.6, -2}, {42.2, 0}, {45.4, -1.8}},
    // b
    {{55, -17.5},
     {54.6, -9},
     {54.4, -1, CORNER},
     {55.6, -7},
     {58.6, -9.6},
     {61, -7},
     {60.4, -2},
     {57.2, 0},
     {54.6, -1.4}},
    // y
    {{64.6, -9.4},
     {65.4, -4},
     {67.2, -2.4},
     {69.6, -4.4},
     {71.4, -9.4, CORNER},
     {70.4, -1},
     {68.4, 4.6},
     {65.6, 6.8},
     {63.2, 5.4}}};

const std::vector<Marks> KELMO = {
    // The stem of the K
    {{0.4, -17.4},
     {2.6, -20.4},
     {5.2, -21.6},
     {6.6, -20},
     {5.8, -14.6},
     {3.8, -6},
     {1.6, -0.8},
     {-1, 0.6},
     {-2.8, -0.8}},
    // Its arm and leg, and in the same breath e, l and m
    {{17.8, -20.4}, {16, -21.6},  {12, -18},     {8, -13.8},        {4.8, -11.4, CORNER}, {8.2, -9.6},
     {11.4, -4.6},  {14.2, -0.8}, {17.4, -0.4},  {21.8, -3.6},      {24.8, -7},           {24.8, -9.4},
     {22.8, -9.8},  {20.6, -7},   {20.4, -2.8},  {22.4, -0.2},      {25.8, -1.4},         {30.6, -7.6},
     {33.8, -15.4}, {34.4, -20},  {32.8, -21.8}, {30.8, -19},       {29.2, -11},          {28.8, -4},
     {30.2, -0.4},  {32.8, -1.2}, {36.6, -7},    {39, -9.6},        {40.6, -8},           {39.8, 0, CORNER},
     {41, -5.4},    {43.8, -9.4}, {45.8, -8.6},  {45.2, 0, CORNER}, {46.4, -5.4},         {49.2, -9.4},
     {51.2, -8.4},  {50.8, -3},   {52, -0.4},    {54.6, -1.4}},
    // The o
    {{61.4, -9},
     {58.6, -9.8},
     {56, -6.6},
     {55.9, -2.4},
     {58.2, -0.1},
     {61.4, -2.2},
     {62.8, -6.4},
     {61.6, -9.2},
     {63.6, -8},
     {67, -8.8},
     {71, -11.6}},
    // The flourish under the name
    {{67, 2.2}, {50, 1.8}, {28, 2.8}, {9, 5}, {4.6, 6.6}, {7.4, 7.4}, {20, 6.4}, {34, 5.5}, {48, 5.2}}};

} // namespace

const std::vector<Line>& lines() {
    // The first line's size gives its pen a way of 946 units.
    static const std::vector<Line> both = {write("made by", MADE_BY, 3.64026, -272, -72),
                                           write("Kelmo", KELMO, 5.9, -150, 92)};
    return both;
}

} // namespace game::ui::intro_sign
