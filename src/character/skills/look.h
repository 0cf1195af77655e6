// What the skills' pages draw alike.
#pragma once

#include "ui/scene.h"

namespace game::skills::look {

struct Energy {
    Ref<engine::Label> figure;
    Ref<engine::Image> icon;
    void refuse() const; // shakes
};
Energy energy(Scene& scene, int value); // in the top right

// A figure that rolls from what the player saw last. `key` tells figures apart.
void rolling(Ref<engine::Label> label, const std::string& key, int value);

double hint(Group& content, double y, double width); // y of what follows

} // namespace game::skills::look
