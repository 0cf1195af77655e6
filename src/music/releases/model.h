// What kind of album a number of tracks makes, and what a release does for its artist.
#pragma once

#include <string>

namespace game::releases::model {

inline constexpr int MIN_TRACKS = 3; // fewer can't be released
inline constexpr int LP_TRACKS = 8;  // more make an LP

std::string kind(int tracks, bool mixtape); // "(MIN. 3)", "(EP)" ... behind the word for releasing it

// The part of its popularity that an artist gains by a release. `steps` are those of its announcement, `difficulty`
// the career's factor.
double singleGain(int steps, double difficulty);
double albumGain(int steps, bool mixtape, double difficulty);

} // namespace game::releases::model
