// The halftime shows of a career.
#pragma once

namespace game::db {
class Connection;
}

namespace game::superbowl::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::superbowl::schema
