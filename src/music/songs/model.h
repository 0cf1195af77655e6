// What artists cost and bring to a song, and how the player's own part of it turns out.
#pragma once

#include <cstdint>
#include <string>

namespace game {
class Random;
}

namespace game::songs::model {

inline constexpr int ENERGY = 10;  // to record a song
inline constexpr double FULL = 10; // a score that can't be raised any more
inline constexpr int SLOTS = 3;    // featured artists of a song
inline constexpr int PENDING = 99; // slot of a song that is written and not yet paid; belongs to no career
inline constexpr int CLOSE = 90;   // relationship above which an artist gives a discount

double priceTier(double fee);    // 0 to 5
double featurePower(double fee); // 1 to 1.5
int64_t discounted(int64_t fee, int relationship);
int64_t lowered(int64_t bill, int percent); // by a label

// A score that somebody performs: about half of the skill, never quite the same.
double performed(Random&, double skill);
constexpr double heard(double score) { return score > 0 ? score : 0.1; } // nothing at all isn't a part of a song
double luck(Random&); // 0.3 to 2.2, rarely ten times that or a quarter

// The mean of lyrics, flow, production, voice and quality, cut to one decimal.
double rating(double sum);
constexpr const char* word(double rating) {
    return rating >= 8 ? "CLASSIC" : rating >= 6 ? "HIT" : rating >= 4 ? "SOLID" : "DEMO";
}

// The featured artists of a song, "-" in an empty place.
struct Features {
    std::string first = "-", second = "-", third = "-";
};
std::string names(const Features&);  // joined by ", ", up to the first empty place
std::string credit(const Features&); // "ft. " and the names; nothing where a place was left out

// Working on a part of an unreleased song.
double boostGain(double skill);
int boostCost(double score); // energy

} // namespace game::songs::model
