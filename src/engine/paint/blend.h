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

// A picture that is turned by a few degrees, and where in it a row of the screen begins and how it goes on, in
// 65536ths of a pixel. Mixes the row's next pixels from the four around each point, several at once as long as they
// lie within the picture's width, and answers how many.
struct Slant {
    const uint32_t* pixels;
    int width, height;
    int64_t x, y, stepX, stepY;
    static bool can(int64_t stepX, int64_t stepY); // is it turned so little?
};
int mixSlanted(uint32_t* row, int count, const Slant& slant);

// The same for a picture that is also stretched or shrunk a little, as by a camera that zooms.
bool canStretch(int64_t stepX, int64_t stepY);
int mixStretched(uint32_t* row, int count, const Slant& slant);
// And for one that stands upright at twice its size, on whole pixels.
int mixDoubled(uint32_t* row, int count, const Slant& slant);

} // namespace engine
