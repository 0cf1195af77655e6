// Short texts that chart screens are full of.
#pragma once

#include <string>
#include <string_view>

namespace game::charts::model {

std::string_view month(int week);            // "MARCH"
std::string weekLabel(int week, int year);   // "Week of March 15, 2024"
std::string initials(std::string_view name); // of the avatar that stands for an artist without a picture

} // namespace game::charts::model
