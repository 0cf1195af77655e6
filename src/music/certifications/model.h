// Gold, platinum and diamond: the thresholds of the home of the charts and the level that a total has reached.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::certifications::model {

// `cert` of songs and albums: 0 none, 1 gold, n + 1 for n times platinum, 11 diamond.
inline constexpr int GOLD = 1, DIAMOND = 11;

// Streams of a single, or units of an album.
struct Scale {
    int64_t gold, platinum, diamond;
    double streamsPerUnit;
};
inline constexpr Scale SINGLE{75'000'000, 150'000'000, 1'500'000'000, 150};
inline constexpr Scale ALBUM{500'000, 1'000'000, 10'000'000, 1};

// How many times platinum, from the millions of units rounded to one decimal.
int multiple(double units);

struct Award {
    int level = 0; // 0: no change
    std::string notice;
};
Award certify(const Scale&, int current, int64_t quantity, std::string_view title);

} // namespace game::certifications::model
