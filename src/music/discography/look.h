// What the pages of a release share.
#pragma once

#include "ui/scene.h"

namespace game::discography::look {

// The player's picture of that name, or the plain sleeve, with soft edges. A tap replaces it, if one is asked for.
Ref<engine::Rect> cover(Group& parent, const std::string& file, double x, double y, double size);

// Lets the player choose a picture over that file, and goes on to a list, whose rows then show it.
void replacePicture(Scene& scene, const std::string& file, const std::string& list);

} // namespace game::discography::look
