// Fingers that do more than tap. The list around the object still scrolls.
//
//     gestures::onHold(heart, [=] { offerReactions(); }, [=] { like(); });
//     gestures::onSwipe(row, [=](double dx, bool ended) { ended ? rest(dx) : follow(dx); }, [=] { open(); });
#pragma once

#include "ui/kit.h"

#include <functional>

namespace game::ui::gestures {

// A finger that rests on the object. A short touch is the tap; without a handler it goes on to what lies beneath.
void onHold(Ref<Object> object, kit::Handler hold, kit::Handler tap = {}, double milliseconds = 450);

// A finger that rests on the object repeats the step until it is lifted.
void whileHeld(Ref<Object> object, kit::Handler step, kit::Handler lifted = {});

// A finger that takes the object sideways: `moved` hears how far from where it began, and at last once more with
// `ended`. A swipe that is broken off ends where it began, at 0.
void onSwipe(Ref<Object> object, std::function<void(double dx, bool ended)> moved, kit::Handler tap = {});

} // namespace game::ui::gestures
