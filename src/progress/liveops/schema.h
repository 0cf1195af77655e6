// The challenges of this career, with what they started from.
#pragma once

namespace game::db {
class Connection;
}

namespace game::liveops::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::liveops::schema
