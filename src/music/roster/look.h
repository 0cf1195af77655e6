// What the screens of the roster's editor share: a message in red, and the checks of a typed name and price, which
// say so where something is wrong.
#pragma once

#include "ui/scene.h"

#include <optional>
#include <string>

namespace game::roster::look {

void complain(Group& view, double y, const std::string& text); // fades away

std::optional<double> price(Group& view, double messageY, const std::string& text);
bool nameIsFree(Scene& scene, double messageY, const std::string& name);

} // namespace game::roster::look
