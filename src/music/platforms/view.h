// What the pages of the streaming services draw alike. Each service has a skin, and its pages take every colour
// from there:
//
//     const view::Skin& skin = view::skin(catalog::PEAR);
//     view::ground(view(), skin);
//     double y = view::tabs(content, 0, width, {"MUSIC", "RADIO"}, 0, [this](size_t tab) { ... }, skin.accent,
//     skin); double inside = view::card(content, y, width, 150, skin, "MONTHLY LISTENERS");
//     ui::statkit::line(content, 14, inside, width - 28, 90, values, {.color = skin.accent, .ground = skin.panel});
//
// Functions with a y answer the y of what follows.
#pragma once

#include "core/numbers.h"
#include "ui/kit.h"
#include "ui/statkit.h"

#include <cstdint>

namespace game::platforms::view {

using ui::kit::Handler;

struct Skin {
    Color accent, onAccent;         // what the service is known by, and words on it
    Color ink, panel;               // the ground, and cards on it
    Color dim, off;                 // second words; tracks and what can't be tapped
    std::optional<Color> glow = {}; // light from above
};
const Skin& skin(int service); // of the catalogue
const Skin& plain();           // of pages that belong to no service

void ground(Group& view, const Skin&); // behind a whole page

std::string money(int64_t dollars); // "$1,234"
using functions::percent;

// What stands behind a value that a finger points at in a chart of so many weeks: "3 weeks ago".
std::function<std::string(size_t i)> weeksAgo(const std::vector<double>& values);

std::string brief(int service);                                               // its name where there is little room
Ref<Group> icon(Group& parent, int service, double x, double y, double size); // around (x, y)

// One pill for each side of a page.
double tabs(Group& parent, double y, double width, const std::vector<std::string>& labels, size_t selected,
            std::function<void(size_t)> onSelect, const Skin&);

// A card of a certain height; answers the y of its content.
double card(Group& parent, double y, double width, double height, const Skin&, const std::string& title = "");
double section(Group& parent, double y, const std::string& title);
double note(Group& parent, double x, double y, double width, const std::string& text, const Skin&);

struct Figure {
    std::string caption, value, line;
    Color color = ui::theme::color::text;
    std::optional<ui::statkit::Delta> delta = {}; // before the line
};
double figures(Group& parent, double y, double width, const std::vector<Figure>&, const Skin&); // side by side

// The button at a row's right end, around the middle y. One without a handler says why it can't be tapped.
struct Pill {
    std::string label;
    Color color;
    Handler onTap = {};
    double width = 0; // as its words need
};
double pill(Group& parent, double right, double middle, const Pill&, const Skin&); // its width

// As wide as the page; `quiet` for one that isn't the page's main way on.
double button(Group& parent, double y, double width, const std::string& label, Handler onTap, const Skin&,
              bool quiet = false);

struct Bar {
    std::string label, value;
    double part = 0;
    Color color;
};
double bar(Group& parent, double y, double width, const Bar&, const Skin&); // a row of a card

// In lists: always of one size, and cut where there is no more room.
void title(Group& parent, const std::string& text, double x, double middle, double width,
           Color color = ui::theme::color::text);

// A song, or something else with a picture, in a card of its own.
struct Row {
    std::string cover = {}; // a picture of the documents ...
    int service = -1;       // ... or a service's icon
    std::string title, subtitle, value;
    std::optional<Color> subtitleColor = {}, valueColor = {};
    Pill button = {};
    Handler onTap = {};
};
double row(Group& parent, double y, double width, const Row&, const Skin&);

} // namespace game::platforms::view
