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

    constexpr double BUTTON = 52, WORD = 44;
    theme::ScreenRect screen = theme::screen();
    if (options.terms) {
        Ref<Group> terms = view.add<Group>();
        terms->x = screen.left + page::MARGIN;
        terms->y = from;
        from += options.terms(terms, screen.width - 2 * page::MARGIN);
    }
    double room = screen.width - 2 * page::MARGIN, buttons = 2 * BUTTON + WORD + 20;
    double high = screen.bottom - from - buttons - 2 * page::MARGIN - 16;
    double width = options.wide ? std::min(room, high * 16 / 9) : std::min({room - 24, high, 300.0});
    double height = options.wide ? std::floor(width * 9 / 16) : width;
    double left = screen.centerX - width / 2;
    // A little above the middle, where a thumb reaches both answers.
    double top = from + std::max(8.0, 0.42 * (screen.bottom - from - height - buttons));

    for (int layer = 1; layer <= 4; layer++) {
        double spread = 4 * layer;
        kit::rect(view, left - spread / 2, top + spread, width + spread, height, engine::BLACK.withAlpha(0.14),
                  spread);
    }
    Ref<Rect> picture = kit::rect(view, left, top, width, height, engine::WHITE, 6);
    picture->fill = engine::PictureFill{.file = "resources:" + options.plainFile};
    if (options.plain) {
        Ref<Group> drawn = view.add<Group>();
        drawn->x = left;
        drawn->y = top;
        options.plain(drawn, width);
    }

    double side = std::min(room, 340.0), x = screen.centerX - side / 2, y = top + height + 20;
    kit::button(view, {.label = options.wide ? "USE THIS PICTURE" : "USE THIS COVER",
                       .left = x,
                       .top = y,
                       .width = side,
                       .height = BUTTON,
                       .size = 17,
                       .onTap = options.onPlain});
    double middle = y + BUTTON + WORD / 2;
    Ref<Label> word = kit::label(
        view, options.orText, screen.centerX, middle,
        {.font = theme::font::black, .size = 13, .color = theme::color::textDim, .anchorX = 0.5, .anchorY = 0.5});
    double line = (side - word->width()) / 2 - 14;
    kit::rect(view, x, middle - 0.5, line, 1, theme::color::separator);
    kit::rect(view, x + side - line, middle - 0.5, line, 1, theme::color::separator);

    kit::Glass upload = kit::glass(view, x, y + BUTTON + WORD, side, BUTTON,
                                   {.radius = BUTTON / 2, .soft = true, .tint = page::accent::blue});
    Ref<Label> caption = kit::label(upload.group, "UPLOAD", side / 2 + 15, BUTTON / 2,
                                    {.font = theme::font::black, .size = 16, .anchorX = 0.5, .anchorY = 0.5});
    icons::draw(upload.group, "image", caption->x - caption->width() / 2 - 18, BUTTON / 2, 22);
    kit::onTap(upload.ground, options.onUpload);
}

} // namespace game::ui::coverchoice
