/*
 * Turns a description into a finished picture of SIDE by SIDE pixels. In draw, a Needle walks
 * through the entry's parts in their order and paints each over the ones before, on one layer.
 * inkOf then sets the dark ink apart and measures its share, by which draw decides on bolder lines
 * and on the strength of the light round the silhouette. Drawings within drawings share the
 * Needle's palette, size and depth, which use changes for their parts and sets back afterwards.
 * Fonts opens a font when a text first asks for it and keeps it for later ones.
 */
#include "tattoos/needle.h"

#include "paint/ink.h"

#include <algorithm>
#include <cairo-ft.h>
#include <cmath>
#include <cstdint>
#include <functional>
#include <stdexcept>

namespace tattoos {

using namespace paint;

namespace {

const Colour TATTOO_INK = hex(0x1c0e1a);
const Colour LIT_SKIN = hex(0xffdcb9); // golden on dark skin, nearly unseen on light skin
constexpr double LIGHT_IN_FORMS = .46;

using Palette = std::map<std::string, Colour>;
// The names are also the settings by which use gives a drawing other colours. Skin is NONE, and
// filled knows it by its alpha of 0.
const Palette PALETTE = {{"skin", NONE},           {"ink", TATTOO_INK},       {"bone", hex(0xf6ead6)},
                         {"red", hex(0xc23a35)},   {"rose", hex(0xe58a8c)},   {"gold", hex(0xe9aa3e)},
                         {"teal", hex(0x3b9a92)},  {"blue", hex(0x3f6fb3)},   {"sky", hex(0x8fc3da)},
                         {"green", hex(0x5b9150)}, {"violet", hex(0x8a63b0)}, {"wood", hex(0xa9683f)}};

double radians(double degrees) { return degrees * M_PI / 180; }

class Needle {
public:
    Needle(Layer& layer, const Drawings& drawings, Fonts& fonts) : layer(layer), drawings(drawings), fonts(fonts) {}

    void parts(const Entry& whole) {
        for (const Entry& part : whole.parts) one(part);
    }

private:
    Layer& layer;
    const Drawings& drawings;
    Fonts& fonts;
    // A copy of its own, since use recolours it for the drawing it places.
    Palette palette = PALETTE;
    double size = 1; // of the drawing that is placed now: its lines stay nearly as strong
    int depth = 0;

    // Makes up for the scale under which a drawing is painted. At size .5 a width of 7.5 becomes
    // 12.2, which comes out as 6.1 on the sheet instead of 3.75.
    double pen(double width) const { return width * std::pow(size, -.7); }

    // Anything but exactly two numbers, so also a missing setting, means the middle of the sheet.
    static Point at(const Entry& e) {
        std::vector<double> place = e.numbers("at");
        return place.size() == 2 ? Point{place[0], place[1]} : Point{0, 0};
    }
    // A single number stands for both: r=20 gives 20 and 20, r=20/30 gives 20 and 30.
    static Point pair(const Entry& e, const std::string& setting, double otherwise) {
        std::vector<double> two = e.numbers(setting);
        if (two.empty()) return {otherwise, otherwise};
        return {two[0], two.back()};
    }

