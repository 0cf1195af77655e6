#include "phone/goggle/look.h"

#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/people.h"

#include <algorithm>
#include <map>
#include <sstream>

namespace game::goggle::look {

namespace kit = ui::kit;
namespace font = ui::theme::font;

// Languages with letters of their own keep the fonts that have them.
static const char* face(const char* early, const char* late) {
    return isPlain() && i18n::font(late) == late ? early : late;
}
const char* regular() { return face("fonts/web.ttf", font::regular); }
const char* semi() { return face("fonts/web-bold.ttf", font::semi); }
const char* black() { return face("fonts/web-bold.ttf", font::black); }

Ref<Label> text(Group& group, const std::string& text, double x, double y, const TextOptions& options) {
    Ref<Label> label = kit::label(group, options.name ? "" : text, x, y,
                                  {.font = options.font   ? options.font
                                           : options.semi ? semi()
                                                          : regular(),
                                   .size = options.size,
                                   .color = options.color,
                                   .width = options.width,
                                   .anchorX = options.anchorX,
                                   .anchorY = options.anchorY,
                                   .fit = options.name ? 0 : options.fit});
    if (!options.name) return label;
    label->text = text;
    if (options.fit <= 0) return label;
    constexpr double TITLE = 20; // has some size to give
    if (options.size > TITLE)
        engine::fitText(label, {.width = options.fit, .smallest = 0.8 * options.size, .step = 0.5, .ending = "…"});
    else
        ui::fit::cut(label, options.fit);
    return label;
}

double paragraph(Group& group, double y, double width, const std::string& words, const TextOptions& options) {
    TextOptions wrapped = options;
    wrapped.width = width - 2 * MARGIN;
    return y + text(group, words, MARGIN, y, wrapped)->height() + 12;
}

double link(Group& group, const std::string& words, double x, double y, const TextOptions& options) {
    TextOptions blue = options;
    blue.color = LINK;
    if (!isPlain()) return y + text(group, words, x, y, blue)->height();
    // The early web draws a line below each line of a link.
    std::istringstream all(options.name ? words : i18n::tr(words));
    std::string line;
    blue.name = true;
    blue.width = 0;
    auto draw = [&] {
        Ref<Label> label = text(group, line, x, y, blue);
        y += label->height();
        kit::rect(group, x, y - 2, label->width(), 1, LINK);
        line.clear();
    };
    for (std::string word; all >> word; line += (line.empty() ? "" : " ") + word)
        if (!line.empty() && options.width > 0 &&
            engine::measure(line + " " + word, {.font = regular(), .size = options.size}).width > options.width)
            draw();
    draw();
    return y;
}

Ref<Rect> hit(Group& group, double x, double y, double w, double h, Handler onTap) {
    return kit::tapArea(group, x, y, w, h, std::move(onTap));
}

double button(Group& group, double x, double y, const std::string& words, const ButtonOptions& options) {
    Ref<Rect> ground = kit::rect(group, x, y, 1, options.height, options.primary ? BLUE : CARD,
                                 isPlain() ? 2 : options.height / 2);
    Ref<Label> label =
        text(group, words, 0, y + options.height / 2,
             {.size = 13.5, .color = options.primary ? WHITE : BLUE, .semi = true, .anchorX = 0.5, .anchorY = 0.5});
    double width = label->width() + 32;
    ground->setSize(width, options.height);
    label->x = x + width / 2;
    if (!options.primary)
        ground->stroke = engine::Stroke{.paint = Color{LINE.r * 0.85, LINE.g * 0.85, LINE.b * 0.85}, .width = 1};
    if (options.onTap) kit::onTap(ground, options.onTap);
    return width;
}

double buttonWidth(const std::string& words) {
    return engine::measure(i18n::tr(words), {.font = i18n::font(semi()), .size = 13.5}).width + 32;
}

double section(Group& group, double y, const std::string& words) {
    kit::shrink(text(group, words, MARGIN, y, {.size = 18, .semi = true}), ui::theme::screen().width - 2 * MARGIN,
                12);
    return y + 34;
}

double divider(Group& group, double y, double width) {
    kit::rect(group, 0, y, width, 8, SHADE);
    return y + 26;
}

void rule(Group& group, double y, double width, double margin) {
    kit::rect(group, margin, y, width - 2 * margin, 1, LINE);
}

double fact(Group& group, double y, double width, const std::string& label, const std::string& value) {
    Ref<Label> name = text(group, i18n::tr(label) + ": ", MARGIN, y, {.semi = true});
    double left = name->width() + 4;
    if (value.empty()) return y + 24;
    Ref<Label> shown = text(group, value, MARGIN + left, y, {.width = width - 2 * MARGIN - left});
    return y + std::max(24.0, shown->height() + 6);
}

void spark(Group& group, double x, double y, double w, double h, const std::vector<double>& values, Color color) {
    if (values.size() < 2) return;
    auto [low, high] = std::ranges::minmax_element(values);
    double span = *high - *low < 1e-9 ? 1 : *high - *low;
    std::vector<engine::Point> points;
    for (size_t i = 0; i < values.size(); i++)
        points.push_back({double(i) / double(values.size() - 1) * w, h - (values[i] - *low) / span * h});
    Ref<engine::Polyline> line =
        group.add<engine::Polyline>(std::move(points), engine::Stroke{.paint = color, .width = 2});
    line->x = x;
    line->y = y;
}

void chart(Group& group, double x, double y, double w, double h, const std::vector<Series>& series) {
    for (int value : {0, 50, 100}) {
        double at = y + h - value / 100.0 * h;
        kit::rect(group, x, at, w, 1, LINE);
        text(group, std::to_string(value), x + w + 4, at, {.size = 9, .color = GREY, .anchorY = 0.5});
    }
    for (const Series& each : series) {
        if (each.values.size() < 2) continue;
        std::vector<engine::Point> points;
        for (size_t i = 0; i < each.values.size(); i++)
            points.push_back({double(i) / double(each.values.size() - 1) * w, h - each.values[i] / 100 * h});
        Ref<engine::Polyline> line =
            group.add<engine::Polyline>(std::move(points), engine::Stroke{.paint = each.color, .width = 2.4});
        line->x = x;
        line->y = y;
    }
}

// ---- news

namespace {
struct Kind {
    Color color;
    const char* icon;
};
const Kind* kindOf(const std::string& kind) {
    static const std::map<std::string, Kind, std::less<>> KINDS{
        {"chart", {{0.92, 0.26, 0.21}, "chart"}},     {"trend", {{0.55, 0.3, 0.9}, "stats"}},
        {"release", {{0.26, 0.52, 0.96}, "release"}}, {"goal", {{0.98, 0.65, 0.1}, "goals"}},
        {"scandal", {{0.85, 0.2, 0.45}, "news"}},     {"life", {{0.2, 0.66, 0.33}, "love"}},
        {"beef", {{0.85, 0.2, 0.45}, "news"}},        {"wedding", {{0.93, 0.42, 0.55}, "love"}},
        {"birth", {{0.2, 0.66, 0.33}, "love"}},       {"death", {{0.3, 0.32, 0.4}, "flower"}}};
    auto found = KINDS.find(kind);
    return found == KINDS.end() ? nullptr : &found->second;
}
} // namespace

Color tone(const std::string& kind, Color otherwise) {
    const Kind* known = kindOf(kind);
    return known ? known->color : otherwise;
}

Paint shaded(Color color, engine::Toward toward) {
    return engine::Gradient{color, {color.r * 0.35, color.g * 0.35, color.b * 0.45}, toward};
}

Ref<Rect> picture(Group& group, double x, double y, double w, double h, const std::string& kind, int64_t id,
                  double radius) {
    Ref<Rect> ground = kit::rect(group, x, y, w, h, WHITE, radius);
    ground->fill = shaded(tone(kind), id % 2 ? engine::Toward::DOWN : engine::Toward::RIGHT);
    const Kind* known = kindOf(kind);
    ui::icons::draw(group, known ? known->icon : "news", x + w / 2, y + h / 2, std::min({w, h, 110.0}) * 0.44,
                    WHITE);
    return ground;
}

std::string date(int year, int week) { return "Week " + std::to_string(week) + ", " + std::to_string(year); }

void avatar(Group& group, double x, double y, double size, const std::string& name, const std::string& picture,
            Color ground) {
    ui::people::avatar(group, x, y, size, {.name = name, .picture = picture, .ground = ground});
}

Color readable(Color color) {
    constexpr double DARK = 0.3, LIGHTER = 0.3;
    if (std::max({color.r, color.g, color.b}) < 0.5) return INK;
    if (0.21 * color.r + 0.72 * color.g + 0.07 * color.b > DARK) return color;
    auto mix = [&](double part) { return part + (1 - part) * LIGHTER; };
    return {mix(color.r), mix(color.g), mix(color.b)};
}

std::string capital(std::string words) {
    size_t first = engine::utf8::next(words, 0);
    return words.empty() ? words : engine::utf8::upper(words.substr(0, first)) + words.substr(first);
}

} // namespace game::goggle::look
