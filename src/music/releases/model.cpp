#include "music/releases/model.h"

#include "core/i18n/i18n.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <span>

namespace game::releases::model {

namespace {

constexpr std::array SINGLE_PROMO_GAIN{2, 5, 8, 12, 15};          // percent, by the steps done
constexpr std::array ALBUM_PROMO_GAIN{5, 10, 15, 20, 25, 30, 35}; // the same
constexpr double UNKNOWN_GAIN = 2, MIXTAPE_POP_FACTOR = 1.5;

double gain(std::span<const int> percents, int steps, double factor) {
    double part = (steps >= 0 && size_t(steps) < percents.size() ? percents[size_t(steps)] : UNKNOWN_GAIN) / 100;
    if (factor == 1) return part;
    char text[32]; // six digits count
    auto end = std::to_chars(text, text + sizeof text, part * factor, std::chars_format::general, 6).ptr;
    std::from_chars(text, end, part);
    return part;
}

} // namespace

std::string kind(int tracks, bool mixtape) {
    if (tracks < MIN_TRACKS) return "(MIN. " + std::to_string(MIN_TRACKS) + ")";
    if (mixtape) return "(" + i18n::tr("MIXTAPE") + ")";
    return tracks > LP_TRACKS ? "(LP)" : "(EP)";
}

double singleGain(int steps, double difficulty) { return gain(SINGLE_PROMO_GAIN, steps, difficulty); }
double albumGain(int steps, bool mixtape, double difficulty) {
    return gain(ALBUM_PROMO_GAIN, steps, mixtape ? difficulty * MIXTAPE_POP_FACTOR : difficulty);
}

} // namespace game::releases::model
