// Rich people live expensively: a weekly bill on what they are worth, and a yearly tax on what they own.
#pragma once

#include "career/week/state.h"

namespace game::wealth::lifestyle {

struct Worth {
    int64_t cash = 0, assets = 0; // possessions and investments
};
Worth worth(db::Connection& db, int who);

int64_t bill(int64_t worth, double factor); // the factors are those of the difficulty
int64_t assetTax(int64_t assets, double factor);
int64_t due(db::Connection&, int who); // this week's bill, as things stand
void charge(db::Connection& db, int who, const WeekState& state, WeekTotals& totals);

} // namespace game::wealth::lifestyle
