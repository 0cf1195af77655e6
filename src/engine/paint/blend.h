// Colours and pictures laid over rows of pixels, by the machine's widest instructions where it has them. The
// results are the same on every machine.
#pragma once

#include <array>
#include <cstdint>

namespace engine {

// One colour on its way into many pixels: each part of a pixel becomes part * keep / 255 + add, at most 255. All
// three ways of blending are of this form. The parts are blue, green, red and opacity, as they lie in memory.
struct Wash {
    std::array<uint8_t, 4> keep, add;
};
void wash(uint32_t* pixels, int count, const Wash& wash);

// A picture's pixels over others, each part of them first weighed by so many of 255.
void lay(uint32_t* pixels, const uint32_t* picture, int count, const std::array<uint8_t, 4>& weights);
void light(uint32_t* pixels, const uint32_t* picture, int count, const std::array<uint8_t, 4>& weights); // added

} // namespace engine
