// The player's audience and everything released that it can stream in a week.
#pragma once

#include "music/listeners/audience.h"

#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::streams::state {

using listeners::audience::ListenerBase;
using listeners::audience::StreamItem;

std::optional<ListenerBase> listeners(db::Connection&, int who); // nothing while the slot has no audience

// All songs, then all music videos, then live sessions and lyric videos, as they stand in a week of a year.
std::vector<StreamItem> items(db::Connection&, int who, int week, int year);

// What a week leaves of them, in the same order.
void write(db::Connection&, int who, const std::vector<StreamItem>&,
           const std::vector<listeners::audience::ItemWeek>&);

std::unordered_map<int64_t, double> heats(db::Connection&, int who); // of songs that have any

int quietWeeks(std::span<const StreamItem>); // since the newest release

} // namespace game::streams::state
