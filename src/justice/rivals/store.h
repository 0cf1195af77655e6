// The feuds of a career: the one that runs, those that are over, and what the player can answer.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::rivals::store {

struct Rival {
    int64_t id = 0, artist = 0, rapper = 0; // of the charts, of the address book
    std::string name;                       // as the player calls them now
    double heat = 0;
    int startedAbs = 0, endAbs = 0; // 0 while it runs
    int64_t dissSong = 0;           // the newest
    int dissOut = 0, wins = 0, losses = 0;
    int lastBattle = 0;  // 1 won, -1 lost
    int lastMoveAbs = 0; // when the player last kept quiet
};
std::optional<Rival> current(db::Connection&, int who);
std::vector<Rival> past(db::Connection&, int who); // newest first
int64_t settleCost(db::Connection&, int who, const Rival&);
bool ignoredNow(db::Connection&, int who, const Rival&); // this week

Outcome ignore(db::Connection&, int who);
Outcome settle(db::Connection&, int who);
void end(db::Connection&, const Rival&, int abs);

} // namespace game::rivals::store
