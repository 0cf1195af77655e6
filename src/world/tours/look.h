// What the steps of a booking draw alike.
#pragma once

#include "core/numbers.h"
#include "ui/page.h"
#include "world/tours/access.h"

namespace game::tours::look {

void picture(Group& parent, int area, double x, double y, double size, double alpha = 1); // (x, y) is its middle
std::string itemText(const access::AccessItem& item, bool abroad); // whether the chart at home counts, too
using functions::dollars;

} // namespace game::tours::look
