#include "engine/paint/boxes.h"

#include "engine/paint/brush.h"
#include "engine/paint/outline.h"
#include "engine/paint/painter.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool paintBox(const List& list, const Command& c, const Ink& ink, bool stroke, const Band& band) {
    const Transform& t = c.transform;
    bool straight = t.a == 1 && t.d == 1 && t.b == 0 && t.c == 0 && t.x == 0 && t.y == 0;
    bool disc = c.path.kind == Path::ELLIPSE && std::abs(c.path.box.width - c.path.box.height) < 0.01;
    if (!straight || (c.path.kind != Path::RECT && !disc) || !RowInk::can(ink) || (stroke && !c.ring)) return false;

    Box box = c.path.box, hole;
    std::array<double, 4> round = c.path.corners, holeRound{};
    if (disc) round.fill(box.width / 2);
    if (stroke) {
        double out = disc ? c.strokeWidth / 2 : std::floor(c.strokeWidth / 2), in = c.strokeWidth - out;
        hole = {box.x + in, box.y + in, box.width - 2 * in, box.height - 2 * in};
        box = {box.x - out, box.y - out, box.width + 2 * out, box.height + 2 * out};
        for (size_t i = 0; i < 4; i++) {
            holeRound[i] = std::max(0.0, round[i] - in);
            if (round[i] > 0) round[i] += out;
        }
    }
    bool hollow = hole.width > 0 && hole.height > 0;
    Outline outer(box, round), inner(hole, holeRound);
    RoundClips clips(list, c);
    int top = std::max(c.box.top, band.top), bottom = std::min(c.box.bottom, band.bottom);
    RowInk inks(ink, c.blend);
    for (int y = top; y < bottom; y++) {
        Outline::Row row = outer.row(y);
        if (row.coverage <= 0) continue;
        clips.row(y);
        const Brush& brush = inks.row(y);
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        Outline::Row gap = hollow ? inner.row(y) : Outline::Row{};
        auto edge = [&](int first, int last) { // pixels that are covered in part
            for (int x = std::max(first, c.box.left); x < std::min(last, c.box.right); x++) {
                double coverage = outer.at(x) - (gap.coverage > 0 ? inner.at(x) : 0);
                if (coverage > 0) brush.dot(pixels[x], coverage * clips.at(x));
            }
        };
        auto run = [&](int first, int last, double coverage) {
            first = std::max(first, c.box.left), last = std::min(last, c.box.right);
            if (first >= last || coverage <= 0) return;
            clips.split(
                first, last, [&](int from, int to) { brush.run(pixels + from, to - from, coverage); },
                [&](int x, double share) { brush.dot(pixels[x], coverage * share); });
        };
        if (gap.coverage > 0) { // a side, the gap between, and the other side
            int left = std::max(row.from, std::min(gap.first, row.to)),
                right = std::max(left, std::min(gap.last, row.to));
            edge(row.first, row.from);
            run(row.from, left, row.coverage);
            edge(left, gap.from);
            run(gap.from, gap.to, row.coverage - gap.coverage);
            edge(gap.to, right);
            run(right, row.to, row.coverage);
        } else {
            edge(row.first, row.from);
            run(row.from, row.to, row.coverage);
        }
        edge(row.to, row.last);
    }
    return true;
}

bool paintSlanted(const List& list, const Command& c, const Band& band) {
    const Ink& ink = c.fill;
    const Transform& t = c.transform;
    if (c.path.kind != Path::RECT || c.path.corners != std::array<double, 4>{} || (t.b == 0 && t.c == 0) ||
        (ink.kind != Ink::SOLID && ink.kind != Ink::GRADIENT))
        return false;

    // How far a point lies inside of each side.
    struct Side {
        double a, b, c;
        double at(double x, double y) const { return a * x + b * y + c; }
    };
    std::array<Side, 4> sides;
    const Box& box = c.path.box;
    const std::array<Point, 4> corners{t.apply(Point{box.x, box.y}), t.apply(Point{box.right(), box.y}),
                                       t.apply(Point{box.right(), box.bottom()}),
                                       t.apply(Point{box.x, box.bottom()})};
    const double turn = t.a * t.d - t.b * t.c < 0 ? -1 : 1;
    for (size_t i = 0; i < 4; i++) {
        const Point from = corners[i], to = corners[(i + 1) % 4];
        const double length = std::hypot(to.x - from.x, to.y - from.y);
        if (length < 1e-6) return true;
        const double a = -turn * (to.y - from.y) / length, b = turn * (to.x - from.x) / length;
        sides[i] = {a, b, -a * from.x - b * from.y};
    }

    // A gradient changes so little along a row that long pieces have one colour.
    const Point run{ink.end.x - ink.start.x, ink.end.y - ink.start.y};
    const double square = std::max(1e-9, run.x * run.x + run.y * run.y);
    auto colour = [&](double x, double y) {
        if (ink.kind == Ink::SOLID) return Brush(ink.from, c.blend);
        const double part = ((x - ink.start.x) * run.x + (y - ink.start.y) * run.y) / square;
        return Brush(mixed(ink, std::clamp(part, 0.0, 1.0)), c.blend);
    };
    int piece = band.width;
    if (ink.kind == Ink::GRADIENT) {
        const Color &a = ink.from, &b = ink.to;
        const double most =
            std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b), std::abs(a.a - b.a)}) * 255;
        piece = int(std::clamp(0.5 / std::max(1e-9, most * std::abs(run.x) / square), 1.0, double(band.width)));
    }

    RoundClips clips(list, c);
    for (int y = std::max(c.box.top, band.top); y < std::min(c.box.bottom, band.bottom); y++) {
        double first = c.box.left, last = c.box.right, from = first, to = last; // touched, and covered as a whole
        for (const Side& side : sides) {
            const double start = side.at(0.5, y + 0.5);
            auto cut = [&](double least, double& low, double& high) {
                if (std::abs(side.a) < 1e-9) {
                    if (start < least) high = low;
                } else if (side.a > 0) {
                    low = std::max(low, std::ceil((least - start) / side.a));
                } else {
                    high = std::min(high, std::floor((least - start) / side.a) + 1);
                }
            };
            cut(-0.5, first, last);
            cut(0.5, from, to);
        }
        if (first >= last) continue;
        if (from >= to) from = to = last;
        clips.row(y);
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        auto edge = [&](int x, int end) {
            for (; x < end; x++) {
                double coverage = 1;
                for (const Side& side : sides) coverage *= std::clamp(side.at(x + 0.5, y + 0.5) + 0.5, 0.0, 1.0);
                if (coverage > 0) colour(x + 0.5, y + 0.5).dot(pixels[x], coverage * clips.at(x));
            }
        };
        edge(int(first), int(from));
        for (int x = int(from), end; x < int(to); x = end) {
            end = std::min(int(to), x + piece);
            const Brush brush = colour((x + end) / 2.0, y + 0.5);
            clips.split(
                x, end, [&](int a, int b) { brush.run(pixels + a, b - a, 1); },
                [&](int at, double share) { brush.dot(pixels[at], share); });
        }
        edge(int(to), int(last));
    }
    return true;
}

