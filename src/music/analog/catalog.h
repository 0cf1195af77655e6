// Radio, music television and records before the internet: who plays what, and what it costs to be heard.
#pragma once

#include "career/genres.h"

#include <array>
#include <string_view>

namespace game::analog::catalog {

struct Station {
    std::string_view key, name;
    genres::PerGenre<double> fit; // the part of the most spins that a genre can get, 0 to 1
    double audience;              // listeners a spin, at full popularity
};
// Hip-Hop, Pop, Rock, Country, Metal, Jazz
inline constexpr std::array<Station, 4> STATIONS{
    {{"top40", "TOP 40 RADIO", {0.55, 1, 0.5, 0.25, 0.15, 0.3}, 60'000},
     {"rock", "ROCK RADIO", {0.05, 0.2, 1, 0.1, 0.85, 0.05}, 45'000},
     {"urban", "URBAN RADIO", {1, 0.5, 0.05, 0, 0, 0.45}, 35'000},
     {"country", "COUNTRY RADIO", {0, 0.15, 0.2, 1, 0, 0.05}, 40'000}}};

struct Rotation {
    std::string_view name;
    int plays; // a week
};
inline constexpr std::array<Rotation, 4> TV{{{"NOT IN ROTATION", 0},
                                             {"LIGHT ROTATION", 6},
                                             {"MEDIUM ROTATION", 14},
                                             {"HEAVY ROTATION", 28}}}; // levels 1 to 4
inline constexpr const char* TV_NAME = "MuzikTV";

inline constexpr int MAX_SPINS = 60;                                  // of a song on a station in a week
inline constexpr size_t HEARD_SONGS = 8;                              // more reach the same listeners again
inline constexpr int RADIO_WEEKS = 26;                                // after which no station plays a song
inline constexpr int TV_WEEKS = 16;                                   // after which a video leaves the rotation
inline constexpr double TV_VIEWERS = 120'000;                         // a play, at full popularity
inline constexpr double SINGLE_SHARE = 0.25;                          // of an album's royalty and pressing
inline constexpr double PLAYS_PER_SINGLE = 120;                       // for one that is sold
inline constexpr double FANS_BUYING_ALBUM = 0.12;                     // the share of them, in its first week
inline constexpr std::array<double, 3> PRESSING{3'000, 1'500, 5'000}; // an album's first, by format

struct Action {
    int energy;
    double cash;
    int cooldown; // weeks
};
inline constexpr Action RADIO_TOUR{25, 2'000, 6}, TV_LIVE{30, 0, 6}, TV_INTERVIEW{15, 0, 4};
inline constexpr int TOUR_WEEKS = 4;
inline constexpr double TOUR_LIFT = 1.6;
inline constexpr double LIVE_POPULARITY = 20;

} // namespace game::analog::catalog
