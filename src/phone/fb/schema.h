// The friends network's world: people who know the player, pages of artists, and what is written there.
#pragma once

namespace game::db {
class Connection;
}

namespace game::fb::schema {

inline constexpr int PEOPLE = 44; // in each career from the start
inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::fb::schema
