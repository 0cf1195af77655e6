// The world's week: this week's streams go to their countries, whose charts they climb, and the player's name
// travels with them.
#pragma once

#include "career/week/state.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::world {

void split(db::Connection&, int who, const WeekState&);
void update(db::Connection&, int who, const WeekState&);
// Shops on the internet sell after the charts are made. Their buyers live where the album's others do.
void countLateSales(db::Connection&, int who);

// The player's items above the weakest score with what they sold at the home of the charts; nothing when the player
// lives there and the whole week counts.
struct Contender {
    int64_t id = 0, value = 0;
};
std::optional<std::vector<Contender>> usContenders(db::Connection&, int who, std::string_view kind,
                                                   int64_t weakest);
void addUsStreams(db::Connection&, int who, int64_t song, int64_t streams); // for whoever lives elsewhere
struct Totals {
    std::map<int64_t, int64_t> songs, albums; // accumulated at the home of the charts, by id
};
std::optional<Totals> usTotals(db::Connection&, int who);

// What a song's countries do to its pay.
std::function<double(int64_t song)> payFactors(db::Connection&, int who);

// For a save that had no world yet: everything sold so far, as the player is known now.
void seedTotals(db::Connection&, int who);
// What each country's own body has to certify by now; silently for what was sold before there was a world.
int certify(db::Connection&, int who, bool silent = false);

} // namespace game::world
