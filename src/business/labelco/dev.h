// How the player's label finds and develops artists, and what makes their releases strong.
#pragma once

#include "business/labelco/staff.h"

#include <optional>

namespace game {
class Random;
}

namespace game::labelco::dev {

// ---- new talent

inline constexpr int MAX_PROSPECTS = 8;
inline constexpr double BUZZ_FADE = 0.06; // a week

struct ProspectDraft {
    int power = 0, potential = 0, age = 0;
    double buzz = 0;
};
ProspectDraft prospect(Random& random, int arLevel);

struct Range {
    int low = 0, high = 0;
};
Range reveal(int potential, double known, Random& random); // holds the true potential

struct ProspectDeal {
    int64_t advance = 0;
    double royalty = 0.12;
    int weeks = 144;
};
ProspectDeal prospectDeal(int power);

// ---- development

struct Plan {
    std::string_view key;
    int64_t cost; // a week
    double morale;
    strings::Text name, note;
};
inline constexpr std::array<Plan, 4> PLANS{
    {{"camp", 5000, -0.6, strings::plan::CAMP, strings::plan::CAMP_NOTE},
     {"image", 7000, 0, strings::plan::IMAGE, strings::plan::IMAGE_NOTE},
     {"social", 3000, 0.3, strings::plan::SOCIAL, strings::plan::SOCIAL_NOTE},
     {"rest", 0, 4, strings::plan::REST, strings::plan::REST_NOTE}}};
const Plan* plan(std::string_view key); // nullptr for none

struct Talent {
    double power = 100, potential = 600;
    double image = 1; // factor of the releases, to 1.3
    double buzz = 0;  // to 1
};
Talent grow(const Talent& talent, const Plan& plan, double morale, double develop); // a week later
int potentialOf(int power, int64_t seed); // of an artist whom nobody has developed yet

// ---- releases

struct Budget {
    std::string_view key;
    int64_t cost;
    double strength;
    strings::Text name;
};
inline constexpr std::array<Budget, 3> BUDGETS{{{"demo", 5000, 0.85, strings::budget::DEMO},
                                                {"studio", 15'000, 1, strings::budget::STUDIO},
                                                {"premium", 45'000, 1.2, strings::budget::PREMIUM}}};
constexpr const Budget& budget(int index) { // 1 to 3; the studio for anything else
    return BUDGETS[index >= 1 && index <= int(BUDGETS.size()) ? size_t(index - 1) : 1];
}

struct Kind {
    std::string_view key;
    int costs; // budgets
    double strength;
    bool song; // and not an album
    strings::Text name;
};
inline constexpr std::array<Kind, 3> KINDS{{{"single", 1, 1, true, strings::kind::SINGLE},
                                            {"ep", 2, 0.6, false, strings::kind::EP},
                                            {"album", 4, 1, false, strings::kind::ALBUM}}};
const Kind* kind(std::string_view key); // nullptr for none

constexpr int64_t budgetCost(int budget, const Kind& kind) { return dev::budget(budget).cost * kind.costs; }
int64_t releaseStrength(double base, int budget, const Kind& kind, const Talent& talent,
                        const staff::Effects& effects, double lift);

enum class Verdict { HIT, FLOP, DONE };
Verdict verdict(int position); // of a debut on the chart; 0: none

} // namespace game::labelco::dev
