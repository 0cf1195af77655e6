// What the screens of a release draw alike.
#pragma once

#include "ui/theme.h"

#include <string>

namespace game::releases::look {

Color ratingColor(double rating); // from red below 2 to dark green from 8 on

std::string count(int tracks); // "1 track", "12 tracks"

// A breathing sign that a release can still be announced.
void promotionHint(Group& parent, double x, double y, double size);

} // namespace game::releases::look
