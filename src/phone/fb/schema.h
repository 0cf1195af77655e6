// The friends network's world: people who know the player, pages of artists, and what is written there.
#pragma once

namespace game::db {
class Connection;
}

namespace game::fb::schema {

inline constexpr int PEOPLE = 44; // in each career from the start
inline bool enabled = false;

void ensure(db::Connection&, int who);
void addArtists(db::Connection&, int who); // those who have begun since, and not yet ended, their career

} // namespace game::fb::schema
