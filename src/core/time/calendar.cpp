/*
 * Converts a week and its day into a date by counting the days passed since the year began.
 */
#include "core/time/calendar.h"

namespace game::time::calendar {

static constexpr int DAYS_IN_MONTH = DAYS_IN_WEEK * WEEKS_IN_MONTH;

int ordinal(int week, int day) { return (week - 1) * DAYS_IN_WEEK + day; }

Date date(int year, int week, int day) {
    // Week 5, day 3 is day 31, so 30 have passed: month 2, day 3, weekday 3.
    int passed = ordinal(week, day) - 1;
    return {year, passed / DAYS_IN_MONTH + 1, passed % DAYS_IN_MONTH + 1, passed % DAYS_IN_WEEK + 1};
}

std::string dateText(int year, int week, int day) {
    Date d = date(year, week, day);
    return std::to_string(d.day) + "." + std::to_string(d.month) + "." + std::to_string(d.year);
}

} // namespace game::time::calendar
