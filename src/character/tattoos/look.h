// What the parlour's screens share.
#pragma once

#include "character/tattoos/store.h"
#include "core/numbers.h"
#include "ui/kit.h"
#include "ui/scene.h"

namespace game::tattoos::look {

using ui::kit::Handler;

using functions::dollars;

inline constexpr double PRICE_ROOM = 136; // what the header keeps free for it
void priceButton(Group& view, int64_t amount, Handler onTap);

Color skin(db::Connection&, int who); // the player's own, on which pictures are shown

// Round arrows in the lower corners of a panel, beside the picture on it; `step` gets -1 or 1.
void arrows(Group& view, double left, double right, double bottom, std::function<void(int step)> step);

// After a paid needle or laser the player looks into the mirror on HOME; a refusal is said here.
void leave(Scene& scene, const Outcome& outcome);

} // namespace game::tattoos::look
