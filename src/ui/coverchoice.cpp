#include "ui/coverchoice.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::ui::coverchoice {

void build(Group& view, const Options& options) {
    page::backdrop(view);
    double from = page::header(view, options.title, {.onBack = options.onBack, .subtitle = options.subtitle});

    theme::ScreenRect screen = theme::screen();
    double room = screen.width - 2 * page::MARGIN;
    double width = options.wide ? std::min(room, 260.0) : std::min(room - 40, 170.0);
    double height = options.wide ? std::floor(width * 9 / 16) : width;
    double tileHeight = std::floor(height * 0.6), whole = height + 66 + tileHeight;
    double left = screen.centerX - width / 2;
    // A little above the middle, where a thumb reaches both.
    double top = from + std::max(8.0, 0.42 * (screen.bottom - from - whole)), bottom = top + height;

    for (int layer = 1; layer <= 4; layer++) {
        double spread = 4 * layer;
        kit::rect(view, left - spread / 2, top + spread, width + spread, height, engine::BLACK.withAlpha(0.14),
                  spread);
    }
    Ref<Rect> plain = kit::rect(view, left, top, width, height, engine::WHITE, 6);
    plain->fill = engine::PictureFill{.file = "resources:" + options.plainFile};
    kit::onTap(plain, options.onPlain);

    double middle = bottom + 33;
    Ref<Label> word = kit::label(
        view, options.orText, screen.centerX, middle,
        {.font = theme::font::black, .size = 14, .color = theme::color::textDim, .anchorX = 0.5, .anchorY = 0.5});
    double line = (width - word->width()) / 2 - 14;
    kit::rect(view, left, middle - 0.5, line, 1, theme::color::separator);
    kit::rect(view, left + width - line, middle - 0.5, line, 1, theme::color::separator);

    kit::Glass upload = kit::glass(view, left, bottom + 66, width, tileHeight, {.tint = page::accent::blue});
    icons::draw(upload.group, "image", width / 2, tileHeight / 2 - 14, 30);
    kit::label(upload.group, "UPLOAD", width / 2, tileHeight / 2 + 20,
               {.font = theme::font::black, .size = 16, .anchorX = 0.5, .anchorY = 0.5});
    kit::onTap(upload.ground, options.onUpload);
}

} // namespace game::ui::coverchoice
