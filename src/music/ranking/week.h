// The charts' part of the weekly run: the scene releases, everything is ranked anew, the player's music fights for
// places.
#pragma once

namespace game::db {
class Connection;
}

namespace game::ranking {

void songs(db::Connection&, int who);  // the Hot 100
void albums(db::Connection&, int who); // the Hot 200

} // namespace game::ranking
