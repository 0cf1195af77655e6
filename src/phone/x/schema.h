// The micro-blog's world: accounts that write, answer and send messages, and what the player does among them.
#pragma once

namespace game::db {
class Connection;
}

namespace game::x::schema {

inline constexpr int FANS = 80; // accounts of fans in each career
inline bool enabled = false;

void ensure(db::Connection&, int who);
void addArtists(db::Connection&, int who); // those who have begun since, and not yet ended, their career

} // namespace game::x::schema
