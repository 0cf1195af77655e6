#include "music/analog/model.h"

#include "music/analog/catalog.h"
#include "music/era/history.h"
#include "music/era/model.h"

#include <algorithm>
#include <cmath>

namespace game::analog::model {

using namespace catalog;

int spins(double appeal, int age, double popularity, double fit, double lift) {
    if (fit <= 0 || age < 0 || age > RADIO_WEEKS) return 0;
    double curve = std::min(1.0, (age + 1) / 3.0) * std::exp(-std::max(age - 6, 0) / 8.0);
    double relative = appeal / REFERENCE_APPEAL;
    double quality = std::clamp(std::pow(relative, 1.2) * (0.2 + 0.8 * popularity / 100), 0.0, 1.2);
    return int(std::floor(std::clamp(MAX_SPINS * fit * curve * quality * lift, 0.0, double(MAX_SPINS))));
}

int64_t radioReach(int spins, double audience, double popularity) {
    return int64_t(std::floor(spins * audience * (0.3 + 0.7 * popularity / 100)));
}

int tvLevel(double skill, double popularity, int age, int year) {
    if (!era::model::hasTv(year) || age < 0 || age > TV_WEEKS) return 1;
    double score = skill * 6 + popularity * 0.6 - std::max(age - 4, 0) * 3;
    return score >= 80 ? 4 : score >= 55 ? 3 : score >= 30 ? 2 : 1;
}

int plays(int level) { return TV[level >= 1 && level <= int(TV.size()) ? size_t(level - 1) : 0].plays; }

int64_t tvViewers(int level, double popularity) {
    return int64_t(std::floor(plays(level) * TV_VIEWERS * (0.3 + 0.7 * popularity / 100)));
}

double lift(int spins, int plays) {
    return std::clamp(1 + std::min(spins / 180.0, 1.0) * 0.7 + std::min(plays / 28.0, 1.0) * 0.4, 1.0, 2.0);
}

int64_t singleUnits(int64_t plays) { return int64_t(std::floor(double(plays) / PLAYS_PER_SINGLE)); }

Split splitFormats(int64_t units, const std::array<double, 3>& shares, const std::optional<Formats>& pressed) {
    auto available = [&](size_t i) { return shares[i] > 0 && (!pressed || (*pressed)[i]); };
    double covered = 0;
    for (size_t i = 0; i < shares.size(); i++)
        if (available(i)) covered += shares[i];
    Split split;
    if (covered <= 0) return split;
    double sold = double(units) * (1 - (1 - covered) * 0.5);
    for (size_t i = 0; i < shares.size(); i++)
        if (available(i)) split.total += split.units[i] = int64_t(std::floor(sold * shares[i] / covered));
    return split;
}

int64_t pay(const Units& units, bool single) {
    double sum = 0;
    for (size_t i = 0; i < units.size(); i++)
        sum += double(units[i]) * era::history::UNIT[i].royalty * (single ? SINGLE_SHARE : 1);
    return int64_t(std::floor(sum));
}

int64_t pressingCost(const Formats& formats, double priceFactor, bool single) {
    double sum = 0;
    for (size_t i = 0; i < formats.size(); i++)
        if (formats[i]) sum += PRESSING[i];
    return int64_t(std::floor(std::floor(sum * priceFactor) * (single ? SINGLE_SHARE : 1)));
}

} // namespace game::analog::model
