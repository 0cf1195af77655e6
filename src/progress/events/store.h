// The goals that a career has reached.
#pragma once

#include "progress/goals/catalog.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::events::store {

// Books the goals that the career has reached and hadn't before; answers them in the catalogue's order.
std::vector<const goals::catalog::Goal*> reachGoals(db::Connection&, int who, int year, int week);

} // namespace game::events::store
