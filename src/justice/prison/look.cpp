#include "justice/prison/look.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/page.h"

namespace game::prison::look {

using namespace ui;

Column::Column(Group& on, double y) : y(y), on(on) {
    theme::ScreenRect screen = theme::screen();
    middle = screen.centerX;
    width = screen.width - 2 * page::MARGIN;
}

Ref<engine::Label> Column::line(const std::string& text, const Line& line) {
    Ref<engine::Label> label = kit::label(on, text, middle, y,
                                          {.font = line.font,
                                           .size = line.size,
                                           .color = line.color,
                                           .width = line.wrap ? width - 24 : 0,
                                           .align = Align::CENTER,
                                           .anchorX = 0.5,
                                           .fit = line.wrap ? 0 : width});
    y += label->height() + line.gap;
    return label;
}

void Column::picture(const std::string& file, double size, double alpha, double gap) {
    if (Ref<Image> picture = engine::addImage(on, file, size, size)) {
        picture->x = middle;
        picture->y = y + size / 2;
        picture->alpha = alpha;
    }
    y += size + gap;
}

Ref<Group> button(Group& view, const std::string& caption, Color color, kit::Handler onTap, double above) {
    theme::ScreenRect screen = theme::screen();
    double width = screen.width - 2 * page::MARGIN;
    kit::Glass glass =
        kit::glass(view, screen.left + page::MARGIN, screen.bottom - page::MARGIN - BUTTON - above, width, BUTTON,
                   {.radius = BUTTON / 2, .soft = true, .tint = color, .tintAlpha = 0.7});
    Ref<engine::Label> label =
        kit::label(glass.group, caption, width / 2, BUTTON / 2,
                   {.font = theme::font::black, .size = 17, .centred = true, .fit = width - 32});
    label->takesTouches = false;
    kit::onTap(glass.ground, std::move(onTap), glass.group);
    return glass.group;
}

namespace {

void portrait(Group& parent, double x, double y, double size, int sex, int hair, const char* clothes,
              std::vector<std::string> jewelry, Color hairTint, size_t skin, const Gradient& ground) {
    avatar::AvatarLook look;
    look.look.skin = avatar::SKIN_TONES[skin].stored;
    look.look.hair = hair;
    look.look.hairTint = hairTint;
    look.look.browsTint = look.look.beardTint = hairTint;
    look.look.iris = {0.28, 0.16, 0.07};
    look.look.eyes = sex == 2 ? 6 : 8;
    look.look.nose = 5;
    look.look.mouth = sex == 2 ? 9 : 16;
    look.clothesId = clothes;
    look.jewelry = std::move(jewelry);
    // A face takes a moment to draw: the page stands first.
    Ref<Group> seat = parent.add<Group>();
    engine::after(20, [=] {
        avatar::face(seat, look, sex, x, y, size, ground);
        motion::fadeIn(seat, 180);
    });
}

} // namespace

void officer(Group& parent, double x, double y, double size) {
    constexpr Color HAIR{0.17, 0.15, 0.2};
    portrait(parent, x, y, size, 2, 18, "80", {"4"}, HAIR, 6, {{0.95, 0.45, 0.55}, {0.35, 0.16, 0.4}});
}

void judge(Group& parent, double x, double y, double size) {
    constexpr Color WHITE_HAIR{0.92, 0.9, 0.9};
    portrait(parent, x, y, size, 1, 38, "54", {"30"}, WHITE_HAIR, 10, {{0.5, 0.55, 0.85}, {0.22, 0.2, 0.42}});
}

} // namespace game::prison::look
