// The albums that the player makes with others, and the offers to make one.
#pragma once

namespace game::db {
class Connection;
}

namespace game::collab::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::collab::schema
