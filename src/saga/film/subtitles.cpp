/*
 * Shows one spoken line at a time in a group of its own: show() clears the former line and builds
 * the next, and update() fades it in and out by the shot's time and clears it at its end.
 */
#include "saga/film/subtitles.h"

#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/fit.h"
#include "ui/kit.h"

#include <algorithm>

namespace game::saga::film {

using namespace ui;

Subtitles::Subtitles(Group& parent, const ScreenRect& screen, double bottom)
    : screen_(screen), bottom_(bottom), group_(parent.add<Group>()) {
    group_->takesTouches = false;
}

void Subtitles::show(const std::string& name, const std::string& text, Color accent, double x, double t0,
                     double t1) {
    constexpr double SIDE = 18, PAD = 10;
    hide();
    engine::TextStyle style{
        .font = theme::font::semi, .size = 14, .wrap = screen_.width - 2 * SIDE, .align = Align::CENTER};
    Ref<Label> label = group_->add<Label>(text, style);
    const double high = label->height();
    fit::balance(label);
    const double top = bottom_ - high - 14;
    Ref<Rect> shade = kit::rect(group_, screen_.left + 8, top - PAD, screen_.width - 16, high + 2 * PAD,
                                Color{0, 0, 0, 0.55}, 14);
    shade->toBack();
    label->x = screen_.centerX;
    label->anchorY = 1;
    label->y = bottom_ - 14;
    if (!name.empty()) {
        Ref<Label> who = kit::label(group_, engine::utf8::upper(name), 0, top - 22,
                                    {.font = theme::font::black, .size = 11, .anchorY = 0.5});
        const double wide = who->width() + 20, least = screen_.left + SIDE, most = screen_.right - SIDE - wide;
        // Keeps the name plate on the screen: with edges at 0 and 400, a plate 80 wide for x = 390
        // starts at 302 and not at 350. The left margin is applied last, so it wins if a name is
        // too wide for both.
        const double left = std::max(least, std::min(x - wide / 2, most));
        who->x = left + 10;
        kit::rect(group_, left, top - 33, wide, 22, accent, 11);
        who->toFront();
    }
    line_ = Line{t0, t1};
    // Sets alpha to 0 at once, so the new line does not flash up before its fade.
    update(t0);
}

void Subtitles::update(double now) {
    constexpr double FADE = 0.18;
    if (!line_) return;
    // The nearer end of the line decides: 0.09 s after t0 or before t1 gives 0.5. A line shorter
    // than 0.36 s never becomes fully opaque.
    group_->alpha = std::clamp(std::min(now - line_->t0, line_->t1 - now) / FADE, 0.0, 1.0);
    if (now >= line_->t1) hide();
}

void Subtitles::hide() {
    group_->clear();
    line_.reset();
}

} // namespace game::saga::film
