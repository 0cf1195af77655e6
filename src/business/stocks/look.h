// The look of the market's screens: near black, one green, and figures that stand still. Green is a gain, orange a
// loss, everywhere; no change at all counts as a gain.
#pragma once

#include "business/stocks/store.h"
#include "ui/kit.h"
#include "ui/statkit.h"

namespace game::stocks::look {

namespace color {
inline constexpr Color ground{0, 0, 0}, card{0.075, 0.075, 0.085}, raised{0.13, 0.13, 0.145}, line{1, 1, 1, 0.08},
    text{1, 1, 1}, dim{0.62, 0.63, 0.67}, faint{0.42, 0.43, 0.47}, ember{0, 0.784, 0.02}, emberDark{0, 0.6, 0.02},
    up{0, 0.784, 0.02}, down{1, 0.314, 0};
inline constexpr Color paper{0.95, 0.92, 0.84}, ink{0.1, 0.09, 0.08}, rule{0.2, 0.18, 0.16}; // of the newspaper
} // namespace color

namespace font {
inline constexpr const char *display = "fonts/helvetica-255/Helvetica.ttf",
                            *bold = "fonts/helvetica-255/Helvetica-Bold.ttf",
                            *light = "fonts/helvetica-255/helvetica-light-587ebe5a59211.ttf";
}

// ---- figures

std::string price(double x);   // "$149.00", "$0.0500"
std::string money(double x);   // "-$1,234.50"
std::string short_(double x);  // "$12.5K"
std::string percent(double x); // "+12.3%", of what is in per cent already
std::string shares(double x);  // "150.00", "0.5000"
Color trend(double x);

std::string weekText(int abs); // "Week 12, 2024"
std::string sector(Sector);

// ---- pieces

// Like the kit's, but in the market's fonts: regular ones unless told otherwise, on their middle line.
struct TextOptions {
    const char* font = look::font::display;
    double size = 14;
    Color color = look::color::text;
    double anchorX = 0, fit = 0;
};
Ref<Label> text(Group&, const std::string& text, double x, double middle, const TextOptions& options = {});
double paragraph(Group&, const std::string& text, double y, double width,
                 const TextOptions& options = {}); // y below it

struct ChipOptions {
    Paint fill = engine::WHITE.withAlpha(0.08);
    Color ink = look::color::text;
    double size = 11, height = 26, pad = 20, anchorX = 0.5;
};
struct Chip {
    Ref<Rect> pill;
    Ref<Label> label;
    double width = 0;
};
Chip chip(Group&, const std::string& text, double x, double middle, const ChipOptions& options = {});
void badge(Group&, double change, double right, double middle, double width); // a week's change
void logo(Group&, double x, double y, double size);
void live(Group&, double x, double y, double size, Color); // waves around a dot
// The same in the middle of a page that has nothing else to show yet, and why; answers the y below it.
double waiting(Group&, double width, const std::string& text, Color tint = look::color::faint);

// Takes taps and can't be seen, not even on paper.
Ref<Rect> area(Group&, double x, double y, double w, double h, ui::kit::Handler onTap, Ref<Object> scaled = {});
void hairline(Group&, double y, double width, double alpha = 0.07);
double heading(Group&, const std::string& text, double y, double width, double size = 20); // y below it
// A name and its figure.
double row(Group&, const std::string& name, const std::string& value, double y, double width,
           Color ink = look::color::text);

using ui::statkit::spark;
// Headlines with their weeks, or that there are none; answers the y below them.
double news(Group&, double y, double width, const std::vector<store::News>&);

void sound(const char* name, double volume = 0.7); // "shutter" when something went through

// ---- the frame of a page below the app

// Draws ground, way back and title; answers the y of the content.
double frame(Group& view, const std::string& title, ui::kit::Handler onBack);
void back(Group& view, ui::kit::Handler onBack, Color ink);
// The button at the bottom; only an enabled one reacts.
void mainButton(Group& view, const std::string& label, double left, double top, double width, bool enabled,
                ui::kit::Handler onTap);

// ---- a course through time under a finger

struct RangeChoice {
    const char *key, *caption;
    std::optional<int> weeks; // nothing: all of them
};
inline constexpr RangeChoice RANGES[] = {{"1M", "Past Month", 4},
                                         {"3M", "Past 3 Months", 12},
                                         {"1Y", "Past Year", 48},
                                         {"5Y", "Past 5 Years", 240},
                                         {"ALL", "All Time", {}}};
const RangeChoice& range(const std::string& key); // "3M" for none

// The figure, how it changed, and its line; a finger on the line takes figure and change to another week.
struct Course {
    std::vector<store::Point> points, paidIn; // what was paid in is no gain
    double now = 0;
    double size = 36; // of the figure
    std::string (*format)(double) = money;
    std::string range, key; // key: the figure rolls from what the player saw last
    std::function<void(const std::string& range)> onRange;
};
double course(Group&, double y, double width, const Course& course); // y below its ranges

} // namespace game::stocks::look
