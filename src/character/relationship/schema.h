// Partners and their stories, children, the dating app, and ties with artists.
#pragma once

namespace game::db {
class Connection;
}

namespace game::relationship::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::relationship::schema
