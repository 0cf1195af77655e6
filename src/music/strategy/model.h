// The ways to push a released song again: what they cost, when they are open, and what they bring.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace game::strategy::model {

enum class Kind { PITCH, REMIX, LYRIC, RADIO };

struct Rules {
    Kind kind;
    const char *key, *label; // `key` as the table holds it
    int energy;
    int cooldown; // weeks
    int minAge;   // weeks since the release
    std::optional<int> maxAge;
    double heat;                   // added to the song's
    double base, part;             // price: so much, and this part of the song's best week
    std::optional<double> highest; // price before the difficulty
};
const Rules& rules(Kind);
inline constexpr std::array ORDER{Kind::PITCH, Kind::REMIX, Kind::LYRIC, Kind::RADIO};

int64_t cost(Kind, double basis, double priceFactor = 1); // in whole hundreds
double pitchChance(double appeal, int promo = 0, double playlistFactor = 1);
std::string_view chanceWord(double chance);
int cooldownLeft(Kind, std::optional<int> last, int now); // weeks; `last` and `now` are absolute ones
std::string blocked(Kind, int age, int cooldownLeft, int playlistWeeks); // why not; empty when it is open

} // namespace game::strategy::model
