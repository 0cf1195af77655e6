// What both pages of weekly figures share.
#pragma once

#include "ui/page.h"
#include "ui/statkit.h"

namespace game::stats::look {

using ui::statkit::StatsPoint;

std::vector<double> values(const std::vector<StatsPoint>&, double StatsPoint::*value);
ui::statkit::Labels ends(const std::vector<StatsPoint>&); // months of the first and the last week

// A range begins with the week before it, for the first change; this leaves that one out, unless it is the only
// one.
std::vector<StatsPoint> played(const std::vector<StatsPoint>&);

// One row for each week from the newest back, at most a year and a month of them. `row` fills in all but the title.
double weekByWeek(Group& content, double y, double width, const std::vector<StatsPoint>&,
                  const std::function<ui::page::GroupRow(const StatsPoint& now, const StatsPoint& before)>& row);

} // namespace game::stats::look
