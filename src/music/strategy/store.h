// What can be done for a released song this week, and doing it.
#pragma once

#include "core/outcome.h"
#include "core/random.h"
#include "music/strategy/model.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::strategy::store {

struct StrategyAction {
    model::Kind kind;
    int64_t cost = 0;
    double chance = 0;   // of a pitch
    std::string blocked; // why not; empty when it is open
};

struct StrategyOptions {
    std::string title;
    int now = 0;      // absolute week
    int64_t peak = 0; // the week by which prices go
    int64_t cash = 0, energy = 0;
    std::vector<StrategyAction> actions; // one of each kind, in their order
};
std::optional<StrategyOptions> options(db::Connection&, int who, int64_t song); // nothing for what isn't out

// Announcements before a release let it start higher. `level` is the number of their steps, 0 to 6.
void recordTeaser(db::Connection&, int who, int64_t song, int year, int week, int level);

Outcome perform(db::Connection&, int who, int64_t song, model::Kind, Random&);

} // namespace game::strategy::store
