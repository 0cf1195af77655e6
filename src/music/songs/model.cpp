#include "music/songs/model.h"

#include "core/random.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::songs::model {

namespace {

struct Tier {
    double from, tier;
};
constexpr std::array<Tier, 18> PRICE_TIERS{{{700'000, 5},
                                            {600'000, 4.75},
                                            {500'000, 4.5},
                                            {450'000, 4.25},
                                            {400'000, 4},
                                            {350'000, 3.75},
                                            {300'000, 3.5},
                                            {250'000, 3.25},
                                            {200'000, 3},
                                            {150'000, 2.75},
                                            {100'000, 2.5},
                                            {70'000, 2.25},
                                            {40'000, 2},
                                            {25'000, 1.75},
                                            {10'000, 1.5},
                                            {5'000, 1.25},
                                            {1'000, 1},
                                            {0, 0}}};

bool empty(const std::string& name) { return name.empty() || name == "-"; }

} // namespace

double priceTier(double fee) {
    auto found = std::ranges::find_if(PRICE_TIERS, [fee](const Tier& tier) { return tier.from <= fee; });
    return found == PRICE_TIERS.end() ? 0 : found->tier;
}

double featurePower(double fee) { return 1 + 0.1 * priceTier(fee); }

int64_t discounted(int64_t fee, int relationship) {
    if (relationship <= CLOSE) return fee;
    return fee - int64_t(std::floor(double(fee) * (relationship - CLOSE) * 0.1));
}

int64_t lowered(int64_t bill, int percent) { return int64_t(std::floor(double(bill) * (1 - percent * 0.01))); }

double performed(Random& random, double skill) {
    double form = double(random.integer(80, 120));
    return std::floor(form * skill / 200) / 10;
}

double luck(Random& random) {
    double luck = double(random.integer(3, 22)) * 0.1;
    if (random.integer(1, 300) == 1) luck *= 10;
    if (random.integer(1, 300) == 1) luck *= 0.25;
    return luck;
}

double rating(double sum) { return std::floor(sum * 10 / 5) / 10; }

std::string names(const Features& features) {
    std::string all;
    for (const std::string& name : {features.first, features.second, features.third}) {
        if (empty(name)) break;
        all += (all.empty() ? "" : ", ") + name;
    }
    return all;
}

std::string credit(const Features& features) {
    bool gap = empty(features.second) && !empty(features.third);
    return empty(features.first) || gap ? "" : "ft. " + names(features);
}

double boostGain(double skill) { return std::max(0.1, std::floor(skill * 0.1) * 0.1); }

int boostCost(double score) { return int(std::floor((score + 0.25) * 2 + 0.5)); }

} // namespace game::songs::model
