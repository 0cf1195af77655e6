/*
 * Turns the distance between two game weeks into words, in whole weeks, months or years, rounded
 * down. A week still to come gives an empty text.
 */
#include "ui/ago.h"

#include "core/time/calendar.h"

namespace game::ui::ago {

using namespace time::calendar;

std::string text(int year, int week, int currentYear, int currentWeek) {
    if (year > currentYear) return "";
    int weeks = absWeek(currentYear, currentWeek) - absWeek(year, week);
    if (weeks < 0) return "";
    if (weeks == 0) return "8 seconds ago";
    auto ago = [](int count, const std::string& unit) {
        return std::to_string(count) + " " + unit + (count == 1 ? " ago" : "s ago");
    };
    if (weeks < WEEKS_IN_MONTH) return ago(weeks, "week");
    if (weeks < WEEKS_IN_YEAR) return ago(weeks / WEEKS_IN_MONTH, "month");
    // 100 weeks make 100 / 48, so "2 years ago".
    return ago(weeks / WEEKS_IN_YEAR, "year");
}

} // namespace game::ui::ago
