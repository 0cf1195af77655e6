// The hand of all pictures: ink that swells away from the light, flat colour in crisp tones.
// The light always comes from the upper left.
#pragma once

#include "paint/layer.h"

namespace paint {

// A smooth line with the width of each of its points, and round ends.
void ink(Layer& layer, const Points& line, Colour c = INK);
// A line that starts and ends thin; `peak` (0 to 1) is where it is thickest.
void pen(Layer& layer, const Points& line, double width, Colour c = INK, double peak = .5, double thin = .12);
// The outline of a closed form: `thin` towards the light, `thick` away from it; `inside` is the part of the line's
// width that lies within the form.
void contour(Layer& layer, const Points& closed, double thin, double thick, Colour c = INK, double inside = .5);

// Flat shading: the form in shadow, then the same form moved towards the light in its lighter tones.
void shaded(Layer& layer, const Points& closed, const Material& m, double dx, double dy);
// One closed form, shaded and outlined.
void piece(Layer& layer, const Points& closed, const Material& m, double dx = 8, double dy = 6, double thin = 1.6,
           double thick = 4);
// The thin cool light on the right-hand edge of a closed form, between two heights.
void edgeLight(Layer& layer, const Points& closed, double width = 4, double strength = .5, double inset = 2.2,
               double top = -1e5, double bottom = 1e5);

// A whole thing: paint it freely, the ink comes from its outline.
struct Pool { // light of a lamp that falls on the thing
    Points where;
    Colour colour;
};
struct Look {
    double thin = 1.6, thick = 4; // ink round the whole thing, towards the light and away from it
    Colour air = NONE;            // tone of the distance, laid over it
    double edge = 0;              // strength of the edge light on its right
    double edgeWidth = 3;
    Colour edgeColour = EDGE_LIGHT;
    Colour ink = INK;
    Colour night = {1, 1, 1, 1}; // the thing's colours are multiplied by this, except where lamps reach
    std::vector<Pool> lamps = {};
};
void thing(Layer& layer, const Look& look, const std::function<void(Layer&)>& paint);

} // namespace paint
