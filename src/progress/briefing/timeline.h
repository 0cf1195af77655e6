// The order of a career's events, and the years they belong to.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace game::briefing::timeline {

struct TimelineEntry {
    int year = 0, week = 1;
    std::string kind; // "release", "award", ...
    std::string text;
};
// Newest first; of one week, what was gathered later comes first. Beyond `most` the oldest go.
std::vector<TimelineEntry> merge(std::vector<TimelineEntry>, size_t most);

struct TimelineYear {
    int year = 0;
    std::vector<TimelineEntry> entries;
};
std::vector<TimelineYear> group(const std::vector<TimelineEntry>& sorted);

} // namespace game::briefing::timeline
