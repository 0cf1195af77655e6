// What the script player can do beyond fingers and texts: enter scenes, look into the save, play weeks.
#pragma once

namespace game::shell::commands {

void define();

} // namespace game::shell::commands
