// Mail isn't built yet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::mail::store {

inline int unread(db::Connection&, int) { return 0; }

} // namespace game::mail::store
