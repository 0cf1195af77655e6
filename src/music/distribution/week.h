// The distributor in the weekly run: what it keeps of independent pay, and when the rest arrives.
#pragma once

#include "career/week/state.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::distribution {

struct Collected {
    int64_t paidNow = 0;
    int64_t net = 0; // earned this week, whenever it arrives
};
Collected collect(db::Connection&, int who, const WeekState&, int64_t pay);

} // namespace game::distribution
