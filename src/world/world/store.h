// The player's home country, and how far their name and songs have come elsewhere.
#pragma once

#include "world/world/model.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::world::store {

size_t home(db::Connection&, int who);
bool setHome(db::Connection&, int who, std::string_view country); // false where there is no such country
void askForHome(db::Connection&, int who);                        // of a new career, which opens with the question
bool asksForHome(db::Connection&, int who);                       // until it has been answered
void settle(db::Connection&, int who, size_t country, double popularity);
model::Reach reach(db::Connection&, int who);

struct CountrySummary {
    size_t country = 0;
    double reach = 0;
    bool home = false;
    int now = 0, peak = 0; // best places of the player's songs; 0 for none
    int number1 = 0;       // weeks; in the United States songs
    bool albums = false;   // one of them has charted there
};
std::vector<CountrySummary> summary(db::Connection&, int who); // the home first, then where they are known best

struct WorldTotals {
    int charted = 0, number1 = 0; // countries
    int globalPeak = 0;           // 0 for none
};
WorldTotals totals(db::Connection&, int who, std::string_view kind); // "songs" or "albums"

// What a release sold in each country since it came out, or all over.
model::PerCountry<int64_t> sold(db::Connection&, int who, std::string_view kind, int64_t id);

} // namespace game::world::store
