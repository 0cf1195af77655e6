// The micro-blog's world isn't built yet: nobody writes to the player there.
#pragma once

namespace game::db {
class Connection;
}

namespace game::x::store {

inline int unread(db::Connection&, int) { return 0; }
inline int unreadDms(db::Connection&, int) { return 0; }

} // namespace game::x::store
