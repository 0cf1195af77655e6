/*
 * Tells holds and swipes from taps by how far a finger has strayed from its start. The touch
 * handlers return false, so that others still hear the touch, and call `capture` once the gesture
 * is certain. State that must last from one touch event to the next lives in shared pointers,
 * which the handlers' copies have in common.
 */
#include "ui/gestures.h"

#include "engine/time.h"
#include "engine/touch.h"

#include <cmath>

namespace game::ui::gestures {

using engine::Touch;

static constexpr double STILL = 10; // how far a resting finger may wander

void onHold(Ref<Object> object, kit::Handler hold, kit::Handler tap, double milliseconds) {
    if (tap) kit::onTap(object, std::move(tap));
    auto timer = std::make_shared<engine::Timer>(0);
    object->onTouch([=](const Touch& touch) {
        bool rests = std::hypot(touch.x - touch.startX, touch.y - touch.startY) <= STILL;
        // Small movements leave the timer running; a larger one, a lift or a cancelled touch stops
        // it below.
        if (touch.phase == Touch::MOVED && rests) return false;
        engine::cancel(*timer);
        if (touch.phase == Touch::BEGAN)
            *timer = engine::after(milliseconds, [=] {
                if (!object) return;
                object->capture(); // its end is no tap, and no list takes it
                kit::haptic();
                hold();
            });
        return false;
    });
}

void whileHeld(Ref<Object> object, kit::Handler step, kit::Handler lifted) {
    constexpr double PACE = 70;
    auto steps = std::make_shared<engine::Timer>(0);
    onHold(object,
           [=] { *steps = engine::every(PACE, 0, [=](int) { object ? step() : engine::cancel(*steps); }); });
    object->onTouch([=](const Touch& touch) {
        // Zero means that no repetition runs, so `lifted` isn't heard after a touch too short to
        // be a hold.
        if (*steps == 0 || (touch.phase != Touch::ENDED && touch.phase != Touch::CANCELLED)) return false;
        engine::cancel(*steps);
        *steps = 0;
        if (lifted) lifted();
        return false;
    });
}

void onSwipe(Ref<Object> object, std::function<void(double dx, bool ended)> moved, kit::Handler tap) {
    if (tap) kit::onTap(object, std::move(tap));
    enum Way { OPEN, SIDEWAYS, ALONG }; // the first clear direction decides
    auto way = std::make_shared<Way>(OPEN);
    object->onTouch([=](const Touch& touch) {
        double dx = touch.x - touch.startX, dy = touch.y - touch.startY;
        if (touch.phase == Touch::BEGAN) *way = OPEN;
        // With dx 12 and dy 5 the swipe is sideways; with 5 and 12 the list keeps the finger until
        // the next touch begins.
        if (touch.phase == Touch::MOVED && *way == OPEN && std::max(std::abs(dx), std::abs(dy)) > STILL) {
            *way = std::abs(dx) > std::abs(dy) ? SIDEWAYS : ALONG;
            if (*way == SIDEWAYS) object->capture();
        }
        if (*way != SIDEWAYS) return false;
        bool ended = touch.phase != Touch::MOVED;
        // Leaves the sideways state, so that `moved` hears `ended` once for a swipe.
        if (ended) *way = ALONG;
        moved(touch.phase == Touch::CANCELLED ? 0 : dx, ended);
        return false;
    });
}

} // namespace game::ui::gestures
