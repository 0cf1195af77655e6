// Music history as functions of time: the genre market and its weekly move, record formats, the start of the
// internet.
#pragma once

#include "career/era.h"
#include "career/genres.h"
#include "core/random.h"

#include <array>
#include <optional>
#include <string_view>
#include <vector>

namespace game::era::model {

using genres::PerGenre;

using Shares = PerGenre<double>; // fractions of all listening; the six sum to 1

inline constexpr double MIN_SHARE = 0.01;

double yearFloat(int year = DEFAULT_YEAR, int week = 1);

Shares normalise(Shares, double floor);
Shares targetShares(double yearFloat); // what history had at that time

struct StepInputs {
    std::optional<Shares> hits;                // this week's hits by genre
    PerGenre<double> pulls{1, 1, 1, 1, 1, 1};  // booms, slumps and waves
    PerGenre<double> trends{1, 1, 1, 1, 1, 1}; // the week's other trends
    bool lively = false;                       // doubles the wobble
};
Shares step(const Shares& current, double yearFloat, const StepInputs&, Random&);

// What the size of its genre does to a release, 0.2 to 2.2: 1 at the size it has today.
double genreFactor(std::string_view genre, double share);

// How much more often the active artists of a genre release, so that the past sounds like the past.
PerGenre<double> releaseWeights(const Shares&, const PerGenre<int>& counts, int year);

// Physical formats, in the order of FORMAT_NAMES.
std::array<double, 3> formatShare(double yearFloat);
std::vector<std::string_view> formatsOf(double yearFloat);
double physicalIndex(double yearFloat);

} // namespace game::era::model
