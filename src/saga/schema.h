// Story careers aren't built yet: no slot holds one.
#pragma once

namespace game::db {
class Connection;
}

namespace game::saga::schema {

inline bool enabled = false; // only while the open career is one

inline bool activate(db::Connection&, int) { return false; }

} // namespace game::saga::schema
