// Distributors aren't built yet: independent pay arrives at once and whole.
#pragma once

#include "career/state.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::week::distribution {

struct Collected {
    int64_t paidNow = 0, net = 0;
};
inline Collected collect(db::Connection&, int, const WeekState&, int64_t amount) { return {amount, amount}; }

} // namespace game::week::distribution
