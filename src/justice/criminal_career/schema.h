#pragma once

namespace game::db {
class Connection;
}

namespace game::criminal_career::schema {

inline bool enabled = false;
void ensure(db::Connection&, int who);

} // namespace game::criminal_career::schema
