// The player's own label isn't built yet: nobody has bought masters back, and no label takes a part of other
// income.
#pragma once

#include <cmath>
#include <cstdint>
#include <set>

namespace game::db {
class Connection;
}

namespace game::labelco::rights {

inline std::set<int64_t> owned(db::Connection&, int) { return {}; } // songs whose pay the player keeps in full
inline void count(db::Connection&, int, int64_t, int64_t) {} // the label's cut and the player's share of a week
// What the player keeps of a week of touring or of a brand's money.
inline int64_t take(db::Connection&, int, double amount) { return int64_t(std::floor(amount)); }

} // namespace game::labelco::rights
