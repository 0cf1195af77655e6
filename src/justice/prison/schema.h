#pragma once

namespace game::db {
class Connection;
}

namespace game::prison::schema {

inline bool enabled = false;
void ensure(db::Connection&, int who);

} // namespace game::prison::schema
