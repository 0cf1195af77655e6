// What is said of the player, and the team that makes it sound better.
#pragma once

#include "core/outcome.h"
#include "phone/reputation/model.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::reputation::store {

struct PrState {
    bool active = false, ready = false; // works this week; could be hired
    int untilAbs = 0, readyAbs = 0;     // 0 without a hire
    int64_t cost = 0;
};
PrState pr(db::Connection&, int who);
Outcome hirePR(db::Connection&, int who);

// What the papers wrote about the player from that week on; most news is about others.
std::vector<model::Story> coverage(db::Connection&, int who, int since);

struct Reputation {
    int score = 0;                   // -100 to 100
    int good = 0, bad = 0, open = 0; // stories, and scandals without an answer
    PrState pr;
};
Reputation reputation(db::Connection&, int who);

} // namespace game::reputation::store
