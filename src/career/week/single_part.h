// One part of the week by itself, for whoever wants to see what it alone does.
#pragma once

#include "career/week/pipeline.h"

namespace game::week::pipeline {

void run(PlaceName part, db::Connection& db, int who, const WeekState& state, WeekTotals& totals);

// Measurements hear of each part that has ended.
inline void (*ended)(std::string_view part) = nullptr;

} // namespace game::week::pipeline
