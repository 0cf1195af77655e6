#include "music/listeners/lifecycle.h"

#include "core/difficulty/profiles.h"
#include "core/time/calendar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::listeners::lifecycle {

using time::calendar::absWeek;

int age(int week, int year, int releaseWeek, int releaseYear) {
    return absWeek(year, week) - absWeek(releaseYear, releaseWeek);
}

double fanFresh(int age, const DifficultyProfile& profile, bool evergreen, double slow) {
    if (age < 0) return 0;
    double time = profile.fanDecay * slow * (evergreen ? 2.5 : 1);
    double tail = profile.tail * (evergreen ? 2.5 : 1);
    return tail + (1 - tail) * std::exp(-age / time);
}

double casualFresh(int age, const DifficultyProfile& profile, bool evergreen, double slow) {
    if (age < 0) return 0;
    double ramp = 1 - std::exp(-(age + 1) / 1.2); // word spreads over the first weeks
    double time = profile.casualDecay * slow * (evergreen ? 2 : 1);
    double decay = std::pow(1 + std::max(age - 2, 0) / time, -1.25);
    double tail = profile.tail * 0.5 * (evergreen ? 2.5 : 1);
    return tail + (1 - tail) * ramp * decay;
}

double season(int week, std::string_view genre) {
    struct Season {
        std::string_view genre;
        double swing;
        int peakWeek;
    };
    static constexpr Season SEASONS[] = {{"Hip-Hop", 0.05, 30}, {"Pop", 0.08, 26},   {"Rock", 0.06, 22},
                                         {"Country", 0.09, 24}, {"Metal", 0.04, 36}, {"Jazz", 0.06, 46}};
    const Season* found = std::find_if(std::begin(SEASONS), std::end(SEASONS),
                                       [&](const Season& season) { return season.genre == genre; });
    if (found == std::end(SEASONS)) found = SEASONS;
    return 1 +
           found->swing * std::cos(2 * std::numbers::pi * (week - found->peakWeek) / time::calendar::WEEKS_IN_YEAR);
}

int power(int64_t streams, int64_t peak) {
    if (peak <= 0) return 100;
    return int(std::clamp(std::floor(100.0 * streams / peak + 0.5), 5.0, 100.0));
}

std::string_view state(int age, int64_t thisWeek, int64_t peak, int64_t lastWeek, double heat, bool evergreen) {
    if (heat > 0.8) return "VIRAL";
    if (evergreen && age >= 12) return "EVERGREEN";
    if (age <= 0) return "NEW";
    if (lastWeek > 0 && lastWeek * 1.08 < thisWeek && age > 1) return "RISING";
    if (peak > 0 && peak * 0.85 <= thisWeek) return "PEAK";
    return "FADING";
}

} // namespace game::listeners::lifecycle
