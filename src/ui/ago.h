// How long ago a week of the game was: "3 weeks ago". A game year has 48 weeks.
#pragma once

#include <string>

namespace game::ui::ago {

std::string text(int year, int week, int currentYear, int currentWeek); // "" for a week to come

} // namespace game::ui::ago
