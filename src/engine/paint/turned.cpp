/*
 * Paints a turned, slanted or doubled picture backwards: for a row of the box it finds the span
 * that falls on the picture, steps through the picture in fixed point and mixes the four nearest
 * pixels into a row buffer. The row then passes the command's round clips on its way to the band,
 * with the ink's colour and opacity as byte weights. Ready-made mixers take the stretches they
 * can, and the loop does the pixel where they stop. A false answer comes before anything is
 * written, so the caller can still paint the command another way.
 */
#include "engine/paint/turned.h"

#include "engine/paint/blend.h"
#include "engine/paint/outline.h"
#include "engine/paint/painter.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {

namespace {

constexpr int PARTS = 256; // of a pixel

typedef uint8_t Bytes __attribute__((vector_size(8)));  // two pixels that lie side by side
typedef uint16_t Wide __attribute__((vector_size(16))); // the same with room for a product

Wide pairAt(const uint32_t* pixels) {
    Bytes pair;
    std::memcpy(&pair, pixels, sizeof pair);
    return __builtin_convertvector(pair, Wide);
}

// Mixes down first, then across, with 128 added to round. With 100 above, 200 below and down = 64
// that is (100 * 192 + 200 * 64 + 128) >> 8 = 125. The weights add up to 256, so the largest sum
// is 255 * 256 + 128 = 65408 and fits 16 bits.
uint32_t mixed(Wide upper, Wide lower, int across, int down) {
    const uint16_t a = uint16_t(across), b = uint16_t(PARTS - across);
    Wide column = (upper * uint16_t(PARTS - down) + lower * uint16_t(down) + uint16_t(PARTS / 2)) >> 8;
    column *= Wide{b, b, b, b, a, a, a, a};
    // The shuffle swaps the two pixels, so the lower four lanes hold left plus right; only those
    // are copied out.
    Wide sum = (column + __builtin_shuffle(column, Wide{4, 5, 6, 7, 0, 1, 2, 3}) + uint16_t(PARTS / 2)) >> 8;
    Bytes bytes = __builtin_convertvector(sum, Bytes);
    uint32_t pixel;
    std::memcpy(&pixel, &bytes, sizeof pixel);
    return pixel;
}

// Where a line a + b * x lies between two values.
void narrow(double a, double b, double low, double high, int& first, int& last) {
    // A line this flat has one value for the whole row: the range stays as it is or becomes empty.
    if (std::abs(b) < 1e-9) {
        if (a < low || a > high) last = first;
        return;
    }
    double from = (low - a) / b, to = (high - a) / b;
    if (from > to) std::swap(from, to);
    // Clamped first, because converting a double beyond the range of int is undefined. With a =
    // -3, b = 0.5 and limits -1 and 10, x runs from 4 to 26, so first is 4 and last, which is
    // exclusive, 27.
    first = std::max(first, int(std::ceil(std::clamp(from, -1e9, 1e9))));
    last = std::min(last, int(std::floor(std::clamp(to, -1e9, 1e9))) + 1);
}

} // namespace

