// For the longer words of other languages, and for a play area that the player made narrow.
#pragma once

#include "ui/kit.h"

namespace game::ui::fit {

// A page's content below this width lies in a narrow play area.
inline constexpr double NARROW = 260;

// One line if its letters stay about as large, else two that are together no higher than `height`.
void inTwoLines(Label& label, double width, double height, double smallest = 8);

// Names and addresses in the rows of a list keep their size and lose their end.
void cut(Label& label, double width);

// "Reputation 0 · Pressure 0 / 100" breaks between its parts only.
void keepParts(Label& label);

// A centred text becomes as narrow as its lines allow, so that no last word stands alone.
void balance(Label& label);

} // namespace game::ui::fit
