// The game's calendar: 7 days a week, 4 weeks a month, 12 months a year. Weeks of a year count from 1 to 48.
#pragma once

#include <string>

namespace game::time::calendar {

inline constexpr int DAYS_IN_WEEK = 7, WEEKS_IN_MONTH = 4, WEEKS_IN_YEAR = 48;

struct Date {
    int year, month, day, weekday; // day of the month 1 to 28, of the week 1 to 7
};

int ordinal(int week, int day); // day of the year, 1 to 336
Date date(int year, int week, int day);
std::string dateText(int year, int week, int day); // "3.2.2015"

// Weeks that count through the years, in which the save dates most things.
constexpr int absWeek(int year, int week) { return year * WEEKS_IN_YEAR + week; }
constexpr int yearOf(int abs) { return (abs - 1) / WEEKS_IN_YEAR; }
constexpr int weekOf(int abs) { return (abs - 1) % WEEKS_IN_YEAR + 1; }

constexpr int monthOf(int week) { return (week + WEEKS_IN_MONTH - 1) / WEEKS_IN_MONTH; }

} // namespace game::time::calendar