    // Paints one part by its name. Forms that hold parts call parts again, so descriptions may
    // nest.
    void one(const Entry& e) {
        if (e.name == "shape") {
            // For `both`, the right half is followed backwards with x negated, so the outline runs
            // down one side and up the other. Points on the axis are not doubled: (0,-50), (30,0),
            // (0,50) gain only (-30,0).
            Points points = e.points;
            if (e.has("both"))
                for (size_t i = e.points.size(); i-- > 0;)
                    if (Point p = e.points[i]; p.x != 0) points.push_back({-p.x, p.y, p.width, p.corner});
            // Has to follow the mirroring, which takes its corners from the unchanged entry.
            if (e.has("sharp"))
                for (Point& p : points) p.corner = true;
            filled(e, form(points));
        } else if (e.name == "oval") {
            Point r = pair(e, "r", 20), o = at(e);
            filled(e, paint::oval(o.x, o.y, r.x, r.y));
        } else if (e.name == "star") {
            Point o = at(e);
            filled(e, paint::star(o.x, o.y, e.number("r", 30), int(e.number("tips", 5)), e.number("inner", .45)));
        } else if (e.name == "box") {
            Point o = at(e), s = pair(e, "size", 40);
            filled(e, paint::box(o.x - s.x / 2, o.y - s.y / 2, s.x, s.y, e.number("round", 0)));
        } else if (e.name == "leaf") {
            leaf(e);
        } else if (e.name == "scales") {
            scales(e);
        } else if (e.name == "line") {
            line(e);
        } else if (e.name == "dots") {
            for (const Point& p : e.points)
                layer.oval(p.x, p.y, pen(p.width), pen(p.width), colour(e, "fill", "ink"));
        } else if (e.name == "bars") {
            bars(e);
        } else if (e.name == "text") {
            text(e);
        } else if (e.name == "clear") {
            // Takes away only what was painted before it, so its place among the parts matters.
            layer.erase(form(e.points));
        } else if (e.name == "use") {
            use(e);
        } else if (e.name == "around") {
            around(e);
        } else if (e.name == "row") {
            Point o = at(e), step = pair(e, "step", 20);
            bool sway = e.has("sway");
            for (int i = 0, n = int(e.number("count", 5)); i < n; i++)
                layer.placed(o.x + i * step.x, o.y + i * step.y, sway && i % 2 ? M_PI : 0, 1, [&] { parts(e); });
        } else if (e.name == "mirror") {
            // The second round negates x, so the copy lies across the line x = 0 and is painted
            // over the first.
            parts(e);
            cairo_save(layer.cairo());
            cairo_scale(layer.cairo(), -1, 1);
            parts(e);
            cairo_restore(layer.cairo());
        } else if (e.name == "inside") {
            layer.clipped(e.points.empty() ? paint::oval(at(e).x, at(e).y, pair(e, "r", 20).x, pair(e, "r", 20).y)
                                           : form(e.points),
                          [&] { parts(e); });
        } else {
            e.fail("a tattoo knows no " + e.name);
        }
        // Complains about settings that nobody asked for, such as misspelt ones. A new setting
        // must therefore be asked for in its branch, even where its value ends up unused.
        e.expectAllRead();
    }

    // The palette comes first, so that colours changed by use hold for names. What it doesn't know
    // is left to the entry to read as a colour.
    Colour colour(const Entry& e, const std::string& setting, const std::string& otherwise) const {
        std::string name = e.text(setting, otherwise);
        auto known = palette.find(name);
        return known != palette.end() ? known->second : e.colour(setting, TATTOO_INK);
    }

    // Dots that grow towards the lower right, as a needle shades.
    void shade(const Points& outline, double amount) {
        double left = 1e9, top = 1e9, right = -1e9, low = -1e9;
        for (const Point& p : outline)
            left = std::min(left, p.x), right = std::max(right, p.x), top = std::min(top, p.y),
            low = std::max(low, p.y);
        // Dots stand at least 3.2 apart, however large the drawing is placed. The lower bounds of
        // 1 keep a flat outline from dividing by zero.
        double step = std::max(3.2, pen(4.6)), width = std::max(1., right - left), height = std::max(1., low - top);
        layer.clipped(outline, [&] {
            int row = 0;
            // Rows lie .86 of a step apart and every second one is shifted by half a step, which
            // puts neighbouring dots at nearly equal distances.
            for (double y = top; y <= low; y += step * .86, row++)
                for (double x = left + (row % 2 ? step / 2 : 0); x <= right; x += step) {
                    // Runs from amount - 1 in the upper left corner to amount in the lower right.
                    // With .5 it is -.5, 0 in the middle and .5 at the end, so dots begin halfway
                    // and reach .82 of a step, where they flow together. The caller leaves out an
                    // amount of 0, by which the next line would divide.
                    double dark = .38 * (x - left) / width + .62 * (y - top) / height - 1 + amount;
                    double r = step * .82 * std::clamp(dark / amount, 0., 1.);
                    if (r > .35) layer.oval(x, y, r, r, TATTOO_INK);
                }
        });
    }

