// Rows of the news, the goals and the audience's years.
#pragma once

#include "progress/goals/catalog.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::events::store {

void rememberYear(db::Connection&, int who, int year, int week);

// Books the goals that the career has reached and hadn't before; answers them in the catalogue's order.
std::vector<const goals::catalog::Goal*> reachGoals(db::Connection&, int who, int year, int week);

} // namespace game::events::store
