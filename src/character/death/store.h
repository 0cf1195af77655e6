// The end of a character. The career goes on without them.
#pragma once

namespace game::db {
class Connection;
}

namespace game::death::store {

// In the week that the save holds, whatever date was planned. Nobody dies twice.
void die(db::Connection&, int who);

} // namespace game::death::store
