#include "business/labelco/deals.h"

#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::deals {

static int64_t down(double amount, int64_t unit = 1) { return int64_t(std::floor(amount / double(unit))) * unit; }

int64_t extra360(int64_t revenue) { return down(double(revenue) * TOURING * CUT360); }

bool accepts360(int power, Random& random) { return random.fraction() < std::clamp(1 - power / 1200.0, 0.2, 0.95); }

int64_t catalogPrice(int64_t yearRevenue, double ageYears) {
    constexpr int64_t LEAST = 100'000;
    return std::max(LEAST, down(double(yearRevenue) * 0.5 * (10 - std::min(4.0, ageYears * 0.5)), 1000));
}

int64_t catalogWeek(int64_t price, int64_t weeklyRevenue) {
    return down(double(weeklyRevenue) * 0.5 + double(price) * 0.06 / 48);
}

int64_t mastersPrice(int64_t yearLabelTake, int ageWeeks, double prestige) {
    constexpr int64_t LEAST = 5000;
    return std::max(
        LEAST, down(double(yearLabelTake) * std::clamp(8 - ageWeeks / 48.0, 4.0, 8.0) * (1 + prestige / 400), 100));
}

bool canAcquire(bool independent, double prestige, double share) {
    return independent && (prestige <= 45 || share <= 0.03);
}

int64_t acquisitionPrice(double share, int64_t marketYearRevenue, double prestige) {
    constexpr int64_t LEAST = 2'000'000;
    return std::max(LEAST, down(share * double(marketYearRevenue) * 3 * (1 + prestige / 200), 10'000));
}

int64_t buyout(int weeksLeft, int64_t weeklyRevenue) {
    return down(double(weeksLeft) * double(weeklyRevenue) * 1.2 + 25'000, 1000);
}

double poachChance(double ownPrestige, double theirPrestige, int legal) {
    return std::clamp(0.35 + (ownPrestige - theirPrestige) / 200 + 0.1 * (legal - 4), 0.1, 0.9);
}

} // namespace game::labelco::deals