bool paintTurned(const List& list, const Command& c, const Band& band) {
    const Ink& ink = c.fill;
    const Pixels& picture = *ink.picture;
    const bool adds = c.blend == Blend::ADD;
    const bool upright = ink.place.b == 0 && ink.place.c == 0, doubled = ink.place.a == 2 && ink.place.d == 2;
    if (ink.exact || c.blend == Blend::MULTIPLY || (!adds && upright && !doubled)) return false;
    const auto put = adds ? light : lay;
    if (ink.place.a * ink.place.d == ink.place.b * ink.place.c) return true; // seen from the side
    // After the half-pixel shift the whole part names the left or upper neighbour and the fraction
    // is the weight of the other: 3.75 becomes 3.25, three parts of pixel 3 and one of pixel 4.
    const Transform back =
        ink.place.inverse().then({1, 0, 0, 1, -0.5 - picture.x, -0.5 - picture.y}); // to pixels' middles
    auto weightsOf = [&](double coverage) {
        auto byte = [&](double part) {
            // Colours are multiplied by the opacity, as the pixels are: a part of 0.5 at opacity
            // 0.5 gives 64, and the opacity itself 128.
            return uint8_t(std::clamp(part, 0.0, 1.0) * std::clamp(ink.from.a, 0.0, 1.0) * coverage * 255 + 0.5);
        };
        return std::array<uint8_t, 4>{byte(ink.from.b), byte(ink.from.g), byte(ink.from.r), byte(1)};
    };
    const std::array<uint8_t, 4> weights = weightsOf(1);
    if (weights[3] == 0 || weights == std::array<uint8_t, 4>{0, 0, 0, weights[3]}) return true;
    const bool copied = !adds && upright && picture.opaque && weights == std::array<uint8_t, 4>{255, 255, 255, 255};

    // Around the picture there is nothing: its edge mixes with that.
    auto at = [&](int x, int y) {
        bool inside = x >= 0 && y >= 0 && x < picture.width && y < picture.height;
        return inside ? picture.row(y)[x] : 0;
    };
    auto atEdge = [&](int x, int y, int across, int down) {
        uint32_t upper[] = {at(x, y), at(x + 1, y)}, lower[] = {at(x, y + 1), at(x + 1, y + 1)};
        return mixed(pairAt(upper), pairAt(lower), across, down);
    };

    RoundClips clips(list, c);
    std::vector<uint32_t> row(size_t(c.box.right - c.box.left));
    for (int y = std::max(c.box.top, band.top); y < std::min(c.box.bottom, band.bottom); y++) {
        Point start = back.apply(Point{0.5, y + 0.5}); // of pixel 0
        int first = c.box.left, last = c.box.right;
        // Starts at -1, not 0: from there on the right or lower neighbour can still lie in the
        // picture.
        narrow(start.x, back.a, -1, picture.width, first, last);
        narrow(start.y, back.b, -1, picture.height, first, last);
        if (first >= last) continue;
        // In 65536ths of a pixel, so that a row needs no more than additions.
        constexpr double FINE = 65536;
        // Rounding a step loses at most half a 65536th, which over 8192 pixels adds up to a 16th
        // of a pixel.
        int64_t u = std::llround((start.x + first * back.a) * FINE), stepU = std::llround(back.a * FINE);
        int64_t v = std::llround((start.y + first * back.b) * FINE), stepV = std::llround(back.b * FINE);
        const bool gentle = Slant::can(stepU, stepV);
        const auto several = upright && doubled         ? mixDoubled
                             : gentle                   ? mixSlanted
                             : canStretch(stepU, stepV) ? mixStretched
                                                        : nullptr;
        for (int x = first; x < last; x++, u += stepU, v += stepV) {
            if (several) {
                // May answer 0; the code below then mixes one pixel, so the loop moves on in
                // either case.
                const int ready = several(&row[size_t(x - first)], last - x,
                                          {picture.data.data(), picture.width, picture.height, u, v, stepU, stepV});
                x += ready, u += ready * stepU, v += ready * stepV;
                if (x >= last) break;
            }
            // The shift rounds down below zero too: a quarter pixel left of the first, -16384,
            // gives left = -1 and across = 192, so pixel 0 counts for three quarters.
            const int left = int(u >> 16), top = int(v >> 16), across = int(u >> 8 & 255), down = int(v >> 8 & 255);
            const bool inside = left >= 0 && top >= 0 && left + 1 < picture.width && top + 1 < picture.height;
            uint32_t& pixel = row[size_t(x - first)];
            if (!inside) {
                pixel = atEdge(left, top, across, down);
                continue;
            }
            const uint32_t *upper = picture.row(top) + left, *lower = upper + picture.width;
            const bool empty = !(upper[0] | upper[1] | lower[0] | lower[1]); // as a good part of most pictures is
            pixel = empty ? 0 : mixed(pairAt(upper), pairAt(lower), across, down);
        }
        // The band's memory starts at its own top row, but its columns count from 0, while `row`
        // starts at `first`.
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width);
        clips.row(y);
        clips.split(
            first, last,
            [&](int from, int to) {
                if (from >= to) return;
                if (copied)
                    std::copy_n(&row[size_t(from - first)], to - from, pixels + from);
                else
                    put(pixels + from, &row[size_t(from - first)], to - from, weights);
            },
            [&](int x, double share) {
                // A pixel that the clip covers in part gets weights lowered by its share.
                put(pixels + x, &row[size_t(x - first)], 1, weightsOf(std::clamp(share, 0.0, 1.0)));
            });
    }
    return true;
}

} // namespace engine
