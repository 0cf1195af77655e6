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

bool paintPicture(const List& list, const Command& c, const Band& band) {
    const Ink& ink = c.fill;
    if (!ink.exact || c.blend == Blend::MULTIPLY) return false;
    const Pixels& picture = *ink.picture;
    const Transform& place = ink.place; // moves, and turns over where its scale is -1
    const int left = int(place.x + place.a * picture.x), top = int(place.y + place.d * picture.y);
    auto weightsOf = [&](double coverage) {
        auto byte = [&](double part) {
            return uint8_t(std::clamp(part, 0.0, 1.0) * ink.from.a * coverage * 255 + 0.5);
        };
        return std::array<uint8_t, 4>{byte(ink.from.b), byte(ink.from.g), byte(ink.from.r), byte(1)};
    };
    const std::array<uint8_t, 4> weights = weightsOf(1);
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
            [&](int x, double share) { put(pixels + x, from + (x - start), 1, weightsOf(share)); });
    }
    return true;
}

} // namespace engine
