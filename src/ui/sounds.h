// Sound files, each loaded once and kept. 0 where a file can't be loaded; it isn't tried again.
//
//     engine::sound::play(sounds::get("audio/cash.mp3"));
#pragma once

#include "engine/sound.h"

namespace game::ui::sounds {

engine::sound::Handle get(const std::string& file);    // effects
engine::sound::Handle stream(const std::string& file); // music

} // namespace game::ui::sounds
