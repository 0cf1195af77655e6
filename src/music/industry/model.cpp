#include "music/industry/model.h"

#include <algorithm>
#include <cmath>

namespace game::industry::model {

std::optional<IndustryEra> rollEra(Random& random, std::span<const std::string_view> genres, bool active) {
    constexpr double CHANCE = 0.012;
    constexpr int LEAST_WEEKS = 48, SPREAD = 96;
    if (active || random.fraction() >= CHANCE) return {};
    IndustryEra era;
    era.genre = genres[size_t(random.fraction() * double(genres.size()))];
    bool boom = random.fraction() < 0.6;
    era.mult = boom ? 1.12 + 0.13 * random.fraction() : 0.85 + 0.07 * random.fraction();
    era.weeks = LEAST_WEEKS + int(random.fraction() * (SPREAD + 1));
    return era;
}

int64_t cost(int level, int fameScore, double priceFactor) {
    double price = double(CAMPAIGNS[level - 1].cost) * (1 + 0.5 * fameScore) * priceFactor;
    return std::max<int64_t>(100, int64_t(std::floor(price / 100 + 0.5)) * 100);
}

double factor(int level) { return level >= 1 && level <= int(CAMPAIGNS.size()) ? CAMPAIGNS[level - 1].factor : 1; }

bool isOpen(int week) { return week >= 36 && week <= 48; }

double crossover(std::span<const double> powers) {
    constexpr double CAP = 0.4;
    double share = 0;
    for (double power : powers) share += 0.5 * std::max(power - 1, 0.0);
    return std::min(share, CAP);
}

} // namespace game::industry::model
