// What was done for each song before and after its release.
#pragma once

#include "career/switches.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::strategy::schema {

void ensure(db::Connection&, int who);

// Announcements before a release let it start higher. `level` is the number of their steps, 0 to 6.
void recordTeaser(db::Connection&, int who, int64_t song, int year, int week, int level);

} // namespace game::strategy::schema
