#include "character/tattoos/look.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/avatar.h"
#include "ui/page.h"
#include "ui/sounds.h"

namespace game::tattoos::look {

using namespace ui;

void priceButton(Group& view, int64_t amount, Handler onTap) {
    constexpr double WIDTH = 128, HEIGHT = 36;
    theme::ScreenRect screen = theme::screen();
    Ref<Group> button = view.add<Group>(); // shrinks under the finger
    button->x = screen.right - page::MARGIN - WIDTH / 2;
    button->y = screen.top + 30;
    Ref<Rect> ground = kit::surface(button, -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT,
                                    {.radius = HEIGHT / 2, .paint = page::accent::pink});
    kit::label(button, "BUY · " + dollars(amount), 0, 0,
               {.font = theme::font::semi, .size = 15, .centred = true, .fit = WIDTH - 16});
    kit::onTap(ground, std::move(onTap), button);
}

Color skin(db::Connection& db, int who) {
    constexpr Color NO_LOOK{0.76, 0.55, 0.45}; // a slot without one
    std::optional<avatar::AvatarLook> own = avatar::load(db, who);
    return avatar::skinTint(own ? own->look.skin : NO_LOOK);
}

void arrows(Group& view, double left, double right, double bottom, std::function<void(int step)> step) {
    constexpr double SIZE = 44, INSET = 8;
    for (int way : {-1, 1}) {
        Ref<Group> button = view.add<Group>();
        button->x = way < 0 ? left + INSET + SIZE / 2 : right - INSET - SIZE / 2;
        button->y = bottom - INSET - SIZE / 2;
        Ref<Circle> ground = button->add<Circle>(SIZE / 2);
        ground->fill = theme::color::surface;
        ground->name = way < 0 ? "previous" : "next";
        if (Ref<Image> arrow = engine::addImage(button, "images/arrow.png", 18, 18)) {
            arrow->rotation = way < 0 ? 180 : 0; // it points right
            arrow->takesTouches = false;
        }
        kit::onTap(
            ground, [step, way] { step(way); }, button);
    }
}

void leave(Scene& scene, const Outcome& outcome) {
    if (!outcome) return scene.answer(outcome);
    engine::sound::play(sounds::get("audio/cash.mp3"));
    scene.leaveTo("home");
    kit::holdForAnswer(); // HOME has buttons where the price was
}

} // namespace game::tattoos::look
