// The short-video account, its posts, and what fans do with the posts of the older feeds: comments and viral marks.
#pragma once

namespace game::db {
class Connection;
}

namespace game::social::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::social::schema
