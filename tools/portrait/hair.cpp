/*
 * Paints a hairstyle from its description into four layers: colour and lines, each for the hair
 * behind the head and in front of it. paintHair gives the marks of each part to HairPainter::all,
 * which picks a painter by the mark's name; most of the larger shapes are built from lock or end
 * in contour. A painter first erases the lines below its outline and then fills and inks it, so
 * the order of marks is the order of stacking. Edge light and the shadow on the face come last,
 * because they are cut from the finished hair.
 */
#include "portrait/hair.h"
#include "portrait/ornament.h"
#include "portrait/parts.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

namespace {

// Where hair ends on the forehead and temples; right half from the middle outwards.
const Points HAIRLINE = {{0, 403}, {28, 402}, {58, 405}, {84, 413}, {95, 434, 1, true}, {100, 456}, {109, 472}};

// A guide that swings from side to side, freely towards its tip.
Points waved(const Points& guide, double swing, double count, double start) {
    // Each point is pushed along the line from the band's middle to its side, by a sine that
    // reaches its full swing after a third of the way, so the root stays in place. Six steps go to
    // a swing: count 3 gives 19 points. The start is counted in whole swings, so .5 begins on the
    // opposite side.
    Ribbon straight(guide, 120);
    Points out;
    int n = std::max(8, int(count * 6));
    for (int i = 0; i <= n; i++) {
        double t = double(i) / n;
        Point middle = straight.at(t, 0), side = straight.at(t, 1);
        // The lower limit keeps a guide of no width from dividing by zero below.
        double l = std::max(1e-6, distance(middle, side)), free = std::min(1., t * 3);
        double shift = swing * free * std::sin(2 * M_PI * (count * t + start));
        out.push_back(
            {middle.x + (side.x - middle.x) / l * shift, middle.y + (side.y - middle.y) / l * shift, middle.width});
    }
    return out;
}

// The numbers are swing, count and an optional start; with fewer than two the guide stays as it
// is. A fan waves its strands itself and hands them straight to their painters, so they don't pass
// through here and are not waved twice.
Points withWave(const Entry& mark, const Points& guide) {
    std::vector<double> wave = mark.numbers("wave");
    if (wave.size() < 2) return guide;
    return waved(guide, wave[0], wave[1], wave.size() > 2 ? wave[2] : 0);
}

// A smooth line with bumps on its outer (left-hand) side.
Points scalloped(const Points& line, double bump, double height, const std::function<double()>& random) {
    double total = length(line), way = 0;
    int count = std::max(3, int(total / bump));
    // One height more than there are bumps, because f reaches count itself at the last point.
    std::vector<double> high(count + 1);
    for (double& h : high) h = height * (.65 + .7 * random());
    Points out;
    for (size_t i = 0; i < line.size(); i++) {
        if (i) way += distance(line[i - 1], line[i]);
        double f = way / total * count;
        // The neighbours on both sides give the direction; at the two ends the point itself stands
        // in for the missing one.
        Point a = line[i ? i - 1 : 0], b = line[std::min(i + 1, line.size() - 1)];
        double l = std::max(1e-6, distance(a, b));
        // The power below 1 makes the bumps broad and the notches between them narrow.
        double out1 =
            high[std::min<size_t>(size_t(f), high.size() - 1)] * std::pow(std::fabs(std::sin(M_PI * f)), .7);
        // On a line running to the right this shift goes up the canvas. A closed outline therefore
        // has to run clockwise as seen on the canvas, or its bumps point inwards.
        out.push_back({line[i].x + (b.y - a.y) / l * out1, line[i].y - (b.x - a.x) / l * out1});
    }
    return out;
}

// The box around some points. It starts inside out so that the first point sets all four sides;
// without points it stays that way and has a negative size.
struct Bounds {
    double left = 1e9, right = -1e9, top = 1e9, bottom = -1e9;
    explicit Bounds(const Points& points) {
        for (const Point& p : points) {
            left = std::min(left, p.x), right = std::max(right, p.x);
            top = std::min(top, p.y), bottom = std::max(bottom, p.y);
        }
    }
    double x() const { return (left + right) / 2; }
    double y() const { return (top + bottom) / 2; }
    double width() const { return right - left; }
    double height() const { return bottom - top; }
};

// Counts the edges to the right of the point: an odd number means inside. The half-open comparison
// counts a shared corner once and skips level edges, which would divide by zero.
bool contains(const Points& outline, double x, double y) {
    bool inside = false;
    for (size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        const Point &a = outline[i], &b = outline[j];
        if ((a.y > y) != (b.y > y) && x < (b.x - a.x) * (y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside;
}

} // namespace

HairPainter::LockStyle HairPainter::lockStyle(const Entry& mark) const {
    LockStyle style;
    style.ink = mark.number("ink", 4);
    style.strands = int(mark.number("strands", 2));
    std::vector<double> light = mark.numbers("light");
    // The numbers are a start and a length along the lock, not a start and an end. Any other count
    // of numbers keeps the defaults of LockStyle.
    if (light.size() == 2) style.lightFrom = light[0], style.lightLength = light[1];
    // Has to follow the line above, so that "dull" wins over a given light.
    if (mark.has("dull")) style.lightLength = 0;
    style.tone = mark.has("deep") ? 2 : mark.has("mid") ? 1 : 0;
    style.root = mark.number("root", 0);
    return style;
}

// Light, two crisp shadows on the side away from the light, ink that swells, a few fine strands.
void HairPainter::lock(const Points& guide, const LockStyle& style) {
    Ribbon band(guide);
    double lit = band.lightSide();
    Points outline = band.outline();
    // Takes away the ink of whatever lies below, so that a lock painted later covers the earlier
    // ones.
    lines.erase(outline);
    Colour base = style.tone == 0 ? HAIR : style.tone == 1 ? mix(HAIR, HAIR_SHADOW1, .5) : HAIR_SHADOW1;
    Colour shadow = style.tone == 2 ? HAIR_SHADOW2 : mix(HAIR_SHADOW1, HAIR, style.tone ? 0 : .12);
    colour.fill(outline, base);
    colour.clipped(outline, [&] {
        // Both shadows start beyond the edge at 1.3 and are cut by the clip, so no strip of the
        // base colour is left along the rim.
        colour.fill(band.zone(-lit * 1.3, -lit * .30), shadow);
        colour.fill(band.zone(-lit * 1.3, -lit * .74), HAIR_SHADOW2);
        if (style.root > 0) colour.fill(band.sliver(-.12, style.root, -1.2, 1.2, .5), HAIR_SHADOW2);
        if (style.lightLength > 0)
            colour.fill(band.sliver(style.lightFrom, style.lightFrom + style.lightLength, lit * .05, lit * .72, .8),
                        HAIR_LIGHT);
    });
    // The shine on the lines is a little shorter and narrower than the light in the colour, which
    // leaves a rim of plain light around it.
    if (style.lightLength > 0)
        lines.fill(
            band.sliver(style.lightFrom + .02, style.lightFrom + style.lightLength - .02, lit * .16, lit * .62, .8),
            alpha(SHINE, .17));
    // The side away from the light gets the heavier stroke: with ink 4 it is 4.6 against 2.88 on
    // the lit side.
    pen(lines, band.strand(0, 1, -lit, -lit, 26), style.ink * 1.15, INK, .55, .2);
    pen(lines, band.strand(0, 1, lit, lit, 26), style.ink * .72, INK, .6, .2);
    for (int i = 0; i < style.strands; i++) {
        // Spreads the strands evenly over the middle of the lock and draws them together towards
        // the tip: two strands start at -.275 and .275 and end at .6 of that. The remainders by 3
        // stagger where they begin and end.
        double side = -.55 + 1.1 * (i + .5) / style.strands;
        pen(lines, band.strand(.08 + .1 * (i % 3), .95 - .12 * ((i + 1) % 3), side, side * .6, 20), style.ink * .42,
            alpha(INK, .75), .5, .1);
    }
}

// Collects the guides of a fan or combed area, mirrored for the left side. Both painters pair the
// points of neighbouring guides by index and blend guide a with a + 1, so at least two guides with
// equally many points are required.
std::vector<Points> HairPainter::guides(const Entry& mark, bool mirror) const {
    std::vector<Points> out;
    for (const Entry& guide : mark.parts) {
        if (guide.name == "bead") continue; // hangs on each of the fan's ropes
        if (guide.name != "guide") guide.fail("a " + mark.name + " holds guides");
        if (!out.empty() && out[0].size() != guide.points.size()) guide.fail("all guides need as many points");
        out.push_back(mirror ? mirrored(guide.points) : guide.points);
    }
    if (out.size() < 2) mark.fail("a " + mark.name + " needs two guides");
    return out;
}

// Strips between neighbouring strands, toned by where they lie; a band of gloss; many fine strands.
void HairPainter::combed(const Entry& mark, bool mirror) {
    constexpr int STRIPS = 26, STEPS = 30;
    std::vector<Points> given = guides(mark, mirror), strands;
    bool deep = mark.has("deep");
    std::vector<double> shine = mark.numbers("light");
    double from = shine.size() == 2 ? shine[0] : .26, to = from + (shine.size() == 2 ? shine[1] : .26);
    for (int i = 0; i <= STRIPS; i++) {
        // f is the strand's place among the guides, split into guide a and the rest t. With three
        // guides strand 13 has f = 1 and lies on the middle one. Strand 26 has f = 2; the limit
        // makes that a = 1 and t = 1, so that a + 1 still exists.
        double f = double(i) / STRIPS * (given.size() - 1);
        size_t a = std::min(size_t(f), given.size() - 2);
        Points own;
        double t = f - a;
        // The curve needs a guide on either side of the pair; at the borders the outermost one is
        // used twice.
        const Points &g0 = given[a ? a - 1 : 0], &g1 = given[a], &g2 = given[a + 1],
                     &g3 = given[std::min(a + 2, given.size() - 1)];
        auto between = [t](double p0, double p1, double p2, double p3) { // smooth from guide to guide
            return p1 + .5 * t * (p2 - p0 + t * (2 * p0 - 5 * p1 + 4 * p2 - p3 + t * (3 * (p1 - p2) + p3 - p0)));
        };
        for (size_t k = 0; k < g1.size(); k++)
            own.push_back(
                {between(g0[k].x, g1[k].x, g2[k].x, g3[k].x), between(g0[k].y, g1[k].y, g2[k].y, g3[k].y)});
        // All strands get the same number of steps, so that equal indices lie side by side in the
        // strips below.
        strands.push_back(Ribbon(own, STEPS).strand(0, 1, 0, 0, STEPS));
    }
    Points ends, starts;
    for (const Points& strand : strands) {
        starts.push_back(strand.front());
        ends.push_back(strand.back());
    }
    // Once around: down the first strand, along the tips, up the last strand and back along the
    // roots.
    Points outline = joined(joined(strands.front(), ends), joined(reversed(strands.back()), reversed(starts)));
    lines.erase(outline);
    colour.fill(outline, deep ? HAIR_SHADOW1 : HAIR);
    // The area between strands i and i + 1 from t0 to t1. Both are turned into indices, so they
    // have to stay within 0 and 1, and i below STRIPS.
    auto strip = [&](int i, double t0, double t1) {
        Points a, b;
        for (int k = int(t0 * STEPS); k <= int(t1 * STEPS); k++) {
            a.push_back(strands[i][k]);
            b.push_back(strands[i + 1][k]);
        }
        return joined(a, reversed(b));
    };
    auto toned = [&](const Points& area, Colour c) {
        colour.fill(area, c);
        colour.line(joined(area, {area.front()}), .8, c); // no hair line between neighbours
    };
    for (int i = 0; i < STRIPS; i++) {
        // The strip's x halfway down decides its tone: beyond 84 on the right it is darkest,
        // beyond 34 a step lighter, and further left just the tips are shaded. The wave shifts the
        // borders from strip to strip, so that they don't form one straight cut.
        double x = strands[i][STEPS / 2].x, wave = .05 * std::sin(i * 1.9);
        if (x > 84)
            toned(strip(i, 0, 1), HAIR_SHADOW2);
        else if (x > 34 || deep)
            toned(strip(i, 0, 1), deep ? HAIR_SHADOW2 : HAIR_SHADOW1);
        else
            toned(strip(i, .80 + wave, 1), HAIR_SHADOW1);
        // Leaves out strips 3, 8, 13, 18 and 23, which breaks the band of gloss.
        if (deep || i % 5 == 3) continue;
        // The limits are needed because the wave can carry the band past the ends of the strands,
        // and strip doesn't check its indices.
        Points gloss = strip(i, std::max(0., from + wave), std::min(1., to + wave * 2));
        // One step lighter than the tone the strip was given above.
        colour.fill(gloss, x > 84 ? HAIR_SHADOW1 : x > 34 ? HAIR : HAIR_LIGHT);
        lines.fill(gloss, alpha(SHINE, x > 34 ? .07 : .15));
    }
    // The first and last strands are left to the contour, which inks them as part of the outline.
    for (int i = 1; i < STRIPS; i++)
        pen(lines, strands[i], i % 4 == 0 ? 2.8 : 1.5, alpha(INK, i % 4 == 0 ? .85 : .5), i % 2 ? .7 : .4, .2);
    contour(lines, outline, 1.4, mark.number("ink", 4), INK, .6);
}

// Spreads locks, ropes, plaits or ringlets between the guides. The mark's own settings apply to
// each of them, and later ones lie over earlier ones.
void HairPainter::fan(const Entry& mark, bool mirror) {
    int count = int(mark.number("count", 5));
    double uneven = mark.number("uneven", 4);
    std::vector<double> wave = mark.numbers("wave");
    LockStyle style = lockStyle(mark);
    std::vector<Points> guides = this->guides(mark, mirror);
    for (int i = 0; i < count; i++) {
        // Five strands over three guides stand at 0, .5, 1, 1.5 and 2; the second lies halfway
        // between the first two guides. A single strand follows the first guide.
        double f = count > 1 ? double(i) / (count - 1) * (guides.size() - 1) : 0;
        size_t a = std::min(size_t(f), guides.size() - 2);
        double t = f - a;
        Points own;
        for (size_t k = 0; k < guides[a].size(); k++) {
            Point p = guides[a][k], q = guides[a + 1][k];
            // The disorder grows from nothing at the root to its full size at the tip, so the
            // roots stay in line.
            double free = double(k) / (guides[a].size() - 1) * uneven;
            own.push_back({p.x + (q.x - p.x) * t + random(-1, 1) * free,
                           p.y + (q.y - p.y) * t + random(-1, 1) * free,
                           (p.width + (q.width - p.width) * t) * random(.92, 1.08)});
        }
        // Each strand starts its wave .13 of a swing after its neighbour, or the whole fan would
        // sway as one.
        if (wave.size() >= 2) own = waved(own, wave[0], wave[1], (wave.size() > 2 ? wave[2] : 0) + i * .13);
        std::string of = mark.text("of", "lock");
        if (of == "rope") {
            rope(mark, own);
        } else if (of == "plait") {
            plait(mark, own);
        } else if (of == "ringlet") {
            ringlet(mark, own);
        } else {
            LockStyle each = style;
            // Changed on a copy, so that the shifts of the light don't add up from lock to lock.
            each.lightFrom += random(-.05, .05);
            lock(own, each);
        }
    }
}

// The skull's own hair. Other hair grows on top of it, so that no skin shows between locks.
void HairPainter::scalp(const Entry& mark) {
    double up = mark.number("volume", 8), out = mark.number("sides", 6), ends = mark.number("ends", 512);
    double line = mark.number("hairline", 0); // a receding or low hairline
    bool deep = mark.has("deep");
    // The right half of the outer edge, from the crown down to where the hair ends beside the ear.
    // The hairline, turned round, leads back up to the middle.
    Points half = {{0, 330 - up},       {54, 335 - up},   {92 + out * .7, 358 - up * .6},
                   {113 + out, 402},    {119 + out, 458}, {119 + out, ends - 12, 1, true},
                   {115, ends, 1, true}};
    Points inner = reversed(HAIRLINE);
    for (Point& p : inner) {
        // A positive value raises the hairline, by less at the temples: with 10 the middle goes
        // from 403 to 393 and the lowest point from 472 to 468.
        p.y -= line * (p.y < 450 ? 1 : .4);
        // Points of the hairline near or below the cut are dropped, or the outline would cross its
        // own lower end.
        if (p.y < ends - 8) half.push_back(p);
    }
    Points left = reversed(mirrored(half));
    // The mirrored half begins and ends on the axis with the same two points as the right half,
    // which must not appear twice.
    left.erase(left.begin());
    left.pop_back();
    Points whole = form(joined(half, left));
    lines.erase(whole);
    Material tone{HAIR, HAIR_SHADOW1, HAIR_SHADOW2, HAIR_LIGHT};
    if (deep) tone = {HAIR_SHADOW1, HAIR_SHADOW2, HAIR_SHADOW2, HAIR};
    shaded(colour, whole, tone, 12, 8);
    // Combed up from the hairline: where locks part, it looks like hair and not like a cap.
    lines.clipped(whole, [&] {
        for (int i = -8; i <= 8; i++) {
            // The root follows the hairline, which falls towards the temples: 404 in the middle
            // and about 423 at x = 92. The strokes start a little below it, lean together towards
            // the crown and are cut by the clip.
            double x = i * 11.5, root = 404 + std::fabs(x) * std::fabs(x) * .0022 - line, bow = 10 + 3 * (i % 3);
            pen(lines, {{x, root + 4}, {x * .94, root - 26 - bow * .3}, {x * .72, 350 - up - bow}},
                i % 2 ? 1.7 : 2.8, alpha(INK, i % 2 ? .4 : .62), .25, .1);
        }
    });
    contour(lines, whole, 1.6, 4.6, INK, .6);
}

// Fills an outline with small spiral locks on a dark ground. The ground stays visible between them
// as the depth of the hair.
void HairPainter::curls(const Entry& mark, const Points& outline) {
    double size = mark.number("size", 22), turns = mark.number("turns", 1.15), ink = mark.number("ink", 3);
    bool deep = mark.has("deep");
    Bounds bounds(outline);
    lines.erase(outline);
    colour.fill(outline, HAIR_SHADOW2);
    contour(lines, outline, 2, 4, INK, .5);
    Points places;
    double apart = size * mark.number("apart", .95);
    // Throws points into the box and keeps those inside the outline that are further than "apart"
    // from all kept so far. The number of curls thus follows from the area, and the fixed number
    // of tries ends the search once nothing fits.
    for (int i = 0; i < 6000; i++) {
        Point p{random(bounds.left, bounds.right), random(bounds.top, bounds.bottom)};
        if (!contains(outline, p.x, p.y)) continue;
        if (std::all_of(places.begin(), places.end(), [&](Point q) { return distance(p, q) > apart; }))
            places.push_back(p);
    }
    // From the dark lower right to the light upper left, so that the lit curls lie on top.
    std::sort(places.begin(), places.end(),
              [](const Point& a, const Point& b) { return a.x * .45 + a.y > b.x * .45 + b.y; });
    for (const Point& p : places) {
        // Positive towards the upper left, negative towards the lower right and 0 in the middle of
        // the box, where a curl gets the middle tone and no light.
        double light = -((p.x - bounds.x()) / bounds.width() * .9 + (p.y - bounds.y()) / bounds.height() * 1.2);
        double start = random(0, 2 * M_PI), way = random() < .5 ? 1 : -1, r = size * random(.8, 1.15);
        Points guide;
        for (int k = 0; k <= 9; k++) {
            // The spiral winds inwards: its radius falls by 7 % of the start with each step and
            // ends at 37 %.
            double a = start + way * turns * 2 * M_PI * k / 9, q = r * (1 - .07 * k);
            guide.push_back({p.x + q * std::cos(a) * .62, p.y + q * std::sin(a) * .62,
                             size * .27 * std::sin(M_PI * std::clamp(k / 9. * .9 + .06, 0., 1.)) + .6});
        }
        LockStyle style;
        style.ink = ink;
        style.strands = 0;
        style.tone = deep || light < -.32 ? 2 : light < .05 ? 1 : 0;
        style.lightLength = light > .12 && !deep ? .3 : 0;
        style.lightFrom = .3;
        lock(guide, style);
    }
}

// A corkscrew: each turn shows a bright front and a dark back.
void HairPainter::ringlet(const Entry& mark, const Points& guide) {
    Ribbon band(guide, 140);
    double step = mark.number("step", 26);
    // A length of 130 with steps of 26 gives five turns; short guides still get two.
    int turns = std::max(2, int(band.length() / step));
    bool deep = mark.has("deep");
    // The dark back, narrower than the turns, shows through where they leave gaps.
    Points core = band.zone(-.55, .55);
    lines.erase(core);
    colour.fill(core, HAIR_SHADOW2);
    // From the tip to the root, so that each turn overlaps the one below it.
    for (int i = turns - 1; i >= 0; i--) {
        double t = double(i) / turns, d = 1. / turns, w = band.at(t + d * .5, 0).width;
        Point a = band.at(t, -1), b = band.at(t + d * .55, 0), c = band.at(t + d * 1.05, 1);
        // Limited by the step as well as by the width, so that a wide guide doesn't swell its
        // turns into each other.
        double thick = std::min(step * .52, w * .75);
        LockStyle style;
        style.ink = mark.number("ink", 3);
        style.strands = 1;
        style.tone = deep ? 2 : 0;
        style.lightFrom = .22;
        style.lightLength = deep ? 0 : .4;
        lock({{a.x, a.y, thick * .25}, {b.x, b.y + step * .12, thick}, {c.x, c.y, thick * .25}}, style);
    }
    // Beads come last because each lock erases the lines it covers, and beads are painted there.
    for (const Entry& part : mark.parts) bead(part, guide);
}

// Soft bulges, one shadow side, one long light, sparse slanting marks: a mark on every turn reads as roof tiles.
void HairPainter::rope(const Entry& mark, const Points& guide) {
    Ribbon band(guide, 140);
    double step = mark.number("step", 26);
    bool deep = mark.has("deep");
    int turns = std::max(3, int(band.length() / step));
    Points a, b;
    // Eight points to a turn. The right-hand term .5 shifts one side by half a bulge, so that one
    // edge swells where the other draws in and the rope looks twisted. The half width runs from
    // .88 to 1.01 of the guide's.
    for (int i = 0; i <= turns * 8; i++) {
        double t = double(i) / (turns * 8);
        a.push_back(band.at(t, -(.88 + .13 * std::fabs(std::sin(M_PI * t * turns)))));
        b.push_back(band.at(t, .88 + .13 * std::fabs(std::sin(M_PI * (t * turns + .5)))));
    }
    Points outline = joined(a, reversed(b));
    double lit = band.lightSide();
    lines.erase(outline);
    colour.fill(outline, deep ? HAIR_SHADOW1 : HAIR);
    colour.clipped(outline, [&] {
        colour.fill(band.zone(-lit * 1.4, -lit * .12), deep ? HAIR_SHADOW2 : HAIR_SHADOW1);
        colour.fill(band.zone(-lit * 1.4, -lit * .66), HAIR_SHADOW2);
        // Deep ropes lie in shadow and end here without any light.
        if (deep) return;
        colour.fill(band.sliver(.17, random(.36, .41), 0, lit * .74, .5), HAIR_LIGHT);
        colour.fill(band.sliver(.56, random(.66, .71), lit * .1, lit * .66, .5), mix(HAIR, HAIR_LIGHT, .6));
    });
    if (!deep) lines.fill(band.sliver(.18, .35, lit * .08, lit * .64, .5), alpha(SHINE, .17));
    contour(lines, outline, 1.4, mark.number("ink", 3.4), INK, .5);
    for (int i = 1; i < turns; i++) {
        // Skips some turns at random, by default where the number falls below .3.
        if (random() < mark.number("calm", .3)) continue;
        double t = (i + .3 * random()) / turns;
        Point p = band.at(t - .2 / turns, -lit * .95), m = band.at(t + .05 / turns, -lit * .2);
        Point q = band.at(t + .2 / turns, lit * random(.1, .6));
        // Ropes narrower than 12 get thinner marks in proportion: at 6 the stroke starts with 1.5
        // and not with 3.
        double k = std::min(1., band.at(t, 0).width / 12);
        ink(lines, {{p.x, p.y, 3 * k}, {m.x, m.y, 2 * k}, {q.x, q.y, .5}}, alpha(INK, .85));
    }
    for (const Entry& part : mark.parts) bead(part, guide);
}

// Lays short locks alternately from the left and the right across a dark core. Each one runs from
// its own side a little past the middle.
void HairPainter::plait(const Entry& mark, const Points& guide) {
    Ribbon band(guide, 140);
    double step = mark.number("step", 30);
    bool deep = mark.has("deep");
    int turns = std::max(3, int(band.length() / step));
    Points core = band.zone(-.7, .7, .02, .98);
    lines.erase(core);
    colour.fill(core, HAIR_SHADOW2);
    double lit = band.lightSide();
    // Two locks to a turn, from the tip to the root. Each is a whole turn long while the next
    // begins half a turn on, so half of every lock lies beneath its upper neighbour.
    for (int i = turns * 2 - 1; i >= 0; i--) {
        int side = i % 2 ? 1 : -1;
        double t = i / (turns * 2.), d = 1. / turns, w = band.at(t + d / 2, 0).width;
        Point a = band.at(t - d * .15, side * .62), b = band.at(t + d * .38, side * .52),
              c = band.at(t + d * 1.02, -side * .22);
        LockStyle style;
        style.ink = mark.number("ink", 3.2);
        style.strands = 2;
        // The side towards the light gets the plain tone and a light, the other one the middle
        // tone.
        style.tone = deep ? 2 : side == lit ? 0 : 1;
        style.lightLength = side == lit && !deep ? .4 : 0;
        lock({{a.x, a.y, w * .16}, {b.x, b.y, w * .50}, {c.x, c.y, w * .14}}, style);
    }
    for (const Entry& part : mark.parts) bead(part, guide);
}

// Hangs a row of small rings on a strand that is already painted. Ropes, plaits and ringlets pass
// all their parts here, which within a fan include its guides.
void HairPainter::bead(const Entry& mark, const Points& guide) {
    if (mark.name == "guide") return; // of the fan that this rope belongs to
    if (mark.name != "bead") mark.fail("only beads hang here");
    Ribbon band(guide, 140);
    double at = mark.number("at", .8), high = mark.number("height", 6.6);
    Material m = tones(mark, 0xe2a93a);
    for (int i = 0, n = int(mark.number("count", 2)); i < n; i++) {
        // "at" is a share of the guide's length, so the spacing is divided by that length. With
        // the height 6.6 a bead is 13.2 tall and the next one follows after 15.84.
        double t = at + i * (high * 2.4 / band.length());
        Point p = band.at(t, 0);
        double w = p.width * mark.number("width", .9);
        // On a strand that hangs straight down the slope is a quarter turn and the bead stays
        // upright; otherwise it tilts with the strand.
        lines.placed(p.x, p.y, band.slope(t) - M_PI / 2, 1, [&] {
            lines.fill(box(-w - 2, -high - 2, 2 * w + 4, 2 * high + 4, 4), INK);
            lines.fill(box(-w, -high, 2 * w, 2 * high, 3), m.base);
            lines.fill(box(w * .1, -high, w * .8, 2 * high, 2), m.shadow1);
            lines.fill(box(-w * .7, -high * .75, w * .35, high * 1.5, 1), mix(m.light, hex(0xfff6d8), .6));
        });
    }
    mark.expectAllRead();
}

// Scalloped outline and tone zones; hooked coils only where two tones meet and along the edge, calm areas between.
void HairPainter::coils(const Entry& mark, const Points& points) {
    bool open = mark.has("open"), deep = mark.has("deep");
    double size = mark.number("size", 1); // of the single coil
    auto rnd = [this] { return random(); };
    Points outline;
    if (open) {
        Points face;
        for (const Point& p : HAIRLINE) face.push_back(p);
        for (Point p : Points{{113, 484}, {116, 530}, {112, 576}}) face.push_back(p);
        // From the left ear's side over the forehead to the right; the second half leaves out its
        // first point, which the mirrored half already has on the axis.
        Points rim = joined(reversed(mirrored(face)), Points(face.begin() + 1, face.end()));
        // The outer edge ends on the right, so the hairline is turned round to lead back from
        // there. It gets no bumps.
        outline = joined(scalloped(curve(points), 48 * size, 9 * size, rnd), curve(reversed(rim)));
        // The outer edge runs from the left ear over the top to the right one; the hairline leads back.
    } else {
        // Closed by repeating the first point, so that the bumps also run along the last piece.
        Points edge = form(points);
        edge.push_back(edge.front());
        outline = scalloped(edge, 42 * size, 8 * size, rnd);
    }
    Bounds bounds(outline);
    // Open hair is measured from a fixed height of 410 up to its top, because its ends beside the
    // face stretch the box downwards.
    double cx = bounds.x(), cy = open ? 410 : bounds.y(), rx = bounds.width() / 2,
           ry = open ? cy - bounds.top : bounds.height() / 2;
    Material tone{HAIR, HAIR_SHADOW1, HAIR_SHADOW2, HAIR_LIGHT};
    if (deep) tone = {HAIR_SHADOW1, HAIR_SHADOW2, HAIR_SHADOW2, HAIR};
    auto puff = [&](double x, double y, double kx, double ky, int bumps) {
        Points ring = oval(x, y, kx, ky, 0, 160);
        ring.push_back(ring.front());
        return scalloped(ring, length(ring) / bumps, 10 * size, rnd);
    };
    lines.erase(outline);
    colour.fill(outline, tone.shadow2);
    colour.clipped(outline, [&] {
        // Each lighter puff is smaller and shifted up and to the left, which leaves the darker
        // tones as rims at the lower right.
        colour.fill(puff(cx - rx * .075, cy - ry * .09, rx * .95, ry * .96, 20), tone.shadow1);
        colour.fill(puff(cx - rx * .16, cy - ry * .19, rx * .87, ry * .85, 18), tone.base);
        if (!open) return;
        // Around the face the order is reversed: two darker puffs on top give the hair depth
        // behind the forehead and temples.
        colour.fill(puff(2, 478, 142, 112, 16), tone.shadow1);
        colour.fill(puff(4, 486, 124, 102, 16), tone.shadow2);
    });
    Points places;
    // Keeps points at least 14.5 apart, scaled by the size. Whichever comes first ends the search:
    // 460 places or 14000 tries.
    for (int i = 0; i < 14000 && places.size() < 460; i++) {
        Point p{random(bounds.left, bounds.right), random(bounds.top, bounds.bottom)};
        if (!contains(outline, p.x, p.y)) continue;
        if (std::all_of(places.begin(), places.end(), [&](Point q) { return distance(p, q) > 14.5 * size; }))
            places.push_back(p);
    }
    // A bell around an edge between tones: 1 on it and about .37 at a distance of .13.
    auto near = [](double value, double edge) { return std::exp(-std::pow((value - edge) / .13, 2)); };
    for (const Point& p : places) {
        double x = (p.x - cx) / rx, y = (p.y - cy) / ry, light = -(x * .62 + y * .78);
        bool inner = open && std::hypot(p.x / 132, (p.y - 482) / 104) < 1.12;
        // The chance of a coil. On the tone edge at light .46 it is about .9, in the calm area at
        // .24 about .19. Places near the rim or around the face gain extra.
        double keep = .10 + .8 * near(light, .46) + .75 * near(light, .02) + .5 * near(light, -.4) +
                      (std::hypot(x, y) > .86 ? .6 : 0) + (inner ? .35 : 0);
        if (random() > keep) continue;
        double r = random(6.5, 11.5) * size, a = random(0, 6.28), way = random() < .5 ? 1 : -1;
        Points hook;
        for (int k = 0; k <= 9; k++) {
            // Nine steps of .62 make 5.58, a little less than a full circle, while the radius
            // shrinks to about a quarter: an open hook.
            double t = a + way * k * .62, q = r * (1 - .085 * k);
            hook.push_back({p.x + q * std::cos(t), p.y + q * std::sin(t) * .88});
        }
        Colour bright = inner || deep ? HAIR_SHADOW1
                        : light > .3  ? HAIR_LIGHT
                        : light > -.1 ? mix(HAIR, HAIR_LIGHT, .35)
                                      : mix(HAIR_SHADOW1, HAIR, .6);
        // The light copy is shifted up and to the left and the dark one down and to the right, so
        // the coil seems raised. The clip keeps both inside the scalloped edge.
        colour.clipped(outline, [&] { pen(colour, moved(hook, -1.4, -1.6), 4.4, bright, .45, .25); });
        lines.clipped(outline, [&] {
            if (light > .3 && !inner && !deep) pen(lines, moved(hook, -1.6, -1.8), 2.6, alpha(SHINE, .12), .45, .2);
            pen(lines, moved(hook, 1.3, 1.5), 2.8, alpha(INK, .75), .45, .15);
        });
    }
    // A few springs leave the outline.
    Points edge = open ? curve(points) : form(points);
    int springs = int(mark.number("springs", 16));
    for (int i = 0; i < springs; i++) {
        // One spring for each equal section of the edge, away from the section's borders. The
        // factor stays below 1, which keeps the index in range.
        Point c = edge[size_t((i + random(.2, .8)) / springs * (edge.size() - 1))];
        // Moves the spring's middle outwards from the centre by 11 times the size. The lower limit
        // on l avoids a division by zero.
        double l = std::max(1., std::hypot(c.x - cx, c.y - cy)), away = 1 + 11 * size / l, start = random(0, 6);
        Points spring;
        for (int k = 0; k <= 7; k++) {
            double t = start + k * .7, q = (8.5 - .5 * k) * size;
            spring.push_back({cx + (c.x - cx) * away + q * std::cos(t), cy + (c.y - cy) * away + q * std::sin(t)});
        }
        pen(colour, spring, 4.6, c.x > cx + 20 || deep ? HAIR_SHADOW1 : HAIR, .5, .3);
        pen(lines, spring, 2, alpha(INK, .8), .5, .3);
    }
    contour(lines, outline, 2, 5, INK, .6);
}

// Cropped or shaved hair: a translucent tone that fades downwards, with fine strokes over it.
void HairPainter::shortHair(const Entry& mark, const Points& outline) {
    Bounds bounds(outline);
    double from = mark.number("from", .93), to = mark.number("to", .30), grain = mark.number("grain", 5);
    double tone = mark.number("tone", .66);
    Colour c{tone, tone * .94, tone * .955};
    lines.erase(outline);
    // The tone is translucent, so hair painted earlier would show through if its colour stayed.
    colour.erase(outline);
    // The fade begins at 400, or at the top of the outline if that lies lower.
    colour.gradient(outline, {0, mark.number("top", std::max(bounds.top, 400.))},
                    {0, mark.number("bottom", bounds.bottom)}, alpha(c, from), alpha(c, to));
    colour.clipped(outline, [&] {
        // A dark right side and a light patch at the upper left. Both are scaled by "from", so
        // that faint hair gets faint modelling.
        colour.fill(form({{60, 300}, {84, 350}, {100, 420}, {104, 520}, {160, 520}, {150, 340}}),
                    {.40, .33, .38, .55 * from});
        colour.fill(form({{-86, 352}, {-50, 332}, {0, 326}, {20, 332}, {-30, 346}, {-70, 376}, {-96, 410}}),
                    {1, 1, 1, .35 * from});
    });
    lines.clipped(outline, [&] {
        // One stroke for each 55 units of the box, not of the outline: 200 by 110 gives 400, and
        // the clip removes those outside.
        int count = int(bounds.width() * bounds.height() / 55);
        for (int i = 0; i < count; i++) {
            double x = random(bounds.left, bounds.right), y = random(bounds.top, bounds.bottom);
            // Strokes weaken over the last 110 above the lower edge but keep at least .2. Where
            // the tone itself fades to almost nothing, a second factor takes them down to 0.
            double fade = std::clamp((bounds.bottom + 8 - y) / 110, .2, 1.) *
                          (to < .1 ? std::clamp((bounds.bottom - y) / 60, 0., 1.) : 1);
            // Strokes lean away from the axis: at x = 100 with grain 5 they go 3 sideways and 5
            // down.
            lines.line({{x, y}, {x + x * .006 * grain, y + grain}}, 1.5, alpha(INK, .42 * fade));
        }
    });
    if (!mark.has("soft")) contour(lines, outline, .5, 1.8, alpha(INK, .5 * from));
}

// Upright leaves of unequal height make a calm band of gloss.
void HairPainter::gloss(const Entry& mark, const Points& band) {
    Ribbon line(band);
    int count = int(mark.number("count", 13));
    for (int i = 0; i < count; i++) {
        if (i % 5 == 3) continue;
        // The remainder gives each leaf a fixed offset from -.5 to .5, uneven to the eye but the
        // same in each run.
        double t = (i + .5) / count, o = (i * 37 % 17 - 8) / 8. * .5, w = line.length() / count * .30;
        Point a = line.at(t, -1 - o), b = line.at(t, 1 + o * .5), m = line.at(t, 0);
        double nx = (b.y - a.y), ny = -(b.x - a.x), l = std::max(1e-6, std::hypot(nx, ny));
        // Now a vector across the leaf, as long as half its width; both halves together cover 60 %
        // of the leaf's share of the band.
        nx *= w / l, ny *= w / l;
        Points leaf = form({{a.x, a.y, 1, true}, {m.x + nx, m.y + ny}, {b.x, b.y, 1, true}, {m.x - nx, m.y - ny}});
        cairo_save(colour.cairo());
        // Paints the light just where there is hair colour already, so a leaf that sticks out
        // doesn't colour the space beside the hair.
        cairo_set_operator(colour.cairo(), CAIRO_OPERATOR_ATOP);
        colour.fill(leaf, HAIR_LIGHT);
        cairo_restore(colour.cairo());
        lines.fill(leaf, alpha(SHINE, .17));
    }
}

// Paints one mark, from points already mirrored for its side, and rejects unknown kinds. Some
// kinds cover what lies below, while others, such as shade, bleach and trim, change hair that must
// have been painted before.
void HairPainter::one(const Entry& mark, Points points) {
    const std::string& kind = mark.name;
    if (kind == "mass") {
        Points outline = form(points);
        Material tone{HAIR, HAIR_SHADOW1, HAIR_SHADOW2, HAIR_LIGHT};
        if (mark.has("mid")) tone = {mix(HAIR, HAIR_SHADOW1, .5), HAIR_SHADOW1, HAIR_SHADOW2, HAIR};
        // Checked after "mid", so "deep" wins if both are given.
        if (mark.has("deep")) tone = {HAIR_SHADOW1, HAIR_SHADOW2, HAIR_SHADOW2, HAIR};
        lines.erase(outline);
        shaded(colour, outline, tone, mark.number("dx", 12), mark.number("dy", 8));
        contour(lines, outline, 2, mark.number("ink", 4.8), INK, .6);
    } else if (kind == "lock") {
        lock(withWave(mark, points), lockStyle(mark));
    } else if (kind == "curls") {
        curls(mark, form(points));
    } else if (kind == "ringlet") {
        ringlet(mark, points);
    } else if (kind == "rope") {
        rope(mark, withWave(mark, points));
    } else if (kind == "plait") {
        plait(mark, points);
    } else if (kind == "coils") {
        coils(mark, points);
    } else if (kind == "short") {
        shortHair(mark, form(points));
    } else if (kind == "gloss") {
        gloss(mark, points);
    } else if (kind == "loose") {
        double width = mark.number("width", 2.2);
        pen(colour, points, width + 1.2, HAIR_SHADOW1, .4, .2);
        pen(lines, points, width * .8, alpha(INK, .8), .4, .1);
    } else if (kind == "part") {
        pen(lines, points, mark.number("width", 3.4), alpha(INK, mark.number("strength", .9)),
            mark.number("peak", .4), .2);
    } else if (kind == "shade") { // darkens the hair that is already there
        cairo_save(colour.cairo());
        cairo_set_operator(colour.cairo(), CAIRO_OPERATOR_ATOP);
        colour.fill(form(points), alpha(HAIR_SHADOW2, mark.number("strength", .8)));
        cairo_restore(colour.cairo());
    } else if (kind == "bleach") { // a streak in a lighter tone
        cairo_save(colour.cairo());
        cairo_set_operator(colour.cairo(), CAIRO_OPERATOR_ATOP);
        colour.fill(form(points), alpha(HAIR_LIGHT, mark.number("strength", .8)));
        cairo_restore(colour.cairo());
        Layer streak = lines.sibling();
        streak.fill(form(points), hex(0xfff0d8));
        // Cuts the streak down to the hair's own shape.
        streak.put(colour, 1, CAIRO_OPERATOR_DEST_IN);
        Layer ink = lines.sibling(); // strands stay visible on the streak
        // The lines have to be copied before the streak covers them; laid over it again at .6,
        // they show through weaker.
        ink.put(lines);
        lines.put(streak, .34 * mark.number("strength", .8));
        lines.put(ink, .6);
    } else if (kind == "trim") {
        // Down to the eyes only: what hangs beside the face stays.
        Points edge = curve(points);
        // Closes the line of the cut down to 480; everything between is erased from both layers.
        Points below = joined(edge, {{points.back().x, 480}, {points.front().x, 480}});
        colour.erase(below);
        lines.erase(below);
        // One short stroke for each three points along the cut, so that the edge reads as tips of
        // hair.
        for (size_t i = 1; i + 1 < points.size(); i += 3)
            ink(lines,
                {{points[i - 1].x, points[i - 1].y, 1},
                 {points[i].x, points[i].y, 2.2},
                 {points[i + 1].x, points[i + 1].y, .6}},
                alpha(INK, .8));
    } else {
        mark.fail("hair has no " + kind);
    }
}

// Paints the marks in their given order. Ornaments get the first try at each mark, and what they
// draw goes to the lines.
void HairPainter::all(const std::vector<Entry>& marks) {
    Ornaments things(lines);
    for (const Entry& mark : marks) {
        if (things.draw(mark)) continue;
        // Without a word the mark belongs to the right side, "left" paints just its mirror image
        // and "both" paints the left and then the right.
        bool both = mark.has("both"), left = mark.has("left");
        if (mark.name == "scalp") {
            scalp(mark);
        } else if (mark.name == "fan" || mark.name == "combed") {
            // Their points sit in the guides among the parts, so they mirror those themselves
            // instead of receiving mirrored points.
            auto paint = [&](bool mirror) { mark.name == "fan" ? fan(mark, mirror) : combed(mark, mirror); };
            if (both || left) paint(true);
            if (!left) paint(false);
        } else {
            if (both || left) one(mark, mirrored(mark.points));
            if (!left) one(mark, mark.points);
        }
        // Has to follow the painting, since the painters read the settings of the mark as they go.
        mark.expectAllRead();
    }
}

namespace {

// Thin cool light on the right-hand outer edge of finished hair, never beside the face.
void lightEdge(const Figure& figure, Layer& lines, const Layer& colour, double strength, const Layer* behind) {
    constexpr double WIDE = 4.5;
    Layer edge = canvas();
    edge.source(EDGE_LIGHT);
    cairo_save(edge.cairo());
    // The finished hair is already scaled and bent, so its surface is used as a mask without
    // transforming it again.
    cairo_identity_matrix(edge.cairo());
    cairo_mask_surface(edge.cairo(), colour.surface(), -3, 1.5);
    cairo_restore(edge.cairo());
    // Taking away the hair shifted by another 4.5 leaves a narrow strip along the right-hand edge.
    edge.put(colour, 1, CAIRO_OPERATOR_DEST_OUT, -3 - WIDE, 1.5 + WIDE * .55);
    edge.put(colour, 1, CAIRO_OPERATOR_DEST_IN);
    // Where hair from behind continues past the front hair, that edge isn't an outer one and gets
    // no light.
    if (behind) edge.put(*behind, 1, CAIRO_OPERATOR_DEST_OUT, -3 - WIDE, 1.5 + WIDE * .55);
    edge.erase(scaled(figure.head, 1.16, 1.10, 0, 520));
    // Clears everything left of x = 14, so the light stays on the right.
    edge.erase(box(-AXIS, 0, AXIS + 14, HEIGHT));
    lines.put(edge, strength);
}

// What hangs into the face darkens the skin below and beside it.
void castShadow(const Figure& figure, Layer& lines, const Layer& colour, double strength) {
    Layer shadow = canvas();
    shadow.source({.42, .08, .09});
    cairo_save(shadow.cairo());
    cairo_identity_matrix(shadow.cairo());
    // Two shifted copies of the hair, one mainly below and one to the other side, make the shadow
    // wider than the locks.
    cairo_mask_surface(shadow.cairo(), colour.surface(), 5, 12);
    cairo_mask_surface(shadow.cairo(), colour.surface(), -4, 5);
    cairo_restore(shadow.cairo());
    // Removes the shadow under the hair itself, which it would darken because it ends up among the
    // lines.
    shadow.put(colour, 1, CAIRO_OPERATOR_DEST_OUT);
    Layer own = canvas();
    // The clip keeps the shadow on the head. The lines go on top of it, and the result replaces
    // the old layer.
    own.clipped(figure.head, [&] { own.put(shadow, strength); });
    own.put(lines);
    lines = std::move(own);
}

} // namespace

// Paints both parts of a style, finishes them and returns the four layers, named after the style's
// first word: "cb" and "cf" hold colour, "bb" and "bf" lines, each for back and front.
Pictures paintHair(const Figure& figure, const Entry& style) {
    Layer backColour = canvas(), backLines = canvas(), colour = canvas(), lines = canvas();
    double edge = style.number("edge", .5), shadow = style.number("shadow", .25);
    for (const Entry& part : style.parts) {
        if (part.name == "back")
            HairPainter(backColour, backLines).all(part.parts);
        else if (part.name == "front")
            HairPainter(colour, lines).all(part.parts);
        else
            part.fail("a hairstyle has a back and a front");
    }
    // Taken before any edge light is added, so that light and shadow are both cut from the plain
    // hair.
    Layer all = canvas(); // hats and bands are painted among the lines
    all.put(colour);
    all.put(lines);
    lightEdge(figure, lines, all, edge, &backColour);
    lightEdge(figure, backLines, backColour, .3, nullptr);
    if (shadow > 0) castShadow(figure, lines, all, shadow);
    Pictures out;
    std::string name = "hair/" + style.words.at(0);
    // The layers are moved away here, so nothing may use them after this.
    out.push_back({name + "cb", std::move(backColour)});
    out.push_back({name + "bb", std::move(backLines)});
    out.push_back({name + "cf", std::move(colour)});
    out.push_back({name + "bf", std::move(lines)});
    return out;
}

} // namespace portrait
