// From which song each cover and remix of the player was made.
#pragma once

namespace game::db {
class Connection;
}

namespace game::origins::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::origins::schema
