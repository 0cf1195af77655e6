// The figures that HOME shows at a glance.
#pragma once

#include "career/week/state.h"

#include <string>
#include <vector>

namespace game::home::overview {

struct HomeOverview {
    int64_t netWorth = 0; // never below 0
    int requestCount = 0, actionCount = 0;
};
HomeOverview load(db::Connection& db, int who, const WeekState& state);

// The lines below the character. What is urgent takes the place of the notices.
struct Feed {
    std::vector<std::string> lines;
    size_t more = 0; // that are not shown
    bool urgent = false;
    const char* scene = "noti"; // which has them all
};
Feed feed(db::Connection& db, int who, size_t room);

} // namespace game::home::overview
