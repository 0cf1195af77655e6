#include "week/home/look.h"
#include "core/time/months.h"

#include "career/era.h"
#include "core/game.h"
#include "core/time/calendar.h"
#include "engine/app.h"
#include "engine/scene.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "week/home/strings.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game::home::look {

namespace kit = ui::kit;
namespace motion = ui::motion;
namespace theme = ui::theme;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double TRACK_HEIGHT = 6;

void discs(Group& parent, double x, double y, double radius) {
    constexpr int COUNT = 18;
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    for (int i = 0; i < COUNT; i++) {
        Ref<Circle> disc = group->add<Circle>(radius * (1 - double(i) / COUNT));
        disc->fill = color::tint.withAlpha(0.028);
    }
    if (!motion::enabled()) return;
    group->alpha = 0.55;
    engine::move(group, {.xScale = 1.08, .yScale = 1.08, .alpha = 1},
                 {.time = 1600, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
}

} // namespace

void press(const kit::Glass& card, kit::Handler onTap) { kit::onTap(card.group, std::move(onTap)); }

std::string caption(const ui::home_prefs::QuickAction& action) {
    if (action.scene == std::string("socialmedia") && era::store::isAnalog(*globals.db, globals.Who))
        return "MEDIA";
    return strings::Text(action.label);
}

Progress::Progress(Group& parent, const WeekState& from, int weeks) : all(parent.add<Group>()) {
    Ref<Group> cover = all->add<Group>();
    theme::ScreenRect screen = theme::screen();
    double x = screen.centerX, y = screen.top + 0.42 * screen.height;
    ui::page::backdrop(cover);
    discs(cover, x, y, 0.42 * std::min(screen.width, screen.height));

    auto text = [&](const std::string& text, double y, const char* font, double size, Color color = color::text) {
        Ref<Label> label = kit::label(cover, text, x, y,
                                      {.font = font, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(label, screen.width - 32, 8);
        return label;
    };
    int last = from.abs() + weeks, week = time::calendar::weekOf(last), year = time::calendar::yearOf(last);
    std::string now = time::month(from.week) + " " + std::to_string(from.year),
                then = time::month(week) + " " + std::to_string(year);
    if (now != then) text(now + "  →", y - 74, font::medium, 13, color::textDim);
    text(then, y - 50, font::black, 22);
    figure = text("0%", y, font::black, 44);

    width = std::min(0.62 * screen.width, 240.0);
    double left = x - width / 2, top = y + 40;
    kit::rect(cover, left, top, width, TRACK_HEIGHT, color::fill, TRACK_HEIGHT / 2);
    bar = kit::rect(cover, left, top, TRACK_HEIGHT, TRACK_HEIGHT, color::tint, TRACK_HEIGHT / 2);
    bar->fill = engine::Gradient{color::tint, color::hot, engine::Toward::RIGHT};
    bar->visible = false;
    if (motion::enabled())
        engine::eachFrame([this, seen = bar](double) {
            if (!seen) return false;
            // Steps come faster than frames: the bar glides after the newest, there in about 120 ms.
            if (bar->visible) bar->w += (reached - bar->w) / 2;
            return true;
        });
    text(strings::LOADING + "...", top + 26, font::semi, 12, color::textDim);

    text(strings::CALCULATING, screen.bottom - 58, font::semi, 14);
    text(strings::DONT_TURN_OFF, screen.bottom - 36, font::medium, 12, color::textDim);
    if (motion::enabled()) { // a quick week must not flash
        cover->alpha = 0.3;
        engine::move(cover, {.alpha = 1}, {.time = 120, .easing = engine::ease::outQuad});
    }

    Ref<Rect> blocker = kit::rect(all, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                  color::background.withAlpha(0.01));
    blocker->onTouch([](const engine::Touch&) { return true; });
    blocker->onTap([](const engine::Tap&) { return true; });
}

Progress::~Progress() {
    if (all) all->remove();
}

void Progress::set(double part) {
    part = std::clamp(part, 0.0, 1.0);
    reached = std::max(TRACK_HEIGHT, width * part);
    bar->visible = true;
    if (!motion::enabled()) bar->w = reached;
    int percent = int(std::floor(part * 100 + 0.5));
    if (percent != std::exchange(shown, percent)) figure->text = std::to_string(percent) + "%";
}

} // namespace game::home::look