    // The shared end of all closed forms: turn, clear, fill, shade, then the contour on top, where
    // neither fill nor dots can cover it.
    void filled(const Entry& e, Points outline) {
        if (double turn = e.number("turn", 0)) {
            Point middle = at(e);
            // Forms made of points have no `at`, so they turn about the mean of their points.
            if (!e.points.empty()) {
                middle = {0, 0};
                for (const Point& p : e.points)
                    middle.x += p.x / e.points.size(), middle.y += p.y / e.points.size();
            }
            outline = turned(outline, middle.x, middle.y, radians(turn));
        }
        std::string fill = e.text("fill", "skin");
        // A form hides what lies under it. Skin needs this most, as only a translucent light is
        // painted there. With none, what is below stays.
        if (fill != "none") layer.erase(outline);
        Colour base = fill == "none" ? NONE : colour(e, "fill", "skin");
        // Holds for skin and also for colours that `black` in use has made NONE.
        if (fill != "none" && base.a == 0) {
            layer.fill(outline, alpha(LIT_SKIN, LIGHT_IN_FORMS));
        } else if (fill != "none") {
            bool flat = fill == "ink" || e.number("line", 1) == 0;
            double step = flat ? 0 : pen(7);
            // First the darker tone, then the true colour shifted up and left within the form,
            // which leaves a dark rim at the lower right. At size 1 the shift is 6.3 and 7.
            layer.fill(outline, flat ? base : times(base, .70, .58, .68));
            layer.clipped(outline, [&] { layer.fill(moved(outline, -step * .9, -step), base); });
        }
        if (double amount = e.number("shade", 0)) shade(outline, amount);
        double width = pen(e.number("line", 7.5));
        if (width > 0) contour(layer, dense(outline, 5), width * .7, width * 1.3, TATTOO_INK, .5);
    }

    void leaf(const Entry& e) {
        Ribbon band(e.points);
        filled(e, band.outline());
        if (e.has("plain")) return;
        double width = pen(e.number("line", 7.5)) * .62;
        paint::pen(layer, band.strand(.04, .86, 0, 0), width, TATTOO_INK, .2, .3);
        // Pairs of side veins, each from the middle line to .62 of the half width. Three pairs
        // start at .16, .36 and .56 of the length and end .13 further on.
        for (int i = 0, n = int(e.number("veins", 0)); i < n; i++) {
            double from = .16 + .6 * i / n;
            for (int side : {-1, 1})
                paint::pen(layer, {band.at(from, 0), band.at(from + .13, side * .62)}, width * .8, TATTOO_INK, .1,
                           .2);
        }
    }

    void scales(const Entry& e) {
        Ribbon band(e.points, 160);
        filled(e, band.outline());
        double step = e.number("step", 12), width = pen(3.6);
        // A band 240 long with a step of 12 gets 20 rows. The loops start at 1, so the very
        // beginning stays bare.
        int count = int(band.length() / step);
        if (e.has("belly")) { // plates below, a plain dark back
            for (int i = 1; i < count; i++) {
                double along = double(i) / count;
                paint::pen(layer, {band.at(along, .05), band.at(along + .004, .5), band.at(along - .006, .96)},
                           width, TATTOO_INK, .3, .5);
            }
            ink(layer, widened(band.strand(.01, .97, .05, .05, 60), width), TATTOO_INK);
            return;
        }
        // Scales at the edge reach beyond the band, and the clip cuts them off.
        layer.clipped(band.outline(), [&] {
            for (int i = 1; i < count; i++)
                for (int k = -2; k <= 2; k++) {
                    // Even rows sit at -1, -.5, 0, .5 and 1 across the band, odd ones at -.75,
                    // -.25, .25 and .75, so that they interlock. The fifth of an odd row would be
                    // at 1.25 and is skipped.
                    double side = (k + (i % 2 ? .5 : 0)) * .5, along = (i + .0) / count;
                    if (std::abs(side) > 1.1) continue;
                    // Each tip reaches 1.15 rows ahead, a little into the next row, but not past
                    // the end of the band.
                    double next = std::min(1., along + 1.15 / count);
                    paint::pen(layer, {band.at(along, side - .25), band.at(next, side), band.at(along, side + .25)},
                               width, TATTOO_INK, .5, .5);
                }
        });
    }

