#include "music/platforms/view.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/platforms/catalog.h"
#include "music/platforms/strings.h"
#include "ui/even.h"
#include "ui/page.h"
#include "ui/phone_apps.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::platforms::view {

using namespace ui;
using engine::WHITE;
using kit::label;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double INSET = 14; // of what stands in a card

constexpr Color DARK{0.04, 0.05, 0.07};
const std::array<Skin, catalog::COUNT> SKINS{{{.accent = catalog::DATA[catalog::SOUNDIFY].accent,
                                               .onAccent = DARK,
                                               .ink = {0.07, 0.07, 0.07},
                                               .panel = {0.13, 0.13, 0.13},
                                               .dim = {0.7, 0.7, 0.7},
                                               .off = {0.2, 0.2, 0.2}},
                                              {.accent = catalog::DATA[catalog::AMAZONE].accent,
                                               .onAccent = DARK,
                                               .ink = {0.05, 0.07, 0.1},
                                               .panel = {0.1, 0.14, 0.19},
                                               .dim = {0.62, 0.7, 0.78},
                                               .off = {0.16, 0.2, 0.25},
                                               .glow = Color{0.05, 0.3, 0.42}},
                                              {.accent = catalog::DATA[catalog::PEAR].accent,
                                               .onAccent = WHITE,
                                               .ink = {0, 0, 0},
                                               .panel = {0.11, 0.11, 0.12},
                                               .dim = {0.6, 0.6, 0.63},
                                               .off = {0.17, 0.17, 0.18},
                                               .glow = Color{0.38, 0.06, 0.14}}}};
const Skin PLAIN{.accent = color::accent,
                 .onAccent = DARK,
                 .ink = color::background,
                 .panel = color::surfaceRaised,
                 .dim = color::textDim,
                 .off = color::outline};

} // namespace

const Skin& skin(int service) { return SKINS.at(size_t(service)); }
const Skin& plain() { return PLAIN; }

void ground(Group& view, const Skin& skin) {
    constexpr double GLOW = 260;
    theme::ScreenRect screen = theme::screen();
    kit::rect(view, screen.left, screen.fullTop, screen.width, screen.fullHeight, skin.ink);
    if (skin.glow)
        kit::rect(view, screen.left, screen.fullTop, screen.width, GLOW, WHITE)->fill =
            Gradient{*skin.glow, skin.ink};
}

std::string money(int64_t dollars) { return functions::dollars(dollars); }

std::function<std::string(size_t i)> weeksAgo(const std::vector<double>& values) {
    return [count = values.size()](size_t i) -> std::string {
        size_t weeks = count > i ? count - 1 - i : 0; // a single value is drawn as a line from itself to itself
        return weeks == 0   ? std::string(strings::THIS_WEEK)
               : weeks == 1 ? "last week"
                            : i18n::format("# weeks ago", weeks);
    };
}

std::string brief(int service) {
    std::string_view name = catalog::DATA.at(size_t(service)).name;
    return std::string(name.substr(0, name.find(' ')));
}

Ref<Group> icon(Group& parent, int service, double x, double y, double size) {
    return phone_apps::icon(parent, std::string(catalog::DATA.at(size_t(service)).key), x, y, size);
}

double tabs(Group& parent, double y, double width, const std::vector<std::string>& labels, size_t selected,
            std::function<void(size_t)> onSelect, const Skin& skin) {
    constexpr double HEIGHT = 34, GAP = 6, INNER = 8;
    // Longer words get more room.
    std::vector<Ref<Label>> words;
    double longest = 0;
    for (const std::string& text : labels) {
        words.push_back(label(parent, text, 0, y + HEIGHT / 2, {.font = font::black, .size = 11, .centred = true}));
        longest += words.back()->width();
    }
    double room = width - GAP * double(labels.size() - 1), spare = (room - longest) / double(labels.size());
    double x = 0;
    for (size_t i = 0; i < labels.size(); i++) {
        bool current = i == selected;
        double each = spare >= INNER ? words[i]->width() + spare : room / double(labels.size());
        Ref<Rect> pill = kit::rect(parent, x, y, each, HEIGHT, current ? skin.accent : skin.panel, HEIGHT / 2);
        words[i]->x = x + each / 2;
        words[i]->fill = current ? skin.onAccent : skin.dim;
        kit::shrink(words[i], each - INNER, 7);
        words[i]->toFront();
        if (!current) kit::onTap(pill, [=] { onSelect(i); });
        x += each + GAP;
    }
    even(words);
    return y + HEIGHT + 12;
}

double card(Group& parent, double y, double width, double height, const Skin& skin, const std::string& title) {
    kit::card(parent, 0, y, width, height, skin.panel);
    if (title.empty()) return y + 12;
    label(parent, title, INSET, y + 18,
          {.font = font::black, .size = 11, .color = skin.dim, .anchorY = 0.5, .fit = width - 2 * INSET});
    return y + 36;
}

double section(Group& parent, double y, const std::string& title) {
    kit::shrink(label(parent, title, 4, y + 12, {.font = font::black, .size = 15, .anchorY = 0.5}),
                theme::screen().width - 2 * page::MARGIN - 4, 11, 0.5);
    return y + 30;
}

double note(Group& parent, double x, double y, double width, const std::string& text, const Skin& skin) {
    return y + label(parent, text, x, y, {.size = 13, .color = skin.dim, .width = width})->height() + 10;
}

