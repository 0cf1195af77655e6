/*
 * Paints small ornaments on a layer, one mark of a description at a time. `draw` chooses the
 * painter by the mark's name and hands names it does not know to `sketch`. Chains, studs and
 * fringes share `along`, which turns a line into evenly spaced places with a slope and a running
 * number, and remainders of that number vary colour and shape. Shapes are stacked from back to
 * front, so the order of the calls decides what stays visible. Shading takes the light from the
 * upper left.
 */
#include "portrait/ornament.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <random>

namespace portrait {

using namespace paint;

// Calls `paint` first at step / 2 and then once per step, measured along the whole line. With step
// 10 and segments of 12 and 20 the marks fall at 5, 15 and 25, numbered 0 to 2. Width is
// interpolated like the position, but the slope is that of the current segment. The step must be
// above zero, or the walk gets no further.
void along(const Points& line, double step, const std::function<void(Point, double, int)>& paint) {
    double way = step / 2;
    int n = 0;
    for (size_t i = 1; i < line.size(); i++) {
        Point a = line[i - 1], b = line[i];
        double l = distance(a, b), slope = std::atan2(b.y - a.y, b.x - a.x);
        for (; way < l; way += step, n++) {
            double t = way / l;
            paint({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.width + (b.width - a.width) * t}, slope, n);
        }
        // Carries the rest of the step round the corner: in the example way is 15 after the first
        // segment and becomes 3. It never drops below zero, so a segment of no length paints
        // nothing and is not divided by.
        way -= l;
    }
}

namespace {

// A cut stone: dark rim, table, facets that take the light one by one.
void gem(Layer& layer, double x, double y, double r, Colour c) {
    Material m{c, times(c, .68, .62, .78), times(c, .42, .36, .52), mix(c, hex(0xffffff), .7)};
    layer.oval(x + r * .08, y + r * .12, r * 1.2, r * 1.2, INK);
    layer.oval(x, y, r, r, m.shadow1);
    // Eight facets of 45 degrees. `lit` compares the middle of a facet with the direction of the
    // light and runs from -1 to 1: facet 4 gets .94 and is light, facet 0 opposite it gets -.94.
    // The dark ones switch between two shadows by parity, so that neighbours can be told apart.
    for (int i = 0; i < 8; i++) {
        double a = i * M_PI / 4 + .2, b = a + M_PI / 4,
               lit = -std::cos((a + b) / 2) * .6 - std::sin((a + b) / 2) * .8;
        layer.fill({{x + r * std::cos(a), y + r * std::sin(a)},
                    {x + r * std::cos(b), y + r * std::sin(b)},
                    {x + r * .5 * std::cos(b), y + r * .5 * std::sin(b)},
                    {x + r * .5 * std::cos(a), y + r * .5 * std::sin(a)}},
                   lit > .45   ? m.light
                   : lit > -.2 ? m.base
                   : i % 2     ? m.shadow2
                               : m.shadow1);
    }
    layer.oval(x, y, r * .52, r * .52, mix(m.base, m.light, .5));
    layer.fill({{x - r * .42, y + r * .1},
                {x - r * .1, y - r * .42},
                {x + r * .18, y - r * .36},
                {x - r * .3, y + r * .26}},
               hex(0xffffff, .9));
}

// Round petals about a coiled heart.
void rose(Layer& layer, double x, double y, double r, const Material& m) {
    double line = r > 14 ? 2.8 : 2;
    // Fills a petal and inks it at once, so each later petal covers the lines of those beneath it.
    // The calls must therefore go from the outer petals to the heart.
    auto petal = [&](double a, double far, double size, Colour c) {
        Points p = oval(x + far * std::cos(a), y + far * std::sin(a), size, size * .86, a, 36);
        layer.fill(p, c);
        contour(layer, p, line * .4, line, INK, .5);
    };
    for (int i = 0; i < 5; i++) {
        double a = -.3 + i * 2 * M_PI / 5;
        petal(a, r * .50, r * .52, std::cos(a) * .6 + std::sin(a) * .8 > .3 ? m.shadow1 : m.base);
    }
    petal(.9, r * .12, r * .56, m.shadow1);
    petal(-2.4, r * .10, r * .48, m.base);
    pen(layer,
        {{x - r * .34, y + r * .02},
         {x - r * .1, y - r * .32},
         {x + r * .26, y - r * .12},
         {x + r * .14, y + r * .2},
         {x - r * .1, y + r * .14},
         {x - r * .04, y - r * .06}},
        line, INK, .4, .3);
    layer.fill(form({{x - r * .36, y - r * .2},
                     {x - r * .16, y - r * .38},
                     {x - r * .02, y - r * .36},
                     {x - r * .22, y - r * .2}}),
               mix(m.light, hex(0xffffff), .3));
}

void sparkle(Layer& layer, double x, double y, double r) {
    double k = r * .14;
    layer.fill({{x, y - r},
                {x + k, y - k},
                {x + r * .8, y},
                {x + k, y + k},
                {x, y + r},
                {x - k, y + k},
                {x - r * .8, y},
                {x - k, y - k}},
               hex(0xfffdf2, .95));
}

} // namespace

// Cord, snake and rope are painted as one continuous band and return early, the other styles set
// separate links with `along`. A value of links that is not known here ends up with the oval links
// of curb, but without their highlight.
void Ornaments::chain(const Entry& mark, const Points& points) {
    std::string links = mark.text("links", "curb");
    double width = mark.number("width", 5);
    Material m = tones(mark, 0xf0bb4a);
    Colour bright = mix(m.light, hex(0xfffbe6), .6);
    Points line = curve(points);
    Colour stone = mark.colour("stone", hex(0xe8f4ff));
    if (links == "cord") {
        for (auto [w, c] : {std::pair{width + 3.4, INK}, std::pair{width, m.base}}) layer.line(line, w, c);
        layer.dashes(moved(line, -.8, -1), width * .35, m.light, 4, 3);
        return;
    }
    if (links == "snake" || links == "rope") {
        layer.line(moved(line, .6, 1), width + 3.6, INK);
        layer.line(line, width, m.base);
        // Inside `placed` x runs along the line and y across it, so each mark is drawn about the
        // origin and turns with the slope.
        along(line, width * .72, [&](Point p, double slope, int n) {
            layer.placed(p.x, p.y, slope, 1, [&] {
                if (links == "rope") {
                    layer.line({{-width * .3, width * .45}, {width * .3, -width * .45}}, width * .30,
                               n % 2 ? m.shadow1 : m.shadow2);
                    layer.line({{-width * .05, width * .1}, {width * .3, -width * .3}}, width * .16, bright);
                } else {
                    layer.line({{0, -width * .45}, {0, width * .45}}, 1.2, m.shadow1);
                }
            });
        });
        if (links == "snake") layer.line(moved(line, -width * .12, -width * .18), width * .24, bright);
        return;
    }
    // Each step is fitted to the size of its link. The ink of a box link reaches 1.2 w to either
    // side and its colour .98 w, so at 2.2 w the next ink starts at 1.0 w and spares the colour
    // before it. Curb ovals are 2.08 w long and overlap at 1.9 w. Change size and step together.
    double step = links == "ball" || links == "bead" ? width * 2.1
                  : links == "tennis"                ? width * 2.05
                  : links == "box"                   ? width * 2.2
                                                     : width * 1.9;
    along(line, step, [&](Point p, double slope, int n) {
        // A point's own width enlarges its link, but only above 1.01: with width 5 a point of 1.5
        // gives 7.5, while a point of 1 or less gives 5. The step does not grow with it, so larger
        // links crowd closer.
        double w = width * (p.width > 1.01 ? p.width : 1);
        if (links == "tennis") {
            layer.oval(p.x + .5, p.y + .8, w * 1.22, w * 1.22, INK);
            layer.oval(p.x, p.y, w * 1.02, w * 1.02, m.base);
            gem(layer, p.x, p.y, w * .74, stone);
            return;
        }
        if (links == "ball" || links == "bead") {
            Material bead = links == "bead" && n % 2 ? material(mark.colour("second", m.base)) : m;
            layer.oval(p.x + .6, p.y + 1, w * 1.22, w * 1.22, INK);
            layer.oval(p.x, p.y, w, w, bead.base);
            layer.oval(p.x + w * .28, p.y + w * .3, w * .62, w * .6, bead.shadow1);
            layer.oval(p.x - w * .1, p.y - w * .1, w * .66, w * .66, bead.base);
            layer.oval(p.x - w * .34, p.y - w * .4, w * .28, w * .22, hex(0xffffff, .9));
            return;
        }
        layer.placed(p.x, p.y, slope, 1, [&] {
            if (links == "box") {
                double h = n % 2 ? w : w * .62;
                layer.fill(box(-w * 1.2, -h - 1.4, w * 2.4, 2 * h + 3.4, 2), INK);
                layer.fill(box(-w * .98, -h, w * 1.96, 2 * h, 1.4), n % 2 ? m.base : m.shadow1);
                if (n % 2) {
                    layer.fill(box(-w * .98, -h, w * 1.96, h * .5, 1), bright);
                    layer.fill(box(-w * .4, -h * .2, w * .8, h * .7, 1), m.shadow2);
                }
            } else {
                bool front = n % 2;
                layer.oval(0, 1, w * 1.30, front ? w * 1.1 : w * .74, INK);
                layer.oval(0, 0, w * 1.04, front ? w * .82 : w * .48, front ? m.base : m.shadow1);
                if (front) layer.oval(0, .3, w * .48, w * .3, m.shadow2);
            }
        });
        // Painted outside `placed`, so the highlight stays on the upper left of the link whatever
        // the slope. Tennis, ball and bead have returned by now, so iced has no effect on them.
        if (links == "curb" && n % 2) layer.oval(p.x - w * .32, p.y - w * .42, w * .34, w * .22, bright);
        if (mark.has("iced") && n % 2) gem(layer, p.x, p.y, w * .46, stone);
    });
}

void Ornaments::fringe(const Entry& mark, const Points& points) {
    double longest = mark.number("long", 70), every = mark.number("every", 9), width = mark.number("width", 5);
    Material m = tones(mark, 0xf1bd4b);
    along(curve(points), every, [&](Point p, double, int n) {
        // Remainders stand in for chance, and the lengths repeat after 12 threads. With long=70
        // thread 3 is the shortest, 70 + 0 - 15 = 55, and sways by -3; thread 8 is the longest, 70
        // + 12 - 0 = 82, and sways by 3.
        double l = longest + n % 3 * 6 - n % 4 * 5, sway = (n % 3 - 1) * 3;
        Points thread = {{p.x, p.y, width * .9}, {p.x + 1, p.y + l * .5, width}, {p.x + sway, p.y + l, width * .6}};
        Points outline = thread;
        for (Point& q : outline) q.width += 2.8;
        ink(layer, outline);
        ink(layer, thread, n % 3 == 1 ? m.shadow1 : n % 5 == 2 ? m.light : m.base);
    });
}

void Ornaments::fur(const Entry& mark, const Points& points) {
    Ribbon band(points, 120);
    Material m = tones(mark, 0xe8d8c4);
    double tuft = mark.number("tuft", 15);
    std::mt19937 chance(11);
    // Takes 24 bits and divides by 2 to the 24th, which gives a up to, but not including, b. The
    // seed is fixed, so the fur is the same on every run. One more call anywhere changes all the
    // tufts after it.
    auto random = [&chance](double a, double b) { return a + (b - a) * (chance() >> 8) / 16777216.; };
    int steps = int(band.length() / 5);
    Layer own = layer.sibling();
    auto hair = [&](double t, double s, double size, Colour c) {
        Point p = band.at(t, s), middle = band.at(t, 0);
        // At the edges tufts stand off, further in they hang down.
        double away = std::atan2(p.y - middle.y, p.x - middle.x), down = M_PI / 2;
        // In the outer part the direction is the sum of a unit vector away from the middle and .6
        // of one pointing down. Away to the right gives (1, .6), about 31 degrees below level;
        // away straight up still points up, since -1 + .6 is negative.
        double a = std::fabs(s) > .5
                       ? std::atan2(std::sin(away) + .6 * std::sin(down), std::cos(away) + .6 * std::cos(down))
                       : down + random(-.5, .5);
        own.fill(Ribbon({{p.x, p.y, size * .30},
                         {p.x + std::cos(a) * size * .6, p.y + std::sin(a) * size * .6, size * .22},
                         {p.x + std::cos(a + .3) * size, p.y + std::sin(a + .3) * size, .4}},
                        8)
                     .outline(),
                 c);
    };
    own.fill(band.outline(), m.base);
    for (int i = 0; i <= steps; i++)
        for (double s : {-.92, .92}) hair(double(i) / steps, s, tuft * random(.8, 1.25), m.base);
    // Taken while `own` holds just the band and its edge tufts, which make the silhouette. The
    // rows that follow go to `own` alone, and that is put over the outline at the end.
    Layer outline = layer.sibling();
    thing(outline, {.thin = 1.8, .thick = 4.4}, [&](Layer& t) { t.put(own); });
    // Tufts lie in rows: dark ones on the side away from the light, a few bright ones towards it.
    for (int i = 0; i < steps * 5; i++) {
        // The + 4 in the divisor makes room for the jitter and keeps t below 1: with 10 steps the
        // last tuft stays under (49 + 4) / 54.
        double t = (i + random(0, 4)) / (steps * 5 + 4), s = random(-.95, .95);
        Point p = band.at(t, s), middle = band.at(t, 0);
        // Measures how far the root lies towards the lower right, as a share of the band's width,
        // and adds some chance. An offset of (6, 8) at width 20 gives .5, with jitter .15 to .85,
        // so the tuft may be base, half shade or full shade. The floor of 1 guards the division
        // where the band narrows to nothing.
        double shade =
            ((p.x - middle.x) * .6 + (p.y - middle.y) * .8) / std::max(1., middle.width) + random(-.35, .35);
        hair(t, s, tuft * random(.6, 1.1),
             shade > .62    ? m.shadow1
             : shade > .30  ? mix(m.base, m.shadow1, .55)
             : shade > -.45 ? m.base
                            : mix(m.base, m.light, .8));
    }
    layer.put(outline);
    layer.put(own);
}

void Ornaments::ruffle(const Entry& mark, const Points& points) {
    Ribbon band(points, 120);
    Material m = tones(mark, 0xfaf2ea);
    // Whole waves only, and at least three: 100 pixels at 17 make 5. Eight samples to a wave and
    // one to finish give 41 points on each edge.
    int waves = std::max(3, int(band.length() / mark.number("every", 17)));
    Points inner, outer;
    for (int i = 0; i <= waves * 8; i++) {
        double t = double(i) / (waves * 8);
        inner.push_back(band.at(t, -.85));
        outer.push_back(band.at(t, .82 + .2 * std::sin(t * waves * 2 * M_PI)));
    }
    Points closed = joined(inner, reversed(outer));
    layer.fill(closed, m.base);
    layer.clipped(closed, [&] {
        for (int i = 0; i < waves; i++) {
            // A fold starts at .62 of its wave, where the edge is drawing in, and spreads .30 of a
            // wave to both sides, so neighbours do not touch. Its foot at 1.1 lies beyond the
            // edge, which reaches 1.02 at most, and the clip trims it.
            double t = (i + .62) / waves, d = .30 / waves;
            Point a = band.at(t, -.8), b = band.at(t - d, 1.1), c = band.at(t + d, 1.1);
            layer.fill({a, b, c}, m.shadow1);
            pen(layer, {a, band.at(t + d * .3, .2), c}, 2.4, alpha(INK, .8), .7);
        }
    });
    contour(layer, closed, 1.5, 3.2, INK, .5);
}

// Letters as strokes in a box of 4 by 6.
void Ornaments::letters(const Entry& mark, Point at) {
    using Strokes = std::vector<Points>;
    // Built on the first call and shared by the later ones. y grows downwards, so letters stand on
    // 6. A character without an entry, such as a space or a small letter, leads to `mark.fail`.
    static const std::map<char, Strokes> ALPHABET = {
        {'A', {{{0, 6}, {2, 0}, {4, 6}}, {{.8, 4}, {3.2, 4}}}},
        {'B', {{{0, 0}, {0, 6}, {3, 6}, {4, 4.6}, {3, 3}, {0, 3}}, {{0, 0}, {3, 0}, {3.7, 1.5}, {3, 3}}}},
        {'C', {{{4, 1}, {3, 0}, {1, 0}, {0, 1.4}, {0, 4.6}, {1, 6}, {3, 6}, {4, 5}}}},
        {'D', {{{0, 0}, {0, 6}, {2.6, 6}, {4, 4.4}, {4, 1.6}, {2.6, 0}, {0, 0}}}},
        {'E', {{{4, 0}, {0, 0}, {0, 6}, {4, 6}}, {{0, 3}, {3, 3}}}},
        {'F', {{{4, 0}, {0, 0}, {0, 6}}, {{0, 3}, {3, 3}}}},
        {'G', {{{4, 1}, {3, 0}, {1, 0}, {0, 1.4}, {0, 4.6}, {1, 6}, {3, 6}, {4, 5}, {4, 3.4}, {2.4, 3.4}}}},
        {'H', {{{0, 0}, {0, 6}}, {{4, 0}, {4, 6}}, {{0, 3}, {4, 3}}}},
        {'I', {{{2, 0}, {2, 6}}}},
        {'J', {{{4, 0}, {4, 4.6}, {3, 6}, {1, 6}, {0, 4.6}}}},
        {'K', {{{0, 0}, {0, 6}}, {{4, 0}, {0, 3.4}}, {{1.4, 2.4}, {4, 6}}}},
        {'L', {{{0, 0}, {0, 6}, {4, 6}}}},
        {'M', {{{0, 6}, {0, 0}, {2, 3.4}, {4, 0}, {4, 6}}}},
        {'N', {{{0, 6}, {0, 0}, {4, 6}, {4, 0}}}},
        {'O', {{{1, 0}, {3, 0}, {4, 1.4}, {4, 4.6}, {3, 6}, {1, 6}, {0, 4.6}, {0, 1.4}, {1, 0}}}},
        {'P', {{{0, 6}, {0, 0}, {3, 0}, {4, 1.6}, {3, 3.4}, {0, 3.4}}}},
        {'R', {{{0, 6}, {0, 0}, {3, 0}, {4, 1.6}, {3, 3.2}, {0, 3.2}}, {{1.8, 3.2}, {4, 6}}}},
        {'S', {{{4, 1}, {3, 0}, {1, 0}, {0, 1.4}, {1, 2.8}, {3, 3.2}, {4, 4.6}, {3, 6}, {1, 6}, {0, 5}}}},
        {'T', {{{0, 0}, {4, 0}}, {{2, 0}, {2, 6}}}},
        {'U', {{{0, 0}, {0, 4.6}, {1, 6}, {3, 6}, {4, 4.6}, {4, 0}}}},
        {'V', {{{0, 0}, {2, 6}, {4, 0}}}},
        {'W', {{{0, 0}, {1, 6}, {2, 2.6}, {3, 6}, {4, 0}}}},
        {'X', {{{0, 0}, {4, 6}}, {{4, 0}, {0, 6}}}},
        {'Y', {{{0, 0}, {2, 3}, {4, 0}}, {{2, 3}, {2, 6}}}},
        {'Z', {{{0, 0}, {4, 0}, {0, 6}, {4, 6}}}},
        {'0',
         {{{1, 0}, {3, 0}, {4, 1.4}, {4, 4.6}, {3, 6}, {1, 6}, {0, 4.6}, {0, 1.4}, {1, 0}}, {{3, 1.6}, {1, 4.4}}}},
        {'1', {{{.8, 1.4}, {2.2, 0}, {2.2, 6}}}},
        {'2', {{{0, 1.2}, {1, 0}, {3, 0}, {4, 1.4}, {3.4, 3}, {0, 6}, {4, 6}}}},
        {'3', {{{0, 0}, {4, 0}, {2, 2.5}, {4, 4}, {3, 6}, {0, 6}}}},
        {'4', {{{3, 6}, {3, 0}, {0, 4.2}, {4, 4.2}}}},
        {'5', {{{4, 0}, {0, 0}, {0, 2.6}, {3, 2.6}, {4, 4.2}, {3, 6}, {0, 6}}}},
        {'7', {{{0, 0}, {4, 0}, {1.4, 6}}}},
        {'8',
         {{{1, 0},
           {3, 0},
           {4, 1.5},
           {3, 3},
           {1, 3},
           {0, 4.5},
           {1, 6},
           {3, 6},
           {4, 4.5},
           {3, 3},
           {1, 3},
           {0, 1.5},
           {1, 0}}}},
        {'9', {{{4, 2.6}, {1, 3.2}, {0, 1.6}, {1, 0}, {3, 0}, {4, 1.6}, {3.6, 4}, {2, 6}}}},
        {'-', {{{.6, 3}, {3.4, 3}}}},
    };
    std::string text = mark.text("text", "");
    double size = mark.number("size", 30) / 6, step = size * 5.6, weight = mark.number("weight", 5),
           slant = mark.number("slant", 0);
    Colour c = mark.colour("colour", INK), shadow = mark.colour("shadow", NONE);
    // The gap after the last letter is left out of the centring. At size=30 a unit is 5 pixels and
    // a step 28, so three letters are 84 - 8 = 76 wide and start 38 left of `at`, whose y is their
    // top.
    double x = at.x - (text.size() * step - size * 1.6) / 2;
    for (char letter : text) {
        auto found = ALPHABET.find(letter);
        if (found == ALPHABET.end()) mark.fail(std::string("no letter ") + letter);
        for (int pass = shadow.a > 0 ? 0 : 1; pass < 2; pass++)
            for (Points stroke : found->second) {
                // The stroke is a copy, as the alphabet is shared and both passes start from the
                // box. Slant moves a point by its height above the foot: at .2 the top shifts 1.2
                // units and the foot stays. Pass 0 is the shadow, half a line's weight to the
                // right and down.
                for (Point& p : stroke)
                    p = {x + (p.x + (6 - p.y) * slant) * size + (pass ? 0 : weight * .5),
                         at.y + p.y * size + (pass ? 0 : weight * .5)};
                layer.line(stroke, weight, pass ? c : shadow);
            }
        x += step;
    }
}

// True once an ornament is painted. For any other name the answer is that of `sketch.draw`, and
// the check at the end is skipped.
bool Ornaments::draw(const Entry& mark) {
    const std::string& kind = mark.name;
    if (kind == "chain") {
        sketch.sides(mark, [&](const Points& p, int) { chain(mark, p); });
    } else if (kind == "gems") {
        Colour c = mark.colour("colour", hex(0xe8f4ff));
        sketch.sides(mark, [&](const Points& stones, int) {
            for (const Point& p : stones) gem(layer, p.x, p.y, p.width, c);
        });
    } else if (kind == "studs") {
        Material m = tones(mark, 0xe0d8e4);
        double r = mark.number("radius", 3), every = mark.number("every", 12);
        sketch.sides(mark, [&](const Points& p, int) {
            along(curve(p), every, [&](Point q, double, int) {
                layer.oval(q.x + .5, q.y + .8, r + 1.4, r + 1.4, INK);
                layer.oval(q.x, q.y, r, r, m.base);
                layer.oval(q.x - r * .3, q.y - r * .35, r * .4, r * .34, hex(0xffffff, .9));
            });
        });
    } else if (kind == "buttons") {
        Material m = tones(mark, 0xe9b94c);
        double r = mark.number("radius", 5);
        sketch.sides(mark, [&](const Points& buttons, int) {
            for (const Point& p : buttons) {
                layer.oval(p.x + .8, p.y + 1.2, r + 1.6, r + 1.6, INK);
                layer.oval(p.x, p.y, r, r, m.base);
                if (r > 4) layer.oval(p.x + r * .12, p.y + r * .15, r * .58, r * .58, m.shadow1);
                layer.oval(p.x - r * .3, p.y - r * .35, r * .38, r * .3, hex(0xffffff, .65));
            }
        });
    } else if (kind == "zip") {
        Colour c = mark.colour("colour", hex(0xd8cfd6));
        double width = mark.number("width", 4);
        sketch.sides(mark, [&](const Points& p, int) {
            Points line = curve(p);
            layer.line(line, width + 4, INK);
            layer.line(line, width, c);
            layer.dashes(line, width * .8, INK, 2, 3);
            // The pull hangs from the first point, so the direction in which the line is given
            // decides its end. Ink of 8.8 by 21 under 4.8 by 17 leaves a rim of 2 all round.
            Point end = line.front();
            if (!mark.has("plain")) {
                layer.fill(box(end.x - 4.4, end.y - 3, 8.8, 21, 3), INK);
                layer.fill(box(end.x - 2.4, end.y - 1, 4.8, 17, 2), c);
            }
        });
    } else if (kind == "stars") {
        Material m = tones(mark, 0xf1bd4b);
        sketch.sides(mark, [&](const Points& stars, int) {
            for (const Point& p : stars) {
                Points s = star(p.x, p.y, p.width);
                layer.fill(s, m.base);
                layer.clipped(s, [&] { layer.fill(box(p.x + 1, p.y - p.width, p.width, 2 * p.width), m.shadow1); });
                if (p.width > 7) contour(layer, dense(s, 3), 1.4, 2.6, INK, .4);
            }
        });
    } else if (kind == "roses") {
        Material m = tones(mark, 0xe0607e);
        sketch.sides(mark, [&](const Points& roses, int) {
            for (const Point& p : roses) rose(layer, p.x, p.y, p.width, m);
        });
    } else if (kind == "sparkle") {
        sketch.sides(mark, [&](const Points& sparks, int) {
            for (const Point& p : sparks) sparkle(layer, p.x, p.y, p.width);
        });
    } else if (kind == "fringe") {
        sketch.sides(mark, [&](const Points& p, int) { fringe(mark, p); });
    } else if (kind == "fur") {
        sketch.sides(mark, [&](const Points& p, int) { fur(mark, p); });
    } else if (kind == "ruffle") {
        sketch.sides(mark, [&](const Points& p, int) { ruffle(mark, p); });
    } else if (kind == "letters") {
        // Letters do not go through `sketch.sides`, so the fit is applied here, and only the first
        // point counts.
        Points at = fit ? fit(mark.points) : mark.points;
        if (at.empty()) mark.fail("letters need their place");
        letters(mark, at[0]);
    } else {
        return sketch.draw(mark);
    }
    mark.expectAllRead();
    return true;
}

} // namespace portrait
