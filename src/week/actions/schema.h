// The days on which the week's offers fall due. They are forgotten when a career is opened again.
#pragma once

namespace game::db {
class Connection;
}

namespace game::actions::schema {

inline bool enabled = false;
void ensure(db::Connection& db, int who);

} // namespace game::actions::schema
