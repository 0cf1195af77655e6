/*
 * Paints a band of rows from a list of commands. paintBand skips what an opaque command hides,
 * then hands the rest in order to a Painter, which tries the direct painters for boxes, lines and
 * pictures and leaves what they decline to Cairo; both ways write into the same pixels.
 * Coordinates are the list's device pixels, and place() takes off the band's top before Cairo sees
 * them. The Cairo context keeps its clip, matrix and source between commands, so each command sets
 * what it needs before it draws. paintAll cuts a see-through picture into such bands and paints
 * them in parallel.
 */
#include "engine/paint/painter.h"

#include "engine/paint/boxes.h"
#include "engine/paint/lines.h"
#include "engine/paint/threads.h"
#include "engine/paint/turned.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Pattern = std::unique_ptr<cairo_pattern_t, decltype(&cairo_pattern_destroy)>;

cairo_matrix_t matrix(const Transform& t) { return {t.a, t.b, t.c, t.d, t.x, t.y}; }

// A surface of this thread's own over pixels that others read too.
Surface over(const Pixels& picture) {
    // Cairo asks for writable memory, but the surface serves only as a source here and isn't
    // written to. It borrows the pixels, which must outlive it and each pattern made from it.
    auto* data = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(picture.data.data()));
    return {cairo_image_surface_create_for_data(data, picture.opaque ? CAIRO_FORMAT_RGB24 : CAIRO_FORMAT_ARGB32,
                                                picture.width, picture.height, picture.width * 4),
            cairo_surface_destroy};
}

Surface over(cairo_surface_t* ready) {
    return {cairo_image_surface_create_for_data(
                cairo_image_surface_get_data(ready), cairo_image_surface_get_format(ready),
                cairo_image_surface_get_width(ready), cairo_image_surface_get_height(ready),
                cairo_image_surface_get_stride(ready)),
            cairo_surface_destroy};
}

Pattern placed(const Surface& surface, const Transform& place, bool exact) {
    Pattern pattern(cairo_pattern_create_for_surface(surface.get()), cairo_pattern_destroy);
    // Cairo wants the way from the drawing back to the surface's pixels, hence the inverse. If
    // there is none, the pattern keeps Cairo's identity matrix.
    cairo_matrix_t inverse = matrix(place);
    if (cairo_matrix_invert(&inverse) == CAIRO_STATUS_SUCCESS) cairo_pattern_set_matrix(pattern.get(), &inverse);
    cairo_pattern_set_filter(pattern.get(), exact ? CAIRO_FILTER_NEAREST : CAIRO_FILTER_BILINEAR);
    return pattern;
}

void roundedBox(cairo_t* cr, const Box& b, const std::array<double, 4>& round) {
    if (round == std::array<double, 4>{}) {
        cairo_rectangle(cr, b.x, b.y, b.width, b.height);
        return;
    }
    constexpr double QUARTER = std::numbers::pi / 2;
    // The corners run clockwise from the upper left, and Cairo joins the arcs with straight sides.
    // The new sub-path keeps a line from being drawn here from an earlier box of the same path.
    cairo_new_sub_path(cr);
    cairo_arc(cr, b.x + round[0], b.y + round[0], round[0], 2 * QUARTER, 3 * QUARTER);
    cairo_arc(cr, b.right() - round[1], b.y + round[1], round[1], 3 * QUARTER, 4 * QUARTER);
    cairo_arc(cr, b.right() - round[2], b.bottom() - round[2], round[2], 0, QUARTER);
    cairo_arc(cr, b.x + round[3], b.bottom() - round[3], round[3], QUARTER, 2 * QUARTER);
    cairo_close_path(cr);
}

