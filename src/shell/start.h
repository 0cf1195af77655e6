// Starts the game: opens the save, and prepares the device.
#pragma once

#include "core/db/connection.h"

namespace game::shell {

void start();
void enter();               // the first screen: the title, or what keeps the save from being opened
void retry();               // opens the save after all, and enters
void lose(db::Error::Kind); // the open save can't be played on: the game says why

void reopenSave(); // its file may have been replaced. When this throws, the old one is still open.
void measure();    // the play area, after the player has changed it

} // namespace game::shell
