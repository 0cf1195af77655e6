// The words for solid things: what stands under `model`.
#include "things/easel.h"

#include <algorithm>
#include <random>

namespace things {

using namespace paint;

namespace {

using Row = std::vector<Metres>;

// A smooth line in metres: curves count in pixels, so it is enlarged meanwhile.
Points smooth(const Points& points, bool closed) {
    return scaled(curve(scaled(points, 100, 100, 0, 0), closed), .01, .01, 0, 0);
}

// The height of a line over a place.
double heightAt(const Points& line, double x) {
    // Takes the first stretch whose right end reaches x. Upright or backward stretches are passed
    // over, as their width cannot serve as a divisor. For a line from (0,1) to (2,3), x=.5 gives
    // t=.25 and a height of 1.5.
    for (size_t i = 0; i + 1 < line.size(); i++)
        if (line[i + 1].x >= x && line[i + 1].x > line[i].x) {
            // Before the first point t would fall below 0; the clamp then holds the first height
            // instead of running the slope on.
            double t = std::clamp((x - line[i].x) / (line[i + 1].x - line[i].x), 0., 1.);
            return line[i].y + (line[i + 1].y - line[i].y) * t;
        }
    // Past the end the last height holds. The line must have at least one point.
    return line.back().y;
}

} // namespace

// Gathers the solids first and paints them afterwards, since the camera can only be fitted to a
// finished sculpture. `now.model` points at a local variable, so it may not outlast this call: it
// is set within `apart`, which puts `now` back.
void Easel::model(const Entry& entry) {
    Sculpture sculpture;
    apart([&] {
        now.model = &sculpture;
        now.pose = Pose{}.moved(now.place.origin);
        paint(entry.parts);
    });
    Camera camera = now.camera;
    std::vector<double> fit = entry.numbers("fit"); // left/top/right/bottom
    // Works on a copy of the camera, so the fit holds for this sculpture alone. Unless there are
    // exactly four numbers, the camera stays as it is.
    if (fit.size() == 4) camera = sculpture.fitted(camera, fit[0], fit[1], fit[2], fit[3]);
    sculpture.paint(*now.sheet, camera, look(entry), tone(entry, entry.text("ground", "none")),
                    entry.number("mirror", 0));
}

// Starts from `now.pose`, so sets within sets add up: place, turns and size of a solid count
// within the set around it.
Pose Easel::posed(const Entry& entry) const {
    std::vector<double> size = entry.numbers("size");
    if (size.empty()) size = {1};
    // One number serves for three directions, and none means 1. Two numbers, or more than three,
    // are refused below.
    if (size.size() == 1) size = {size[0], size[0], size[0]};
    if (size.size() != 3) entry.fail("size needs one number, or three: right/up/away");
    return now.pose.moved(metres(entry, "at"), entry.number("turn", 0) * DEGREE, entry.number("lean", 0) * DEGREE,
                          entry.number("roll", 0) * DEGREE, {size[0], size[1], size[2]});
}

// For a name it does not know it returns false before it has changed anything, which leaves the
// entry to the caller. A solid needs `now.model` to be set.
bool Easel::carve(const Entry& entry) {
    const std::string& name = entry.name;
    if (name == "set") {
        // The pose changes only within `apart`, so what follows the set does not inherit it.
        apart([&] {
            now.pose = posed(entry);
            paint(entry.parts);
        });
        return true;
    }
    if (name == "repeat") return repeat(entry), true;
    using Maker = void (Easel::*)(const Entry&);
    // The makers share one signature, so a new solid needs only its method and a line here; pose,
    // paint and drawings are handled around the call.
    static const std::map<std::string, Maker> makers = {
        {"block", &Easel::block}, {"prism", &Easel::prism}, {"lathe", &Easel::lathe},     {"body", &Easel::body},
        {"roof", &Easel::roof},   {"rod", &Easel::rod},     {"foliage", &Easel::foliage}, {"frond", &Easel::frond}};
    auto maker = makers.find(name);
    if (maker == makers.end()) return false;
    tone(entry);
    Piece piece{.pose = posed(entry), .paint = material(entry, entry.words[0])};
    // `bare` clears both flags, `plain` only the second.
    piece.outline = !entry.has("bare");
    piece.lines = piece.outline && !entry.has("plain");
    piece.glows = entry.has("glows");
    // The order counts: the maker adds its faces to the piece begun here, and `drawings` then
    // measures what the maker has added.
    now.model->begin(piece);
    (this->*maker->second)(entry);
    drawings(entry);
    return true;
}

// What is painted on the solid: near, flank, left, right, ends (both), top.
void Easel::drawings(const Entry& entry) {
    // These bounds are in the solid's own metres, before its pose: `pose.place` is applied to them
    // further down.
    Sculpture::Size size = now.model->size();
    const Pose pose = now.model->piece().pose;
    for (const Entry& sub : entry.parts) {
        std::vector<Side> sides;
        if (sub.name == "near") sides = {Side::NEAR};
        if (sub.name == "flank") sides = {Side::FLANK};
        if (sub.name == "left" || sub.name == "ends") sides.push_back(Side::LEFT);
        if (sub.name == "right" || sub.name == "ends") sides.push_back(Side::RIGHT);
        if (sub.name == "top") sides = {Side::TOP};
        if (sides.empty()) {
            // These are the lines that `body` has already read as its shape, not drawings. Under
            // another solid the same names are an error.
            if (entry.name == "body" && (sub.name == "above" || sub.name == "below" || sub.name == "wide"))
                continue;
            sub.fail("a solid has no side \"" + sub.name + "\"");
        }
        // An end is seen along x, so its drawing runs along z. The top runs along x and z, and the
        // other sides along x and y.
        bool across = sides[0] == Side::LEFT || sides[0] == Side::RIGHT;
        double left = across ? size.low.z : size.low.x, right = across ? size.high.z : size.high.x;
        double low = sub.name == "top" ? size.low.z : size.low.y,
               high = sub.name == "top" ? size.high.z : size.high.y;
        // The nearest of the four bottom corners decides how fine the sheet is, so the part
        // closest to the camera has enough pixels.
        double distance = 1e9;
        for (double x : {size.low.x, size.high.x})
            for (double z : {size.low.z, size.high.z})
                distance = std::min(distance, now.camera.seenFrom(pose.place({x, size.low.y, z})).z);
        // Pixels to a metre at that depth, doubled for sharpness. The length of `pose.right`
        // brings in the size of the solid and the sets around it. The depth is held at .2 or more,
        // so a corner at the camera does not make the sheet boundless.
        double scale = now.camera.scale(std::max(.2, distance)) * now.sheet->scale() * 2 *
                       std::sqrt(dot(pose.right, pose.right));
        // Caps the longer side at about 3200 pixels: a wall 8 metres long gets no more than 400 to
        // the metre. The 1e-6 prevents a division by zero where a side has no extent.
        scale = std::min(scale, 3200 / std::max({right - left, high - low, 1e-6}));
        // The 2 makes up for the fraction cut off by `int`, and leaves a sheet of some size even
        // for a side without extent.
        auto sheet = std::make_shared<Layer>(int((right - left) * scale) + 2, int((high - low) * scale) + 2);
        apart([&] {
            // The parts of a side are painted flat on its own sheet, so they must not land in the
            // sculpture. `apart` brings the model back, and the loop below relies on that.
            now.model = nullptr;
            now.thing = nullptr;
            now.sheet = sheet.get();
            now.place = {};
            // Metres become pixels, with y turned over because the sheet counts downwards. With
            // left=-1, high=2 and scale=100, the point (0,.5) lands on pixel (100,150).
            now.place.xx = scale, now.place.yy = -scale;
            now.place.x = -left * scale, now.place.y = high * scale;
            paint(sub.parts);
        });
        // Cairo may hold drawing back; the flush completes it before the pixels are read directly.
        cairo_surface_flush(sheet->surface());
        // With `ends` both sides share one sheet, which lives as long as a drawing still holds it.
        for (Side side : sides)
            now.model->piece().drawings.push_back({side, sheet, left, high, scale, sub.has("glows")});
        sub.expectAllRead();
    }
}

// Gives the two numbers as written, without sorting them: `from` may be the larger.
std::pair<double, double> Easel::span(const Entry& entry, const std::string& setting) const {
    std::vector<double> ends = entry.numbers(setting);
    if (ends.size() != 2) entry.fail(entry.name + " needs " + setting + "=from/to");
    return {ends[0], ends[1]};
}

void Easel::block(const Entry& entry) {
    auto [left, right] = span(entry, "x");
    auto [low, high] = span(entry, "y");
    auto [front, back] = span(entry, "z");
    // Both rings list their corners in the same order, so corner i in front faces corner i behind.
    // The side faces rely on this, and the remainder joins the last corner to the first.
    Row a = {{left, low, front}, {right, low, front}, {right, high, front}, {left, high, front}}, b = a;
    for (Metres& p : b) p.z = back;
    now.model->flat(a);
    now.model->flat(b);
    for (int i = 0; i < 4; i++) now.model->flat({a[i], a[(i + 1) % 4], b[(i + 1) % 4], b[i]});
}

// An outline drawn out along the direction that has two ends: z= (outline right,up), y= (right,away), x= (away,up).
void Easel::prism(const Entry& entry) {
    // If several are given, z goes before y and y before x. With none of them, `span` fails and
    // asks for x.
    char along = entry.settings.count("z") ? 'z' : entry.settings.count("y") ? 'y' : 'x';
    auto [from, to] = span(entry, std::string(1, along));
    Points outline = entry.has("smooth") ? smooth(entry.points, true) : entry.points;
    if (outline.size() < 3) entry.fail("prism needs three points or more");
    double x = 0, y = 0;
    // The mean of the points, about which `end` grows or shrinks the outline. Where points crowd
    // together, they pull it their way.
    for (const Point& p : outline) x += p.x / double(outline.size()), y += p.y / double(outline.size());
    // One number in `end` counts for both directions of the outline, as front and back are then
    // the same element; two set them apart.
    std::vector<double> grown = entry.numbers("end"), shift = entry.numbers("shift");
    if (grown.empty()) grown = {1};
    if (shift.size() != 2) shift = {0, 0};
    double rough = entry.number("rough", 0);
    int steps = int(entry.number("steps", rough > 0 ? 5 : 1));
    // The same seed gives the same solid everywhere: the standard fixes the numbers of mt19937,
    // but not those of its distributions, so `roll` makes its own range from -1 to 1.
    std::mt19937 dice{unsigned(entry.number("seed", 1))};
    auto roll = [&] { return double(dice()) / double(dice.max()) * 2 - 1; };
    // The centre is already fixed here, so the points of the new outline do not shift it.
    if (rough > 0) outline = scaled(dense(scaled(outline, 100, 100, 0, 0), rough * 250), .01, .01, 0, 0);
    std::vector<Row> rows;
    for (int i = 0; i <= steps; i++) {
        // With end=.5 and five steps, row 2 has t=.4 and a scale of 1 + (.5 - 1) * .4 = .8.
        double t = double(i) / steps, kx = 1 + (grown[0] - 1) * t, ky = 1 + (grown.back() - 1) * t;
        Row row;
        for (const Point& p : outline) {
            double a = x + (p.x - x) * kx + shift[0] * t, b = y + (p.y - y) * ky + shift[1] * t,
                   c = from + (to - from) * t;
            // Along the prism only the rows in between are shaken, so both ends stay flat.
            if (rough > 0) a += roll() * rough, b += roll() * rough, c += i && i < steps ? roll() * rough : 0;
            row.push_back(along == 'z' ? Metres{a, b, c} : along == 'y' ? Metres{a, c, b} : Metres{c, b, a});
        }
        rows.push_back(row);
    }
    // The ends take the rings as they are. Only then is the first point repeated, shaken as it is,
    // so that the surface closes without a gap.
    now.model->flat(rows.front());
    // With end=0 the prism runs to a point and has no face there.
    if (grown[0] > 0 || grown.back() > 0) now.model->flat(rows.back());
    for (Row& row : rows) row.push_back(row.front());
    now.model->surface(rows);
}

// A profile (radius,height) turned round the upright, or round the line that axis= names.
void Easel::lathe(const Entry& entry) {
    Points profile = entry.has("smooth") ? smooth(entry.points, false) : entry.points;
    int sides = int(entry.number("sides", 40));
    double from = entry.number("from", 0) * DEGREE, to = entry.number("to", 360) * DEGREE;
    std::string axis = entry.text("axis", "y");
    std::vector<Row> rows;
    for (const Point& p : profile) {
        Row row;
        for (int i = 0; i <= sides; i++) {
            // After a full turn the last point takes the very angle of the first, so no rounding
            // opens the seam; 6.28 is just under a turn. A half turn ends at its own angle and
            // stays open.
            double a = from + (to - from) * (i == sides && to - from > 6.28 ? 0 : double(i) / sides);
            double u = p.x * std::cos(a), v = p.x * std::sin(a);
            row.push_back(axis == "y" ? Metres{u, p.y, v} : axis == "x" ? Metres{p.y, u, v} : Metres{u, v, p.y});
        }
        rows.push_back(row);
    }
    // No flats are added: a profile that does not reach radius 0 leaves a hole.
    now.model->surface(rows);
}

// A hull, a fuselage, a car: lines above, below and wide (half its width) over the length, joined by rounded
// sections.
void Easel::body(const Entry& entry) {
    auto line = [&](const std::string& name) {
        // `fail` does not return, which is why `found` can be used after it.
        const Entry* found = entry.part(name);
        if (!found || found->points.size() < 2) entry.fail("body needs a line \"" + name + "\"");
        return smooth(found->points, false);
    };
    Points above = line("above"), below = line("below"), wide = line("wide");
    // The exponents of the upper and the lower half: 2 gives an ellipse, more gives fuller
    // shoulders. At 45 degrees an exponent of 4 makes r 1.19, so the point lies at .84 of the
    // height instead of .71.
    std::vector<double> square = entry.numbers("square");
    if (square.size() != 2) square = {2, 2};
    double waist = entry.number("waist", .5), lean = entry.number("lean", 0), belt = entry.number("belt", 1e9),
           flare = entry.number("flare", 0);
    std::vector<double> places;
    // Only the length that the three lines have in common is built.
    double left = std::max({above.front().x, below.front().x, wide.front().x}),
           right = std::min({above.back().x, below.back().x, wide.back().x});
    constexpr int STEPS = 90, AROUND = 80;
    // The cosine crowds sections at both ends, where a hull rounds off quickly: the first step is
    // about .0003 of the length, one in the middle about .017.
    for (int i = 0; i <= STEPS; i++) places.push_back(left + (right - left) * (1 - std::cos(M_PI * i / STEPS)) / 2);
    for (const char* name : {"above", "below", "wide"})
        for (const Point& p : entry.part(name)->points)
            if (p.corner && p.x > left && p.x < right) places.push_back(p.x);
    std::sort(places.begin(), places.end());
    // Drops sections less than a tenth of a millimetre apart. This needs the sorting, as only
    // neighbours are compared.
    places.erase(std::unique(places.begin(), places.end(), [](double a, double b) { return b - a < 1e-4; }),
                 places.end());
    std::vector<Row> rows;
    for (double x : places) {
        // Where the lines cross, the section has no height rather than turning inside out.
        double top = heightAt(above, x), low = std::min(heightAt(below, x), top), half = heightAt(wide, x);
        double middle = low + (top - low) * waist;
        Row row;
        for (int i = 0; i <= AROUND; i++) {
            // Starts at the bottom and ends on the same angle, so the ring closes exactly.
            double a = -M_PI / 2 + 2 * M_PI * (i == AROUND ? 0 : double(i) / AROUND);
            double s = std::sin(a), c = std::cos(a), n = s > 0 ? square[0] : square[1];
            double r = std::pow(std::pow(std::abs(s), n) + std::pow(std::abs(c), n), -1 / n);
            // The halves are stretched separately, so they meet at the waist and still touch both
            // lines.
            double y = middle + r * s * (s > 0 ? top - middle : middle - low), z = -half * r * c;
            // Narrows towards the bottom: flare=.2 leaves .8 of the width there and the full width
            // at the top.
            z *= 1 - flare * (top > low ? (top - y) / (top - low) : 0);
            // Above the belt the sides come in by `lean` metres for each metre up where the body
            // is widest: with half=.8 and lean=.5, .4 above the belt leaves .75 of it. The limits
            // keep a thin nose from dividing by zero and the sides from crossing.
            if (y > belt) z *= std::max(0., 1 - lean * (y - belt) / std::max(.01, half));
            row.push_back({x, y, z});
        }
        rows.push_back(row);
    }
    now.model->surface(rows);
    now.model->flat(rows.front());
    now.model->flat(rows.back());
}

// Over a rectangle; its ridge lies along x, or along z. `hip` is how far the ridge ends before the walls do.
void Easel::roof(const Entry& entry) {
    auto [left, right] = span(entry, "x");
    auto [low, high] = span(entry, "y");
    auto [front, back] = span(entry, "z");
    double hip = entry.number("hip", 0);
    bool away = entry.has("away");
    // The corners at the foot go round from the front left; p is the ridge end at the left or
    // front, q the other. With x=0/6 and hip=1 the ridge runs from 1 to 5. Without a hip the
    // triangles stand upright as gables.
    Metres a{left, low, front}, b{right, low, front}, c{right, low, back}, d{left, low, back}, p, q;
    if (away)
        p = {(left + right) / 2, high, front + hip}, q = {(left + right) / 2, high, back - hip};
    else
        p = {left + hip, high, (front + back) / 2}, q = {right - hip, high, (front + back) / 2};
    Sculpture& model = *now.model;
    model.flat({a, b, c, d});
    if (away) {
        model.flat({a, b, p});
        model.flat({b, c, q, p});
        model.flat({c, d, q});
        model.flat({d, a, p, q});
    } else {
        model.flat({a, b, q, p});
        model.flat({b, c, q});
        model.flat({c, d, p, q});
        model.flat({d, a, p});
    }
}

// From one point to another, round.
void Easel::rod(const Entry& entry) {
    Metres from = metres(entry, "from"), to = metres(entry, "to"), along = paint::unit(to - from);
    // The helper direction must not lie along the rod, or the cross product would vanish; a rod
    // that is nearly upright therefore takes x instead of y.
    Metres aside = paint::unit(cross(std::abs(along.y) < .9 ? Metres{0, 1, 0} : Metres{1, 0, 0}, along)),
           up = cross(along, aside);
    double width = entry.number("width", .05), end = entry.number("end", width);
    int sides = int(entry.number("sides", 12));
    Row first, last;
    for (int i = 0; i <= sides; i++) {
        // The remainder makes the last point equal to the first, which closes the surface. The
        // flats do without that point, so it is taken off again below.
        double a = 2 * M_PI * (i % sides) / sides;
        Metres out = aside * std::cos(a) + up * std::sin(a);
        first.push_back(from + out * (width / 2));
        last.push_back(to + out * (end / 2));
    }
    now.model->surface({first, last});
    first.pop_back(), last.pop_back();
    now.model->flat(first);
    // With end=0 the rod runs to a tip and needs no face there.
    if (end > 0) now.model->flat(last);
}

// A round mass of leaves, or a cloud: radius= right/up/away, with so many bumps.
void Easel::foliage(const Entry& entry) {
    Metres radius = metres(entry, "radius", {1, 1, 1});
    double bumps = entry.number("bumps", 5), depth = entry.number("depth", .13),
           seed = entry.number("seed", 1) * 1.7;
    constexpr int HIGH = 26, AROUND = 48;
    std::vector<Row> rows;
    for (int i = 0; i <= HIGH; i++) {
        Row row;
        for (int j = 0; j <= AROUND; j++) {
            // `up` goes from pole to pole, where the rows shrink to a point, so no flats are
            // needed.
            double up = M_PI * (i / double(HIGH) - .5), a = 2 * M_PI * (j % AROUND) / AROUND;
            Metres d{std::cos(up) * std::cos(a), std::sin(up), std::cos(up) * std::sin(a)};
            // Round lobes with sharp valleys between them, as one draws leaves.
            double lobes = std::abs(std::sin(bumps * d.x + seed) * std::cos(bumps * d.z + seed * 2.3)) +
                           std::abs(std::sin(bumps * d.y * 1.2 + seed * .7 + d.x * 2));
            // The lobes lie between 0 and 2, so r stays within 1 - depth and 1 + depth: .87 to
            // 1.13 as it is preset.
            double r = 1 + depth * (lobes - 1);
            row.push_back({d.x * r * radius.x, d.y * r * radius.y, d.z * r * radius.z});
        }
        rows.push_back(row);
    }
    now.model->surface(rows);
}

// A palm leaf that starts at the origin towards the right, rises and droops.
void Easel::frond(const Entry& entry) {
    double length = entry.number("length", 2), wide = entry.number("width", .5), rise = entry.number("rise", .5),
           droop = entry.number("droop", 1.3);
    std::vector<Row> rows;
    constexpr int STEPS = 22;
    for (int i = 0; i <= STEPS; i++) {
        // Narrow and wide rows take turns, which gives the jagged edge. The power moves the widest
        // place to about a third of the length, and .004 keeps base and tip from vanishing.
        double t = double(i) / STEPS, half = wide / 2 * std::sin(M_PI * std::pow(t, .6)) * (i % 2 ? 1 : .55) + .004;
        // As preset, y = t - 1.3t²: the leaf is highest at t=.38 with .19 and ends at -.3.
        double x = length * (t - .16 * t * t), y = rise * t * 2 - droop * t * t;
        // Both edges hang below the middle rib, so the leaf has a fold.
        rows.push_back({{x, y - half * .55, -half}, {x, y, 0}, {x, y - half * .55, half}});
    }
    now.model->surface(rows);
}

} // namespace things
