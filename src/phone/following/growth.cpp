#include "phone/following/growth.h"

#include "career/audience.h"
#include "core/db/connection.h"
#include "phone/following/ceiling.h"

#include <algorithm>
#include <cmath>

namespace game::following::growth {

namespace {

constexpr Profile UTUBE{1, 0.5, 0.04, 2.5, 0.03, 0.6, 0.04}, INSTAGRAPH{0.8, 0.25, 0.02, 2, 0.04, 0.5, 0.09},
    X{0.5, 0.7, 0.03, 2, 0.2, 0.3, 0.05}, TICTOK{1.4, 1, 0.1, 3, 0.1, 0.4, 0.08}, NEUTRAL{};

// The larger a following, the slower it grows: so many of a thousand come in a week.
struct Tier {
    double from;
    int low, high;
};
constexpr Tier TIERS[] = {{100'000'000, 1, 5}, {10'000'000, 2, 10}, {1'000'000, 5, 15},
                          {100'000, 10, 25},   {10'000, 20, 40},    {0, 40, 80}};

constexpr double PULL = 0.05;     // of the distance to the platform's part of all listeners, a week
constexpr double SATURATED = 1.5; // times that part: nobody comes by word of mouth any more

double atLeast0(double value) { return value > 0 ? value : 0; } // not a number counts as 0, too

} // namespace

const Profile& profile(std::optional<Platform> platform) {
    if (platform) switch (*platform) {
        case Platform::UTUBE: return UTUBE;
        case Platform::INSTAGRAPH: return INSTAGRAPH;
        case Platform::X: return X;
        case Platform::TICTOK: return TICTOK;
        case Platform::FAKEBOOK: break;
        }
    return NEUTRAL;
}

int64_t reach(db::Connection& db, int who) {
    if (db.has("platform_profile"))
        return db.value<int64_t>("SELECT SUM(monthly) FROM platform_profile WHERE who = ?", who);
    // While no service counts its listeners, the audience itself stands for them.
    auto listeners = audience::now(db, who);
    return int64_t(listeners.fans + listeners.casual);
}

int64_t gained(double current, double popularity, double level, Random& random, std::optional<Platform> platform,
               std::optional<int64_t> reach) {
    current = atLeast0(current);
    popularity = std::min(atLeast0(popularity), 100.0);
    level = atLeast0(level);
    if (popularity == 0 || level == 0) return 0;

    const Profile& profile = growth::profile(platform);
    const Tier& tier = *std::ranges::find_if(TIERS, [&](const Tier& tier) { return current >= tier.from; });
    double rate = double(random.integer(tier.low, tier.high)) / 1000;
    double noise = double(random.integer(0, 999)) / 1000;
    double mood = profile.fit * (1 - profile.spread / 2 + profile.spread * noise);
    double week = double(random.integer(0, 999)) / 1000;
    if (week < profile.spike)
        mood *= profile.spikeMul;
    else if (week < profile.spike + profile.dip)
        mood *= profile.dipMul;

    double organic = atLeast0(std::floor(current * rate * popularity / 100 * level * mood));
    double target = double(reach.value_or(0)) * profile.conversion;
    if (target > 0) {
        organic = std::floor(organic * std::clamp(1 - current / (SATURATED * target), 0.0, 1.0));
        if (current < target)
            organic += std::floor((target - current) * PULL * popularity / 100 * level * profile.fit);
    }
    double trickle = atLeast0(std::floor(double(random.integer(1, 4)) * profile.fit + 0.5));
    return following::ceiling::damp(current, organic + trickle, level);
}

} // namespace game::following::growth
