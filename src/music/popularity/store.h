// What the popularity of a career is made of now, ready to be explained.
#pragma once

#include "music/popularity/model.h"

#include <optional>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::popularity::store {

// The last week that was computed.
struct LastWeek {
    model::HeatParts heat;
    double audience = 0, appeal = 0;
    int wins = 0, plaques = 0;
    double momentum = 0;          // 0: none
    std::optional<int> chartBest; // place on the Hot 100
    int released = 0;
};

struct Detail {
    double popularity = 0, level = 1;
    bool live = false; // the parts make the popularity; until then it only fades
    double fame = 0, heat = 0, rep = 0;
    std::optional<LastWeek> lastWeek;
    std::vector<double> history; // popularity of the last 24 weeks, oldest first
};
Detail detail(db::Connection&, int who);

} // namespace game::popularity::store
