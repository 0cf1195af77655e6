// How the streams of one release, and of all together, went from week to week.
#pragma once

#include "music/listeners/audience.h"

#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::streams::view {

std::vector<int64_t> history(db::Connection&, int who, const listeners::audience::ItemKey&,
                             int count = 12); // oldest first
std::vector<int64_t> totals(db::Connection&, int who, int count = 12);

// What the trend card of a release says.
struct Trend {
    std::vector<int64_t> weeks; // oldest first; empty when it hasn't streamed yet
    int64_t peak = 0;
    std::string_view label; // "NEW", "RISING" ...
};
Trend trend(db::Connection&, int who, const listeners::audience::ItemKey&, int age);

// The newest messages about the audience.
struct Event {
    std::string text;
    int year = 0, week = 0;
};
std::vector<Event> events(db::Connection&, int who, int count = 8);

} // namespace game::streams::view
