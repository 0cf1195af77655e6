// Search ads and the player's reputation on the web aren't built yet.
#pragma once

#include "music/streams/audience.h"

namespace game::db {
class Connection;
}

namespace game::goggle::store {

inline streams::audience::ItemBoosts boosts(db::Connection&, int) {
    return {};
} // what an ad adds: 0.25 is a quarter

inline int reputation(db::Connection&, int) { return 0; } // what people think of the player, -100 to 100

} // namespace game::goggle::store
