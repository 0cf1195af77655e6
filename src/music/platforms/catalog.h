// The three streaming services: what they pay, who listens there, and what an artist can do on them.
#pragma once

#include "ui/theme.h"

#include <array>
#include <cstdint>
#include <string_view>

namespace game::platforms::catalog {

inline constexpr int COUNT = 3; // in the order of DATA, wherever services are listed

struct Service {
    std::string_view key, name, upper;
    double share; // of all streams, before the artist's own audience counts
    double rate;  // dollars for a stream
    std::string_view scene;
    engine::Color accent;
    std::array<double, 5> ages;
    std::array<std::string_view, 5> editorial; // playlists
};
inline constexpr std::array<Service, COUNT> DATA{
    {{"soundify",
      "Soundify",
      "SOUNDIFY",
      0.55,
      0.004,
      "soundify_home",
      {0.12, 0.84, 0.38},
      {0.3, 0.34, 0.2, 0.11, 0.05},
      {"Fresh Out The Booth", "Bars & Backpacks", "Hot Right Now", "Night Drive Mood", "New Music Monday"}},
     {"amazone",
      "Amazone Music",
      "AMAZONE MUSIC",
      0.2,
      0.0056,
      "amazone",
      {0.16, 0.74, 0.96},
      {0.1, 0.22, 0.27, 0.24, 0.17},
      {"Rap In Rotation", "Brand New Arrivals", "All Hype", "Slow Sunday", "Front Row"}},
     {"pear",
      "Pear Music",
      "PEAR MUSIC",
      0.25,
      0.00672,
      "pear",
      {0.98, 0.26, 0.4},
      {0.18, 0.36, 0.26, 0.14, 0.06},
      {"Pear Picks", "The Rap List", "Tomorrow's Sound", "Feelings, Mostly", "Loud Friday"}}}};
const Service* get(std::string_view key); // nullptr for none

template <class T>
using PerService = std::array<T, COUNT>;
enum { SOUNDIFY, AMAZONE, PEAR };
int indexOf(std::string_view key); // or -1

inline constexpr std::array<std::string_view, 5> AGE_GROUPS{"13-17", "18-24", "25-34", "35-44", "45+"};

struct City {
    std::string_view name;
    double weight;
};
inline constexpr std::array<City, 15> CITIES{{{"Los Angeles", 1},
                                              {"New York", 0.95},
                                              {"Atlanta", 0.8},
                                              {"London", 0.75},
                                              {"Toronto", 0.62},
                                              {"Chicago", 0.6},
                                              {"Houston", 0.55},
                                              {"Paris", 0.5},
                                              {"Berlin", 0.42},
                                              {"Sao Paulo", 0.4},
                                              {"Lagos", 0.36},
                                              {"Sydney", 0.3},
                                              {"Warsaw", 0.26},
                                              {"Mexico City", 0.34},
                                              {"Stockholm", 0.22}}};

inline constexpr int CANVAS_COST = 2000, LYRICS_COST = 500, SPATIAL_COST = 5000;
inline constexpr int MARQUEE_COST = 1500, MARQUEE_PER_POPULARITY = 400;
inline constexpr int INTERVIEW_ENERGY = 20, LIVE_ENERGY = 25;
inline constexpr int VERIFIED_AT = 1000;  // monthly listeners
inline constexpr int PRIME_DAY_WEEK = 28; // of the year
inline constexpr int UP_NEXT_WEEKS = 6, OFFER_WEEKS = 3, MARQUEE_WEEKS = 2;
inline constexpr int INTERVIEW_COOLDOWN = 8, LIVE_COOLDOWN = 4, INTERVIEW_POPULARITY = 30;

} // namespace game::platforms::catalog
