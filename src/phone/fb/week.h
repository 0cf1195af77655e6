// A week on the friends network: friends and artists post and answer each other, somebody wants to be friends, and
// somebody has a birthday.
#pragma once

namespace game::db {
class Connection;
}

namespace game::fb {

void update(db::Connection&, int who);
// Once for each absolute week. A quiet one is written before the career began: the player has no part in it.
void write(db::Connection&, int who, int abs, bool quiet);

} // namespace game::fb
