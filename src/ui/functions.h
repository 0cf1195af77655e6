// What every screen ends with, and how a screen refuses.
#pragma once

#include "ui/theme.h"

namespace game::functions {

// Covers all that was drawn outside the play area. The last call of every screen's `create`.
void mask(Group& group);

// Refuses: the label of the amount that is missing flashes red and shakes.
void shake(Ref<Object> object);

} // namespace game::functions
