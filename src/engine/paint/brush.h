// A colour on its way into rows of pixels, blended as its command says.
#pragma once

#include "engine/display.h"
#include "engine/paint/blend.h"
#include "engine/paint/list.h"

#include <algorithm>

namespace engine {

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

// Between a gradient's colours as they are seen: one that fades out doesn't darken on the way.
inline Color mixed(const Ink& ink, double part) {
    const Color &a = ink.from, &b = ink.to;
    const double alpha = a.a + (b.a - a.a) * part;
    if (alpha <= 0) return {0, 0, 0, 0};
    auto mix = [&](double x, double y) { return (x * a.a * (1 - part) + y * b.a * part) / alpha; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), alpha};
}

// The ink of each row: one colour, or the part of a gradient that runs up or down.
class RowInk {
public:
    // Other inks, sideways gradients among them, are Cairo's.
    static bool can(const Ink& ink) {
        return ink.kind == Ink::SOLID ||
               (ink.kind == Ink::GRADIENT && ink.start.x == ink.end.x && ink.start.y != ink.end.y);
    }
    RowInk(const Ink& ink, Blend blend) : ink_(ink), blend_(blend), brush_(ink.from, blend) {}
    const Brush& row(int y) {
        if (ink_.kind == Ink::GRADIENT) {
            double part = (y + 0.5 - ink_.start.y) / (ink_.end.y - ink_.start.y);
            brush_ = Brush(mixed(ink_, std::clamp(part, 0.0, 1.0)), blend_);
        }
        return brush_;
    }

private:
    const Ink& ink_;
    Blend blend_;
    Brush brush_;
};

} // namespace engine
