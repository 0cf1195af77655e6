// Short-video sounds aren't built yet: they carry no song.
#pragma once

#include "music/streams/audience.h"

namespace game::db {
class Connection;
}

namespace game::social2::store {

inline streams::audience::ItemBoosts boosts(db::Connection&, int) { return {}; }

} // namespace game::social2::store
