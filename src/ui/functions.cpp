/*
 * Frames the play area with four dark bands and makes an object flash and shake. The bands take
 * their sizes from the play area's offsets in `globals`.
 */
#include "ui/functions.h"

#include "core/game.h"
#include "engine/app.h"
#include "engine/time.h"
#include "ui/kit.h"

namespace game::functions {

void mask(Group& group) {
    constexpr Color BAND{0.07, 0.09, 0.12};
    double width = engine::app::contentWidth(), height = engine::app::contentHeight();
    double x = globals.oX, y = globals.oY;
    ui::kit::rect(group, x, 0, globals.w, y, BAND);
    ui::kit::rect(group, x, height - y, globals.w, y, BAND);
    // The side bands run the full height and so fill the corners that the upper and lower ones
    // leave open.
    ui::kit::rect(group, 0, 0, x, height, BAND);
    ui::kit::rect(group, width - x, 0, x, height, BAND);
}

void shake(Ref<Object> object) {
    constexpr double STEP = 100;
    using engine::move;
    namespace ease = engine::ease;
    engine::finishMotions(object); // a second refusal must not take the first one's red for the label's own colour
    move(object, {.fill = Color{1, 0.2, 0.2}}, {.time = 420, .easing = ease::continuousLoop});
    // The delays chain the three turns: to 5 until 100, to -5 until 200, upright by 300.
    move(object, {.rotation = 5}, {.time = STEP, .easing = ease::inOutExpo});
    move(object, {.rotation = -5, .alpha = 1}, {.time = STEP, .delay = STEP, .easing = ease::inOutExpo});
    move(object, {.rotation = 0}, {.time = STEP, .delay = 2 * STEP, .easing = ease::inOutExpo});
}

} // namespace game::functions
