// How the game begins: its save, the play area, the back key.
#pragma once

namespace game::shell {

void start();      // once, before the first screen
void reopenSave(); // a fresh connection to the save, in place of the one that every screen reads

} // namespace game::shell
