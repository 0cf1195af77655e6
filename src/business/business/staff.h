// Whom a career can hire for its business: what they cost, and what they do to its pay, taxes and fines.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace game::business::staff {

inline constexpr int MAX_LEVEL = 3;

struct Role {
    std::string_view key, name, what;
    std::array<int, MAX_LEVEL> salaries; // a week, without fame
    double perLevel;                     // what each level adds to the factor of 1
};
inline constexpr std::array<Role, 3> ROLES{
    {{"manager", "MANAGER", "+10% PAY PER LEVEL", {400, 800, 1400}, 0.1},
     {"accountant", "ACCOUNTANT", "-10% TAX PER LEVEL", {300, 600, 1000}, -0.1},
     {"lawyer", "LAWYER", "-15% FINES PER LEVEL", {300, 600, 1000}, -0.15}}};
const Role* find(std::string_view key); // nullptr for none

// Famous people pay more. `tierScore` is 0 without fame to 12 at the top; nobody is hired at level 0.
int64_t salary(const Role&, int level, int tierScore);
int64_t hireCost(const Role&, int level, int tierScore); // to reach that level
double factor(const Role&, int level);

} // namespace game::business::staff
