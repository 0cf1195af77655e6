// The three parts of a career's popularity, their history, and what last week's change came from.
#pragma once

namespace game::db {
class Connection;
}

namespace game::popularity::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::popularity::schema
