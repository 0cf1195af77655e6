// The friends network isn't built yet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::fb::store {

inline int unread(db::Connection&, int) { return 0; }
inline int requests(db::Connection&, int) { return 0; } // to be friends

} // namespace game::fb::store
