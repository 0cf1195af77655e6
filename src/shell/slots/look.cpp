#include "shell/slots/look.h"

#include "engine/shapes.h"
#include "ui/kit.h"

namespace game::slots::look {

void studio(Group& view, double alpha) {
    constexpr double ASPECT = 1770.0 / 2160;
    ui::theme::ScreenRect screen = ui::theme::screen();
    double height = screen.width * ASPECT, top = screen.fullBottom - height;
    ui::kit::rect(view, screen.left, top, screen.width, height, ui::theme::color::background);
    if (Ref<Image> picture = engine::addImage(view, "studio.jpg", screen.width, height)) {
        picture->x = screen.centerX;
        picture->y = top + height / 2;
        picture->alpha = alpha;
    }
    // The page's colours sink into the dark, out of which the studio rises.
    constexpr Color DARK = ui::theme::color::background;
    Ref<Rect> above = ui::kit::rect(view, screen.left, top - height, screen.width, height + 1, {});
    above->fill = engine::Gradient{DARK.withAlpha(0), DARK};
    Ref<Rect> fade = ui::kit::rect(view, screen.left, top, screen.width, height * 0.7, {});
    fade->fill = engine::Gradient{DARK, DARK.withAlpha(0)};
}

} // namespace game::slots::look
