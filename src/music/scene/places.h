// How far a release has come on the two charts, the newest ones included.
#pragma once

#include "music/scene/catalog.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::scene::places {

using catalog::Kind;

struct Peaks { // of all that the player has released; 0 for never
    int best = 0, number1 = 0, total = 0;
};
Peaks peaks(db::Connection&, int who, Kind);

struct Run { // of one item, the player's or another's (its id + NPC_OFFSET)
    int peak = 0, weeks = 0;
};
Run run(db::Connection&, int who, Kind, int64_t id);

} // namespace game::scene::places
