#include "ui/ago.h"

namespace game::ui::ago {

std::string text(int year, int week, int currentYear, int currentWeek) {
    if (year > currentYear) return "";
    int weeks = (currentYear - year) * 48 + currentWeek - week;
    if (weeks < 0) return "";
    if (weeks == 0) return "8 seconds ago";
    auto ago = [](int count, const std::string& unit) {
        return std::to_string(count) + " " + unit + (count == 1 ? " ago" : "s ago");
    };
    if (weeks < 4) return ago(weeks, "week");
    if (weeks < 48) return ago(weeks / 4, "month");
    return ago(weeks / 48, "year");
}

} // namespace game::ui::ago
