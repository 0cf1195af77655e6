#include "progress/events/engine.h"

namespace game::events::engine {

std::optional<Rolled> rollTrend(Random& random, std::span<const std::string_view> genres, int active) {
    constexpr double CHANCE = 0.07;
    constexpr int MAX_ACTIVE = 2;
    if (active >= MAX_ACTIVE || random.fraction() >= CHANCE) return {};
    Rolled trend;
    trend.genre = genres[size_t(random.fraction() * double(genres.size()))];
    bool boom = random.fraction() < 0.6;
    trend.mult = boom ? 1.25 + 0.35 * random.fraction() : 0.7 + 0.15 * random.fraction();
    trend.weeks = 6 + int(random.fraction() * 7);
    return trend;
}

} // namespace game::events::engine
