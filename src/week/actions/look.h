// What the list of offers and the offer's own screen share: colours and pictures.
#pragma once

#include "ui/theme.h"
#include "week/actions/describe.h"

namespace game::actions::look {

Color colorOf(catalog::Group group);
Color colorOf(extra::Summary::Tone tone);

// The offer's sign about (x, y), on a tile in its group's colour.
void emblem(Group& parent, const Description& offer, double x, double y, double size);

} // namespace game::actions::look
