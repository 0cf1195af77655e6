// What the steps of a booking draw alike.
#pragma once

#include "ui/page.h"
#include "world/tours/access.h"

namespace game::tours::look {

void picture(Group& parent, int area, double x, double y, double size, double alpha = 1); // (x, y) is its middle
std::string itemText(const access::AccessItem& item);
std::string money(int64_t amount); // "$1,234" or "-$1,234"

} // namespace game::tours::look
