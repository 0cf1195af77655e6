// How fresh a release is at its age, how the season favours a genre, and the label its trend wears.
#pragma once

#include <cstdint>
#include <string_view>

namespace game::difficulty::profiles {
struct DifficultyProfile;
}

namespace game::listeners::lifecycle {

using difficulty::profiles::DifficultyProfile;

// Whole weeks since the release; negative when it lies in the future.
int age(int week, int year, int releaseWeek, int releaseYear);

// The share of its fans' attention, and of casual discovery, that a release still has, 0 to 1. `slow` stretches the
// time it takes to fade; an evergreen fades slower and keeps more in the end.
double fanFresh(int age, const DifficultyProfile&, bool evergreen = false, double slow = 1);
double casualFresh(int age, const DifficultyProfile&, bool evergreen = false, double slow = 1);

double season(int week, std::string_view genre);

// The week as a part of the item's best week: 5 to 100.
int power(int64_t streams, int64_t peak);

// "VIRAL", "EVERGREEN", "NEW", "RISING", "PEAK" or "FADING".
std::string_view state(int age, int64_t thisWeek, int64_t peak, int64_t lastWeek, double heat, bool evergreen);

} // namespace game::listeners::lifecycle
