// How HOME stacks its blocks between the top bar and the dock, and which notices come from abroad.
#pragma once

#include "ui/home_prefs.h"

namespace game::home::model {

inline constexpr double GAP = 8;

struct Band {
    double top = 0, height = 0; // 0 = not shown
    double bottom() const { return top + height; }
};
struct Layout {
    Band stage; // the character's: all that the others leave
    Band tiles, feed, careers, quick, advance;
    size_t feedLines = 0;
};
// `small`: on a screen that has room for little.
Layout layout(const ui::home_prefs::HomePrefs& prefs, double top, double bottom, bool small);

bool isFromAbroad(const std::string& notice);

} // namespace game::home::model
