#include "music/popularity/model.h"

#include "core/difficulty/profiles.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace game::popularity::model {

double audience(double fans, std::span<const double> others) {
    std::vector<double> groups(others.begin(), others.end());
    groups.push_back(fans);
    std::sort(groups.begin(), groups.end(), std::greater());
    double total = groups.front();
    for (size_t i = 1; i < groups.size(); i++) total += groups[i] * 0.25;
    return total;
}

double fameTarget(double audience) {
    if (audience <= FAME_LOW) return 0;
    return std::clamp(100 * std::log10(audience / FAME_LOW) / std::log10(FAME_HIGH / FAME_LOW), 0.0, 100.0);
}

double fameStep(double fame, double audience) { return fame + (fameTarget(audience) - fame) * FAME_PULL; }

double halfLife(double level) {
    static constexpr double WEEKS[] = {4, 3, 2.5, 2};
    return WEEKS[difficulty::profiles::position(level) - 1];
}

Heat heatStep(double heat, const PopularityInputs& inputs, double level) {
    HeatParts parts;
    parts.release = 10.0 * std::min(inputs.released, 2);
    if (inputs.momentum && *inputs.momentum > 1)
        parts.streams = std::clamp(8 * std::log2(*inputs.momentum), 0.0, 16.0);
    if (inputs.chartBest) {
        parts.chart = 12.0 * (101 - std::clamp(*inputs.chartBest, 1, 100)) / 100 + std::min(inputs.chartCount, 5);
        if (*inputs.chartBest == 1) parts.chart += 6;
    }
    parts.activity = 1.5 * std::max(inputs.oldGain, 0.0);

    double total = parts.release + parts.streams + parts.chart + parts.activity;
    double impulse = std::min(total, IMPULSE_CAP);
    if (total > IMPULSE_CAP) {
        parts.capped = true;
        for (double* part : {&parts.release, &parts.streams, &parts.chart, &parts.activity})
            *part *= IMPULSE_CAP / total;
    }

    // The hotter an artist already is, the less an impulse adds.
    double left = heat * std::pow(0.5, 1 / halfLife(level));
    return {std::clamp(left + impulse * (1 - left / 100), 0.0, 100.0), impulse, parts};
}

double repTarget(double appeal, int wins, int plaques, std::optional<double> fame) {
    // Critics listen to everything that a known name puts out, and to little else.
    double critics = fame ? 0.25 + 0.75 * std::clamp(*fame, 0.0, 100.0) / 100 : 1;
    double quality = std::clamp(appeal / 3.6, 0.0, 1.0) * 60 * critics;
    return std::clamp(quality + std::min(4 * wins, 25) + std::min(plaques, 15), 0.0, 100.0);
}

double repStep(double rep, double target) { return rep + (target - rep) * REP_PULL; }

double composite(double fame, double heat, double rep) {
    return std::clamp(WEIGHTS.fame * fame + WEIGHTS.heat * heat + WEIGHTS.rep * rep, 0.0, 100.0);
}

double heatFor(double popularity, double fame, double rep) {
    return std::clamp((popularity - WEIGHTS.fame * fame - WEIGHTS.rep * rep) / WEIGHTS.heat, 0.0, 100.0);
}

Trend trend(double popularity, std::span<const double> history) {
    if (history.size() < 2) return {};
    double change = popularity - history[history.size() > 5 ? history.size() - 5 : 0];
    return {change > 1 ? Trend::HEATING : change < -1 ? Trend::COOLING : Trend::STEADY, change};
}

std::string_view appealWord(double appeal) {
    if (appeal <= 0) return "No releases yet";
    if (appeal < 1.2) return "Weak";
    if (appeal < 1.8) return "Decent";
    if (appeal < 2.6) return "Good";
    return appeal < 3.2 ? "Great" : "Classic";
}

} // namespace game::popularity::model
