// The three parts of a career's popularity, their history, and what last week's change came from.
#pragma once

namespace game::db {
class Connection;
}

namespace game::popularity::schema {

inline bool enabled = false;
inline constexpr bool LIVE = true; // the composite is the character's popularity

void ensure(db::Connection&, int who);

} // namespace game::popularity::schema
