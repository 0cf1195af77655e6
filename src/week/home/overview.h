// The figures that HOME shows at a glance.
#pragma once

#include "career/state.h"

#include <vector>

namespace game::home::overview {

struct HomeOverview {
    int64_t netWorth = 0; // never below 0
    int requestCount = 0, actionCount = 0, notificationCount = 0;
    int weightiest = 0;                           // how many of them nothing else may hide
    std::vector<std::string> latestNotifications; // the weightiest first, then the newest
};
HomeOverview load(db::Connection& db, int who, const WeekState& state);

} // namespace game::home::overview
