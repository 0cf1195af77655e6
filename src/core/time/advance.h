// How far a tap on HOME moves the career: a day, a week or a month.
#pragma once

#include <array>
#include <string>

namespace game::time::advance {

inline constexpr int DAY = 1, WEEK = 7, MONTH = 28; // days

struct Plan {
    int runs = 0; // weeks to play
    int endDay = 1;
};
Plan plan(int day, int days);

struct Button {
    int days;
    std::string label;
};
std::array<Button, 3> labels(int language = 0);
std::string positionText(int week, int day, int language = 0); // "WEEK 5 • DAY 3"

} // namespace game::time::advance
