#include "engine/layers.h"

#include "engine/paint/canvas.h"

namespace engine {

void TintedGroup::draw(Canvas& canvas) const {
    canvas.pushKept(reach(), 0, tint, rim);
    Group::draw(canvas);
    canvas.pop();
}

void CoarseGroup::draw(Canvas& canvas) const {
    if (coarse) canvas.pushCoarse();
    Group::draw(canvas);
    if (coarse) canvas.pop();
}

void LensGroup::draw(Canvas& canvas) const {
    canvas.pushLens();
    Group::draw(canvas);
    canvas.pop();
}

} // namespace engine
