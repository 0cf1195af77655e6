// The world isn't built yet: nobody knows where a release has sold.
#pragma once

#include "ui/theme.h"

#include <cstdint>
#include <string_view>

namespace game::world::breakdown {

// For "songs" or "albums"; answers the y to go on.
inline double card(Group&, double y, double, std::string_view, int64_t) { return y; }

} // namespace game::world::breakdown
