// What kind of album a number of tracks makes, how good a song is, and what a release does for its artist.
#pragma once

#include <cstdint>
#include <string>

namespace game::releases::model {

inline constexpr int64_t SINGLES = 1; // the album of every career that holds its singles
inline constexpr int MIN_TRACKS = 3;  // fewer can't be released
inline constexpr int LP_TRACKS = 8;   // more make an LP

std::string kind(int tracks, bool mixtape); // "(MIN. 3)", "(EP)" ... behind the word for releasing it

// The mean of lyrics, flow, production, voice and quality, cut to one decimal.
double rating(double sum);

// The featured artists of a song, "-" in an empty place.
struct Features {
    std::string first = "-", second = "-", third = "-";
};
std::string names(const Features&);  // joined by ", ", up to the first empty place
std::string credit(const Features&); // "ft. " and the names; nothing where a place was left out

// The part of its popularity that an artist gains by a release. `steps` are those of its announcement, `difficulty`
// the career's factor.
double singleGain(int steps, double difficulty);
double albumGain(int steps, bool mixtape, double difficulty);

} // namespace game::releases::model
