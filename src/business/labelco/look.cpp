#include "business/labelco/look.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/motion.h"
#include "ui/numbers.h"

#include <algorithm>
#include <cmath>
#include <memory>

namespace game::labelco::look {

using namespace ui;
using engine::WHITE;
namespace font = theme::font;

std::string short_(int64_t dollars) {
    int64_t size = std::abs(dollars);
    if (size < 10'000) return functions::dollars(double(dollars));
    std::string sign = dollars < 0 ? "-$" : "$";
    if (size < 1'000'000) return sign + functions::fixed(double(size) / 1e3, 0) + "K";
    bool billions = size >= 1'000'000'000;
    return sign + functions::fixed(double(size) / (billions ? 1e9 : 1e6), 1) + (billions ? "B" : "M");
}

Color mood(double morale) { return morale >= 60 ? color::good : morale >= 40 ? color::gold : color::bad; }

double header(Group& view, const std::string& title, const HeaderOptions& options) {
    constexpr double EMBLEM = 17;
    constexpr Color TOP{color::bg.r + 0.03, color::bg.g + 0.03, color::bg.b + 0.06};
    theme::ScreenRect screen = theme::screen();
    kit::rect(view, screen.left, screen.fullTop, screen.width, screen.fullHeight, WHITE)->fill =
        Gradient{TOP, color::bg};
    double left = screen.left + page::MARGIN, top = screen.top + 8, middle = top + 22;
    kit::roundBack(view, left, top + 4, options.onBack);
    double x = left + 34;
    vinyl(view, x + EMBLEM, middle, EMBLEM, options.spin);
    x += 2 * EMBLEM + 10;
    Ref<Label> cash = kit::label(view, numbers::money(double(options.cash)), screen.right - page::MARGIN, middle,
                                 {.font = font::black,
                                  .size = 14,
                                  .color = options.cash < 0 ? color::bad : color::good,
                                  .anchorX = 1,
                                  .anchorY = 0.5});
    page::amounts() = {.cash = cash};
    double room = screen.right - page::MARGIN - cash->width() - 12 - x;
    bool two = !options.subtitle.empty();
    kit::label(view, title, x, two ? middle - 9 : middle,
               {.font = font::black, .size = 19, .color = color::text, .anchorY = 0.5, .fit = room});
    if (two)
        kit::label(view, options.subtitle, x, middle + 12,
                   {.font = font::semi, .size = 12, .color = color::gold, .anchorY = 0.5, .fit = room});
    return top + 54;
}

void vinyl(Group& parent, double x, double y, double radius, bool spin, std::optional<Color> ring) {
    Ref<Group> record = parent.add<Group>();
    record->x = x;
    record->y = y;
    auto disc = [&](double r, Paint fill, engine::Stroke stroke = {}) {
        Ref<Circle> circle = record->add<Circle>(r);
        circle->fill = fill;
        circle->stroke = stroke;
        circle->takesTouches = false;
    };
    if (ring) disc(radius + 3, *ring);
    disc(radius, color::vinyl);
    for (int groove = 1; groove <= 4; groove++)
        disc(radius * (0.92 - 0.11 * groove), {}, {WHITE.withAlpha(0.1), 1});
    disc(radius * 0.38, Gradient{color::gold, color::goldDark});
    disc(std::max(1.5, radius * 0.06), color::bg);
    // The light on the grooves shows that it turns.
    for (double turn : {0.0, 180.0}) {
        Ref<engine::Arc> sheen = record->add<engine::Arc>(radius * 0.44, radius * 0.95, turn + 30, turn + 58);
        sheen->fill = WHITE.withAlpha(0.12);
        sheen->takesTouches = false;
    }
    constexpr double TURN = 6000; // milliseconds
    if (spin && motion::enabled())
        engine::move(record, {.rotation = 360}, {.time = TURN, .easing = engine::ease::linear, .times = 0});
}

Ref<Rect> card(Group& parent, double x, double y, double w, double h, const CardOptions& options) {
    Ref<Rect> card = kit::rect(parent, x, y, w, h, options.raised ? color::raised : color::card, options.radius);
    card->stroke = engine::Stroke{options.accent ? color::gold.withAlpha(0.45) : WHITE.withAlpha(0.06), 1};
    return card;
}

double section(Group& parent, double y, const std::string& title, const std::string& note, double width) {
    kit::label(parent, title, 2, y + 16,
               {.font = font::black, .size = 17, .color = color::text, .anchorY = 0.5, .fit = width});
    y += 32;
    if (!note.empty())
        y += kit::label(parent, note, 2, y, {.size = 12, .color = color::dim, .width = width - 4})->height() + 8;
    return y;
}

double chips(Group& parent, double y, double width, const std::vector<std::string>& texts, size_t chosen,
             std::function<void(size_t)> onChoose) {
    constexpr double HEIGHT = 34, GAP = 6;
    double each = (width - GAP * double(texts.size() - 1)) / double(texts.size());
    for (size_t i = 0; i < texts.size(); i++) {
        bool on = i == chosen;
        double x = double(i) * (each + GAP);
        Ref<Rect> pill = kit::rect(parent, x, y, each, HEIGHT, WHITE.withAlpha(0.07), HEIGHT / 2);
        if (on) pill->fill = Gradient{color::gold, color::goldDark};
        kit::label(parent, texts[i], x + each / 2, y + HEIGHT / 2,
                   {.font = font::semi,
                    .size = 13,
                    .color = on ? color::vinyl : color::dim,
                    .centred = true,
                    .fit = each - 14})
            ->takesTouches = false;
        if (!on) kit::onTap(pill, [=] { onChoose(i); });
    }
    return y + HEIGHT + 8;
}

void meter(Group& parent, double x, double y, double w, double value, double max, const MeterOptions& options) {
    double h = options.height;
    auto at = [&](double value) { return w * std::clamp(value / std::max(1.0, max), 0.0, 1.0); };
    auto bar = [&](double from, double top, double width, double height, Color fill, double radius) {
        Ref<Rect> rect = kit::rect(parent, x + from, top, width, height, fill, radius);
        rect->takesTouches = false;
        return rect;
    };
    bar(0, y, w, h, WHITE.withAlpha(0.08), h / 2);
    if (options.high > 0)
        bar(at(options.low), y - 3, std::max(3.0, at(options.high) - at(options.low)), h + 6,
            color::gold.withAlpha(0.25), 4)
            ->stroke = engine::Stroke{color::gold.withAlpha(0.6), 1};
    if (value > 0) bar(0, y, std::max(4.0, at(value)), h, options.color, h / 2);
    if (options.mark > 0) bar(std::min(at(options.mark), w - 2), y - 4, 2, h + 8, color::text.withAlpha(0.8), 1);
}

void dots(Group& parent, double x, double y, int filled, int total) {
    for (int i = 0; i < total; i++) {
        Ref<Circle> dot = parent.add<Circle>(4.5);
        dot->x = x + 14 * i;
        dot->y = y;
        dot->fill = i < filled ? color::gold : WHITE.withAlpha(0.12);
        dot->takesTouches = false;
    }
}

void button(Group& parent, const std::string& text, double x, double y, double w, const ButtonOptions& options) {
    Ref<Rect> pill = kit::rect(parent, x, y, w, options.height, WHITE.withAlpha(0.09), options.height / 2);
    Color ink = color::text;
    if (options.disabled) {
        pill->fill = WHITE.withAlpha(0.05);
        ink = color::faint;
    } else if (options.kind == ButtonOptions::PRIMARY) {
        pill->fill = Gradient{color::gold, color::goldDark};
        ink = color::vinyl;
    } else if (options.kind == ButtonOptions::DANGER) {
        pill->fill = color::bad.withAlpha(0.16);
        ink = color::bad;
    }
    double middle = y + options.height / 2;
    Ref<Label> caption =
        kit::label(parent, text, x + w / 2, options.price.empty() ? middle : middle - 7,
                   {.font = font::bold, .size = options.size, .color = ink, .centred = true, .fit = w - 16});
    caption->takesTouches = false;
    if (!options.price.empty())
        kit::label(parent, options.price, x + w / 2, middle + 8,
                   {.font = font::semi, .size = 11, .color = ink, .centred = true, .fit = w - 16})
            ->takesTouches = false;
    if (options.disabled || !options.onTap) return;
    if (options.sure.empty()) return kit::onTap(pill, options.onTap);
    kit::onTap(pill, [=, ask = kit::twice(caption, options.onTap, options.sure), size = options.size,
                      asked = std::make_shared<bool>(false)] {
        bool first = !*asked;
        *asked = true;
        ask();
        if (!first) return;
        caption->size = size; // the question has the whole button
        kit::shrink(*caption, w - 16, 9);
    });
}

} // namespace game::labelco::look
