// How people listened and bought music from 1970 to 2025: the figures the genre market follows.
#pragma once

#include "career/genres.h"

#include <array>
#include <string_view>

namespace game::era::history {

inline constexpr int FIRST_YEAR = 1970;

template <size_t N>
struct Row {
    double year;
    std::array<double, N> values;
};

// Share of all listening in percent, in the order of the chart genres.
inline constexpr std::array<Row<6>, 12> GENRES{{
    {1970, {0, 28.8, 40.5, 13.4, 2.9, 14.4}},
    {1975, {0, 31.4, 42.9, 12.3, 4.8, 8.6}},
    {1980, {1.9, 29, 43.8, 12.2, 7.5, 5.6}},
    {1985, {2.8, 29.4, 40.2, 11, 12, 4.6}},
    {1990, {8.3, 25.8, 36.4, 12.9, 12, 4.6}},
    {1995, {13.8, 22.9, 35.5, 15.6, 7.6, 4.6}},
    {2000, {19.9, 27.2, 31.3, 11.8, 6.2, 3.6}},
    {2005, {24.2, 25, 30.5, 11.6, 6, 2.7}},
    {2010, {24.6, 28.1, 26.8, 11.4, 6.5, 2.6}},
    {2015, {28, 26.4, 23.5, 10.2, 9.3, 2.6}},
    {2020, {31.4, 24.8, 21.1, 9.9, 10.3, 2.5}},
    {2025, {29.5, 25.5, 21, 10.7, 10.8, 2.5}},
}};

// The share in percent at which a genre neither lifts nor holds back its releases.
inline constexpr genres::PerGenre<double> REFERENCE{29.6, 25.6, 21.9, 10.3, 10.1, 2.5};

inline constexpr std::array<std::string_view, 3> FORMAT_NAMES{"vinyl", "cassette", "cd"};

// Split of the physical sales in percent, in the order of FORMAT_NAMES.
inline constexpr std::array<Row<3>, 14> FORMATS{{
    {1970, {78, 22, 0}},
    {1975, {70, 30, 0}},
    {1980, {55, 45, 0}},
    {1983, {42, 56, 2}},
    {1985, {30, 60, 10}},
    {1988, {12, 62, 26}},
    {1990, {5, 55, 40}},
    {1995, {1, 30, 69}},
    {2000, {1, 8, 91}},
    {2005, {2, 1, 97}},
    {2010, {8, 0, 92}},
    {2015, {25, 1, 74}},
    {2020, {55, 2, 43}},
    {2025, {62, 3, 35}},
}};

// Physical sales against those of their best year.
inline constexpr std::array<Row<1>, 12> PHYSICAL{{
    {1970, {0.45}},
    {1980, {0.6}},
    {1985, {0.65}},
    {1990, {0.8}},
    {1995, {0.92}},
    {1999, {1}},
    {2003, {0.8}},
    {2008, {0.45}},
    {2012, {0.28}},
    {2016, {0.18}},
    {2020, {0.15}},
    {2025, {0.15}},
}};

inline constexpr struct { int cassette = 1970, cd = 1983; } LAUNCH;

// Dollars for a record in a shop, and what the artist earns of it.
struct Unit {
    double price, royalty;
};
inline constexpr std::array<Unit, 3> UNIT{{{9, 1.6}, {8, 1.4}, {15, 2.2}}}; // in the order of FORMAT_NAMES

} // namespace game::era::history
