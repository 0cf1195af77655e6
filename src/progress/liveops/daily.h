// The challenge of a real day: it begins with the first look at HOME and ends at midnight.
#pragma once

namespace game::db {
class Connection;
}

namespace game::liveops::daily {

void tick(db::Connection&, int who);  // whenever HOME is entered: ends yesterday's and begins today's
void award(db::Connection&, int who); // after what the player wrote, recorded or released: pays when that was it

} // namespace game::liveops::daily
