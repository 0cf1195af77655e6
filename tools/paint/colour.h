// Colours and the four tones that every material is painted with.
#pragma once

namespace paint {

struct Colour {
    double r = 0, g = 0, b = 0, a = 1;
};

inline Colour hex(unsigned rgb, double alpha = 1) {
    return {(rgb >> 16 & 255) / 255., (rgb >> 8 & 255) / 255., (rgb & 255) / 255., alpha};
}
inline Colour grey(double tone, double alpha = 1) { return {tone, tone, tone, alpha}; }
inline Colour alpha(Colour c, double a) { return {c.r, c.g, c.b, a}; }
inline Colour mix(Colour a, Colour b, double t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}
inline Colour times(Colour c, double r, double g, double b) { return {c.r * r, c.g * g, c.b * b, c.a}; }

inline const Colour NONE{0, 0, 0, 0};
inline const Colour INK = hex(0x2a1420);        // dark warm plum, never black
inline const Colour EDGE_LIGHT = hex(0x9fb6ff); // the thin cool light on right-hand edges

struct Material {
    Colour base, shadow1, shadow2, light;
};
// The tones of one colour: shadows lean to plum, light to cream; `shine` is how much light the surface gives back.
inline Material material(Colour base, double shine = .30) {
    return {base, times(base, .74, .64, .76), times(base, .48, .37, .55), mix(base, hex(0xfff0dc), shine)};
}
inline Material material(unsigned rgb, double shine = .30) { return material(hex(rgb), shine); }
inline Material material(unsigned base, unsigned shadow1, unsigned shadow2, unsigned light) {
    return {hex(base), hex(shadow1), hex(shadow2), hex(light)};
}

} // namespace paint
