// Infections: how they pass, break out and are treated.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace game {
class Random;
}

namespace game::relationship::health::model {

struct InfectionDef {
    std::string_view key, label;
    double transmission;
    int incubation; // weeks
    int price, energy;
    bool chronic; // managed instead of cured
};
inline constexpr std::array<InfectionDef, 5> INFECTIONS{{{"chlamydia", "CHLAMYDIA", 0.2, 2, 200, 5, false},
                                                         {"gonorrhea", "GONORRHEA", 0.22, 2, 350, 5, false},
                                                         {"syphilis", "SYPHILIS", 0.15, 4, 700, 8, false},
                                                         {"herpes", "HERPES", 0.3, 3, 900, 8, true},
                                                         {"hiv", "HIV", 0.08, 6, 5'000, 15, true}}};
const InfectionDef* find(std::string_view key);
std::string label(std::string_view key);

inline constexpr int TEST_COST = 150, TEST_ENERGY = 3, TEST_COOLDOWN = 8; // a clean panel protects twice as long
inline constexpr double SYMPTOM_STRESS = 0.5, PAY_FACTOR_ACTIVE = 0.9, COVERED_CHANCE = 0.25;
inline constexpr int MANAGED_UPKEEP = 200, TELL_AFFINITY = -8, DISCOVER_AFFINITY = -25, PARTNER_TREAT_WEEKS = 4;
inline constexpr double DISCOVER_CHANCE = 0.12;

bool roll(Random&, std::string_view key);                  // whether it passes on
bool catches(Random&, std::string_view key, bool covered); // whether the player catches it; no draw for none
int64_t cost(int price, double factor);                    // rounded half up

} // namespace game::relationship::health::model
