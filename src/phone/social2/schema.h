// The player's posts on the four platforms, the standing there, its history, and the songs that short videos carry.
#pragma once

#include "career/platform.h"

namespace game::db {
class Connection;
}

namespace game::social2::schema {

// Where there are posts; a place in the list is the number of the platform.
inline constexpr Platform PLATFORMS[] = {Platform::UTUBE, Platform::INSTAGRAPH, Platform::X, Platform::TICTOK};
inline constexpr int NEVER = -99; // `lastSponsored` before the first one

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::social2::schema
