// How the pages of friendship show how close two people are.
#pragma once

#include "ui/kit.h"

namespace game::friends::look {

Color relationshipColor(double relationship);

// A bar that runs from the relationship as it was to what it is now.
void bar(Group& parent, double x, double y, double width, double height, double relationship, double before);

// What has just been won or lost, for a moment.
void figure(Group& parent, double x, double y, double by, double anchorX);

std::string signed_(double by); // "+4", "-1.5"

} // namespace game::friends::look
