// What is done to whole pictures before they are painted.
#pragma once

#include "engine/paint/canvas.h"
#include "engine/paint/pixels.h"

namespace engine::effects {

// So wide and high (of its whole canvas), sharp at any size.
Picture resized(const Pixels& source, double width, double height);
void blur(Pixels& picture, double sigma);
// Clears what lies further than this from all that is see-through.
void hollow(Pixels& picture, int rim);
// Keeps only what lies under the opaque parts of the mask; `place` turns the mask's content units into pixels.
void cutOut(Pixels& picture, const Pixels& mask, const Transform& place);
// This part of an endless plane on which the picture is repeated or its edges go on.
Picture wrapped(const Picture& picture, const PixelBox& part, bool repeatX, bool repeatY);
// Tinted, then filtered (as Image::Filter), then blurred; kept in the cache.
Picture treated(const Picture& picture, const Color& tint, int filter, double blur);

} // namespace engine::effects
