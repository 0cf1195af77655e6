#include "business/stocks/look.h"

#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/sounds.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace game::stocks::look {

using namespace ui;
using functions::comma, functions::fixed;

// ---- figures

namespace {

// To whole cents, with half a cent rounded up.
std::string cents(double amount) {
    int64_t all = int64_t(std::floor(amount * 100 + 0.5));
    std::string part = std::to_string(all % 100);
    return "$" + comma(all / 100) + "." + (part.size() < 2 ? "0" : "") + part;
}

} // namespace

std::string price(double x) {
    if (x >= 1000) return cents(x);
    return "$" + fixed(x, x >= 1 || x == 0 ? 2 : x >= 0.01 ? 4 : 6);
}

std::string money(double x) { return (x < 0 ? "-" : "") + cents(std::abs(x)); }

std::string short_(double x) {
    std::string sign = x < 0 ? "-$" : "$";
    x = std::abs(x);
    for (auto [unit, letter] : {std::pair{1e9, "B"}, {1e6, "M"}, {1e3, "K"}})
        if (x >= (unit == 1e3 ? 10'000 : unit)) return sign + fixed(x / unit, 1) + letter;
    return sign + comma(int64_t(std::floor(x)));
}

std::string percent(double x) { return (x >= 0 ? "+" : "") + fixed(x, 1) + "%"; }
std::string shares(double x) { return comma(fixed(x, x >= 100 ? 2 : 4)); }
Color trend(double x) { return x >= 0 ? color::up : color::down; }

std::string weekText(int abs) {
    return strings::WEEK_OF(time::calendar::weekOf(abs), std::to_string(time::calendar::yearOf(abs)));
}
std::string sector(Sector sector) { return strings::SECTORS[size_t(sector)]; }

// ---- pieces

Ref<Label> text(Group& group, const std::string& text, double x, double middle, const TextOptions& options) {
    Ref<Label> label = kit::label(group, text, x, middle,
                                  {.font = options.font,
                                   .size = options.size,
                                   .color = options.color,
                                   .anchorX = options.anchorX,
                                   .anchorY = 0.5,
                                   .fit = options.fit});
    // Tickers are no words: SHOP is called so in every language, and what stands behind it is translated already.
    if (catalog::get(text.substr(0, text.find(' ')))) label->text = text;
    return label;
}

double paragraph(Group& group, const std::string& text, double y, double width, const TextOptions& options) {
    Ref<Label> label = kit::label(
        group, text, 0, y, {.font = options.font, .size = options.size, .color = options.color, .width = width});
    return y + label->height();
}

Chip chip(Group& group, const std::string& caption, double x, double middle, const ChipOptions& options) {
    Ref<Rect> pill =
        kit::rect(group, 0, middle - options.height / 2, 0, options.height, engine::WHITE, options.height / 2);
    pill->fill = options.fill;
    Ref<Label> label = text(group, caption, x, middle,
                            {.font = font::bold, .size = options.size, .color = options.ink, .anchorX = 0.5});
    double width = label->width() + options.pad, left = x - options.anchorX * width;
    pill->w = width;
    pill->x = left;
    label->x = left + width / 2;
    return {pill, label, width};
}

void badge(Group& group, double change, double right, double middle, double width) {
    kit::rect(group, right - width, middle - 14, width, 28, trend(change), 8);
    text(group, percent(change), right - width / 2, middle,
         {.font = font::bold, .size = 12, .color = color::ground, .anchorX = 0.5, .fit = width - 6});
}

void logo(Group& group, double x, double y, double size) {
    if (Ref<Image> mark = engine::addImage(group, "images/ui/vevedizir_mark.png", size * 1.35, size * 1.35)) {
        mark->x = x;
        mark->y = y;
    }
}

void live(Group& group, double x, double y, double size, Color tint) {
    double s = size / 22;
    Ref<Circle> dot = group.add<Circle>(2.6 * s);
    dot->x = x;
    dot->y = y;
    dot->fill = tint;
    for (int side : {-1, 1})
        for (auto [radius, width] : {std::pair{6.0, 2.0}, {10.0, 1.6}}) {
            std::vector<engine::Point> arc;
            for (int i = -3; i <= 3; i++)
                arc.push_back({side * radius * s * std::cos(i * 0.22), radius * s * std::sin(i * 0.22)});
            Ref<engine::Polyline> wave =
                group.add<engine::Polyline>(arc, engine::Stroke{.paint = tint, .width = width * s});
            wave->x = x;
            wave->y = y;
        }
}

double waiting(Group& group, double width, const std::string& text, Color tint) {
    live(group, width / 2, 96, 64, tint);
    Ref<Label> why = kit::label(group, text, width / 2, 156,
                                {.font = font::display,
                                 .size = 15,
                                 .color = color::dim,
                                 .width = std::min(width - 40, 300.0),
                                 .align = Align::CENTER,
                                 .anchorX = 0.5});
    return 156 + why->height();
}

Ref<Rect> area(Group& group, double x, double y, double w, double h, kit::Handler onTap, Ref<Object> scaled) {
    Ref<Rect> area = kit::tapArea(group, x, y, w, h, std::move(onTap), scaled);
    area->fill = engine::WHITE.withAlpha(0);
    return area;
}

void hairline(Group& group, double y, double width, double alpha) {
    kit::rect(group, 0, y, width, 0.5, engine::WHITE.withAlpha(alpha));
}

double heading(Group& group, const std::string& caption, double y, double width, double size) {
    text(group, caption, 0, y + size * 0.7, {.size = size, .fit = width});
    return y + size * 1.4 + 10;
}

double row(Group& group, const std::string& name, const std::string& value, double y, double width, Color ink) {
    constexpr double HEIGHT = 44;
    Ref<Label> figure = text(group, value, width, y + HEIGHT / 2,
                             {.font = font::bold, .size = 14, .color = ink, .anchorX = 1, .fit = width / 2});
    text(group, name, 0, y + HEIGHT / 2, {.color = color::dim, .fit = width - figure->width() - 12});
    hairline(group, y + HEIGHT, width);
    return y + HEIGHT;
}

double news(Group& group, double y, double width, const std::vector<store::News>& all) {
    if (all.empty()) return paragraph(group, strings::NO_NEWS, y, width, {.color = color::dim}) + 12;
    for (const store::News& each : all) {
        text(group, (each.ticker.empty() ? "" : each.ticker + " · ") + weekText(each.abs), 0, y + 8,
             {.font = font::bold, .size = 11, .color = color::ember, .fit = width});
        y = paragraph(group, each.headline, y + 20, width, {.font = font::bold}) + 16;
    }
    return y;
}

void sound(const char* name, double volume) {
    if (!phone_prefs::on("sounds")) return;
    constexpr int CHANNEL = 13;
    engine::sound::Handle handle = sounds::get("audio/film/" + std::string(name) + ".wav");
    if (!handle) return;
    engine::sound::setVolume(CHANNEL, volume);
    engine::sound::play(handle, {.channel = CHANNEL});
}

// ---- the frame

double frame(Group& view, const std::string& title, kit::Handler onBack) {
    theme::ScreenRect screen = theme::screen();
    engine::Box all = engine::app::screen();
    kit::rect(view, all.x, all.y, all.width, all.height, color::ground);
    back(view, std::move(onBack), color::text);
    text(view, title, screen.centerX, screen.top + 24,
         {.font = font::bold, .size = 16, .anchorX = 0.5, .fit = screen.width - 110});
    return screen.top + 50;
}

void back(Group& view, kit::Handler onBack, Color ink) {
    theme::ScreenRect screen = theme::screen();
    Ref<Group> arrow = view.add<Group>();
    arrow->x = screen.left + 22;
    arrow->y = screen.top + 24;
    arrow->add<engine::Polyline>(std::vector<engine::Point>{{4.5, -8}, {-4.5, 0}, {4.5, 8}},
                                 engine::Stroke{.paint = ink, .width = 2.8});
    area(view, screen.left, screen.top + 2, 44, 44, std::move(onBack), arrow)->name = "back";
}

void mainButton(Group& view, const std::string& caption, double left, double top, double width, bool enabled,
                kit::Handler onTap) {
    constexpr double HEIGHT = 50;
    Ref<Rect> pill = kit::rect(view, left, top, width, HEIGHT, engine::WHITE.withAlpha(0.08), HEIGHT / 2);
    if (enabled) pill->fill = Gradient{color::ember, color::emberDark};
    text(view, caption, left + width / 2, top + HEIGHT / 2,
         {.font = font::bold,
          .size = 16,
          .color = enabled ? color::ground : color::faint,
          .anchorX = 0.5,
          .fit = width - 20});
    if (enabled) kit::onTap(pill, std::move(onTap));
}

// ---- a course through time

const RangeChoice& range(const std::string& key) {
    auto found = std::ranges::find(RANGES, key, &RangeChoice::key);
    return found == std::end(RANGES) ? RANGES[1] : *found;
}

double course(Group& group, double y, double width, const Course& course) {
    const RangeChoice& chosen = range(course.range);
    const std::vector<store::Point>& points = course.points;
    store::Point now{std::numeric_limits<int>::max(), course.now}, first = points.empty() ? now : points.front();

    Ref<Label> figure = text(group, "", 0, y + course.size * 0.6, {.size = course.size});
    double below = y + course.size * 1.2 + 12;
    Ref<engine::Polygon> arrow = group.add<engine::Polygon>(std::vector<engine::Point>{{-5, 4}, {5, 4}, {0, -4.5}});
    arrow->x = 6;
    arrow->y = below;
    Ref<Label> change = text(group, "", 18, below, {.font = font::bold}), caption = text(group, "", 0, below);
    auto show = [=, format = course.format, paidIn = course.paidIn,
                 size = caption->size.get()](const store::Point& point, const std::string& when) {
        store::Gain gain = store::gain(first, point, paidIn);
        figure->text = format(point.value);
        // Cents will do, but for papers that cost less than a dollar.
        std::string by = (point.value >= 1 ? money : format)(std::abs(gain.amount));
        change->text = by + " (" + fixed(std::abs(gain.percent), 1) + "%)";
        change->fill = arrow->fill = trend(gain.amount);
        arrow->rotation = gain.amount >= 0 ? 0 : 180;
        caption->text = when;
        caption->x = 18 + change->width() + 8;
        caption->size = size;
        engine::fitText(caption, {.width = width - caption->x, .smallest = 7, .step = 0.5});
    };
    std::string period = i18n::tr(chosen.caption);
    show(now, period);
    for (double size = course.size; figure->width() > width && size > 9; size--) figure->size = size;
    if (!course.key.empty())
        motion::countTo(figure, motion::remember(course.key, course.now), course.now, course.format);

    constexpr double CHART = 176;
    double top = below + 26;
    Color tint = trend(store::gain(first, now, course.paidIn).amount);
    if (points.size() < 2) {
        kit::rect(group, 0, top + CHART / 2, width, 2, color::ember.withAlpha(0.6), 1);
        text(group, strings::CHART_LATER, width / 2, top + CHART / 2 + 22,
             {.size = 12, .color = color::dim, .anchorX = 0.5, .fit = width});
    } else {
        // What was paid in moves the figure, but not the line: that one ends above its beginning after a gain.
        auto height = [&](const store::Point& point) {
            return first.value + store::gain(first, point, course.paidIn).amount;
        };
        std::vector<double> values;
        for (const store::Point& point : points) values.push_back(height(point));
        if (double last = height(now); std::abs(last - values.back()) >= 0.01)
            values.push_back(last); // traded since the week's end
        statkit::line(group, 0, top, width, CHART, values,
                      {.color = tint,
                       .ground = color::ground,
                       .baseline = true,
                       .width = 1.8,
                       .onScrub = [=](std::optional<size_t> at) {
                           if (at && *at < points.size())
                               show(points[*at], weekText(points[*at].abs));
                           else
                               show(now, period);
                       }});
    }

    double middle = top + CHART + 34, column = width / double(std::size(RANGES));
    for (size_t i = 0; i < std::size(RANGES); i++) {
        const RangeChoice& each = RANGES[i];
        bool current = &each == &chosen;
        double x = column * (double(i) + 0.5);
        if (current) kit::rect(group, x - 22, middle - 13, 44, 26, tint, 7);
        std::string label = each.key;
        if (label.ends_with('M')) label = strings::MONTHS_SHORT(label.substr(0, 1)); // no amount
        text(group, label, x, middle,
             {.font = font::bold, .size = 13, .color = current ? color::ground : tint, .anchorX = 0.5});
        kit::tapArea(group, x - column / 2, middle - 20, column, 40, [key = each.key, turn = course.onRange] {
            kit::haptic();
            turn(key);
        });
    }
    return middle + 28;
}

} // namespace game::stocks::look
