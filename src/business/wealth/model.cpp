#include "business/wealth/model.h"

#include "core/difficulty/profiles.h"
#include "core/random.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace game::wealth::model {

const AssetSpec* asset(std::string_view key) {
    auto found = std::ranges::find(ASSETS, key, &AssetSpec::key);
    return found == ASSETS.end() ? nullptr : &*found;
}

Step step(const AssetSpec& asset, double price, Random& random, const DifficultyProfile* profile) {
    double shock = random.fraction();
    shock += random.fraction();
    shock += random.fraction();
    shock = (shock - 1.5) * 2;
    double drift = asset.drift * (asset.drift > 0 && profile ? profile->pay : 1);
    double multiplier = std::clamp(1 + drift + asset.volatility * shock, 0.5, 1.6);
    Event event = Event::NONE;
    if (asset.key == "startup") {
        double fate = random.fraction();
        if (fate < 0.002) {
            multiplier *= 3 + 5 * random.fraction();
            event = Event::EXIT;
        } else if (fate < 0.002 + 0.0083) {
            multiplier *= 0.1;
            event = Event::COLLAPSE;
        }
    } else if (asset.key == "coin") {
        double fate = random.fraction();
        if (fate < 0.005) {
            multiplier *= 1.8;
            event = Event::RALLY;
        } else if (fate < 0.01) {
            multiplier *= 0.5;
            event = Event::CRASH;
        }
    }
    return {std::max(1.0, price * multiplier), event};
}

int64_t rent(const AssetSpec& asset, double value) { return int64_t(std::floor(value * asset.rent + 0.5)); }

double change(double price, std::optional<double> previous) {
    if (!previous || *previous <= 0) return 0;
    return std::floor((price / *previous - 1) * 1000 + 0.5) / 10;
}

int64_t dealPay(int tierScore, double pay, bool morals) {
    double full = 300.0 * tierScore * tierScore * pay * (morals ? 1.25 : 1);
    return std::max<int64_t>(100, int64_t(std::floor(full / 100 + 0.5)) * 100);
}

double offerChance(int tierScore) {
    return tierScore < MIN_TIER_SCORE ? 0 : 0.04 + 0.01 * (tierScore - MIN_TIER_SCORE);
}

std::optional<BrandOffer> rollOffer(Random& random, int tierScore, double pay, int running, int open,
                                    const Reputation& reputation, bool online) {
    if (tierScore < MIN_TIER_SCORE || running >= MAX_ACTIVE || open > 0) return {};
    if (random.fraction() >= offerChance(tierScore) * reputation.factor) return {};
    BrandOffer offer;
    std::span brands = std::span(BRANDS).first(BRANDS.size() - (online ? 0 : 1));
    offer.brand = random.pick(brands);
    offer.weeks = random.pick(DEAL_WEEKS);
    bool morals = random.fraction() < 0.5;
    offer.morals = morals && reputation.morals;
    offer.pay = dealPay(tierScore, pay, offer.morals);
    return offer;
}

double inflation(int years, const DifficultyProfile* profile) {
    return years <= 0 ? 1 : std::pow(1 + 0.02 * (profile ? profile->upkeep : 1), years);
}

} // namespace game::wealth::model
