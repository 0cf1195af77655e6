#pragma once

namespace game::db {
class Connection;
}

namespace game::rivals::schema {

inline bool enabled = false;
void ensure(db::Connection&, int who);

} // namespace game::rivals::schema
