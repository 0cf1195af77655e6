// The seasons of a career: who was nominated at which ceremony, who won, and for which the player campaigned.
#pragma once

namespace game::db {
class Connection;
}

namespace game::awards::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::awards::schema
