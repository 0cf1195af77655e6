// The marks that every description may use, whatever it describes:
//
//     tone  colour=731414/.27  points       a flat smooth shape
//     light strength=.4        points       golden light on skin
//     line  colour= strength=  points:width an ink line with the width of each point
//     pen   width=3 peak=.2    points       an ink line that swells by itself
//     dots  colour=            points:radius
//     piece colour=            points       a shaded thing with ink round it; marks below it stay inside
//     stitch colour= width=    points
//     soft  colour= blur=9     points
//     rub                      points       takes away what lies below
//
// `both` paints the mirror image too, `left` only that, `sharp` keeps straight edges between points.
#pragma once

#include "portrait/figure.h"

namespace portrait {

using Fit = std::function<Points(Points)>;

class Sketch {
public:
    Sketch(Layer& layer, Fit fit = nullptr) : layer(layer), fit(std::move(fit)) {}

    bool draw(const Entry& mark);              // false when this is no common mark
    void all(const std::vector<Entry>& marks); // fails on an unknown one
    void from(const Entry& entry) { all(entry.parts); }

    // Called for the points of a mark, once or mirrored too.
    void sides(const Entry& mark, const std::function<void(const Points&, int side)>& paint);

private:
    Layer& layer;
    Fit fit;
};

// The four tones of an entry's `colour=`; `shine=` is how much light it gives back.
paint::Material tones(const Entry& entry, unsigned otherwise);

} // namespace portrait