class Painter {
public:
    Painter(const List& list, const Band& band) : list_(list), band_(band) {
        Surface surface(
            cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(band.data),
                                                band.transparent ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24,
                                                band.width, band.bottom - band.top, band.width * 4),
            cairo_surface_destroy);
        cr_ = cairo_create(surface.get());
        cairo_set_tolerance(cr_, 0.1);
    }
    ~Painter() { cairo_destroy(cr_); }

    void paint(const Command& command) {
        if (command.kind == Command::PICTURE && !command.turned &&
            (paintPicture(list_, command, band_) || paintTurned(list_, command, band_)))
            return;
        if (command.kind == Command::SHAPE && !command.turned) {
            if (paintTiles(list_, command, band_)) return;
            // From here on `filled` means that the fill needs no more work: a fill painted twice
            // would show where it is see-through.
            bool filled = command.fill.kind == Ink::NONE || paintBox(list_, command, command.fill, false, band_) ||
                          paintSlanted(list_, command, band_);
            if (filled &&
                (command.stroke.kind == Ink::NONE || paintBox(list_, command, command.stroke, true, band_)))
                return;
            // Only asked once the fill is done, because paintLine handles the stroke alone and its
            // true ends the command.
            if (filled && paintLine(list_, command, band_)) return;
            if (filled) {
                prepare(command);
                stroke(command);
                return;
            }
        }
        prepare(command);
        switch (command.kind) {
        case Command::SHAPE: shape(command); break;
        case Command::TEXT: text(command); break;
        case Command::PICTURE: picture(command); break;
        case Command::BARS: bars(command); break;
        case Command::PIXELS: pixels(command); break;
        }
    }

