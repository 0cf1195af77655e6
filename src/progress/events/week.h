// Everything that lifts or lowers a genre.
#pragma once

#include "career/genres.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::events {

std::vector<genres::Trend> trends(db::Connection&, int who);

} // namespace game::events
