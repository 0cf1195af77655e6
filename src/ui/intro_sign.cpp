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
    {{1.2, -18}, {3.4, -21}, {6.2, -21.4}, {5.6, -15}, {4, -7}, {2, -.8}, {-.6, .6}, {-2, -1.4}},
    // Its arm and leg, and in the same breath e, l, m and o
    {{16.4, -20.6}, {14.6, -21.6}, {11.6, -17.4}, {7.4, -12.2}, {5, -11.4},        {7.6, -12},  {9.6, -7.6},
     {11.6, -1.8},  {14, -.2},     {20.6, -5},    {22.4, -8},   {21, -10},         {18.4, -8},  {17.6, -4},
     {19.2, -.4},   {22.2, -.5},   {28.6, -9},    {31, -17},    {30.4, -21.6},     {28, -19.6}, {26.6, -11},
     {26.4, -3.6},  {27.6, -.3},   {29.8, -.6},   {34.8, -9.4}, {36.6, -9},        {36.7, -5},  {36.4, 0, CORNER},
     {37, -5},      {39.4, -9.5},  {41.6, -9},    {41.8, -5},   {41.4, 0, CORNER}, {42, -5},    {44.4, -9.5},
     {46.7, -9},    {46.9, -4},    {47.6, -.6},   {49.6, -.4},  {57.6, -9},        {55, -10},   {52.5, -6.6},
     {53, -1.6},    {55.6, 0},     {58.5, -3.2},  {58.6, -7.6}, {56.8, -9.8},      {60, -8.4},  {65.1, -11}},
    // The flourish under the name
    {{62, 1.6}, {46, 2}, {24, 3}, {6, 5.6}, {3, 7}, {10, 6.4}, {34, 5.4}}};

} // namespace

const std::vector<Line>& lines() {
    // The first line's size gives its pen a way of 946 units.
    static const std::vector<Line> both = {write("made by", MADE_BY, 3.64026, -272, -72),
                                           write("Kelmo", KELMO, 5.9, -168, 92)};
    return both;
}

} // namespace game::ui::intro_sign