private:
    void prepare(const Command& command) {
        useClip(command.clip);
        cairo_set_operator(cr_, command.blend == Blend::ADD        ? CAIRO_OPERATOR_ADD
                                : command.blend == Blend::MULTIPLY ? CAIRO_OPERATOR_MULTIPLY
                                                                   : CAIRO_OPERATOR_OVER);
    }

    void place(const Transform& t) {
        cairo_matrix_t m = matrix(t);
        // The surface's first row is the band's top: in a band from 128 to 192, row 130 of the
        // screen is its row 2.
        m.y0 -= band_.top;
        cairo_set_matrix(cr_, &m);
    }

    void useClip(int clip) {
        if (clip == clip_) return;
        clip_ = clip;
        // cairo_clip can only narrow what stands, so a new clip starts from none. The box is
        // already cut with its parents and needs one rectangle; the round or turned shapes are cut
        // one by one up the chain, each in its own transform.
        cairo_reset_clip(cr_);
        if (clip < 0) return;
        place({});
        const PixelBox& box = list_.clips[size_t(clip)].box;
        cairo_rectangle(cr_, box.left, box.top, box.right - box.left, box.bottom - box.top);
        cairo_clip(cr_);
        for (int i = clip; i >= 0; i = list_.clips[size_t(i)].parent) {
            const Clip& node = list_.clips[size_t(i)];
            if (!node.hard) continue;
            place(node.transform);
            roundedBox(cr_, node.path.box, node.path.corners);
            cairo_clip(cr_);
        }
    }

    void use(const Ink& ink) {
        // Cairo ties a source to the matrix that stands when it is set. Inks are in device pixels,
        // so the plain matrix comes first, and outline() may change it later without moving the
        // ink.
        place({});
        if (ink.kind == Ink::SOLID) {
            cairo_set_source_rgba(cr_, ink.from.r, ink.from.g, ink.from.b, ink.from.a);
        } else if (ink.kind == Ink::GRADIENT) {
            Pattern pattern(cairo_pattern_create_linear(ink.start.x, ink.start.y, ink.end.x, ink.end.y),
                            cairo_pattern_destroy);
            cairo_pattern_add_color_stop_rgba(pattern.get(), 0, ink.from.r, ink.from.g, ink.from.b, ink.from.a);
            cairo_pattern_add_color_stop_rgba(pattern.get(), 1, ink.to.r, ink.to.g, ink.to.b, ink.to.a);
            cairo_set_source(cr_, pattern.get());
        } else if (ink.kind == Ink::PICTURE) {
            Transform t = ink.place;
            t.x += t.a * ink.picture->x + t.c * ink.picture->y;
            t.y += t.b * ink.picture->x + t.d * ink.picture->y;
            Pattern pattern = placed(over(*ink.picture), t, ink.exact);
            cairo_pattern_set_extend(pattern.get(), ink.repeat ? CAIRO_EXTEND_REPEAT : CAIRO_EXTEND_PAD);
            cairo_set_source(cr_, pattern.get());
        }
    }

    // Fills the path that stands with the ink, which may be see-through as a whole.
    void fill(const Ink& ink) {
        if (ink.kind == Ink::PICTURE && ink.from.a < 1) {
            // A pattern has no opacity of its own, so the path becomes a clip and the picture is
            // painted through it. The restore brings back the clip that clip_ names.
            cairo_save(cr_);
            cairo_clip(cr_);
            cairo_paint_with_alpha(cr_, ink.from.a);
            cairo_restore(cr_);
        } else {
            cairo_fill(cr_);
        }
    }

    void outline(const Command& c) {
        cairo_new_path(cr_);
        if (c.path.kind == Path::LINES || c.path.kind == Path::CLOSED) {
            place({});
            const Point* points = &list_.points[c.firstPoint];
            for (size_t i = 0; i < c.pointCount; i++) cairo_line_to(cr_, points[i].x, points[i].y);
            if (c.path.kind == Path::CLOSED) cairo_close_path(cr_);
            return;
        }
        place(c.transform);
        if (c.path.kind == Path::RECT) {
            roundedBox(cr_, c.path.box, c.path.corners);
        } else if (c.path.kind == Path::ELLIPSE) {
            const Box& b = c.path.box;
            // A scale of 0 would put the context into an error state, and Cairo would then draw
            // nothing more in this band.
            if (b.width <= 0 || b.height <= 0) return;
            cairo_translate(cr_, b.x + b.width / 2, b.y + b.height / 2);
            cairo_scale(cr_, b.width / 2, b.height / 2);
            cairo_arc(cr_, 0, 0, 1, 0, 2 * std::numbers::pi);
            cairo_close_path(cr_);
        } else {
            // Degrees count clockwise from the top: 0 becomes -90 for Cairo, which counts from the
            // right, and 90 becomes 0.
            auto angle = [](double degrees) { return (degrees - 90) * std::numbers::pi / 180; };
            double from = std::min(c.path.start, c.path.end), to = std::max(c.path.start, c.path.end);
            bool full = to - from >= 360;
            cairo_arc(cr_, 0, 0, c.path.outer, angle(from), angle(full ? from + 360 : to));
            // A full ring is two closed circles in opposite directions, so the winding rule leaves
            // the inner one empty. Otherwise the inner arc runs back from the outer one's end, and
            // two straight sides close the piece.
            if (full) cairo_close_path(cr_), cairo_new_sub_path(cr_);
            cairo_arc_negative(cr_, 0, 0, c.path.inner, angle(full ? from + 360 : to), angle(from));
            cairo_close_path(cr_);
        }
    }

    void shape(const Command& c) {
        if (c.fill.kind != Ink::NONE) {
            use(c.fill);
            outline(c);
            fill(c.fill);
        }
        if (c.stroke.kind != Ink::NONE) stroke(c);
    }

    void stroke(const Command& c) {
        use(c.stroke);
        if (c.ring && c.path.kind == Path::RECT) {
            // A ring 3 wide lies 1 outside the box and 2 inside it, so whole widths keep the edges
            // on whole pixels if the box lies on them. The box is taken in device pixels, since
            // use() has left the plain matrix.
            double out = std::floor(c.strokeWidth / 2), in = c.strokeWidth - out;
            const Box& b = c.path.box;
            std::array<double, 4> outer = c.path.corners, inner = outer;
            for (double& r : outer)
                if (r > 0) r += out;
            for (double& r : inner) r = std::max(0.0, r - in);
            cairo_new_path(cr_);
            roundedBox(cr_, {b.x - out, b.y - out, b.width + 2 * out, b.height + 2 * out}, outer);
            if (b.width > 2 * in && b.height > 2 * in)
                roundedBox(cr_, {b.x + in, b.y + in, b.width - 2 * in, b.height - 2 * in}, inner);
            // Both boxes run the same way round, so only the even-odd rule leaves the hole open;
            // it also holds for the clip in fill(). Later paths count on the winding rule, so it
            // is put back.
            cairo_set_fill_rule(cr_, CAIRO_FILL_RULE_EVEN_ODD);
            fill(c.stroke);
            cairo_set_fill_rule(cr_, CAIRO_FILL_RULE_WINDING);
            return;
        }
        outline(c);
        // The path is kept in device space, so the plain matrix now shapes only the pen: the line
        // is equally wide all round even if the shape was stretched.
        place({});
        cairo_set_line_width(cr_, c.strokeWidth);
        bool dashed = c.dash > 0;
        double dashes[] = {c.dash, c.gap > 0 ? c.gap : c.dash};
        // A count of 0 also switches off the dashes of an earlier command. Without a gap, a dash
        // of 6 is followed by a gap of 6.
        cairo_set_dash(cr_, dashes, dashed ? 2 : 0, 0);
        bool sharp = c.path.kind == Path::RECT && c.path.corners == std::array<double, 4>{};
        cairo_set_line_join(cr_, sharp ? CAIRO_LINE_JOIN_MITER : CAIRO_LINE_JOIN_ROUND);
        cairo_set_line_cap(cr_, c.path.kind == Path::LINES && !dashed ? CAIRO_LINE_CAP_ROUND : CAIRO_LINE_CAP_BUTT);
        cairo_stroke(cr_);
    }

    void text(const Command& c) {
        bool exact = c.transform.a == 1 && c.transform.b == 0 && c.transform.c == 0 && c.transform.d == 1;
        if (c.text->letters) {
            Pattern letters = placed(over(c.text->letters), c.transform, exact);
            // Must come before cairo_mask, because it also sets the plain matrix in which the mask
            // is placed.
            use(c.fill);
            cairo_mask(cr_, letters.get());
        }
        if (c.text->colours) {
            place({});
            Pattern colours = placed(over(c.text->colours), c.transform, exact);
            cairo_set_source(cr_, colours.get());
            cairo_paint_with_alpha(cr_, c.alpha);
        }
    }

    void picture(const Command& c) {
        use(c.fill);
        const Transform& t = c.fill.place;
        // An upright one fills its box to the edge, which is also faster.
        if (!c.fill.exact && t.b == 0 && t.c == 0) {
            const Pixels& p = *c.fill.picture;
            Box box = t.apply(Box{double(p.x), double(p.y), double(p.width), double(p.height)});
            // The edges go to whole pixels, so a box from 10.4 to 20.6 fills 10 to 21; the ink
            // goes on past the picture's edge into the extra strip.
            double left = std::round(box.x), top = std::round(box.y);
            cairo_rectangle(cr_, left, top, std::round(box.right()) - left, std::round(box.bottom()) - top);
            fill(c.fill);
            return;
        }
        // Here the whole clip is painted, so beyond its edge the picture must be see-through
        // instead of going on as use() set it.
        cairo_pattern_set_extend(cairo_get_source(cr_), CAIRO_EXTEND_NONE);
        cairo_paint_with_alpha(cr_, c.fill.from.a);
    }

    void bars(const Command& c) {
        const Bars& bars = *c.bars;
        const Transform& t = c.transform;
        Box box = bars.bounds();
        size_t count = bars.bars->size();
        // The first bar begins at the left edge and the last ends at the right one: 5 bars of 12
        // in a width of 100 stand 22 apart, at 0, 22, 44, 66 and 88.
        double pitch = count > 1 ? (box.width - bars.barWidth) / double(count - 1) : 0;
        bool flat = t.b == 0 && t.c == 0;
        double wide = std::max(1.0, std::round(bars.barWidth * std::abs(t.a)));
        for (size_t i = 0; i < count; i++) {
            const Bars::Bar& bar = bars.bars.get()[i];
            if (bar.height <= 0 || bar.color.a <= 0) continue;
            Box own{box.x + double(i) * pitch, box.y + (box.height - bar.height) * bars.base, bars.barWidth,
                    bar.height};
            double round = std::min({bars.radius.get(), own.width / 2, own.height / 2});
            if (flat) { // all of one width
                place({});
                own = t.apply(own);
                own.x = std::round(own.x);
                own.width = wide;
                round *= std::abs(t.a);
            } else {
                place(t);
            }
            cairo_set_source_rgba(cr_, bar.color.r, bar.color.g, bar.color.b, bar.color.a * c.alpha);
            roundedBox(cr_, own, {round, round, round, round});
            cairo_fill(cr_);
        }
    }

    // The picture that an effect reads: mixed from the four pixels around the point.
    struct Reader : PixelImage::Source {
        explicit Reader(const Pixels& picture) : picture(picture) {}
        Color at(double u, double v) const override {
            constexpr int PARTS = 256; // of a pixel
            // Sideways the picture goes round: u = -0.25 has -1 turns and reads at 0.75. Up and
            // down, v stops at the edge rows.
            int turns = int(u) - (u < 0);
            // In 256ths of a pixel, less half a pixel because a pixel's colour sits at its centre:
            // with a width of 4, u = 0.5 gives 384, midway between pixels 1 and 2.
            int x = int((u - turns) * picture.width * PARTS) - PARTS / 2;
            int y = std::clamp(int(v * picture.height * PARTS) - PARTS / 2, 0, (picture.height - 1) * PARTS);
            if (x < 0) x += picture.width * PARTS;
            int left = std::min(x / PARTS, picture.width - 1), right = left + 1 < picture.width ? left + 1 : 0;
            // The four weights add up to 256 whatever the rounding: across 128 and down 64 give
            // both = 32 and the weights 96, 96, 32 and 32.
            uint64_t across = uint64_t(x % PARTS), down = uint64_t(y % PARTS), both = (across * down + 128) / PARTS;
            const uint32_t* upper = picture.row(y / PARTS);
            const uint32_t* lower = picture.row(std::min(y / PARTS + 1, picture.height - 1));
            // The four bytes of a pixel, each with room for its product.
            auto wide = [](uint64_t p) { return (p & 0xFF00FF) | (p & 0xFF00FF00) << 24; };
            // All four channels are summed at once, 16 bits each. The greatest sum is 255 * 256 =
            // 65,280, so none runs into the next.
            uint64_t sum = wide(upper[left]) * (PARTS - across - down + both) +
                           wide(upper[right]) * (across - both) + wide(lower[left]) * (down - both) +
                           wide(lower[right]) * both;
            uint32_t b = sum & 0xFFFF, r = sum >> 16 & 0xFFFF, g = sum >> 32 & 0xFFFF, a = uint32_t(sum >> 48);
            constexpr uint32_t FULL = 255 * PARTS;
            // The colours lie multiplied by their opacity.
            double lift = a == FULL ? 1.0 / FULL : a ? 1.0 / a : 0;
            return {r * lift, g * lift, b * lift, a * (1.0 / FULL)};
        }
        const Pixels& picture;
    };

    void pixels(const Command& c) {
        const PixelImage& image = *c.pixels;
        Reader source(*c.fill.picture);
        Box box = image.bounds();
        // From a device pixel's centre to the effect's own place, 0 to 1 across the image.
        Transform back = c.transform.inverse().then(
            {1 / box.width, 0, 0, 1 / box.height, -box.x / box.width, -box.y / box.height});
        int top = std::max(c.box.top, band_.top), bottom = std::min(c.box.bottom, band_.bottom);
        if (top >= bottom) return;
        const double a = image.a, b = image.b;
        Pixels part(c.box.right - c.box.left, bottom - top);
        // Gives the colour multiplied by its opacity, as Cairo's ARGB32 wants it: white at half
        // opacity becomes 128 in all four bytes. Outside the image it is see-through.
        auto pixel = [&](Point at) -> uint32_t {
            if (at.x < 0 || at.y < 0 || at.x >= 1 || at.y >= 1) return 0;
            Color color = image.effect(source, at.x, at.y, a, b);
            if (color.a <= 0) return 0;
            double alpha = std::min(color.a, 1.0) * c.alpha * 255;
            auto byte = [&](double value) { return uint32_t(std::clamp(value, 0.0, 1.0) * alpha + 0.5); };
            return uint32_t(alpha + 0.5) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
        };
        // Where pixels are small, every second one of a row is computed and the ones between are mixed.
        const int step = std::hypot(c.transform.a, c.transform.b) >= 2 ? 2 : 1;
        for (int y = 0; y < part.height; y++) {
            uint32_t* row = part.row(y);
            Point at = back.apply(Point{c.box.left + 0.5, top + y + 0.5});
            for (int x = 0; x < part.width; x += step, at.x += step * back.a, at.y += step * back.b) {
                row[x] = pixel(at);
                if (step == 2 && x > 0) // the mean of each part, without letting one run into the next
                    row[x - 1] = (row[x] & row[x - 2]) + (((row[x] ^ row[x - 2]) & 0xFEFEFEFE) >> 1);
            }
            // With a width of 6, columns 0, 2 and 4 are computed and 1 and 3 mixed; 5 has no right
            // neighbour and takes over 4.
            if (step == 2 && part.width % 2 == 0) row[part.width - 1] = row[part.width - 2];
        }
        place({});
        Pattern pattern = placed(over(part), {1, 0, 0, 1, double(c.box.left), double(top)}, true);
        cairo_set_source(cr_, pattern.get());
        cairo_paint(cr_);
    }

    const List& list_;
    const Band& band_;
    cairo_t* cr_;
    int clip_ = -1;
};

} // namespace

