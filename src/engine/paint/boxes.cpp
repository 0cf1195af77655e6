#include "engine/paint/boxes.h"

#include "engine/paint/blend.h"
#include "engine/paint/outline.h"
#include "engine/paint/painter.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

class Brush {
public:
    Brush(const Color& color, Blend blend) : blend_(blend) {
        auto part = [](double value) { return std::clamp(value, 0.0, 1.0); };
        double alpha = part(color.a), parts[] = {part(color.b), part(color.g), part(color.r), 1};
        for (int i = 0; i < 4; i++) parts_[i] = uint32_t(parts[i] * alpha * FULL + 0.5); // as bytes lie in memory
    }

    void run(uint32_t* pixels, int count, double coverage) const {
        Wash mix = mixOf(coverage);
        if (blend_ == Blend::NORMAL && mix.add[3] == 255)
            std::fill_n(pixels, count, uint32_t(mix.add[0] | mix.add[1] << 8 | mix.add[2] << 16 | 255u << 24));
        else
            wash(pixels, count, mix);
    }

    void dot(uint32_t& pixel, double coverage) const { // for the single pixels of an edge
        Wash mix = mixOf(coverage);
        uint32_t result = 0;
        for (size_t i = 0; i < 4; i++) {
            uint32_t t = (pixel >> (8 * i) & 255) * mix.keep[i] + 128;
            result |= std::min(255u, ((t + (t >> 8)) >> 8) + uint32_t(mix.add[i])) << (8 * i);
        }
        pixel = result;
    }

private:
    static constexpr uint32_t FULL = 255 * 256;
    Wash mixOf(double coverage) const {
        uint32_t share = uint32_t(std::clamp(coverage, 0.0, 1.0) * 256 + 0.5), part[4];
        for (int i = 0; i < 4; i++) part[i] = (parts_[i] * share + 32768) >> 16;
        Wash mix;
        for (size_t i = 0; i < 4; i++) {
            uint32_t keep = blend_ == Blend::ADD ? 255 : 255 - part[3] + (blend_ == Blend::MULTIPLY ? part[i] : 0);
            mix.keep[i] = uint8_t(keep);
            mix.add[i] = blend_ == Blend::MULTIPLY ? 0 : uint8_t(part[i]);
        }
        return mix;
    }

    Blend blend_;
    uint32_t parts_[4];
};

Color blended(const Color& a, const Color& b, double part) {
    // Between the colours as they are seen: one that fades out doesn't darken on the way.
    double alpha = a.a + (b.a - a.a) * part;
    if (alpha <= 0) return {0, 0, 0, 0};
    auto mix = [&](double x, double y) { return (x * a.a * (1 - part) + y * b.a * part) / alpha; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), alpha};
}

} // namespace

bool paintBox(const List& list, const Command& c, const Ink& ink, bool stroke, const Band& band) {
    const Transform& t = c.transform;
    bool straight = t.a == 1 && t.d == 1 && t.b == 0 && t.c == 0 && t.x == 0 && t.y == 0;
    bool disc = c.path.kind == Path::ELLIPSE && std::abs(c.path.box.width - c.path.box.height) < 0.01;
    bool sideways = ink.kind == Ink::GRADIENT && ink.start.y == ink.end.y;
    if (!straight || (c.path.kind != Path::RECT && !disc) ||
        (ink.kind != Ink::SOLID && ink.kind != Ink::GRADIENT) || sideways ||
        (ink.kind == Ink::GRADIENT && ink.start.x != ink.end.x) || (stroke && !c.ring))
        return false;

    Box box = c.path.box, hole;
    std::array<double, 4> round = c.path.corners, holeRound{};
    if (disc) round.fill(box.width / 2);
    if (stroke) {
        double out = std::floor(c.strokeWidth / 2), in = c.strokeWidth - out;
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
    Brush brush(ink.from, c.blend);
    for (int y = top; y < bottom; y++) {
        Outline::Row row = outer.row(y);
        if (row.coverage <= 0) continue;
        clips.row(y);
        if (ink.kind == Ink::GRADIENT) {
            double part = std::clamp((y + 0.5 - ink.start.y) / (ink.end.y - ink.start.y), 0.0, 1.0);
            brush = Brush(blended(ink.from, ink.to, part), c.blend);
        }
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
    if (!ink.exact || c.blend != Blend::NORMAL) return false;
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
    const bool copied = picture.opaque && weights == std::array<uint8_t, 4>{255, 255, 255, 255};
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
                    lay(pixels + first, from + (first - start), last - first, weights);
            },
            [&](int x, double share) { lay(pixels + x, from + (x - start), 1, weightsOf(share)); });
    }
    return true;
}

} // namespace engine
