// The story feed, the goals reached, the genres that boom or slump, and a yearly look at the audience.
#pragma once

namespace game::db {
class Connection;
}

namespace game::events::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::events::schema
