// The way from any screen to a new cover or remix.
#pragma once

#include "music/origins/store.h"
#include "ui/scene.h"

namespace game::origins::look {

// Opens the song writer for it; false where it can't be made.
bool write(Scene& scene, const store::Origin&);

} // namespace game::origins::look
