// The way from any screen to a new cover or remix.
#pragma once

#include "core/i18n/i18n.h"
#include "music/origins/store.h"
#include "ui/scene.h"

namespace game::origins::look {

// A song of somebody else, sung anew; the same word for the sleeve of an album is another one elsewhere.
inline constexpr i18n::TextOf<"covers"> COVER = "COVER";

// Opens the song writer for it; false where it can't be made.
bool write(Scene& scene, const store::Origin&);

} // namespace game::origins::look
