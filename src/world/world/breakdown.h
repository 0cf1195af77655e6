// WHERE IT SOLD: the foot of a song's or an album's page.
#pragma once

#include "ui/theme.h"
#include "world/world/model.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::world::breakdown {

struct BreakdownRow {
    size_t country = 0;
    int64_t total = 0;
    double share = 0;
    int peak = 0, weeks = 0, number1 = 0; // on the country's chart; 0 for never
};
std::vector<BreakdownRow> rows(db::Connection&, int who, std::string_view kind, int64_t id); // most sold first

// For "songs" or "albums"; answers the y to go on, the same one when nothing was sold yet.
double card(Group& parent, double y, double width, std::string_view kind, int64_t id);

} // namespace game::world::breakdown
