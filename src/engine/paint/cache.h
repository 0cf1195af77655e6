// Ready pictures by the hash of what they show: scaled, filtered and blurred pictures, kept groups. What wasn't
// shown for longest goes first when they grow beyond a limit.
#pragma once

#include "engine/paint/pixels.h"

namespace engine {

namespace cache {

Picture find(uint64_t key);
void keep(const Picture& picture); // under its `key`
void setLimit(size_t bytes);
size_t bytes();
void clear();

} // namespace cache

// While something is scaled frame by frame, its ready picture is stretched in place of making a new one each time;
// once it rests it is made anew. Answers the scale at which the thing with this key should be drawn; before a
// camera, one of few that are steps from the `unit`.
double steadyScale(uint64_t key, double wanted, double unit = 0);
void beginFrame();  // what follows belongs to the next frame
bool stillMoving(); // something was stretched: the frame needs another look even if nothing changes

} // namespace engine
