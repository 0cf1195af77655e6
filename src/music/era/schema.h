// The genre market of a career, the years in which its artists are active, and the day it reaches the internet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::era::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::era::schema
