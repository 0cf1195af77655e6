// Metal, stones and other small things on clothes and skin.
//
//     chain   points  links=curb|rope|box|bead|ball|tennis  width=  colour=
//     gems    points:radius  colour=            cut stones
//     studs   points  every=12 radius=3         rivets along a line
//     buttons points  radius=5 colour=
//     zip     points
//     stars   points:radius
//     sparkle points:radius
//     roses   points:radius colour=
//     fringe  points  long=70 every=9           threads that hang from a line
//     fur     points:halfwidth                  a shaggy band
//     ruffle  points:halfwidth                  a frilled band
//     letters text=MIC size=30  x,y             short words, painted with strokes
#pragma once

#include "portrait/sketch.h"

namespace portrait {

class Ornaments {
public:
    Ornaments(Layer& layer, Fit fit = nullptr) : layer(layer), fit(fit), sketch(layer, fit) {}
    bool draw(const Entry& mark); // false when it is no ornament and no common mark

private:
    void chain(const Entry& mark, const Points& line);
    void fringe(const Entry& mark, const Points& line);
    void fur(const Entry& mark, const Points& band);
    void ruffle(const Entry& mark, const Points& band);
    void letters(const Entry& mark, Point at);

    Layer& layer;
    Fit fit;
    Sketch sketch;
};

// Walks along a line and calls `paint` every so many pixels.
void along(const Points& line, double step, const std::function<void(Point at, double slope, int n)>& paint);

} // namespace portrait
