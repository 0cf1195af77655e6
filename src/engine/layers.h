// Groups that are painted as one picture first.
#pragma once

#include "engine/display.h"

namespace engine {

// Kept like any group that rests, and tinted on its way to the screen: another tint costs nothing.
class TintedGroup : public Group {
public:
    Property<Color> tint{this, WHITE};
    Property<double> rim{this, 0}; // so much remains of it at its outline: for what shines from behind a figure
    void draw(Canvas& canvas) const override;
};

// Painted with half as many pixels each way and stretched: for large soft grounds that move all the time. It fades
// as one picture, and may hold what blends with other parts of it.
class CoarseGroup : public Group {
public:
    Property<bool> coarse{this, true};
    void draw(Canvas& canvas) const override;
};

// What a camera looks at. In films its pictures are made a little larger than they are shown: it may come closer
// without new ones.
class LensGroup : public Group {
public:
    void draw(Canvas& canvas) const override;
};

} // namespace engine
