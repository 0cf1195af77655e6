// What the skills' pages draw alike.
#pragma once

#include "ui/scene.h"

namespace game::skills::look {

// A figure that rolls from what the player saw last. `key` tells figures apart.
void rolling(Ref<engine::Label> label, const std::string& key, int value);

double hint(Group& content, double y, double width); // y of what follows

} // namespace game::skills::look
