#include "engine/paint/boxes.h"

#include "engine/paint/painter.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// The bytes of eight pixels, and the same with room for products.
typedef uint8_t Bytes __attribute__((vector_size(32)));
typedef uint16_t Words __attribute__((vector_size(64)));

// One colour on its way into many pixels: each byte of a pixel becomes byte * keep / 255 + add, at most 255. All
// three ways of blending are of this form.
struct Wash {
    Words keep;
    Bytes add;
    bool bright; // sums may pass 255
};

// The machine's widest instructions are used where it has them; the results are the same.
#if defined(__x86_64__) && !defined(__SANITIZE_ADDRESS__)
__attribute__((target_clones("avx2", "default")))
#endif
void washOver(const Wash& wash, uint32_t* pixels, int count) {
    const Words keep = wash.keep;
    const Bytes add = wash.add;
    uint32_t rest[8] = {};
    for (int done = 0; done < count; done += 8) {
        bool last = count - done < 8;
        if (last) std::copy_n(pixels + done, count - done, rest);
        uint32_t* here = last ? rest : pixels + done;
        Bytes bytes;
        std::memcpy(&bytes, here, sizeof bytes);
        Words words = __builtin_convertvector(bytes, Words) * keep + 128;
        words = (words + (words >> 8)) >> 8;
        bytes = __builtin_convertvector(words, Bytes);
        Bytes sum = bytes + add;
        if (wash.bright) sum |= Bytes(sum < bytes);
        std::memcpy(here, &sum, sizeof sum);
        if (last) std::copy_n(rest, count - done, pixels + done);
    }
}

class Brush {
public:
    Brush(const Color& color, Blend blend) : blend_(blend) {
        auto part = [](double value) { return std::clamp(value, 0.0, 1.0); };
        double alpha = part(color.a), parts[] = {part(color.b), part(color.g), part(color.r), 1};
        for (int i = 0; i < 4; i++) parts_[i] = uint32_t(parts[i] * alpha * FULL + 0.5); // as bytes lie in memory
    }

    void run(uint32_t* pixels, int count, double coverage) const {
        Mix mix = mixOf(coverage);
        if (blend_ == Blend::NORMAL && mix.add[3] == 255) {
            std::fill_n(pixels, count, mix.add[0] | mix.add[1] << 8 | mix.add[2] << 16 | 255u << 24);
            return;
        }
        typedef uint64_t Longs __attribute__((vector_size(64)));
        typedef uint32_t Pixels8 __attribute__((vector_size(32)));
        uint64_t keep = 0;
        uint32_t add = 0;
        for (int i = 0; i < 4; i++) keep |= uint64_t(mix.keep[i]) << (16 * i), add |= mix.add[i] << (8 * i);
        washOver({Words(Longs{} + keep), Bytes(Pixels8{} + add), blend_ == Blend::ADD}, pixels, count);
    }

    void dot(uint32_t& pixel, double coverage) const { // for the single pixels of an edge
        Mix mix = mixOf(coverage);
        uint32_t result = 0;
        for (int i = 0; i < 4; i++) {
            uint32_t t = (pixel >> (8 * i) & 255) * mix.keep[i] + 128;
            result |= std::min(255u, ((t + (t >> 8)) >> 8) + mix.add[i]) << (8 * i);
        }
        pixel = result;
    }

private:
    static constexpr uint32_t FULL = 255 * 256;
    struct Mix {
        uint32_t keep[4], add[4];
    };
    Mix mixOf(double coverage) const {
        uint32_t share = uint32_t(std::clamp(coverage, 0.0, 1.0) * 256 + 0.5), part[4];
        for (int i = 0; i < 4; i++) part[i] = (parts_[i] * share + 32768) >> 16;
        Mix mix;
        for (int i = 0; i < 4; i++) {
            mix.keep[i] = blend_ == Blend::NORMAL ? 255 - part[3]
                          : blend_ == Blend::ADD  ? 255
                                                  : 255 - part[3] + part[i];
            mix.add[i] = blend_ == Blend::MULTIPLY ? 0 : part[i];
        }
        return mix;
    }

    Blend blend_;
    uint32_t parts_[4];
};

// How much of each pixel of a row lies inside a box with round corners. Distances are measured from the pixels'
// centres, which comes as close to their true share as the eye can tell.
class Outline {
public:
    Outline(const Box& box, const std::array<double, 4>& corners) : box_(box), corners_(corners) {}

