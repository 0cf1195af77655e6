// The figures that HOME shows at a glance.
#pragma once

#include "career/state.h"

namespace game::home::overview {

struct HomeOverview {
    int64_t netWorth = 0; // never below 0
    int requestCount = 0, actionCount = 0;
};
HomeOverview load(db::Connection& db, int who, const WeekState& state);

} // namespace game::home::overview
