// The label market isn't built yet: no label lifts its artists.
#pragma once

#include <cstdint>
#include <map>

namespace game::db {
class Connection;
}

namespace game::labelco::store {

inline std::map<int64_t, double> boosts(db::Connection&, int) { return {}; } // by simulated artist

} // namespace game::labelco::store
