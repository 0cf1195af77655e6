#include "music/era/model.h"

#include "music/era/history.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::era::model {

using namespace history;

namespace {

constexpr double FACTOR_POWER = 0.5; // of a genre smaller than it is today
constexpr double UP_POWER = 0.35;    // of a bigger one

// The values between two rows lie on a line; outside the table they stay as at its ends.
template <size_t N, size_t ROWS>
std::array<double, N> interpolate(const std::array<Row<N>, ROWS>& rows, double year) {
    if (year <= rows.front().year) return rows.front().values;
    if (year >= rows.back().year) return rows.back().values;
    size_t i = 0;
    while (year > rows[i + 1].year) i++;
    double part = (year - rows[i].year) / (rows[i + 1].year - rows[i].year);
    std::array<double, N> values;
    for (size_t column = 0; column < N; column++)
        values[column] = rows[i].values[column] + (rows[i + 1].values[column] - rows[i].values[column]) * part;
    return values;
}

} // namespace

double yearFloat(int year, int week) { return year + (week - 1) / 48.0; }

Shares normalise(Shares shares, double floor) {
    double total = 0;
    for (double& share : shares) {
        share = std::max(share, floor);
        total += share;
    }
    for (double& share : shares) share /= total;
    return shares;
}

Shares targetShares(double yearFloat) {
    Shares shares = interpolate(GENRES, yearFloat);
    for (double& share : shares) share /= 100;
    return normalise(shares, MIN_SHARE);
}

Shares step(const Shares& current, double yearFloat, const StepInputs& inputs, Random& random) {
    Shares target = targetShares(yearFloat), next;
    double wobble = inputs.lively ? 0.008 : 0.004;
    for (size_t g = 0; g < next.size(); g++) {
        double aim = target[g];
        if (inputs.hits) aim = 0.85 * aim + 0.15 * (*inputs.hits)[g];
        aim *= inputs.pulls[g];
        next[g] = current[g] + (aim - current[g]) * 0.04 + current[g] * (inputs.trends[g] - 1) * 0.01;
        double draws = random.fraction();
        draws += random.fraction();
        draws += random.fraction();
        next[g] += (draws - 1.5) * wobble * current[g];
    }
    return normalise(next, MIN_SHARE / 2);
}

double genreFactor(std::string_view genre, double share) {
    int index = genres::indexOf(genre);
    if (index < 0) return 1;
    double ratio = std::max(share, MIN_SHARE) / (REFERENCE[index] / 100);
    return std::clamp(std::pow(ratio, ratio > 1 ? UP_POWER : FACTOR_POWER), 0.2, 2.2);
}

PerGenre<double> releaseWeights(const Shares& shares, const PerGenre<int>& counts, int year) {
    double total = std::accumulate(counts.begin(), counts.end(), 0);
    double blend = std::clamp((2015 - year) / 15.0, 0.0, 1.0);
    PerGenre<double> weights;
    for (size_t g = 0; g < weights.size(); g++) {
        double weight = counts[g] > 0 ? std::clamp(std::sqrt(shares[g] / (counts[g] / total)), 0.4, 2.5) : 1;
        weights[g] = 1 + (weight - 1) * blend;
    }
    return weights;
}

std::array<double, 3> formatShare(double yearFloat) {
    std::array<double, 3> shares = interpolate(FORMATS, yearFloat);
    if (yearFloat < LAUNCH.cd) shares[2] = 0;
    double total = shares[0] + shares[1] + shares[2];
    for (double& share : shares) share /= total;
    return shares;
}

std::vector<std::string_view> formatsOf(double yearFloat) {
    std::array<double, 3> shares = formatShare(yearFloat);
    std::vector<std::string_view> formats;
    for (size_t i = 0; i < shares.size(); i++)
        if (shares[i] >= 0.005) formats.push_back(FORMAT_NAMES[i]);
    return formats;
}

double physicalIndex(double yearFloat) { return interpolate(PHYSICAL, yearFloat)[0]; }

} // namespace game::era::model
