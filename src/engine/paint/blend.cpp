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

} // namespace engine
