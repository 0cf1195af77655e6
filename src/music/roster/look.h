// What screens with artists of the roster share: their faces. For the editor: a message in red, and the checks of a
// typed name and price, which say so where something is wrong.
#pragma once

#include "ui/scene.h"

#include <optional>
#include <string>
#include <string_view>

namespace game::roster::look {

void complain(Group& view, double y, const std::string& text); // fades away

std::optional<double> price(Group& view, double messageY, const std::string& text);
bool nameIsFree(Scene& scene, double messageY, const std::string& name);

// An artist's face around (x, y).
void portrait(Group& parent, const std::string& name, std::string_view genre, int64_t id, double x, double y,
              double size);

} // namespace game::roster::look
