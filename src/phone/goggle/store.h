// Search ads aren't built yet.
#pragma once

#include "music/streams/audience.h"

namespace game::db {
class Connection;
}

namespace game::goggle::store {

inline streams::audience::ItemBoosts boosts(db::Connection&, int) {
    return {};
} // what an ad adds: 0.25 is a quarter

} // namespace game::goggle::store
