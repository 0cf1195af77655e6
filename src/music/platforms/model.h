// How streams are shared among the services, what they pay, who listens, and what their algorithms and editors make
// of a song.
#pragma once

#include "music/platforms/catalog.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace game::platforms::model {

using catalog::PerService;
using Shares = PerService<double>; // sum up to 1

struct Audience {
    double loyalty = 0.4;
    bool viral = false;
    double catalogue = 0; // part of the streams that goes to old songs
    bool primeDay = false;
    double popularity = 0;
    bool upNext = false; // the spotlight of Pear Music
};
Shares shares(const Audience& = {});

// What was bought or set for a song.
struct Options {
    bool discovery = false, canvas = false, spatial = false, lyrics = false;
};
struct Song {
    std::optional<int> age; // weeks
    bool evergreen = false;
    double hype = 0;
    std::optional<int> exclusive; // the only service that has it
    Options options;
};
Shares itemShares(const Shares&, const Song&);
PerService<int64_t> split(int64_t streams, const Shares&);

// On harder levels Soundify pays only songs with enough streams in the year.
PerService<double> rates(double quality, const Options&, double minimum = 0, double soundifyYear = 0);
PerService<int64_t> pay(const PerService<int64_t>& streams, const PerService<double>& rates);

int64_t uniques(double streams, double fans, double casual, double loyalty = 0.4); // listeners of a week
int64_t capMonthly(double monthly);                                                // never 150 million
int64_t monthly(std::span<const int64_t> weeks, double loyalty = 0.4);             // newest first
double followers(double now, double monthly, double loyalty = 0.4);                // a week later
int64_t npcMonthly(double power);                                                  // of a simulated artist
struct Rank {
    int64_t rank = 0, above = 0; // in the world; and simulated artists with more listeners
};
Rank worldRank(double monthly, const std::vector<int64_t>& others);

// ---- Soundify's algorithm. The appeal is that of the streams; an absent one is ordinary.

double saveRate(std::optional<double> appeal, const Options& = {});
double skipRate(std::optional<double> appeal, const Options& = {});
int algorithmScore(std::optional<double> appeal, int age, const Options& = {}); // 0 to 100
std::string_view grade(int score);
struct Lift {
    std::vector<std::string_view> names; // of its lists
    double lift = 1;
};
Lift algorithmLift(int score, int age, bool discovery);

// ---- editors and exclusives

struct Pitch {
    double appeal = 0, popularity = 0;
    bool label = false;
    double editors = 0;     // how well they know the artist, 0 to 100
    double playlist = 0.02; // the difficulty's
};
double pitchChance(const Pitch&);
int64_t exclusiveAdvance(double fans, double popularity, int weeks, double pay = 1);
double exclusiveKeep(double share); // the part of its streams left to an exclusive song

struct CityListeners {
    std::string_view city;
    int64_t listeners = 0;
};
std::vector<CityListeners> cities(int64_t monthly, std::string_view name); // the five best

} // namespace game::platforms::model
