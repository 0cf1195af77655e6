#include "music/strategy/model.h"

#include "core/i18n/i18n.h"
#include "music/listeners/audience.h"

#include <algorithm>
#include <cmath>

namespace game::strategy::model {

namespace {

constexpr Rules RULES[] = {
    {Kind::PITCH, "pitch", "PITCH TO PLAYLISTS", 10, 4, 0, 14, 0, 500, 0.02, 250'000},
    {Kind::REMIX, "remix", "REMIX", 20, 24, 10, {}, 3.6, 1500, 0.05, {}},
    {Kind::LYRIC, "lyric", "LYRIC VIDEO", 10, 24, 10, {}, 1.8, 400, 0.015, {}},
    {Kind::RADIO, "radio", "RADIO CAMPAIGN", 15, 12, 1, 30, 2.4, 2500, 0.04, {}},
};

} // namespace

const Rules& rules(Kind kind) { return RULES[size_t(kind)]; }

int64_t cost(Kind kind, double basis, double priceFactor) {
    const Rules& rule = rules(kind);
    double price = rule.base + rule.part * basis;
    if (rule.highest) price = std::min(price, *rule.highest);
    return std::max<int64_t>(100, int64_t(std::floor(price * priceFactor / 100 + 0.5)) * 100);
}

double pitchChance(double appeal, int promo, double playlistFactor) {
    double chance = 0.25 + 0.2 * (appeal / listeners::audience::CONSTANTS.REFERENCE - 1) + 0.05 * promo;
    return std::clamp(chance * playlistFactor, 0.05, 0.9);
}

std::string_view chanceWord(double chance) {
    return chance >= 0.5 ? "CHANCE HIGH" : chance >= 0.25 ? "CHANCE MEDIUM" : "CHANCE LOW";
}

int cooldownLeft(Kind kind, std::optional<int> last, int now) {
    return last ? std::max(0, *last + rules(kind).cooldown - now) : 0;
}

std::string blocked(Kind kind, int age, int cooldownLeft, int playlistWeeks) {
    const Rules& rule = rules(kind);
    if (age < rule.minAge) return "TOO NEW";
    if (rule.maxAge && age > *rule.maxAge) return "TOO OLD";
    if (cooldownLeft > 0) return i18n::english("WAIT # {WEEK|WEEKS}", cooldownLeft);
    if (kind == Kind::PITCH && playlistWeeks > 0) return "ALREADY ON A PLAYLIST";
    return "";
}

} // namespace game::strategy::model
