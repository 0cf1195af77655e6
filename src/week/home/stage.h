// The character in its frame on HOME, with fame and popularity.
#pragma once

#include "career/week/state.h"
#include "ui/scene.h"

namespace game::home::stage {

struct Frame {
    double width = 0, height = 0;
    bool stats = true; // fame and popularity have cards beside the character; else a small pill
};
void draw(Scene& scene, Group& parent, const WeekState& state, const Frame& frame);

} // namespace game::home::stage