static std::array<uint8_t, 4> weightsOf(const Ink& ink, double coverage) {
    auto byte = [&](double part) {
        return uint8_t(std::clamp(part, 0.0, 1.0) * ink.from.a * coverage * 255 + 0.5);
    };
    return {byte(ink.from.b), byte(ink.from.g), byte(ink.from.r), byte(1)};
}

bool paintTiles(const List& list, const Command& c, const Band& band) {
    const Ink& ink = c.fill;
    const Box& box = c.path.box;
    const bool whole = box.x == std::floor(box.x) && box.y == std::floor(box.y) &&
                       box.width == std::floor(box.width) && box.height == std::floor(box.height);
    if (ink.kind != Ink::PICTURE || !ink.repeat || !ink.exact || ink.place.a != 1 || ink.place.d != 1 ||
        c.stroke.kind != Ink::NONE || c.blend == Blend::MULTIPLY || c.path.kind != Path::RECT || !whole ||
        c.path.corners != std::array<double, 4>{} || c.transform.a != 1 || c.transform.d != 1 ||
        c.transform.b != 0 || c.transform.c != 0 || c.transform.x != 0 || c.transform.y != 0)
        return false;
    const Pixels& tile = *ink.picture;
    const int left = std::max(c.box.left, int(box.x)), right = std::min(c.box.right, int(box.right()));
    if (left >= right) return true;
    auto within = [](int value, int size) { return (value % size + size) % size; };
    const int shift = within(left - int(ink.place.x) - tile.x, tile.width);
    const auto put = c.blend == Blend::ADD ? light : lay;
    const std::array<uint8_t, 4> weights = weightsOf(ink, 1);
    std::vector<uint32_t> row(size_t(right - left));
    RoundClips clips(list, c);
    const int top = std::max({c.box.top, band.top, int(box.y)}),
              bottom = std::min({c.box.bottom, band.bottom, int(box.bottom())});
    for (int y = top; y < bottom; y++) {
        const uint32_t* from = tile.row(within(y - int(ink.place.y) - tile.y, tile.height));
        for (int x = 0, at = shift; x < right - left; at = 0) {
            const int count = std::min(tile.width - at, right - left - x);
            std::copy_n(from + at, count, &row[size_t(x)]);
            x += count;
        }
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        clips.row(y);
        clips.split(
            left, right,
            [&](int first, int last) {
                if (first < last) put(pixels + first, &row[size_t(first - left)], last - first, weights);
            },
            [&](int x, double share) { put(pixels + x, &row[size_t(x - left)], 1, weightsOf(ink, share)); });
    }
    return true;
}

bool paintPicture(const List& list, const Command& c, const Band& band) {
    const Ink& ink = c.fill;
    if (!ink.exact || c.blend == Blend::MULTIPLY) return false;
    const Pixels& picture = *ink.picture;
    const Transform& place = ink.place; // moves, and turns over where its scale is -1
    const int left = int(place.x + place.a * picture.x), top = int(place.y + place.d * picture.y);
    const std::array<uint8_t, 4> weights = weightsOf(ink, 1);
    const bool adds = c.blend == Blend::ADD;
    const auto put = adds ? light : lay;
    const bool copied = !adds && picture.opaque && weights == std::array<uint8_t, 4>{255, 255, 255, 255};
    RoundClips clips(list, c);
    std::vector<uint32_t> turned(place.a < 0 ? size_t(picture.width) : 0);
    for (int y = std::max(c.box.top, band.top); y < std::min(c.box.bottom, band.bottom); y++) {
        int v = place.d < 0 ? top - 1 - y : y - top;
        if (v < 0 || v >= picture.height) continue;
        const uint32_t* from = picture.row(v);
        int start = left; // of the row on the screen
        if (place.a < 0) {
            std::reverse_copy(from, from + picture.width, turned.begin());
            from = turned.data();
            start = left - picture.width;
        }
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        clips.row(y);
        clips.split(
            std::max(c.box.left, start), std::min(c.box.right, start + picture.width),
            [&](int first, int last) {
                if (first >= last) return;
                if (copied)
                    std::copy_n(from + (first - start), last - first, pixels + first);
                else
                    put(pixels + first, from + (first - start), last - first, weights);
            },
            [&](int x, double share) { put(pixels + x, from + (x - start), 1, weightsOf(ink, share)); });
    }
    return true;
}

} // namespace engine
