#include "ui/coverchoice.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::ui::coverchoice {

void build(Group& view, const Options& options) {
    page::backdrop(view);
    page::header(view, options.title, {.onBack = options.onBack});

    theme::ScreenRect screen = theme::screen();
    double room = screen.width - 2 * page::MARGIN;
    double width = options.wide ? std::min(room, 260.0) : std::min(room - 40, 170.0);
    double height = options.wide ? std::floor(width * 9 / 16) : width;
    double left = screen.centerX - width / 2, top = screen.top + 90, bottom = top + height;

    Ref<Rect> plain = kit::rect(view, left, top, width, height, engine::WHITE);
    plain->fill = engine::PictureFill{.file = "resources:" + options.plainFile};
    kit::onTap(plain, options.onPlain);

    kit::label(
        view, options.orText, screen.centerX, bottom + 36,
        {.font = theme::font::black, .size = 16, .color = theme::color::textDim, .anchorX = 0.5, .anchorY = 0.5});

    double tileTop = bottom + 66, tileHeight = std::floor(height * 0.6), middle = tileTop + tileHeight / 2;
    Ref<Rect> upload = kit::surface(view, left, tileTop, width, tileHeight,
                                    {.radius = page::ROW_RADIUS, .paint = page::accent::blue});
    if (Ref<Image> icon = engine::addImage(view, "images/release.png", 30, 30)) {
        icon->x = screen.centerX;
        icon->y = middle - 16;
        icon->alpha = 0.6;
    }
    kit::label(view, "UPLOAD", screen.centerX, middle + 22,
               {.font = theme::font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
    kit::onTap(upload, options.onUpload);
}

} // namespace game::ui::coverchoice
