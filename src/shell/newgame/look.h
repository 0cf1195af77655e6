// What the screens of a new career share.
#pragma once

#include "ui/theme.h"

namespace game::newgame::look {

// Covers the screen while a career is being written, until the screen goes. Takes all touches.
Ref<Group> loading(Group& view);

} // namespace game::newgame::look
