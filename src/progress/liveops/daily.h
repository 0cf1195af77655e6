// The daily challenges aren't built yet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::liveops::daily {

inline void tick(db::Connection&, int) {}  // whenever HOME is entered
inline void award(db::Connection&, int) {} // after every release

} // namespace game::liveops::daily
