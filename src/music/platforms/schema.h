// What the streaming services keep of a career.
#pragma once

namespace game::db {
class Connection;
}

namespace game::platforms::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::platforms::schema
