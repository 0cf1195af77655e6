// What a career keeps of the years before the internet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::analog::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::analog::schema
