// What the screens on the way into a career share.
#pragma once

#include "ui/theme.h"

namespace game::slots::look {

void studio(Group& view, double alpha); // the studio along the lower edge, rising out of the dark

} // namespace game::slots::look
