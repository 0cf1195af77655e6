// QUEST2: the answer to one of them, over the list.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "shell/help/catalog.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::help {

using namespace ui;

namespace {

class Answer : public Scene {
    void create(const Params& params) override {
        const std::vector<catalog::Question>& all = catalog::questions();
        const catalog::Question& question = all[size_t(std::clamp(params["id"].whole(1), 1, int(all.size()))) - 1];
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> dark = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.65));
        dark->onTouch([](const engine::Touch&) { return true; });

        constexpr double PADDING = 20, BUTTON = 44;
        double width = std::min(screen.width - 40, 340.0), left = screen.centerX - width / 2;
        kit::LabelOptions middle{.font = theme::font::black,
                                 .size = 19,
                                 .width = width - 2 * PADDING,
                                 .align = Align::CENTER,
                                 .anchorX = 0.5};
        Ref<Rect> card = kit::surface(view(), left, 0, width, 10, {.paint = theme::color::surfaceRaised});
        Ref<Label> title = kit::label(view(), question.title, screen.centerX, 0, middle);
        middle.font = theme::font::regular, middle.size = 15, middle.color = Color{0.84, 0.84, 0.88};
        Ref<Label> answer = kit::label(view(), question.answer, screen.centerX, 0, middle);
        double height = PADDING + title->height() + 12 + answer->height() + 18 + BUTTON + PADDING;
        double top = screen.centerY - height / 2;
        card->setSize(width, height);
        card->y = top + card->anchorY * height;
        title->y = top + PADDING;
        answer->y = title->y + title->height() + 12;
        kit::button(view(), {.label = "OK",
                             .left = left + PADDING,
                             .top = top + height - PADDING - BUTTON,
                             .width = width - 2 * PADDING,
                             .height = BUTTON,
                             .onTap = [] { scenes::closeOverlay(); }})
            .background->name = "back";
        functions::mask(view());
    }
};

const scenes::Entry<Answer> answer("quest2", scenes::NO_SCREEN);

} // namespace

} // namespace game::help