    static Points widened(Points line, double width) {
        for (Point& p : line) p.width = width;
        return line;
    }

    void line(const Entry& e) {
        double width = pen(e.number("w", 7.5));
        Colour c = colour(e, "fill", "ink");
        bool even = e.has("even");
        if (even) {
            // Three ways to draw: one even width, the points' own widths, or a stroke that swells
            // and thins. A width of 1 counts as none given, yet as soon as one point differs, all
            // of them use their own.
            ink(layer, widened(e.points, width), c);
        } else if (std::any_of(e.points.begin(), e.points.end(), [](const Point& p) { return p.width != 1; })) {
            Points own = e.points;
            for (Point& p : own) p.width = pen(p.width);
            ink(layer, own, c);
        } else {
            paint::pen(layer, e.points, width, c, e.number("peak", .4), .2);
        }
    }

    void bars(const Entry& e) {
        std::vector<double> heights = e.numbers("heights");
        double step = e.number("step", 16), width = e.number("w", 8);
        Point o = at(e);
        Colour c = colour(e, "fill", "ink");
        for (size_t i = 0; i < heights.size(); i++) {
            // Centres the group on `at`: three bars with a step of 16 stand at -16, 0 and 16.
            double x = o.x + (double(i) - (heights.size() - 1) / 2.) * step;
            layer.fill(paint::box(x - width / 2, o.y - heights[i] / 2, width, heights[i], width / 2), c);
        }
    }

    void text(const Entry& e) {
        if (e.words.empty()) e.fail("a text needs words");
        std::string words = e.words[0];
        // Marks the word as read for expectAllRead. This must come before underscores turn into
        // spaces, as the entry knows only the word as written.
        e.has(words);
        std::replace(words.begin(), words.end(), '_', ' ');
        cairo_t* c = layer.cairo();
        cairo_save(c);
        cairo_set_font_face(c, fonts.face(e.text("font", "script")));
        cairo_set_font_size(c, e.number("size", 50));
        cairo_text_extents_t extent;
        cairo_text_extents(c, words.c_str(), &extent);
        Point o = at(e);
        // The middle of the visible letters, not of their baseline, comes to lie on `at`.
        double middle = extent.x_bearing + extent.width / 2, high = extent.y_bearing + extent.height / 2;
        double bend = e.number("bend", 0);
        cairo_new_path(c);
        cairo_move_to(c, 0, 0);
        cairo_text_path(c, words.c_str());
        // Set before the path is flattened, since it decides how finely curves become short lines.
        // Only with many points can the letters bend smoothly.
        cairo_set_tolerance(c, .1);
        cairo_path_t* path = cairo_copy_path_flat(c);
        cairo_new_path(c);
        auto place = [&](const cairo_path_data_t& p) -> Point {
            double x = p.point.x - middle, y = p.point.y - high;
            if (!bend) return {o.x + x, o.y + y};
            // Takes x as a length along a circle of radius bend. With bend 100, a point at x = 50
            // has the angle .5 and lands at 47.9, and 12.2 lower, so the ends sink. A negative
            // bend raises them.
            double a = x / bend;
            return {o.x + (bend - y) * std::sin(a), o.y + bend - (bend - y) * std::cos(a)};
        };
        for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
            // Closing has no point after its header, so it must be handled before data[i + 1] is
            // read. The length in each header counts the header itself.
            if (path->data[i].header.type == CAIRO_PATH_CLOSE_PATH) {
                cairo_close_path(c);
                continue;
            }
            Point p = place(path->data[i + 1]);
            if (path->data[i].header.type == CAIRO_PATH_MOVE_TO)
                cairo_move_to(c, p.x, p.y);
            else
                cairo_line_to(c, p.x, p.y);
        }
        cairo_path_destroy(path);
        layer.source(colour(e, "fill", "ink"));
        if (double line = e.number("line", 0)) { // hollow letters, or bolder ones
            // Keeps the path, which the stroke below still needs.
            cairo_fill_preserve(c);
            layer.source(TATTOO_INK);
            cairo_set_line_width(c, pen(line));
            cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
            cairo_stroke(c);
        } else {
            cairo_fill(c);
        }
        cairo_restore(c);
    }

