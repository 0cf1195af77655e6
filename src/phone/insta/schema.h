// The photo network's world: accounts that post, comment and write to the player.
#pragma once

namespace game::db {
class Connection;
}

namespace game::insta::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
void addArtists(db::Connection&, int who); // who came since the career was opened

} // namespace game::insta::schema
