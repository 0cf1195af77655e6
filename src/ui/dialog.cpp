#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>

namespace game::ui::kit {

namespace ease = engine::ease;

static void close(Ref<Group> dialog) {
    if (!dialog) return;
    if (!motion::enabled()) return dialog->remove();
    engine::move(dialog, {.alpha = 0}, {.time = 180, .done = [dialog] { dialog->remove(); }});
}

Ref<Group> dialog(Group& view, const DialogOptions& options) {
    constexpr double PADDING = 22, BUTTON = 48, BETWEEN = 8;
    theme::ScreenRect screen = theme::screen();
    Ref<Group> dialog = view.add<Group>();
    Ref<Rect> dark =
        rect(dialog, screen.left, screen.fullTop, screen.width, screen.fullHeight, engine::BLACK.withAlpha(0.6));
    dark->onTouch([](const engine::Touch&) { return true; });
    dark->onTap([dialog, must = options.mustAnswer](const engine::Tap&) {
        if (!must) close(dialog);
        return true;
    });
    if (!options.mustAnswer) dark->name = "back";

    double width = std::min(320.0, screen.width - 40), inner = width - 2 * PADDING, left = -width / 2, y = PADDING;
    Ref<Group> card = dialog->add<Group>();
    if (options.picture) y = options.picture(card, y);
    Ref<Label> title =
        label(card, options.title, 0, y,
              {.font = theme::font::black, .size = 21, .width = inner, .align = Align::CENTER, .anchorX = 0.5});
    engine::fitText(title, {.height = 56, .smallest = 13});
    y += title->height() + 10;
    if (!options.text.empty()) {
        Ref<Label> text = label(card, options.text, 0, y,
                                {.size = 14,
                                 .color = theme::color::secondaryLabel,
                                 .width = inner,
                                 .align = Align::CENTER,
                                 .anchorX = 0.5});
        engine::fitText(text, {.height = screen.height * 0.4, .smallest = 9});
        y += text->height() + 10;
    }
    y += 8;
    for (const DialogOptions::Answer& answer : options.answers) {
        Button made = button(card, {.label = answer.label,
                                    .left = left + PADDING,
                                    .top = y,
                                    .width = inner,
                                    .height = BUTTON,
                                    .style = answer.style,
                                    .onTap = [dialog, chosen = answer.onTap] {
                                        close(dialog);
                                        if (chosen) chosen();
                                    }});
        if (options.answers.size() == 1) made.background->name = "back"; // nothing is decided there
        y += BUTTON + BETWEEN;
    }
    double height = y - BETWEEN + PADDING;
    Ref<Group> behind = card->add<Group>(); // with its shadow
    behind->toBack();
    surface(behind, left, 0, width, height, {.shadow = true, .paint = theme::color::surfaceRaised})
        ->onTap([](const engine::Tap&) { return true; }); // a tap on the card is none beside it
    card->x = screen.centerX;
    card->y = screen.centerY - height / 2;
    holdForAnswer();

    if (!motion::enabled()) return dialog;
    dialog->alpha = 0;
    engine::move(dialog, {.alpha = 1}, {.time = 200});
    card->y = screen.centerY - height / 2 + 16;
    engine::move(card, {.y = screen.centerY - height / 2}, {.time = 260, .easing = ease::outQuart});
    return dialog;
}

} // namespace game::ui::kit
