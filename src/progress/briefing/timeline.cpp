#include "progress/briefing/timeline.h"

#include <algorithm>
#include <tuple>

namespace game::briefing::timeline {

std::vector<TimelineEntry> merge(std::vector<TimelineEntry> entries, size_t most) {
    std::ranges::reverse(entries);
    std::ranges::stable_sort(entries, std::greater(),
                             [](const TimelineEntry& entry) { return std::tuple(entry.year, entry.week); });
    if (entries.size() > most) entries.resize(most);
    return entries;
}

std::vector<TimelineYear> group(const std::vector<TimelineEntry>& sorted) {
    std::vector<TimelineYear> years;
    for (const TimelineEntry& entry : sorted) {
        if (years.empty() || years.back().year != entry.year) years.push_back({entry.year, {}});
        years.back().entries.push_back(entry);
    }
    return years;
}

} // namespace game::briefing::timeline
