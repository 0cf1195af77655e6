// Figures as short texts: counts as 12K and 1.2M, money as $12.3k and $1.2m.
#pragma once

#include <string>

namespace game::ui::numbers {

std::string short_(double n);
std::string money(double n); // cut, never rounded up

} // namespace game::ui::numbers
