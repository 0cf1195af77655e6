// The moves that make up a skill aren't built yet: a skill is its number.
#pragma once

namespace game::db {
class Connection;
}

namespace game::skills::store {

inline void applyTotals(db::Connection&, int) {}

} // namespace game::skills::store