    // Of one row: between `from` and `to` every pixel is covered alike, outside `first` and `last` none is.
    struct Row {
        int first = 0, from = 0, to = 0, last = 0;
        double coverage = 0;
    };
    Row row(int y) {
        double above = y + 0.5 - box_.y, below = box_.bottom() - y - 0.5; // inside the box: positive
        Row row;
        row.coverage = std::clamp(std::min(above, below) + 0.5, 0.0, 1.0);
        if (box_.height < 1)
            row.coverage = std::max(0.0, std::min(y + 1.0, box_.bottom()) - std::max(double(y), box_.y));
        if (row.coverage <= 0) return row;
        bool upper = above < below;
        depth_ = std::min(above, below);
        left_ = corners_[upper ? 0 : 3];
        right_ = corners_[upper ? 1 : 2];
        row.first = int(std::floor(box_.x + reach(left_, 0.5)));
        row.from = int(std::ceil(box_.x + reach(left_, -0.5) - 0.001));
        row.last = int(std::ceil(box_.right() - reach(right_, 0.5)));
        row.to = int(std::floor(box_.right() - reach(right_, -0.5) + 0.001));
        row.from = std::min(row.from, row.last);
        row.to = std::max(row.to, row.from);
        return row;
    }
    double at(int x) const { // in the row that was asked for last
        double in = x + 0.5 - box_.x, out = box_.right() - x - 0.5;
        double covered = std::min(share(in, left_), share(out, right_));
        if (box_.width < 1) covered *= box_.width;
        return covered;
    }

private:
    // How far from the side the outline begins in this row, if it lay so much further out.
    double reach(double radius, double further) const {
        double rise = radius - depth_;
        if (rise <= 0) return further > 0 ? -0.5 : 0.5;
        double wide = radius + further;
        return wide > rise ? radius - std::sqrt(wide * wide - rise * rise) : radius;
    }
    double share(double in, double radius) const {
        double rise = radius - depth_, run = radius - in;
        double inside = rise > 0 && run > 0 ? radius - std::sqrt(rise * rise + run * run) : std::min(in, depth_);
        return std::clamp(inside + 0.5, 0.0, 1.0);
    }

    Box box_;
    std::array<double, 4> corners_;
    double depth_ = 0, left_ = 0, right_ = 0;
};

Color blended(const Color& a, const Color& b, double part) {
    // Between the colours as they are seen: one that fades out doesn't darken on the way.
    double alpha = a.a + (b.a - a.a) * part;
    if (alpha <= 0) return {0, 0, 0, 0};
    auto mix = [&](double x, double y) { return (x * a.a * (1 - part) + y * b.a * part) / alpha; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), alpha};
}

} // namespace

bool paintBox(const Command& c, const Ink& ink, bool stroke, const Band& band) {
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
    int top = std::max(c.box.top, band.top), bottom = std::min(c.box.bottom, band.bottom);
    Brush brush(ink.from, c.blend);
    for (int y = top; y < bottom; y++) {
        Outline::Row row = outer.row(y);
        if (row.coverage <= 0) continue;
        if (ink.kind == Ink::GRADIENT) {
            double part = std::clamp((y + 0.5 - ink.start.y) / (ink.end.y - ink.start.y), 0.0, 1.0);
            brush = Brush(blended(ink.from, ink.to, part), c.blend);
        }
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        Outline::Row gap = hollow ? inner.row(y) : Outline::Row{};
        bool open = gap.coverage > 0; // this row shows two sides with a gap between them
        int from = open ? gap.from : row.from, to = open ? gap.to : row.to;
        auto edge = [&](int first, int last) {
            for (int x = std::max(first, c.box.left); x < std::min(last, c.box.right); x++) {
                double coverage = outer.at(x) - (open ? inner.at(x) : 0);
                if (coverage > 0) brush.dot(pixels[x], coverage);
            }
        };
        edge(row.first, from);
        int begin = std::max(from, c.box.left), end = std::min(to, c.box.right);
        double coverage = row.coverage - gap.coverage;
        if (begin < end && coverage > 0) brush.run(pixels + begin, end - begin, coverage);
        edge(to, row.last);
    }
    return true;
}

} // namespace engine
