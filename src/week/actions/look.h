// What the list of offers and the offer's own screen share: colours and pictures.
#pragma once

#include "ui/theme.h"
#include "week/actions/describe.h"

namespace game::actions::look {

Color colorOf(catalog::Group group);
Color colorOf(catalog::Summary::Tone tone);

// The thing that an offer is about, around (x, y).
void emblem(Group& parent, const Description& offer, double x, double y, double size);
// Where it would happen, as the ground of a card.
void place(Group& parent, const Description& offer, double width, double height, double radius, Color tint);

} // namespace game::actions::look
