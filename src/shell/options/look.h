// What both settings screens share.
#pragma once

#include "ui/page.h"
#include "ui/scene.h"

namespace game::options::look {

void openResolution(Scene& scene); // with the play area that is set now

} // namespace game::options::look
