#include "justice/prison/look.h"

#include "career/record.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <algorithm>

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

struct Official {
    avatar::AvatarLook look;
    int sex = 1;
};
Official official(int sex, int hair, Color hairTint, size_t skin, const char* clothes, const char* glasses) {
    Official who{.sex = sex};
    avatar::AvatarLook::Features& face = who.look.look;
    face.skin = avatar::SKIN_TONES[skin].stored;
    face.hair = hair;
    face.hairTint = face.browsTint = face.beardTint = hairTint;
    face.iris = {0.28, 0.16, 0.07};
    face.eyes = sex == 2 ? 6 : 8;
    face.nose = 5;
    face.mouth = sex == 2 ? 9 : 16;
    who.look.clothesId = clothes;
    who.look.jewelry = {glasses};
    return who;
}
const Official& ortega() {
    static const Official ORTEGA = official(2, 18, {0.17, 0.15, 0.2}, 6, "80", "4");
    return ORTEGA;
}
const Official& justice() {
    static const Official JUSTICE = official(1, 38, {0.92, 0.9, 0.9}, 10, "50", "30");
    return JUSTICE;
}

// A face takes a moment to draw: the page stands first.
void later(Group& parent, std::function<void(Group& seat)> draw) {
    Ref<Group> seat = parent.add<Group>();
    engine::after(20, [seat, draw] {
        draw(seat);
        motion::fadeIn(seat, 180);
    });
}

} // namespace

void judge(Group& parent, double x, double y, double size) {
    later(parent, [=](Group& seat) {
        avatar::face(seat, justice().look, justice().sex, x, y, size,
                     Gradient{{0.5, 0.55, 0.85}, {0.22, 0.2, 0.42}});
    });
}

static double room(Group& view, const char* walls, const char* desk, const Official& official, Color tone) {
    constexpr double WIDE = 720, HIGH = 440; // the picture; what follows is measured on it
    constexpr double BENCH_WIDE = 450, BENCH_HIGH = BENCH_WIDE * 200 / 440, BENCH = 214, SEAT = 336, FRONT = 332;
    theme::ScreenRect screen = theme::screen();
    double unit = screen.width / WIDE, top = screen.top;
    kit::rect(view, screen.left, screen.fullTop, screen.width, top - screen.fullTop + 1, tone);
    if (Ref<Image> wall = engine::addImage(view, walls, screen.width, HIGH * unit)) {
        wall->x = screen.centerX;
        wall->y = top + HIGH * unit / 2;
    }
    later(view, [=, &official](Group& seat) {
        avatar::draw(seat, official.look,
                     {.x = screen.centerX,
                      .baseY = top + SEAT * unit,
                      .scale = 0.29 * unit,
                      .sex = official.sex,
                      .shadow = false});
    });
    if (Ref<Image> bench = engine::addImage(view, desk, BENCH_WIDE * unit, BENCH_HIGH * unit)) {
        bench->x = screen.centerX;
        bench->y = top + (BENCH + BENCH_HIGH / 2) * unit;
    }
    // The picture goes out in the dark, and the dark in the page.
    constexpr double DARK = 0.5 * HIGH, PAGE = 110;
    double end = top + HIGH * unit;
    kit::rect(view, screen.left, end - DARK * unit, screen.width, DARK * unit, engine::BLACK)->fill =
        Gradient{engine::BLACK.withAlpha(0), engine::BLACK};
    kit::rect(view, screen.left, end, screen.width, PAGE, engine::BLACK)->fill =
        Gradient{engine::BLACK, engine::BLACK.withAlpha(0)};
    return top + FRONT * unit;
}

double courtroom(Group& view) {
    return room(view, "images/courtroom.jpg", "images/bench.png", justice(), {0.29, 0.145, 0.19});
}
double boardRoom(Group& view) {
    return room(view, "images/paroleoffice.jpg", "images/desk.png", ortega(), {0.247, 0.353, 0.384});
}

void mugshot(Group& view, db::Connection& db, int who, double y, double height) {
    constexpr Color WALL{0.62, 0.6, 0.68}, DARK{0.32, 0.29, 0.4};
    constexpr double FLASH = 400; // milliseconds until the picture is taken
    theme::ScreenRect screen = theme::screen();
    double width = std::min(height * 0.9, screen.width - 2 * page::MARGIN);
    Ref<Group> card = view.add<Group>();
    card->x = screen.centerX - width / 2;
    card->y = y;
    card->clip = engine::Box{0, 0, width, height};
    card->clipRadius = theme::radius::card;
    card->kept = true;
    kit::rect(card, 0, 0, width, height, WALL)->fill = Gradient{WALL, DARK};
    for (double mark = height * 0.1; mark < height; mark += height * 0.12)
        kit::rect(card, 0, mark, width, 1.5, INK.withAlpha(0.35));
    engine::after(FLASH, [=, view = Ref<Group>(view), me = avatar::load(db, who),
                          sex = career::record(db, who).sex] {
        if (!me) return;
        double scale = avatar::readyScale(0.92 * height / 700);
        avatar::draw(
            card, *me,
            {.x = width / 2, .baseY = height, .scale = scale, .sex = sex, .jail = career::JAILED, .shadow = false});
        if (!motion::enabled()) return;
        Ref<Rect> light = kit::rect(view, card->x, card->y, width, height, engine::WHITE, theme::radius::card);
        engine::move(light, {.alpha = 0}, {.time = 500, .done = [light] { light->remove(); }});
    });
}

} // namespace game::prison::look
