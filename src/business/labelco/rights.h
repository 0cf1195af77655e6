// The player's own label isn't built yet: nobody has bought masters back.
#pragma once

#include <cstdint>
#include <set>

namespace game::db {
class Connection;
}

namespace game::labelco::rights {

inline std::set<int64_t> owned(db::Connection&, int) { return {}; } // songs whose pay the player keeps in full
inline void count(db::Connection&, int, int64_t, int64_t) {} // the label's cut and the player's share of a week

} // namespace game::labelco::rights
