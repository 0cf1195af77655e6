#include "business/wealth/lifestyle.h"

#include "business/wealth/store.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/time/calendar.h"

#include <cmath>

namespace game::wealth::lifestyle {

namespace effects = difficulty::effects;
using difficulty::profiles::DifficultyProfile;

constexpr int64_t FREE_WORTH = 1'000'000, ASSETS_FREE = 10'000'000;
constexpr double WEEKLY_RATE = 0.001, ASSET_RATE = 0.01;

Worth worth(db::Connection& db, int who) {
    Worth worth{career::record(db, who).cash, 0};
    for (const char* goods : {"houses", "vehicles", "merch", "clothes", "jew"})
        worth.assets += db.value<int64_t>(
            std::string("SELECT SUM(price) FROM ") + goods + " WHERE who = ? AND bought = 1", who);
    worth.assets += int64_t(std::floor(wealth::store::portfolioValue(db, who)));
    return worth;
}

int64_t bill(int64_t worth, double factor) {
    if (factor <= 0 || worth <= FREE_WORTH) return 0;
    return int64_t(std::floor(double(worth - FREE_WORTH) * WEEKLY_RATE * factor));
}

int64_t assetTax(int64_t assets, double factor) {
    if (factor <= 0 || assets <= ASSETS_FREE) return 0;
    return int64_t(std::floor(double(assets - ASSETS_FREE) * ASSET_RATE * factor));
}

int64_t due(db::Connection& db, int who) {
    Worth now = worth(db, who);
    return bill(std::max<int64_t>(0, now.cash + now.assets),
                effects::factorOf(db, who, &DifficultyProfile::lifestyle, 0));
}

void charge(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    double living = effects::factor(state.level, &DifficultyProfile::lifestyle, 0);
    double owning = effects::factor(state.level, &DifficultyProfile::wealthTax, 0);
    if (living <= 0 && owning <= 0) return;

    Worth now = worth(db, who);
    int64_t tax = state.week == time::calendar::WEEKS_IN_YEAR ? assetTax(now.assets, owning) : 0;
    if (tax > 0)
        week::notify(db, who,
                     "ASSET TAX: $" + functions::comma(tax) + " ON $" + functions::comma(now.assets) +
                         " OF ASSETS");
    totals.spend("LIFESTYLE", due(db, who) + tax);
}

} // namespace game::wealth::lifestyle
