#include "progress/briefing/timeline.h"

#include <algorithm>
#include <set>
#include <tuple>

namespace game::briefing::timeline {

static const std::set<std::string> OWN{"award", "tour", "release", "wedding", "birth", "death"};

std::vector<TimelineEntry> merge(std::vector<TimelineEntry> entries, size_t most) {
    std::ranges::reverse(entries);
    std::ranges::stable_sort(entries, std::greater(),
                             [](const TimelineEntry& entry) { return std::tuple(entry.year, entry.week); });
    // Whatever has to go, the goals of a career and the first award, tour or release stay; half of the places are
    // for what is new.
    size_t surplus = entries.size() - std::min(entries.size(), most), kept = 0;
    std::set<std::string> met;
    for (size_t i = entries.size(); i-- > 0 && surplus > 0;) {
        const std::string& kind = entries[i].kind;
        if (kept < most / 2 && (kind == "goal" || (OWN.contains(kind) && met.insert(kind).second))) {
            kept++;
            continue;
        }
        entries.erase(entries.begin() + ptrdiff_t(i));
        surplus--;
    }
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
