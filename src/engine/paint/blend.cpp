#include "engine/paint/blend.h"

#include <algorithm>
#include <cstring>

// One build of each function for machines with wider instructions, one for the rest. Programs with memory checks
// can't choose between them at their start.
#if defined(__x86_64__) && !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
#define WIDEST __attribute__((target_clones("avx2", "default")))
#else
#define WIDEST
#endif

namespace engine {

namespace {

constexpr int STEP = 8; // pixels at a time; the last ones of a row are worked on in a copy

typedef uint32_t Pixels8 __attribute__((vector_size(32)));
typedef uint16_t Parts __attribute__((vector_size(32))); // two of each pixel's parts, with room for a product

constexpr uint32_t EVEN = 0x00FF00FF; // blue and red; shifted by 8, green and opacity

// Always inlined, so that each build gets its own.
inline __attribute__((always_inline)) void weigh(Parts& parts, const Parts& weights) { // parts * weights / 255
    parts = parts * weights + 128;
    parts = (parts + (parts >> 8)) >> 8;
}

uint32_t pair(uint8_t low, uint8_t high) { return uint32_t(high) << 16 | low; }

template <bool ADDS>
inline __attribute__((always_inline)) void put(uint32_t* pixels, const uint32_t* picture, int count,
                                               const std::array<uint8_t, 4>& weights) {
    const Parts evenWeights = Parts(Pixels8{} + pair(weights[0], weights[2]));
    const Parts oddWeights = Parts(Pixels8{} + pair(weights[1], weights[3]));
    uint32_t rest[STEP] = {}, restAbove[STEP] = {};
    for (int done = 0; done < count; done += STEP) {
        const int left = count - done;
        uint32_t* here = left < STEP ? rest : pixels + done;
        const uint32_t* above = left < STEP ? restAbove : picture + done;
        if (left < STEP) {
            std::copy_n(pixels + done, left, rest);
            std::copy_n(picture + done, left, restAbove);
        }
        uint64_t parts[STEP / 2];
        std::memcpy(parts, above, sizeof parts);
        if (!(parts[0] | parts[1] | parts[2] | parts[3])) continue; // a good part of most pictures is empty
        Pixels8 p, over;
        std::memcpy(&over, above, sizeof over);
        std::memcpy(&p, here, sizeof p);
        Parts even = Parts(over & EVEN), odd = Parts(over >> 8 & EVEN);
        weigh(even, evenWeights);
        weigh(odd, oddWeights);
        Parts evenBelow = Parts(p & EVEN), oddBelow = Parts(p >> 8 & EVEN);
        if (!ADDS) {
            Pixels8 through = 255 - (Pixels8(odd) >> 16);
            through |= through << 16;
            weigh(evenBelow, Parts(through));
            weigh(oddBelow, Parts(through));
        }
        even += evenBelow;
        odd += oddBelow;
        if (ADDS) {
            even = even > 255 ? 255 : even;
            odd = odd > 255 ? 255 : odd;
        }
        p = Pixels8(even) | Pixels8(odd) << 8;
        std::memcpy(here, &p, sizeof p);
        if (left < STEP) std::copy_n(rest, left, pixels + done);
    }
}

} // namespace

WIDEST void wash(uint32_t* pixels, int count, const Wash& wash) {
    const Parts keepEven = Parts(Pixels8{} + pair(wash.keep[0], wash.keep[2]));
    const Parts keepOdd = Parts(Pixels8{} + pair(wash.keep[1], wash.keep[3]));
    const Parts addEven = Parts(Pixels8{} + pair(wash.add[0], wash.add[2]));
    const Parts addOdd = Parts(Pixels8{} + pair(wash.add[1], wash.add[3]));
    uint32_t rest[STEP] = {};
    for (int done = 0; done < count; done += STEP) {
        const int left = count - done;
        uint32_t* here = left < STEP ? rest : pixels + done;
        if (left < STEP) std::copy_n(pixels + done, left, rest);
        Pixels8 p;
        std::memcpy(&p, here, sizeof p);
        Parts even = Parts(p & EVEN), odd = Parts(p >> 8 & EVEN);
        weigh(even, keepEven);
        weigh(odd, keepOdd);
        even += addEven;
        odd += addOdd;
        even = even > 255 ? 255 : even;
        odd = odd > 255 ? 255 : odd;
        p = Pixels8(even) | Pixels8(odd) << 8;
        std::memcpy(here, &p, sizeof p);
        if (left < STEP) std::copy_n(rest, left, pixels + done);
    }
}

WIDEST void lay(uint32_t* pixels, const uint32_t* picture, int count, const std::array<uint8_t, 4>& weights) {
    put<false>(pixels, picture, count, weights);
}

WIDEST void light(uint32_t* pixels, const uint32_t* picture, int count, const std::array<uint8_t, 4>& weights) {
    put<true>(pixels, picture, count, weights);
}

// Eight neighbours lie nearly one pixel apart in the picture, so all mix its columns alike; they cross up to three
// rows.
bool Slant::can(int64_t stepX, int64_t stepY) {
    constexpr int64_t ONE = 65536;
    return std::abs(stepX - ONE) < ONE / 100 && std::abs(stepY) < ONE / 8;
}

WIDEST int mixSlanted(uint32_t* row, int count, const Slant& slant) {
    typedef int32_t Shares __attribute__((vector_size(32))); // of 256, one for each pixel
    static const uint32_t nothing[STEP + 1] = {};
    constexpr int64_t BETWEEN = STEP - 1, ONE = 65536;
    constexpr Shares PLACES = {0, 1, 2, 3, 4, 5, 6, 7};
    int done = 0;
    for (; done + STEP <= count; done += STEP) {
        const int64_t x = slant.x + done * slant.stepX + BETWEEN * (slant.stepX - ONE) / 2;
        const int64_t y = slant.y + done * slant.stepY;
        const int64_t left = x >> 16, top = std::min(y, y + BETWEEN * slant.stepY) >> 16;
        if (left < 0 || left + STEP >= slant.width) break;
        Pixels8 here[3], next[3];
#pragma GCC unroll 3
        for (int i = 0; i < 3; i++) {
            const bool inside = top + i >= 0 && top + i < slant.height;
            const uint32_t* row = inside ? slant.pixels + (top + i) * slant.width + left : nothing;
            std::memcpy(&here[i], row, sizeof here[i]);
            std::memcpy(&next[i], row + 1, sizeof next[i]);
        }
        const Pixels8 any = here[0] | here[1] | here[2] | next[0] | next[1] | next[2];
        uint64_t pairs[STEP / 2];
        std::memcpy(pairs, &any, sizeof pairs);
        if (!(pairs[0] | pairs[1] | pairs[2] | pairs[3])) {
            std::memcpy(row + done, &any, sizeof any);
            continue;
        }
        const Shares down = (int32_t(y - top * ONE) + PLACES * int32_t(slant.stepY)) >> 8;
        const Shares upper = down < 256 ? 256 - down : 0, lower = down > 256 ? down - 256 : 0;
        const Shares shares[3] = {upper, 256 - upper - lower, lower};
        const uint16_t across = uint16_t(x >> 8 & 255), back = uint16_t(256 - across);
        Parts even = Parts{} + 128, odd = even;
#pragma GCC unroll 3
        for (int i = 0; i < 3; i++) {
            const Parts share = Parts(shares[i] | shares[i] << 16);
            even += ((Parts(here[i] & EVEN) * back + Parts(next[i] & EVEN) * across + 128) >> 8) * share;
            odd += ((Parts(here[i] >> 8 & EVEN) * back + Parts(next[i] >> 8 & EVEN) * across + 128) >> 8) * share;
        }
        const Pixels8 mixed = Pixels8(even >> 8) | Pixels8(odd >> 8) << 8;
        std::memcpy(row + done, &mixed, sizeof mixed);
    }
    return done;
}

// Of each part of the pixels, three quarters of the one and a quarter of the other. The halves are rounded once
// down and once up.
inline __attribute__((always_inline)) void quarter(Pixels8& result, const Pixels8& most, const Pixels8& rest) {
    constexpr uint32_t HALVES = 0xFEFEFEFE;
    const Pixels8 half = (most & rest) + (((most ^ rest) & HALVES) >> 1);
    result = (most | half) - (((most ^ half) & HALVES) >> 1);
}

WIDEST int mixDoubled(uint32_t* row, int count, const Slant& slant) {
    constexpr int64_t ONE = 65536, QUARTER = ONE / 4;
    constexpr int COLUMNS = 128; // of the picture, mixed from its two rows before they are mixed with each other
    if ((slant.x & (ONE - 1)) != 3 * QUARTER) return 0;
    const int64_t top = slant.y >> 16, within = slant.y & (ONE - 1);
    if (top < 0 || top + 1 >= slant.height || (within != QUARTER && within != 3 * QUARTER)) return 0;
    const uint32_t* near = slant.pixels + (within == QUARTER ? top : top + 1) * slant.width;
    const uint32_t* far = slant.pixels + (within == QUARTER ? top + 1 : top) * slant.width;
    int done = 0;
    while (done + 2 * STEP <= count) {
        const int64_t left = (slant.x >> 16) + done / 2; // the column before the next one
        const int columns =
            int(std::min<int64_t>({COLUMNS, (count - done) / 2, slant.width - left - 2})) / STEP * STEP;
        if (left < 0 || columns <= 0) break;
        uint32_t mixed[COLUMNS + 2 * STEP];
        for (int i = 0; i < columns + 2; i += STEP) {
            const int64_t at = std::min(left + i, int64_t(slant.width - STEP)); // the last ones may be mixed twice
            Pixels8 a, b;
            std::memcpy(&a, near + at, sizeof a);
            std::memcpy(&b, far + at, sizeof b);
            quarter(a, a, b);
            std::memcpy(mixed + (at - left), &a, sizeof a);
        }
        for (int i = 0; i < columns; i += STEP, done += 2 * STEP) {
            Pixels8 before, here, next, ones, others;
            std::memcpy(&before, mixed + i, sizeof before);
            std::memcpy(&here, mixed + i + 1, sizeof here);
            std::memcpy(&next, mixed + i + 2, sizeof next);
            quarter(ones, here, before);
            quarter(others, here, next);
            const Pixels8 start = __builtin_shuffle(ones, others, Pixels8{0, 8, 1, 9, 2, 10, 3, 11});
            const Pixels8 end = __builtin_shuffle(ones, others, Pixels8{4, 12, 5, 13, 6, 14, 7, 15});
            std::memcpy(row + done, &start, sizeof start);
            std::memcpy(row + done + STEP, &end, sizeof end);
        }
    }
    return done;
}

bool canStretch(int64_t stepX, int64_t stepY) {
    constexpr int64_t ONE = 65536;
    return stepX > ONE / 3 && stepX < ONE * 3 / 2 && std::abs(stepY) < ONE / 8;
}

WIDEST int mixStretched(uint32_t* row, int count, const Slant& slant) {
    typedef int32_t Shares __attribute__((vector_size(32)));
    constexpr int64_t ONE = 65536, LAST = STEP - 1;
    constexpr Shares PLACES = {0, 1, 2, 3, 4, 5, 6, 7};
    // So many of the next pixels lie within eight columns of the picture.
    const int ready = std::min(STEP, 1 + int((LAST - 1) * ONE / slant.stepX));
    const int64_t slope = slant.stepY * ONE / slant.stepX; // of a picture's column
    const Shares ahead = PLACES * int32_t(slant.stepX), below = PLACES * int32_t(slope);
    int done = 0;
    for (; done + STEP <= count; done += ready) {
        const int64_t x = slant.x + done * slant.stepX, y = slant.y + done * slant.stepY;
        const int64_t left = x >> 16, top = y >> 16, within = y - top * ONE;
        if (left < 0 || left + STEP > slant.width || top < 0 || top + 2 >= slant.height) break;
        const uint32_t* pixels = slant.pixels + top * slant.width + left;
        Pixels8 upper, lower, mixed;
        std::memcpy(&upper, pixels, sizeof upper);
        std::memcpy(&lower, pixels + slant.width, sizeof lower);
        Shares down = (int32_t(within) + below) >> 8;
        const int64_t end = within + LAST * slope;
        if (end < 0 || end >= ONE) { // these columns cross into the next row
            const Shares crossed = end < 0 ? down < 0 : down >= 256;
            if (end < 0 && top == 0) break;
            Pixels8 third;
            std::memcpy(&third, pixels + (end < 0 ? -slant.width : 2 * slant.width), sizeof third);
            const Pixels8 between = end < 0 ? upper : lower;
            upper = crossed ? (end < 0 ? third : between) : upper;
            lower = crossed ? (end < 0 ? between : third) : lower;
            down &= 255;
        }
        const Pixels8 any = upper | lower;
        uint64_t pairs[STEP / 2];
        std::memcpy(pairs, &any, sizeof pairs);
        if (!(pairs[0] | pairs[1] | pairs[2] | pairs[3])) {
            std::memcpy(row + done, &any, sizeof any);
            continue;
        }
        const Parts under = Parts(down | down << 16), over = 256 - under;
        const Parts even = (Parts(upper & EVEN) * over + Parts(lower & EVEN) * under + 128) >> 8;
        const Parts odd = (Parts(upper >> 8 & EVEN) * over + Parts(lower >> 8 & EVEN) * under + 128) >> 8;
        const Shares columns = int32_t(x - left * ONE) + ahead;
        const Shares places = columns >> 16, part = columns >> 8 & 255;
        const Parts across = Parts(part | part << 16), back = 256 - across;
        const Pixels8 here = Pixels8(places & 7), next = Pixels8((places + 1) & 7);
        const Parts evens = (Parts(__builtin_shuffle(Pixels8(even), here)) * back +
                             Parts(__builtin_shuffle(Pixels8(even), next)) * across + 128) >>
                            8;
        const Parts odds = (Parts(__builtin_shuffle(Pixels8(odd), here)) * back +
                            Parts(__builtin_shuffle(Pixels8(odd), next)) * across + 128) >>
                           8;
        mixed = Pixels8(evens) | Pixels8(odds) << 8;
        std::memcpy(row + done, &mixed, sizeof mixed);
    }
    return std::min(done, count);
}

} // namespace engine
