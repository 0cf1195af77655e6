// The upload platform isn't built yet: no style is hot there.
#pragma once

#include "music/era/dynamics.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::vudevodoro::reads {

inline std::vector<era::dynamics::StyleWave> waves(db::Connection&, int) { return {}; }

} // namespace game::vudevodoro::reads
