// The weekly streams as small charts.
#pragma once

#include "music/listeners/audience.h"
#include "ui/theme.h"

namespace game::db {
class Connection;
}

namespace game::streams::look {

// The newest week stands at the right, on a ground of at least twelve weeks.
void bars(Group& parent, double x, double y, double w, double h, const std::vector<int64_t>& weeks, Color color);

// How a release goes: "RISING", its weeks, and its best one. Answers the height, 0 for one that hasn't streamed
// yet.
double trendCard(Group& parent, double y, double width, db::Connection&, int who,
                 const listeners::audience::ItemKey&, int age);

} // namespace game::streams::look
