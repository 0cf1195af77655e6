// This year's halftime show: who headlines it, who watched, and what it does to the charts.
#pragma once

#include "career/genres.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {
struct WeekState;
struct WeekTotals;
namespace db {
class Connection;
}
} // namespace game

namespace game::superbowl::store {

struct HalftimeShow {
    int64_t headliner = 0; // 0: the player
    std::string name;
    int64_t payday = 0;
    int viewers = 0;       // in millions
    bool cashDone = false; // played and paid
    bool mine() const { return headliner == 0; }
};
std::optional<HalftimeShow> show(db::Connection&, int who);

void announce(db::Connection&, int who, const WeekState&);
void settle(db::Connection&, int who, const WeekState&, WeekTotals&);

std::vector<genres::Trend> trends(db::Connection&, int who);

} // namespace game::superbowl::store
