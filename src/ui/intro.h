// The studio's signature, written over the first screen once a run.
#pragma once

#include "ui/theme.h"

#include <functional>

namespace game::ui::intro {

inline bool played = false;
inline constexpr double SPEED = 1.1;          // stretches the writing
inline constexpr double DURATION = 5400;      // the closing fade begins 550 ms before it
inline constexpr double CALM_DURATION = 1900; // with motion switched off: the finished signature, shown briefly
inline constexpr double TIME_SCALE = 1;       // of every time in it

// Covers `parent`. A tap after the first second ends it. The second time and later it is over at once.
void play(Group& parent, std::function<void()> onDone = {});
void cancel(); // takes a running intro away, without `onDone`

} // namespace game::ui::intro
