// Places and things stand in metres: x right, y up, z away from the viewer. The camera turns them into pixels.
#pragma once

#include "paint/ink.h"

namespace paint {

struct Metres {
    double x = 0, y = 0, z = 0;
};
inline Metres operator+(Metres a, Metres b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Metres operator-(Metres a, Metres b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Metres operator*(Metres a, double k) { return {a.x * k, a.y * k, a.z * k}; }

// `turn` turns the world round (pivotX, pivotZ); uprights stay upright.
struct Camera {
    double middle = 0, horizon = 0, lens = 1000, eye = 1.7; // pixels, pixels, pixels, metres
    double turn = 0, pivotX = 0, pivotZ = 0;

    Metres seenFrom(Metres p) const;
    Point at(Metres p) const;
    double scale(double z) const { return lens / z; }
    Points outline(const std::vector<Metres>& corners) const;
    bool faces(const std::vector<Metres>& corners) const;             // does this side look at the viewer?
    Points lying(Metres middle, double radius, int count = 72) const; // circle on the ground
    Points circle(Metres middle, double radius, Metres u, Metres v, int count = 72) const; // in any plane
};

// A flat face with its own metres, measured from its corner: `u` to the right, `v` up.
struct Face {
    const Camera& camera;
    Metres corner, u, v;

    Point at(double a, double b) const { return camera.at(corner + u * a + v * b); }
    Points area(double left, double low, double right, double high, double radius = 0) const;
    Points shape(const Points& flat) const;
};

struct Block {
    double left, right, low, high, front, back;
};
// The visible sides of a box: top light, front base, left between, right in deep shadow.
void block(Layer& layer, const Camera& camera, const Block& b, const Material& m, double line = 1.6,
           double topLight = .6);
// An upright round body, its tones in upright bands.
void drum(Layer& layer, const Camera& camera, Metres foot, double radius, double height, const Material& side,
          const Material& top, double line = 1.6);

} // namespace paint
