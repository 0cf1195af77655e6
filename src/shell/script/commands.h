// What the script player can do beyond fingers and texts: enter scenes, look into the save, begin careers and play
// weeks.
#pragma once

namespace game::shell::commands {

void define();
void career(int year); // a new solo one in the first free slot, standing on HOME

} // namespace game::shell::commands