void paintBand(const List& list, const std::vector<uint32_t>& commands, const Band& band) {
    // What lies under something opaque that fills the band is never seen.
    size_t first = 0;
    bool covered = false;
    for (size_t i = commands.size(); i-- > 0;) {
        const Command& c = list.commands[commands[i]];
        if (c.covers && c.box.holds({0, band.top, band.width, band.bottom})) {
            first = i;
            covered = true;
            break;
        }
    }
    // A see-through band isn't filled, so its caller must have cleared it, as paintAll does.
    if (!covered && !band.transparent) std::fill_n(band.data, band.width * (band.bottom - band.top), band.ground);
    Painter painter(list, band);
    for (size_t i = first; i < commands.size(); i++) painter.paint(list.commands[commands[i]]);
}

void paintAll(const List& list, Pixels& picture) {
    constexpr int ROWS = 64;
    inParallel(size_t(picture.height + ROWS - 1) / ROWS, [&](size_t i) {
        // In the list's rows: a picture with y = -10 and a height of 100 gives bands from -10 to
        // 54 and from 54 to 90.
        const int top = picture.y + int(i) * ROWS, bottom = std::min(top + ROWS, picture.y + picture.height);
        uint32_t* rows = picture.row(top - picture.y);
        std::fill_n(rows, size_t(picture.width) * size_t(bottom - top), 0);
        std::vector<uint32_t> touching;
        for (uint32_t k = 0; k < list.commands.size(); k++)
            if (list.commands[k].box.top < bottom && list.commands[k].box.bottom > top) touching.push_back(k);
        if (!touching.empty()) paintBand(list, touching, {rows, picture.width, top, bottom, true, 0});
    });
}

} // namespace engine
