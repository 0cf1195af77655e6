// The prices of the deals that labels make with artists and with each other.
#pragma once

#include <cstdint>

namespace game {
class Random;
}

namespace game::labelco::deals {

inline constexpr double CUT360 = 0.2, TOURING = 0.4; // an artist's tours earn so much of what the music does

// A major brings the label's records into every shop, for a part of its income.
inline constexpr struct {
    double reach = 1.1, fee = 0.15;
    int minWeeks = 96;
} DIST;
// A second name on the door draws artists of its genre.
inline constexpr struct {
    int64_t cost = 250'000, overhead = 8000;
    double appeal = 1.08;
    int max = 2;
} IMPRINT;

int64_t extra360(int64_t revenue);          // a week, on top of an artist's music
bool accepts360(int power, Random& random); // stars say no more often

int64_t catalogPrice(int64_t yearRevenue, double ageYears);
int64_t catalogWeek(int64_t price, int64_t weeklyRevenue); // what a bought catalogue pays
int64_t mastersPrice(int64_t yearLabelTake, int ageWeeks, double prestige);

bool canAcquire(bool independent, double prestige, double share); // small labels are for sale
int64_t acquisitionPrice(double share, int64_t marketYearRevenue, double prestige);

int64_t buyout(int weeksLeft, int64_t weeklyRevenue); // of a rival's contract
double poachChance(double ownPrestige, double theirPrestige, int legal);

} // namespace game::labelco::deals