    void use(const Entry& e) {
        if (e.words.empty()) e.fail("use what?");
        auto drawing = drawings.find(e.words[0]);
        if (drawing == drawings.end()) e.fail("nothing is called " + e.words[0]);
        // Nine drawings may lie within one another. The tenth is taken for a circle, which would
        // otherwise never end.
        if (depth > 8) e.fail(e.words[0] + " uses itself");
        e.has(e.words[0]);
        // New colours are looked up in this copy, so red=blue together with blue=red swaps the two
        // whatever the order of the loop.
        Palette before = palette;
        bool black = e.has("black");
        for (auto& [name, tone] : palette)
            if (black && name != "ink" && name != "bone") {
                tone = NONE;
            } else if (e.has(name)) {
                auto other = before.find(e.text(name, ""));
                tone = other != before.end() ? other->second : e.colour(name, tone);
            }
        double outer = size, k = e.number("size", 1);
        // Multiplies through nested drawings: .5 within .5 gives .25, and pen reckons with the
        // whole.
        size *= k;
        depth++;
        Point o = at(e);
        bool flip = e.has("flip");
        layer.placed(o.x, o.y, radians(e.number("turn", 0)), k, [&] {
            // Innermost, so the drawing is flipped about its own axis before it is turned and
            // placed.
            if (flip) cairo_scale(layer.cairo(), -1, 1);
            parts(drawing->second);
        });
        depth--;
        size = outer;
        palette = before;
    }

    void around(const Entry& e) {
        Point o = at(e);
        int count = int(e.number("count", 6));
        double r = e.number("r", 0), from = e.number("from", 0), to = e.number("to", from + 360);
        // A full ring divides by count, because its end is its beginning: 6 parts stand 60 degrees
        // apart. An open arc divides by count - 1 so that the last part stands on `to`: 3 parts
        // from -60 to 60 stand at -60, 0 and 60.
        bool open = std::abs(to - from) < 359;
        for (int i = 0; i < count; i++) {
            double a = radians(from + (to - from) * i / (open ? std::max(1, count - 1) : count));
            layer.placed(o.x + r * std::sin(a), o.y - r * std::cos(a), a, 1, [&] { parts(e); });
        }
    }
};

} // namespace

// The ink alone, and how much of the drawing it is, 0 to 1.
static double inkOf(const Layer& drawn, Layer& ink) {
    ink.put(drawn);
    // Cairo must finish its drawing before the pixels are touched directly, and be told afterwards
    // that they changed.
    cairo_surface_flush(ink.surface());
    uint8_t* row = cairo_image_surface_get_data(ink.surface());
    // Starting painted at 1 avoids a division by zero for an empty drawing.
    int stride = cairo_image_surface_get_stride(ink.surface()), painted = 1, dark = 0;
    for (int y = 0; y < ink.height(); y++, row += stride)
        for (int x = 0; x < ink.width(); x++) {
            uint8_t* pixel = row + 4 * x; // blue, green, red, alpha
            painted += pixel[3] > 100;
            // Colours are stored multiplied by their alpha, so comparing with alpha also works at
            // soft edges. Full ink has (14 + 28) * 2 = 84 < 255 and stays, while red has (58 +
            // 194) * 2 = 504 and is wiped out.
            if ((pixel[1] + pixel[2]) * 2 < pixel[3])
                dark += pixel[3] > 100;
            else
                std::fill(pixel, pixel + 4, 0);
        }
    cairo_surface_mark_dirty(ink.surface());
    return double(dark) / painted;
}

