// What happens between the members of a band: eight moments, each with two answers.
#pragma once

#include "core/random.h"

#include <array>
#include <string>
#include <string_view>

namespace game::band::events {

inline constexpr int EVERY = 6;       // weeks between two events, at least
inline constexpr double CHANCE = 0.3; // a week, from then on
inline constexpr int EXPIRES = 4;     // weeks, after which the second answer happens by itself

struct BandEffects {
    int morale = 0, second = 0, all = 0; // of the member, of the other one, of everybody
    int chemistry = 0, popularity = 0;
    int level = 0; // won in the member's weakest move
    int wages = 0; // paid once, when below 0
};

struct BandEventDef {
    std::string_view id, trait; // whom it mostly happens to
    bool pair;                  // with a second member
    const char *title, *text;
    struct Choice {
        const char* label;
        BandEffects effects;
    };
    std::array<Choice, 2> choices;
};

extern const std::array<BandEventDef, 8> LIST;

const BandEventDef* byId(std::string_view id); // nullptr for none
const BandEventDef* pick(std::string_view trait, bool pairAllowed, Random&);
std::string describe(const BandEffects&);
std::string text(const BandEventDef&, const std::string& member, const std::string& second);

} // namespace game::band::events
