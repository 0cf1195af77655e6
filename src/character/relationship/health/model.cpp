#include "character/relationship/health/model.h"

#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::relationship::health::model {

const InfectionDef* find(std::string_view key) {
    auto found = std::ranges::find(INFECTIONS, key, &InfectionDef::key);
    return found == INFECTIONS.end() ? nullptr : &*found;
}

std::string label(std::string_view key) {
    const InfectionDef* infection = find(key);
    return std::string(infection ? infection->label : key);
}

bool roll(Random& random, std::string_view key) {
    const InfectionDef* infection = find(key);
    return infection && random.fraction() < infection->transmission;
}

bool catches(Random& random, std::string_view key, bool covered) {
    if (key.empty()) return false;
    const InfectionDef* infection = find(key);
    double chance = infection ? infection->transmission : 0.2;
    return random.fraction() < chance * (covered ? COVERED_CHANCE : 1);
}

int64_t cost(int price, double factor) { return int64_t(std::floor(price * factor + 0.5)); }

} // namespace game::relationship::health::model
