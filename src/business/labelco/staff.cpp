#include "business/labelco/staff.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::labelco::staff {

int64_t cost(Dept dept, int level) {
    if (level < 1 || level > MAX) return 0;
    return int64_t(std::floor(double(department(dept).cost) * std::pow(level, 1.6) / 1000 + 0.5)) * 1000;
}

int64_t salary(Dept dept, int level) {
    if (level < 1) return 0;
    return int64_t(std::floor(double(department(dept).salary) * level * (1 + 0.15 * (level - 1)) / 100 + 0.5)) *
           100;
}

Effects effects(const Levels& levels) {
    auto of = [&](Dept dept) { return std::clamp(levels[size_t(dept)], 0, MAX); };
    int ar = of(Dept::AR), marketing = of(Dept::MARKETING), legal = of(Dept::LEGAL), finance = of(Dept::FINANCE);
    return {.strength = 1 + 0.03 * ar,
            .scouting = 0.4 + 0.35 * ar,
            .reveal = ar / 5.0,
            .develop = 1 + 0.12 * ar,
            .marketingCost = 1 - 0.06 * marketing,
            .marketingLift = 1 + 0.04 * marketing,
            .push = 0.05 * of(Dept::PROMO),
            .offer = 1 + 0.04 * legal,
            .legal = legal,
            .overhead = 1 - 0.05 * finance,
            .valuation = 1 + 0.03 * finance};
}

double lift(double campaign, const Effects& effects) {
    return campaign <= 1 ? campaign : 1 + (campaign - 1) * effects.marketingLift;
}

std::string headName(std::string_view dept, int64_t seed) {
    constexpr std::array GIVEN{"Adaeze", "Bruno",  "Camille", "Dmitri", "Esther", "Farid", "Greta", "Hiro", "Imani",
                               "Joel",   "Katrin", "Lucia",   "Marcus", "Noor",   "Oskar", "Priya", "Rosa", "Theo"};
    constexpr std::array FAMILY{"Almeida", "Bauer",    "Castillo", "Dupont",  "Eriksen",  "Fontaine",
                                "Grant",   "Hassan",   "Ivanova",  "Johnson", "Kowalski", "Lindh",
                                "Moretti", "Nakamura", "Okonjo",   "Price"};
    uint64_t h = uint64_t(seed < 0 ? -seed : seed);
    for (char byte : dept) h = h * 31 + uint8_t(byte);
    return std::string(GIVEN[h % GIVEN.size()]) + " " + FAMILY[h / GIVEN.size() % FAMILY.size()];
}

int sexOf(std::string_view head) {
    constexpr std::array<std::string_view, 8> MEN{"Bruno", "Dmitri", "Farid", "Hiro",
                                                  "Joel",  "Marcus", "Oskar", "Theo"};
    return std::ranges::find(MEN, head.substr(0, head.find(' '))) == MEN.end() ? 2 : 1;
}

} // namespace game::labelco::staff
