#include "phone/utube/analytics.h"

#include <algorithm>
#include <numeric>

namespace game::utube::analytics {

double Figures::largest() const { return weeks.empty() ? 0 : *std::ranges::max_element(weeks); }

std::optional<double> Figures::change() const {
    if (!before || *before <= 0 || total == *before) return {};
    return (total - *before) / *before * 100;
}

Figures figures(const std::vector<store::Week>& history, Metric metric, int period) {
    std::vector<double> series;
    for (size_t i = 0; i < history.size(); i++) {
        const store::Week& week = history[i];
        // Nobody knows how many came in the first week of all.
        int64_t came = i == 0 ? 0 : std::max<int64_t>(0, week.followers - history[i - 1].followers);
        series.push_back(double(metric == Metric::VIEWS     ? week.views
                                : metric == Metric::REVENUE ? week.money
                                                            : came));
    }
    auto from = series.end() - std::min<ptrdiff_t>(period, series.end() - series.begin());
    Figures figures{.weeks{from, series.end()}, .total = std::accumulate(from, series.end(), 0.0)};
    ptrdiff_t known = from - series.begin() - (metric == Metric::SUBSCRIBERS ? 1 : 0);
    if (known >= period) figures.before = std::accumulate(from - period, from, 0.0);
    return figures;
}

} // namespace game::utube::analytics
