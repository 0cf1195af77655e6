/*
 * Walks a tree of description entries and turns them into drawing on a layer. An entry goes
 * through word(), which offers it to the drawing methods in turn and falls back to the named
 * parts; entries that hold others call paint() again for them. All of this shares the state `now`,
 * and nesting works by running inner entries inside apart(), which puts the old state back.
 * Coordinates pass through at(), which applies the current place and, on a face or floor, the
 * camera. Paints, lamps and the camera are used as they stand when an entry is reached, so they
 * must come before the entries that need them.
 */
#include "things/easel.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <random>
#include <sstream>

namespace things {

using namespace paint;

namespace {

// How a lamp lifts the night: at the rim of its pool and within.
const Colour HALF_LIT{.84, .70, .76}, LIT{1, .97, .92};

// Empty text gives no pieces at all, so a missing list setting simply leads to loops that do
// nothing. A separator at the very end adds no empty piece, but two in a row do.
std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> pieces;
    std::istringstream in(text);
    for (std::string piece; std::getline(in, piece, at);) pieces.push_back(piece);
    return pieces;
}

// Exactly six lower-case hex digits. Colours are tested before paint names, so a paint called
// "facade" would be read as a colour and not looked up.
bool isColour(const std::string& text) {
    return text.size() == 6 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

// Needs at least one point, since it repeats the first one at the end.
Points closed(Points line) {
    line.push_back(line.front());
    return line;
}

} // namespace

// Keeps a pointer to the sheet and a reference to the parts, so both must outlive the easel.
Easel::Easel(Layer& sheet, const Parts& parts) : parts(parts) {
    now.sheet = &sheet;
    // In units, not pixels: a sheet 1600 pixels wide at scale 2 has its middle at 400.
    now.camera.middle = sheet.width() / sheet.scale() / 2;
    now.paints = {{"ink", {INK, INK, INK, INK}}, {"shade", paint::material(0x26102a)}};
}

void Easel::paint(const std::vector<Entry>& entries) {
    for (const Entry& entry : entries) {
        word(entry);
        entry.expectAllRead();
    }
}

// Paints are defined the same way inside and outside a model. The built-in words come first, so a
// part that shares a name with one of them is not reached. A method that returns false must not
// have drawn anything, because the next one then tries the same entry.
void Easel::word(const Entry& entry) {
    if (entry.name == "paint") return definePaint(entry);
    if (now.model) {
        if (carve(entry)) return;
    } else if (shape(entry) || stroke(entry) || group(entry) || solid(entry)) {
        return;
    }
    auto found = parts.find(entry.name);
    if (found == parts.end()) entry.fail("there is no word or part \"" + entry.name + "\"");
    part(entry, found->second);
}

// ---- places

void Easel::Place::move(Point to, double degrees, double width, double height) {
    // The new step goes inside the old ones: a point is first enlarged, then turned, then shifted,
    // and only then handed to the place as it was. (xx, xy) is where one unit along x leads, (yx,
    // yy) one along y. From a fresh place, moving to (10, 0) with 90 degrees and size 2 by 1 gives
    // xx=0, xy=2, yx=-1, yy=0, so (1, 0) lands on (10, 2).
    double c = std::cos(degrees * DEGREE), s = std::sin(degrees * DEGREE);
    // The lines below overwrite fields that later lines still need, so they read from a copy.
    Place old = *this;
    x = old.x + old.xx * to.x + old.yx * to.y;
    y = old.y + old.xy * to.x + old.yy * to.y;
    xx = (old.xx * c + old.yx * s) * width;
    xy = (old.xy * c + old.yy * s) * width;
    yx = (old.yx * c - old.xx * s) * height;
    yy = (old.yy * c - old.xy * s) * height;
}

// On a face or floor, the flat result says how far to go along `right` and `up` from the corner,
// and the camera turns that into a point on the sheet. The origin counts only there; a flat place
// ignores it. Width and corner of the point are lost, which is why placed() carries them over.
Point Easel::at(Point p) const {
    const Place& place = now.place;
    double x = place.x + place.xx * p.x + place.yx * p.y, y = place.y + place.xy * p.x + place.yy * p.y;
    if (!place.inWorld) return {x, y};
    return now.camera.at(place.origin + place.corner + place.right * x + place.up * y);
}

Points Easel::placed(const Points& points) const {
    Points out;
    for (const Point& p : points) {
        Point q = at(p);
        out.push_back({q.x, q.y, p.width * unit(p), p.corner});
    }
    return out;
}

// Steps .01 along both axes and takes the root of the area between the steps, so unequal sizes are
// averaged: with a place enlarged 2 by 8 the area is .02 * .08 = .0016, its root .04, and the
// result 4. In perspective it differs from point to point. The area is negative where an axis is
// flipped, hence the abs.
double Easel::unit(Point p) const {
    Point o = at(p), a = at({p.x + .01, p.y}), b = at({p.x, p.y + .01});
    return 100 * std::sqrt(std::abs((a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x)));
}

// A missing setting gives `otherwise`; one with any other count than three numbers is an error.
Metres Easel::metres(const Entry& entry, const std::string& setting, Metres otherwise) const {
    std::vector<double> numbers = entry.numbers(setting);
    if (numbers.empty()) return otherwise;
    if (numbers.size() != 3) entry.fail(setting + " needs three numbers: right/up/away");
    return {numbers[0], numbers[1], numbers[2]};
}

// Once this has returned for an index, callers may use entry.points up to that index directly.
Point Easel::point(const Entry& entry, size_t index) const {
    if (entry.points.size() <= index) entry.fail(entry.name + " needs more points");
    return entry.points[index];
}

// ---- paints

void Easel::definePaint(const Entry& entry) {
    if (entry.words.size() < 2) entry.fail("paint needs a name and a colour");
    // The results are not needed: asking for a word is what marks it as read, so that
    // expectAllRead accepts it.
    for (const std::string& text : entry.words) entry.has(text);
    std::string name = entry.words[0];
    // Read even if it goes unused: it only shapes a paint made from a single hex colour, while a
    // copy of another paint keeps that paint's tones.
    double shine = entry.number("shine", .30);
    Material made = material(entry, entry.words[1]);
    if (entry.words.size() == 5)
        made = {tone(entry, entry.words[1]), tone(entry, entry.words[2]), tone(entry, entry.words[3]),
                tone(entry, entry.words[4])};
    else if (isColour(entry.words[1]))
        made = paint::material(made.base, shine);
    // Stored last, so a paint may be redefined from its own earlier value. It lasts until the
    // surrounding apart() ends.
    now.paints[name] = made;
}

Material Easel::material(const Entry& entry, const std::string& name) const {
    if (isColour(name)) return paint::material(unsigned(std::strtoul(name.c_str(), nullptr, 16)));
    auto found = now.paints.find(name);
    if (found == now.paints.end()) entry.fail("there is no paint \"" + name + "\"");
    return found->second;
}

// Reads NAME, then an optional change, then an optional opacity after a slash. "+" goes to the
// light tone and "-" to the first shadow, wholly or by the part that follows; "--" is the second
// shadow. "wood-.4/.5" has its mark at 4 and its slash at 7, so the name is "wood", the change
// "-.4" and the opacity .5: the base mixed by .4 with shadow1, half opaque.
Colour Easel::tone(const Entry& entry, const std::string& text) const {
    if (text == "none") return NONE;
    size_t slash = text.find('/'), mark = std::min(text.find_first_of("+-"), std::min(slash, text.size()));
    double opacity = slash == std::string::npos ? 1 : std::atof(text.c_str() + slash + 1);
    Material m = material(entry, text.substr(0, mark));
    // Without a slash, `slash` is npos, which as a length means the rest of the text.
    std::string change = text.substr(mark, slash == std::string::npos ? slash : slash - mark);
    if (change.empty()) return alpha(m.base, opacity);
    if (change == "--") return alpha(m.shadow2, opacity);
    double part = change.size() == 1 ? 1 : std::atof(change.c_str() + 1);
    return alpha(mix(m.base, change[0] == '+' ? m.light : m.shadow1, part), opacity);
}

// Several callers drop the colour and call this only to make sure that a first word exists and is
// marked as read before they use entry.words[0] themselves.
Colour Easel::tone(const Entry& entry) const {
    if (entry.words.empty()) entry.fail(entry.name + " needs a paint");
    entry.has(entry.words[0]);
    return tone(entry, entry.words[0]);
}

// ---- shapes

bool Easel::shape(const Entry& entry) {
    const std::string& name = entry.name;
    if (name == "fill") {
        area(entry, dense(placed(entry.points), 4));
    } else if (name == "form") {
        area(entry, form(placed(entry.points)));
    } else if (name == "box") {
        Point corner = point(entry, 0), size = point(entry, 1);
        double radius = entry.number("radius", 0);
        Points outline;
        // Rounded in hundredths of a unit, since metres are too coarse for a smooth corner.
        for (Point p : paint::box(0, 0, size.x * 100, size.y * 100, radius * 100))
            outline.push_back(at({corner.x + p.x / 100, corner.y + p.y / 100}));
        area(entry, radius > 0 ? outline : dense(outline, 4));
    } else if (name == "oval") {
        Point middle = point(entry, 0), radii = point(entry, 1);
        // The oval is made in the description's own units and then placed point by point, so that
        // turning, stretching and perspective bend it correctly.
        Points outline = paint::oval(middle.x, middle.y, radii.x, radii.y, entry.number("turn", 0) * DEGREE, 96);
        for (Point& p : outline) p = at(p);
        area(entry, outline);
    } else if (name == "star") { // its middle, then its outer and inner radius
        Point middle = point(entry, 0), radii = point(entry, 1);
        // The inner radius is passed as a share of the outer one: radii 10 and 4 give .4.
        Points outline = paint::star(middle.x, middle.y, radii.x, int(entry.number("tips", 5)), radii.y / radii.x,
                                     entry.number("turn", 0) * DEGREE);
        area(entry, placed(outline));
    } else if (name == "again") {
        again(entry);
    } else {
        return false;
    }
    return true;
}

// The outline is already in sheet coordinates. The order makes the layers: cast shadow, surface,
// the entries inside clipped to the outline, and the ink contour over everything. The cast offset
// is used as it stands, while the distances for `shaded` grow with the place.
void Easel::area(const Entry& entry, const Points& outline) {
    if (outline.size() < 3) entry.fail(entry.name + " needs three points or more");
    Layer& sheet = *now.sheet;
    if (entry.has("cut")) return sheet.erase(outline);
    double size = unit(entry.points.front());
    std::vector<double> cast = entry.numbers("cast"), shaded = entry.numbers("shaded"), ink = entry.numbers("ink");
    if (cast.size() == 2)
        sheet.fill(moved(outline, cast[0], cast[1]), tone(entry, entry.text("shade", "shade/.55")));
    if (shaded.size() == 2) {
        tone(entry);
        paint::shaded(sheet, outline, material(entry, entry.words[0]), shaded[0] * size, shaded[1] * size);
    } else if (std::string to = entry.text("fade", ""); !to.empty()) {
        // The fade runs from the highest to the lowest point on the sheet, however the place is
        // turned, with the entry's own paint at the top.
        auto [low, high] = std::minmax_element(outline.begin(), outline.end(),
                                               [](const Point& a, const Point& b) { return a.y < b.y; });
        sheet.gradient(outline, {0, low->y}, {0, high->y}, tone(entry), tone(entry, to));
    } else {
        sheet.fill(outline, tone(entry));
    }
    // has() comes first so that the word is marked as read even when no thing is around to collect
    // the lamp.
    if (entry.has("glows") && now.thing) now.thing->lamps.push_back({outline, {1, 1, 1}});
    if (!entry.parts.empty())
        sheet.clipped(outline, [&] {
            apart([&] {
                // again() finds the shape around it here; apart() brings back the outer outline
                // afterwards.
                now.outline = outline;
                paint(entry.parts);
            });
        });
    if (ink.size() == 2) contour(sheet, outline, ink[0], ink[1], tone(entry, entry.text("line", "ink")), .55);
}

// The shape around once more, moved: shadows and lights that follow its edge.
void Easel::again(const Entry& entry) {
    if (now.outline.empty()) entry.fail("again stands under a shape");
    Point by = point(entry, 0);
    double size = unit(by), grown = entry.number("size", 1);
    double x = 0, y = 0;
    for (const Point& p : now.outline) x += p.x / double(now.outline.size()), y += p.y / double(now.outline.size());
    double down = now.place.inWorld ? -1 : 1; // heights grow upwards there
    now.sheet->fill(moved(scaled(now.outline, grown, grown, x, y), by.x * size, by.y * size * down), tone(entry));
}

// ---- lines

bool Easel::stroke(const Entry& entry) {
    const std::string& name = entry.name;
    if (name == "ring") { // its middle, then its radii
        Point middle = point(entry, 0), radii = point(entry, 1);
        Points circle = paint::oval(middle.x, middle.y, radii.x, radii.y, entry.number("turn", 0) * DEGREE, 96);
        for (Point& p : circle) p = at(p);
        now.sheet->line(closed(circle), entry.number("width", 1) * unit(middle), tone(entry));
        return true;
    }
    // Leaves before anything of the entry is read, so that group() and solid() get it untouched.
    if (name != "line" && name != "curve" && name != "ink" && name != "pen") return false;
    if (entry.points.size() < 2) entry.fail(name + " needs two points or more");
    Colour colour = tone(entry);
    Points points = placed(entry.points);
    bool whole = entry.has("closed");
    if (name == "ink") {
        paint::ink(*now.sheet, points, colour);
    } else if (name == "pen") {
        paint::pen(*now.sheet, points, entry.number("width", 1) * unit(entry.points[0]), colour,
                   entry.number("peak", .5));
    } else {
        // The curve is told that it closes so it can be smooth across the seam; the first point is
        // repeated only afterwards, to draw the last stretch.
        if (name == "curve") points = curve(points, whole);
        if (whole) points = closed(points);
        now.sheet->line(points, entry.number("width", 1) * unit(entry.points[0]), colour);
    }
    return true;
}

// ---- groups

bool Easel::group(const Entry& entry) {
    const std::string& name = entry.name;
    if (name == "thing") {
        thing(entry);
    } else if (name == "model") {
        model(entry);
    } else if (name == "repeat") {
        repeat(entry);
    } else if (name == "place") {
        apart([&] {
            std::vector<double> size = entry.numbers("size");
            // No size means 1 by 1, and a single number counts for both directions.
            double width = size.empty() ? 1 : size[0], height = size.size() < 2 ? width : size[1];
            now.place.move(point(entry, 0), entry.number("turn", 0), width, height);
            paint(entry.parts);
        });
    } else if (name == "face" || name == "floor") {
        apart([&] {
            // A new place, not a step within the old one: earlier moves and turns are dropped, and
            // only the origin stays, so that a part put somewhere by `at` takes its faces along.
            // On a face y is height, on a floor it leads away from the viewer.
            now.place = {.inWorld = true,
                         .corner = metres(entry, "at"),
                         .right = metres(entry, "right", {1, 0, 0}),
                         .up = metres(entry, "up", name == "face" ? Metres{0, 1, 0} : Metres{0, 0, 1}),
                         .origin = now.place.origin};
            paint(entry.parts);
        });
    } else if (name == "faded") { // what stands under it, with one opacity
        // Painted at full strength on a layer of its own, so overlapping shapes do not show
        // through each other once faded. put() has to wait until apart() has ended, because before
        // that now.sheet is still `own`.
        Layer own = now.sheet->sibling();
        apart([&] {
            now.sheet = &own;
            paint(entry.parts);
        });
        now.sheet->put(own, entry.number("to", .5));
    } else {
        return false;
    }
    return true;
}

Look Easel::look(const Entry& entry) const {
    std::vector<double> ink = entry.numbers("ink"), night = entry.numbers("night");
    Look look;
    if (ink.size() == 2) look.thin = ink[0], look.thick = ink[1];
    if (night.size() == 3) look.night = {night[0], night[1], night[2]};
    look.edge = entry.number("edge", 0);
    look.edgeWidth = entry.number("edgewidth", 3);
    if (std::string c = entry.text("edgepaint", ""); !c.empty()) look.edgeColour = tone(entry, c);
    if (std::string c = entry.text("air", ""); !c.empty()) look.air = tone(entry, c);
    // Lamps with the height of the surface that their light falls on: under=left/0.95,middle/0.95
    std::vector<std::string> lamps = split(entry.text("under", ""), ',');
    // All wide, half-lit pools go into the list before the first bright one, so no lamp's rim
    // follows another lamp's bright middle. "left/0.95" gives two pools at height .95, 1.12 and .8
    // times the reach; without a height the light falls on the floor at 0.
    for (auto [wide, colour] : {std::pair{1.12, HALF_LIT}, {.8, LIT}})
        for (const std::string& text : lamps) {
            std::vector<std::string> words = split(text, '/');
            auto lamp = now.lamps.find(words[0]);
            if (lamp == now.lamps.end()) entry.fail("there is no lamp \"" + words[0] + "\"");
            look.lamps.push_back(
                {pool(lamp->second, words.size() > 1 ? std::atof(words[1].c_str()) : 0, wide), colour});
        }
    return look;
}

void Easel::thing(const Entry& entry) {
    // `this->` is needed because the variable hides the method. It is a local that shapes with
    // `glows` add to through now.thing while paintOn runs.
    Look look = this->look(entry);
    auto paintOn = [&](Layer& own) {
        apart([&] {
            now.sheet = &own;
            now.thing = &look; // shapes that glow add their light while they are painted
            paint(entry.parts);
        });
    };
    // The cast shadow needs the thing's silhouette, so its entries are painted once more on a
    // separate layer, which then serves as a mask for the shade colour, shifted by the offset. The
    // source colour must be set before the mask is drawn.
    if (std::vector<double> cast = entry.numbers("cast"); cast.size() == 2) {
        Layer own = now.sheet->sibling();
        paintOn(own);
        now.sheet->source(tone(entry, entry.text("shade", "shade/.55")));
        cairo_mask_surface(now.sheet->cairo(), own.surface(), cast[0], cast[1]);
    }
    paint::thing(*now.sheet, look, paintOn);
}

void Easel::repeat(const Entry& entry) {
    if (entry.words.empty()) entry.fail("repeat needs a number");
    entry.has(entry.words[0]);
    int count = std::atoi(entry.words[0].c_str());
    std::vector<double> step = entry.numbers("step"), away = entry.numbers("away"),
                        around = entry.numbers("around");
    std::vector<std::string> each = split(entry.text("each", ""), ',');
    double turn = entry.number("turn", 0);
    Point middle = around.size() == 2 ? Point{around[0], around[1]} : Point{};
    // Each round starts from the same state because apart() undoes the one before, so offsets and
    // turns are multiplied by i, not added up. Round 0 stays where the description puts it. A
    // count that is zero, or not a number, paints nothing.
    for (int i = 0; i < count; i++)
        apart([&] {
            if (!each.empty()) {
                // Goes round the list: red,blue with a count of 3 gives red, blue, red.
                std::string name = each[size_t(i) % each.size()];
                Colour base = tone(entry, name);
                // A plain name hands on the whole material with its light and shadows. A changed
                // tone or "none" has no material of its own, so one is derived from the colour,
                // and the base is then set to exactly that tone.
                now.paints["each"] = name == "none" || name.find_first_of("+-/") != std::string::npos
                                         ? paint::material(base)
                                         : material(entry, name);
                now.paints["each"].base = base;
            }
            // In a model only `away` and `turn` move the copies, through the pose; the place is
            // left alone.
            if (now.model) {
                now.pose = now.pose.moved(metres(entry, "away") * i, turn * i * DEGREE);
                return paint(entry.parts);
            }
            if (away.size() == 3) now.place.origin = now.place.origin + Metres{away[0], away[1], away[2]} * i;
            if (step.size() == 2) now.place.move({step[0] * i, step[1] * i}, 0, 1, 1);
            if (turn) {
                // Turns around `middle`: as move() works from the inside, the second call shifts
                // the middle to 0 before the first one turns and shifts it back. The middle itself
                // stays put. The step was taken before, so its direction is not turned.
                now.place.move(middle, turn * i, 1, 1);
                now.place.move({-middle.x, -middle.y}, 0, 1, 1);
            }
            paint(entry.parts);
        });
}

// A part of another file: `at` puts it into the world, a point on the sheet. A setting with the name of one of its
// paints paints it differently.
void Easel::part(const Entry& entry, const Entry& part) {
    apart([&] {
        if (now.model)
            now.pose = posed(entry);
        else
            now.place.origin = now.place.origin + metres(entry, "at");
        std::vector<double> size = entry.numbers("size");
        double width = size.empty() ? 1 : size[0], height = size.size() < 2 ? width : size[1];
        if (!entry.points.empty()) now.place.move(entry.points[0], entry.number("turn", 0), width, height);
        std::map<std::string, Material> changed;
        for (const Entry& own : part.parts)
            if (own.name == "paint" && !own.words.empty())
                if (std::string c = entry.text(own.words[0], ""); !c.empty())
                    changed[own.words[0]] = material(entry, c);
        for (const Entry& own : part.parts) {
            word(own);
            // Replaced straight after its definition, so paints that the part derives from it
            // further down follow the change. That is why the part's entries are run here one by
            // one and not through paint().
            if (own.name == "paint" && changed.count(own.words[0]))
                now.paints[own.words[0]] = changed[own.words[0]];
            own.expectAllRead();
        }
    });
}

// ---- the world in metres

bool Easel::solid(const Entry& entry) {
    const std::string& name = entry.name;
    if (name == "camera") {
        // Builds a whole new camera: settings left out return to these defaults and are not kept
        // from an earlier camera.
        now.camera = {.middle = entry.number("middle", now.sheet->width() / now.sheet->scale() / 2),
                      .horizon = entry.number("horizon", 0),
                      .lens = entry.number("lens", 1000),
                      .eye = entry.number("eye", 1.7),
                      .turn = entry.number("turn", 0) * DEGREE,
                      .pivotX = entry.number("pivotx", 0),
                      .pivotZ = entry.number("pivotz", 0)};
    } else if (name == "lamp") {
        if (entry.words.empty()) entry.fail("lamp needs a name");
        entry.has(entry.words[0]);
        now.lamps[entry.words[0]] = {metres(entry, "at"), entry.number("reach", 1)};
    } else if (name == "block") {
        std::vector<double> x = entry.numbers("x"), y = entry.numbers("y"), z = entry.numbers("z");
        if (x.size() != 2 || y.size() != 2 || z.size() != 2)
            entry.fail("block needs x=left/right y=low/high z=front/back");
        Metres o = now.place.origin;
        tone(entry);
        paint::block(*now.sheet, now.camera,
                     {x[0] + o.x, x[1] + o.x, y[0] + o.y, y[1] + o.y, z[0] + o.z, z[1] + o.z},
                     material(entry, entry.words[0]), entry.number("line", 0), entry.number("top", .6));
    } else if (name == "drum") {
        tone(entry);
        drum(*now.sheet, now.camera, now.place.origin + metres(entry, "foot"), entry.number("radius", .1),
             entry.number("height", .1), material(entry, entry.words[0]),
             material(entry, entry.text("lid", entry.words[0])), entry.number("line", 0));
    } else if (name == "rod") {
        Metres from = now.place.origin + metres(entry, "from"), to = now.place.origin + metres(entry, "to");
        Point a = now.camera.at(from), b = now.camera.at(to);
        // Widths are in metres and become sheet units at each end's own distance, so a rod that
        // leads away gets thinner. `end` defaults to `width`, and the ovals round off both ends.
        a.width = entry.number("width", .02) * now.camera.scale(now.camera.seenFrom(from).z);
        b.width = entry.number("end", entry.number("width", .02)) * now.camera.scale(now.camera.seenFrom(to).z);
        now.sheet->fill(strokeOutline({a, b}), tone(entry));
        for (Point end : {a, b}) now.sheet->oval(end.x, end.y, end.width / 2, end.width / 2, tone(entry));
    } else if (name == "wall") {
        wall(entry);
    } else if (name == "barrel") {
        barrel(entry);
    } else if (name == "beam") {
        beam(entry);
    } else if (name == "glow") {
        Point middle = at(point(entry, 0)), radii = point(entry, 1);
        double size = unit(entry.points[0]);
        now.sheet->glow(middle.x, middle.y, radii.x * size, tone(entry), radii.y * size);
    } else if (name == "skyline") {
        skyline(entry);
    } else if (name == "ripples") {
        ripples(entry);
    } else {
        return false;
    }
    return true;
}

// Stands along a line on the floor from one height to another, darker the more it turns away from the light.
void Easel::wall(const Entry& entry) {
    std::vector<double> heights = entry.numbers("y");
    if (heights.size() != 2) entry.fail("wall needs y=low/high");
    tone(entry);
    Material m = material(entry, entry.words[0]);
    Points enlarged = scaled(entry.points, 1000, 1000, 0, 0); // smooth curves need more than metres
    Points line = scaled(curve(enlarged), .001, .001, 0, 0);
    auto stand = [&](Point p, double height) {
        const Place& place = now.place;
        return now.camera.at(place.origin + place.corner + place.right * p.x + place.up * p.y +
                             Metres{0, height, 0});
    };
    double nearer = now.place.up.z < 0 ? 1 : -1; // does y grow towards the viewer?
    // `i + 1 < size` also holds for an empty line, where `size - 1` would wrap around.
    for (size_t i = 0; i + 1 < line.size(); i++) {
        Point a = line[i], b = line[i + 1];
        // The angle at which a strip leads away from the viewer, for a line that runs from left to
        // right. On a plain floor, a step of (1, .2) gives .20 and the base, (1, .5) gives .46 and
        // shadow1, (1, 1) gives .79 and shadow2.
        double turn = std::atan2((a.y - b.y) * nearer, b.x - a.x);
        Colour c = turn < .3 ? m.base : turn < .75 ? m.shadow1 : m.shadow2;
        Points strip = {stand(a, heights[1]), stand(b, heights[1]), stand(b, heights[0]), stand(a, heights[0])};
        now.sheet->fill(strip, c);
        now.sheet->line(closed(strip), 1.4, c); // no hair lines between the strips
    }
}

// A lying drum that looks at the viewer.
void Easel::barrel(const Entry& entry) {
    Metres front = now.place.origin + metres(entry, "at");
    double radius = entry.number("radius", .1), depth = entry.number("depth", .1);
    tone(entry);
    Material m = material(entry, entry.words[0]);
    auto ring = [&](double z) { return now.camera.circle(front + Metres{0, 0, z}, radius, {1, 0, 0}, {0, 1, 0}); };
    // 25 discs from the back to the front make up the body, so the nearer ones cover the farther
    // ones.
    for (int i = 0; i <= 24; i++) now.sheet->fill(ring(depth * (1 - i / 24.)), m.base);
    Points light;
    for (int side : {0, 1})
        for (int i = 0; i <= 12; i++) {
            // From 63 to 117 degrees, the strip along the top. The back edge runs the other way
            // round, so that the outline does not cross itself.
            double a = M_PI * (.35 + .3 * (side ? 12 - i : i) / 12);
            light.push_back(
                now.camera.at(front + Metres{radius * std::cos(a), radius * std::sin(a), side * depth}));
        }
    now.sheet->fill(light, m.light);
    now.sheet->fill(ring(0), m.shadow2);
}

// ---- light

Points Easel::pool(const Lamp& lamp, double height, double wide) const {
    Metres middle{lamp.at.x, height, lamp.at.z};
    return now.camera.lying(middle, lamp.reach * wide * (lamp.at.y - height) / lamp.at.y);
}

void Easel::beam(const Entry& entry) {
    Colour c = tone(entry);
    std::string name = entry.text("from", "");
    auto found = now.lamps.find(name);
    if (found == now.lamps.end()) entry.fail("there is no lamp \"" + name + "\"");
    const Lamp& lamp = found->second;
    double wide = entry.number("wide", 1), opening = .3 * wide * now.camera.scale(lamp.at.z);
    Point top = now.camera.at(lamp.at);
    double floor = now.camera.at({lamp.at.x, 0, lamp.at.z}).y, left = 1e9, right = -1e9;
    for (const Point& p : pool(lamp, 0, wide)) left = std::min(left, p.x), right = std::max(right, p.x);
    // As wide at the bottom as the pool on the floor, and faded out completely 60 units above the
    // floor beneath the lamp.
    now.sheet->gradient({{top.x - opening, top.y}, {top.x + opening, top.y}, {right, floor}, {left, floor}},
                        {0, top.y}, {0, floor - 60}, c, alpha(c, 0));
}

// A row of houses with lit windows, from the first point on, as wide and at most as high as the second says.
void Easel::skyline(const Entry& entry) {
    Point corner = point(entry, 0), size = point(entry, 1);
    Colour house = tone(entry), edge = tone(entry, entry.text("edge", entry.words[0])),
           window = tone(entry, entry.text("windows", "ffc873")),
           other = tone(entry, entry.text("others", "8fd0ff"));
    double lit = entry.number("lit", .3), least = entry.number("least", .5);
    std::mt19937 dice{unsigned(entry.number("seed", 1))};
    // Scaled by hand because the standard fixes the numbers of mt19937 but not those of its
    // distributions, so a seed gives the same houses with every library. An added or removed roll
    // changes everything after it.
    auto roll = [&](double from, double to) { return from + (to - from) * double(dice()) / double(dice.max()); };
    auto block = [&](double x, double y, double width, double height, Colour c) {
        now.sheet->fill({at({x, y}), at({x + width, y}), at({x + width, y + height}), at({x, y + height})}, c);
    };
    // A house only has to start within the width, so the last one may stick out.
    for (double x = corner.x; x < corner.x + size.x;) {
        double width = roll(.2, .46), height = size.y * roll(least, 1);
        block(x, corner.y, width, height, house);
        block(x, corner.y, .02, height, edge);
        if (roll(0, 1) > .6) block(x + width * .4, corner.y + height, .025, roll(.1, .3), house);
        // The limits keep windows off the edges: a house .3 wide has columns at .045, .12 and
        // .195, and one 1 high has eight rows.
        for (double y = .05; y < height - .09; y += .11)
            for (double dx = .045; dx < width - .05; dx += .075)
                if (roll(0, 1) < lit) block(x + dx, corner.y + y, .035, .055, roll(0, 1) > .25 ? window : other);
        // Negative gaps let neighbours overlap. With widths from .2 the row still moves on by at
        // least .17, so the loop ends.
        x += width + roll(-.03, .05);
    }
}

// Light on water, from the horizon (the first point) down over the size that the second says: longer, thicker and
// farther apart the nearer it is.
void Easel::ripples(const Entry& entry) {
    Point corner = point(entry, 0), size = point(entry, 1);
    Colour c = tone(entry);
    std::mt19937 dice{unsigned(entry.number("seed", 1))};
    auto roll = [&](double from, double to) { return from + (to - from) * double(dice()) / double(dice.max()); };
    double width = entry.number("width", 3), length = entry.number("length", 70);
    for (int i = 0, count = int(entry.number("count", 40)); i < count; i++) {
        // The power pulls the strokes towards the horizon: a roll of .5 becomes about .41. With a
        // length of 70, a stroke at near = .5 can span 70 * .56 = 39 units, shortened by chance to
        // as little as .4 of that.
        double near = std::pow(roll(.04, 1), 1.3), x = corner.x + roll(0, size.x), y = corner.y + near * size.y,
               half = length * (.12 + .88 * near) * roll(.4, 1) / 2, bend = .035 * half;
        paint::pen(
            *now.sheet,
            {at({x - half, y}), at({x - half * .3, y - bend}), at({x + half * .3, y + bend}), at({x + half, y})},
            width * (.25 + .75 * near), c);
    }
}

} // namespace things
