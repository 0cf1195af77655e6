// The statistics' row of the newest week.
#pragma once

namespace game::db {
class Connection;
}

namespace game::stats::store {

// Written with the week's books, the row misses what came after them: tours, posts, shops. Now it holds the career
// as the week leaves it.
void close(db::Connection&, int who);

} // namespace game::stats::store
