// The framed records that stand for a certification.
#pragma once

#include "music/certifications/store.h"
#include "ui/theme.h"

namespace game::certifications::look {

Color colorOf(store::Tier);

// Centred on (x, y).
void plaque(Group& parent, store::Tier, double x, double y, double size);

} // namespace game::certifications::look