double figures(Group& parent, double y, double width, const std::vector<Figure>& list, const Skin& skin) {
    constexpr double HEIGHT = 84;
    double each = (width - page::GAP * double(list.size() - 1)) / double(list.size()), x = 0;
    double room = each - 2 * INSET + 4;
    for (const Figure& figure : list) {
        kit::card(parent, x, y, each, HEIGHT, skin.panel);
        double left = x + INSET - 2;
        label(parent, figure.caption, left, y + 18,
              {.font = font::black, .size = 11, .color = skin.dim, .anchorY = 0.5, .fit = room});
        label(parent, figure.value, left, y + 43,
              {.font = font::black, .size = 22, .color = figure.color, .anchorY = 0.5, .fit = room});
        double foot = left;
        if (figure.delta)
            foot += label(parent, figure.delta->text, left, y + 67,
                          {.font = font::bold, .size = 11, .color = figure.delta->color, .anchorY = 0.5})
                        ->width() +
                    6;
        label(parent, figure.line, foot, y + 67,
              {.size = 11, .color = skin.dim, .anchorY = 0.5, .fit = left + room - foot});
        x += each + page::GAP;
    }
    return y + HEIGHT + page::GAP;
}

double pill(Group& parent, double right, double middle, const Pill& pill, const Skin& skin) {
    constexpr double HEIGHT = 32;
    bool open = bool(pill.onTap);
    Ref<Label> caption = label(parent, pill.label, right, middle,
                               {.font = font::semi, .size = 13, .color = open ? DARK : skin.dim, .centred = true});
    double width = pill.width;
    if (width > 0)
        kit::shrink(caption, width - 20, 9);
    else
        width = std::ceil(caption->width()) + 26;
    caption->x = right - width / 2;
    // Dark words are hard to read on a deep colour.
    double light = 0.3 * pill.color.r + 0.59 * pill.color.g + 0.11 * pill.color.b;
    if (open && light < 0.5) caption->fill = WHITE;
    Ref<Rect> shape = kit::rect(parent, right - width, middle - HEIGHT / 2, width, HEIGHT,
                                open ? pill.color : skin.off, HEIGHT / 2);
    caption->toFront();
    if (open) {
        constexpr double FINGER = theme::space::tap;
        kit::tapArea(parent, right - width - 4, middle - FINGER / 2, width + 8, FINGER, pill.onTap, shape);
    }
    return width;
}

double button(Group& parent, double y, double width, const std::string& text, Handler onTap, const Skin& skin,
              bool quiet) {
    constexpr double HEIGHT = 46;
    Ref<Rect> shape = kit::rect(parent, 0, y, width, HEIGHT, quiet ? skin.panel : skin.accent, HEIGHT / 2);
    label(parent, text, width / 2, y + HEIGHT / 2,
          {.font = font::semi,
           .size = 15,
           .color = quiet ? skin.accent : skin.onAccent,
           .centred = true,
           .fit = width - 32});
    kit::onTap(shape, std::move(onTap));
    return y + HEIGHT + page::GAP;
}

double bar(Group& parent, double y, double width, const Bar& bar, const Skin& skin) {
    constexpr double HEIGHT = 6;
    double room = width - 2 * INSET, part = std::clamp(bar.part, 0.0, 1.0);
    Ref<Label> value = label(parent, bar.value, width - INSET, y + 10,
                             {.font = font::semi, .size = 13, .color = skin.dim, .anchorX = 1, .anchorY = 0.5});
    label(parent, bar.label, INSET, y + 10, {.size = 13, .anchorY = 0.5, .fit = room - value->width() - 12});
    kit::rect(parent, INSET, y + 23, room, HEIGHT, skin.off, HEIGHT / 2);
    if (room * part >= 1)
        kit::rect(parent, INSET, y + 23, std::max(room * part, HEIGHT), HEIGHT, bar.color, HEIGHT / 2);
    return y + 40;
}

void title(Group& parent, const std::string& text, double x, double middle, double width, Color color) {
    constexpr double SIZE = 15;
    engine::fitText(label(parent, i18n::named(text), x, middle,
                          {.font = font::semi, .size = SIZE, .color = color, .anchorY = 0.5}),
                    {.width = width, .smallest = SIZE, .ending = "…"});
}

double row(Group& parent, double y, double width, const Row& row, const Skin& skin) {
    constexpr double HEIGHT = 64, COVER = 44;
    Ref<Rect> ground = kit::rect(parent, 0, y, width, HEIGHT, skin.panel, 16);
    double left = INSET, right = width - INSET, middle = y + HEIGHT / 2;
    if (!row.cover.empty()) {
        page::cover(parent, row.cover, 10, middle - COVER / 2, COVER)->radius = 8;
        left = 10 + COVER + 12;
    }
    if (row.service >= 0) {
        icon(parent, row.service, 10 + COVER / 2, middle, COVER);
        left = 10 + COVER + 12;
    }
    if (!row.button.label.empty()) right -= pill(parent, width - 10, middle, row.button, skin) + 8;
    if (!row.value.empty())
        right -= label(parent, row.value, right, middle,
                       {.font = font::bold, .size = 15, .color = row.valueColor, .anchorX = 1, .anchorY = 0.5})
                     ->width() +
                 10;
    bool two = !row.subtitle.empty();
    title(parent, row.title, left, two ? middle - 10 : middle, right - left);
    if (two)
        label(parent, row.subtitle, left, middle + 11,
              {.size = 12, .color = row.subtitleColor.value_or(skin.dim), .anchorY = 0.5, .fit = right - left});
    if (row.onTap) kit::onTap(ground, row.onTap);
    return y + HEIGHT + page::GAP;
}

} // namespace game::platforms::view
