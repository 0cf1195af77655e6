// The older sales: the same steps of the weekly run by the items' own numbers, without an audience.
#pragma once

#include "career/state.h"

namespace game::week::sales {

void songs(db::Connection&, int who, const WeekState&, WeekTotals&);
void videos(db::Connection&, int who, const WeekState&, WeekTotals&);
void revenue(db::Connection&, int who, const WeekState&, WeekTotals&);
void subscribers(db::Connection&, int who, const WeekState&, WeekTotals&);

} // namespace game::week::sales
