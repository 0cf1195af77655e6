// The character's popularity: what it is made of, and its new value each week. `pop_shadow` keeps its history.
#pragma once

#include "career/week/state.h"
#include "music/popularity/model.h"

#include <vector>

namespace game::popularity::shadow {

struct AudienceParts {
    double fans = 0;
    std::vector<double> social;  // followers: photo app, micro-blog, video site, short videos
    std::vector<double> monthly; // listeners of each streaming service
    double radio = 0;            // listeners
    double sales = 0;            // albums
    double audience = 0;         // all together
    double biggestSocial = 0, biggestMonthly = 0;
};
AudienceParts audienceParts(db::Connection&, int who);

// Without a week that has been played, only what stands by itself.
model::PopularityInputs read(db::Connection&, int who, const WeekState* = nullptr);

void update(db::Connection&, int who, const WeekState&);

} // namespace game::popularity::shadow
