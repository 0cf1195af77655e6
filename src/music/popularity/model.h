// What popularity is made of: fame from the size of the audience, heat from what happens now, reputation from the
// work.
#pragma once

#include <optional>
#include <span>
#include <string_view>

namespace game::popularity::model {

inline constexpr struct { double fame = 0.55, heat = 0.35, rep = 0.10; } WEIGHTS;

inline constexpr double FAME_LOW = 1'000;          // the audience at which fame is 0
inline constexpr double FAME_HIGH = 1'000'000'000; // the one at which it is 100
inline constexpr double FAME_PULL = 0.15;          // part of the gap that closes in a week
inline constexpr double REP_PULL = 0.04;
inline constexpr double IMPULSE_CAP = 45;

// What the weekly computation reads from the career.
struct PopularityInputs {
    double old = 0; // popularity as it was found
    double audience = 0;
    int abs = 0;
    double appeal = 0; // of the latest songs
    int wins = 0, plaques = 0;

    // Only with a week that has been played.
    int released = 0;
    std::optional<double> momentum; // this week's streams against the weeks before
    std::optional<int> chartBest;
    int chartCount = 0;
    double oldGain = 0; // popularity that other features added
};

// What a week's impulse came from; after the cap the four add up to it.
struct HeatParts {
    double release = 0, streams = 0, chart = 0, activity = 0;
    bool capped = false;
};

struct Heat {
    double heat = 0, impulse = 0;
    HeatParts parts;
};

// The largest group counts in full and every other one a quarter, since the same people stand in several.
double audience(double fans, std::span<const double> others);

double fameTarget(double audience);
double fameStep(double fame, double audience);

double halfLife(double level); // weeks in which heat halves
Heat heatStep(double heat, const PopularityInputs&, double level);

double repTarget(double appeal, int wins, int plaques, std::optional<double> fame = {});
double repStep(double rep, double target);

double composite(double fame, double heat, double rep);
double heatFor(double popularity, double fame, double rep); // the heat with which the composite is that popularity

// Where the popularity has gone in the last four weeks; `history` ends with last week's.
struct Trend {
    enum { COOLING, STEADY, HEATING } way = STEADY;
    std::optional<double> change; // nothing to compare with yet
};
Trend trend(double popularity, std::span<const double> history);

std::string_view appealWord(double appeal); // "Great"

} // namespace game::popularity::model
