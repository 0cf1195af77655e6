#include "business/business/staff.h"

#include <algorithm>
#include <cmath>

namespace game::business::staff {

const Role* find(std::string_view key) {
    auto role = std::ranges::find(ROLES, key, &Role::key);
    return role == ROLES.end() ? nullptr : &*role;
}

int64_t salary(const Role& role, int level, int tierScore) {
    if (level <= 0) return 0;
    constexpr double PER_TIER = 0.35;
    double full = role.salaries.at(size_t(level - 1)) * (1 + PER_TIER * tierScore);
    return std::max<int64_t>(100, int64_t(std::floor(full / 100 + 0.5)) * 100);
}

int64_t hireCost(const Role& role, int level, int tierScore) {
    constexpr int WEEKS = 4; // of salary, in advance
    return WEEKS * salary(role, level, tierScore);
}

double factor(const Role& role, int level) { return level <= 0 ? 1 : 1 + role.perLevel * level; }

} // namespace game::business::staff
