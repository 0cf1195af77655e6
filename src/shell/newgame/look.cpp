#include "shell/newgame/look.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "shell/newgame/strings.h"
#include "ui/kit.h"

namespace game::newgame::look {

namespace kit = ui::kit;
namespace theme = ui::theme;
namespace ease = engine::ease;

Ref<Group> loading(Group& view) {
    constexpr double WIDTH = 200, HEIGHT = 130;
    theme::ScreenRect screen = theme::screen();
    Ref<Group> cover = view.add<Group>();
    Ref<Rect> veil = kit::rect(cover, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                               theme::color::background.withAlpha(0.82));
    veil->onTouch([](const auto&) { return true; });
    veil->onTap([](const auto&) { return true; });
    veil->alpha = 0;
    engine::move(veil, {.alpha = 1}, {.time = 120, .easing = ease::linear});

    Ref<Group> card = cover->add<Group>();
    card->x = screen.centerX;
    card->y = screen.centerY;
    card->alpha = 0;
    card->xScale = card->yScale = 0.9;
    kit::glass(card, -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT, {.tint = theme::color::surfaceRaised});
    Ref<engine::Arc> ring = card->add<engine::Arc>(14, 18, 0, 280);
    ring->y = -16;
    ring->fill = theme::color::accent;
    engine::move(ring, {.rotation = 360}, {.time = 900, .easing = ease::linear, .times = 0});
    std::string text = strings::LOADING;
    Ref<Label> label = kit::label(card, text, 0, 32, {.font = theme::font::semi, .size = 14, .anchorY = 0.5});
    label->x = -label->width() / 2; // so that the dots don't push it about
    engine::every(320, 0, [=](int step) { label->text = text + std::string(size_t(step % 4), '.'); });
    engine::move(card, {.xScale = 1, .yScale = 1, .alpha = 1}, {.time = 180, .easing = ease::outBack});
    return cover;
}

} // namespace game::newgame::look
