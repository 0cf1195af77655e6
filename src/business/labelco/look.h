// How the pages of the player's own label look: dark blue like a record shop at night, gold like the plaques on its
// walls, and a record that never stops turning.
#pragma once

#include "core/numbers.h"
#include "ui/page.h"

#include <cstdint>

namespace game::labelco::look {

using ui::kit::Handler;

namespace color {
inline constexpr Color bg{0.045, 0.055, 0.09}, card{0.085, 0.095, 0.145}, raised{0.12, 0.13, 0.19};
inline constexpr Color gold{0.93, 0.75, 0.4}, goldDark{0.7, 0.52, 0.22}, vinyl{0.025, 0.025, 0.03};
inline constexpr Color text{0.96, 0.95, 0.92}, dim{0.66, 0.67, 0.74}, faint{0.42, 0.44, 0.52};
inline constexpr Color good{0.36, 0.86, 0.56}, bad{0.98, 0.42, 0.42}, blue{0.45, 0.65, 1};
} // namespace color

using functions::dollars;
std::string short_(int64_t dollars); // "$1.5M", "$250K", "$9,999"
Color mood(double morale);           // good, so so, bad

struct HeaderOptions {
    std::string subtitle;
    Handler onBack;
    int64_t cash = 0;
    bool spin = true;
};
double header(Group& view, const std::string& title, const HeaderOptions&); // with the ground; y of the content

void vinyl(Group& parent, double x, double y, double radius, bool spin = false,
           std::optional<Color> ring = {}); // around (x, y)

struct CardOptions {
    double radius = 16;
    bool accent = false; // outlined in gold
    bool raised = false;
};
Ref<Rect> card(Group& parent, double x, double y, double w, double h, const CardOptions& options = {});

double section(Group& parent, double y, const std::string& title, const std::string& note = "", double width = 0);

// Chips of one width, of which one is chosen.
double chips(Group& parent, double y, double width, const std::vector<std::string>& texts, size_t chosen,
             std::function<void(size_t)> onChoose);

struct MeterOptions {
    Color color = look::color::gold;
    double height = 6;
    double mark = 0;          // a tick, such as an artist's potential
    double low = 0, high = 0; // a band, such as what the scouts make of it
};
void meter(Group& parent, double x, double y, double w, double value, double max, const MeterOptions& options = {});
void dots(Group& parent, double x, double y, int filled, int total);

struct ButtonOptions {
    double height = 44, size = 14;
    enum { PLAIN, PRIMARY, DANGER } kind = PLAIN;
    bool disabled = false;
    std::string sure;  // the question of a button that asks first
    std::string price; // stands below the text
    Handler onTap;
};
void button(Group& parent, const std::string& text, double x, double y, double w, const ButtonOptions& options);

} // namespace game::labelco::look
