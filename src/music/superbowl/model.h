// The halftime show: when it is, who may headline it, and what that brings.
#pragma once

#include <cstdint>

namespace game::superbowl::model {

inline constexpr int SHOW_WEEK = 5, ANNOUNCE_WEEK = 4;         // of the year
inline constexpr double HYPE = 1.1;                            // on every genre in the week of the show
inline constexpr double FANS_BONUS = 0.08, CASUAL_BONUS = 0.1; // for who headlines
inline constexpr int REWARD_POPULARITY = 5;

inline constexpr int LEAST_FAME = 7; // of who headlines it

// Fame counts from 0 to 12.
bool headlines(int fame);
int64_t payday(int fame);
int viewers(int fame);       // in millions
int viewersOf(double power); // of an artist of the scene

} // namespace game::superbowl::model