struct Fonts::Library {
    FT_Library types = nullptr;
};

Fonts::~Fonts() {
    for (auto& [name, face] : faces) cairo_font_face_destroy(face);
    delete library; // the faces may live on in cairo's cache until the program ends
}

// The face belongs to Fonts, so callers must not destroy it.
cairo_font_face_t* Fonts::face(const std::string& name) {
    static const std::map<std::string, std::string> FILES = {
        {"script", "instagraph/Nelphim-Italic.otf"}, {"serif", "serif.ttf"}, {"block", "black.ttf"}};
    auto file = FILES.find(name);
    if (file == FILES.end()) throw std::runtime_error("no font is called " + name);
    // A reference into the map: null on the first request, and filled by the last line for later
    // ones.
    cairo_font_face_t*& face = faces[name];
    if (face) return face;
    if (!library) {
        library = new Library;
        FT_Init_FreeType(&library->types);
    }
    FT_Face type;
    std::string path = folder + "/" + file->second;
    if (FT_New_Face(library->types, path.c_str(), 0, &type)) throw std::runtime_error("cannot read " + path);
    // Cairo does not take over the FreeType face, which must stay open as long as cairo may use
    // it.
    return face = cairo_ft_font_face_create_for_ft_face(type, 0);
}

// Its silhouette in 16 directions: what lies round it, or a bolder self.
static void spread(Layer& onto, const Layer& drawn, double by) {
    // Paints with the source that the caller has set on the target. Only shifted copies are laid
    // down, none in the middle.
    for (int i = 0; i < 16; i++)
        cairo_mask_surface(onto.cairo(), drawn.surface(), by * std::cos(i * M_PI / 8), by * std::sin(i * M_PI / 8));
}

Layer draw(const Entry& tattoo, const Drawings& drawings, Fonts& fonts) {
    constexpr double HEALED = .94, AROUND = 4, BOLDER = 1.8, MOSTLY = .6; // skin shows through; pixels; a share
    // Only this layer has (0,0) in its middle, as descriptions expect. The others are laid over
    // one another from their corners.
    Layer drawn(SIDE, SIDE, SIDE / 2., SIDE / 2.);
    Needle(drawn, drawings, fonts).parts(tattoo);
    Layer ink(SIDE, SIDE), light(SIDE, SIDE), bold(SIDE, SIDE), out(SIDE, SIDE);
    double share = inkOf(drawn, ink);
    if (share > MOSTLY) { // without colours only its lines carry it, and they have to be seen on HOME
        bold.source(TATTOO_INK);
        // Thickens the ink by 1.8 pixels to each side, about .7 in a thumbnail of 160. The drawing
        // goes on top, so its colours stay uncovered.
        spread(bold, ink, BOLDER);
    }
    bold.put(drawn);
    light.source(LIT_SKIN);
    spread(light, bold, AROUND);
    light.blur(1.2);
    // The more of the drawing is ink, the stronger the light: .12 without ink, .55 when all is
    // ink.
    out.put(light, .12 + .43 * share); // colours are seen without it
    // Cuts the light away under the drawing, so that bare skin and not the light shows through the
    // translucent ink. It has to happen before the drawing itself is put there.
    out.put(bold, 1, CAIRO_OPERATOR_DEST_OUT);
    out.put(bold, HEALED);
    return out;
}

} // namespace tattoos
