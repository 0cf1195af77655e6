#include "week/stats/look.h"

namespace game::stats::look {

using namespace ui;

std::vector<double> values(const std::vector<StatsPoint>& points, double StatsPoint::*value) {
    std::vector<double> values;
    for (const StatsPoint& point : points) values.push_back(point.*value);
    return values;
}

statkit::Labels ends(const std::vector<StatsPoint>& points) {
    if (points.empty()) return {};
    return {statkit::monthLabel(points.front()), statkit::monthLabel(points.back())};
}

std::vector<StatsPoint> played(const std::vector<StatsPoint>& points) {
    return {points.begin() + (points.size() > 1), points.end()};
}

double weekByWeek(Group& content, double y, double width, const std::vector<StatsPoint>& points,
                  const std::function<page::GroupRow(const StatsPoint& now, const StatsPoint& before)>& row) {
    constexpr size_t MOST = 52;
    constexpr double HEIGHT = 58;
    y = statkit::section(content, y + 4, "WEEK BY WEEK");
    std::vector<page::GroupRow> rows;
    for (size_t i = points.size(); i-- > 1 && rows.size() < MOST;) {
        rows.push_back(row(points[i], points[i - 1]));
        rows.back().title = statkit::weekLabel(points[i]);
        rows.back().height = HEIGHT;
    }
    if (rows.empty())
        rows.push_back({.title = "No data yet", .titleColor = theme::color::textDim, .height = HEIGHT});
    return page::group(content, y, width, rows, 0).bottom;
}

} // namespace game::stats::look
