#include "ui/gestures.h"

#include "engine/time.h"
#include "engine/touch.h"

#include <cmath>

namespace game::ui::gestures {

using engine::Touch;

namespace {

constexpr double STILL = 8, PRESSED = 0.6; // how far a resting finger may wander; the opacity under it

// One touch of one object.
struct Held {
    engine::Timer timer = 0;
    bool used = false; // as a held finger or a swipe: no tap any more
};

} // namespace

void onHold(Ref<Object> object, kit::Handler hold, kit::Handler tap, double milliseconds) {
    auto held = std::make_shared<Held>();
    double rest = object->alpha;
    auto let = [=] {
        engine::cancel(held->timer);
        held->timer = 0;
        if (object) engine::move(object, {.alpha = rest}, {.time = 120, .easing = engine::ease::outQuad});
    };
    object->onTouch([=](const Touch& touch) {
        if (touch.phase == Touch::BEGAN) {
            held->used = false;
            object->alpha = PRESSED * rest;
            held->timer = engine::after(milliseconds, [=] {
                held->timer = 0;
                held->used = true;
                if (!object) return;
                object->capture(); // the list must not take the finger away from what opens now
                object->alpha = rest;
                kit::haptic();
                if (hold) hold();
            });
        } else if (touch.phase != Touch::MOVED ||
                   std::hypot(touch.x - touch.startX, touch.y - touch.startY) > STILL) {
            if (held->timer || touch.phase != Touch::MOVED) let();
        }
        return false;
    });
    object->onTap([=](const engine::Tap&) {
        if (!held->used && tap) tap();
        return true;
    });
}

void onSwipe(Ref<Object> object, std::function<void(double dx, bool ended)> moved, kit::Handler tap) {
    auto held = std::make_shared<Held>();
    object->onTouch([=](const Touch& touch) {
        double dx = touch.x - touch.startX, dy = touch.y - touch.startY;
        if (touch.phase == Touch::BEGAN) {
            held->used = false;
        } else if (touch.phase == Touch::MOVED) {
            if (!held->used && std::abs(dx) > STILL && std::abs(dx) > 1.5 * std::abs(dy)) {
                held->used = true;
                object->capture();
            }
            if (held->used) moved(dx, false);
        } else if (held->used) {
            moved(dx, true);
        }
        return held->used;
    });
    object->onTap([=](const engine::Tap&) {
        if (!held->used && tap) tap();
        return true;
    });
}

} // namespace game::ui::gestures
