// Fingers that do more than tap. The list below still scrolls.
//
//     gestures::onHold(heart, [=] { offerReactions(); }, [=] { like(); });
#pragma once

#include "ui/kit.h"

#include <functional>

namespace game::ui::gestures {

void onHold(Ref<Object> object, kit::Handler hold, kit::Handler tap = {}, double milliseconds = 450);
// A row that is moved sideways: how far from where the finger began, and whether it has left.
void onSwipe(Ref<Object> object, std::function<void(double dx, bool ended)> moved, kit::Handler tap = {});

} // namespace game::ui::gestures
