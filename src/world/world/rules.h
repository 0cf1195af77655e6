// What each country asks of music and musicians: certifications, tours, broadcasts and money.
#pragma once

#include "world/world/model.h"

#include <array>
#include <string>
#include <vector>

namespace game::world::rules {

struct Level {
    std::string_view name;
    int64_t songs, albums; // units
};
struct Country {
    std::string_view body, full;     // who certifies
    int64_t songStreams;             // for a unit
    std::vector<Level> levels;       // rising
    int visa;                        // dollars
    double ticketTax = 0, minReach;  // for promoters to ask the artist
    double quota = 0, standards = 0; // cut from foreign, and from explicit music
    double rate, withholding;        // of money earned there
};
const Country& get(size_t country);

int64_t units(size_t country, bool albums, int64_t amount);
struct Certified {
    std::string level; // "" for none
    int rank = 0;
};
Certified certLevel(size_t country, bool albums, int64_t units);
int certRank(size_t country, bool albums, int64_t units); // of that level

int visa(size_t country, size_t home);
double contentFactor(size_t country, size_t home, int genre);
double payFactor(size_t country, size_t home);
double tourFactor(const std::vector<size_t>& countries, const model::Reach&); // of the tickets sold

} // namespace game::world::rules
