// The pieces that every screen is made of: text, cards, glass, buttons, toasts, and how things feel when pressed.
//
//     kit::button(view(), {.label = "RECORD", .left = 16, .top = 400, .width = 288, .onTap = [=] { record(); }});
//     kit::toast(view(), "NOT ENOUGH CASH", kit::Kind::BAD);
//
// Each function draws into the group it gets first, above what lies there. (x, y) is the top left of what is drawn,
// unless the options set another anchor. English texts translate themselves.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <vector>

namespace game::ui::kit {

using Handler = std::function<void()>;

// A filled rectangle. With an alpha of 0.01 it can't be seen and still takes touches.
Ref<Rect> rect(Group& parent, double x, double y, double w, double h, Color color, double radius = 0);

struct LabelOptions {
    std::optional<theme::TypeStyle> style; // gives what the rest leaves open
    std::string font;                      // one of theme::font; regular
    double size = 0;                       // 14
    std::optional<Color> color;            // white
    std::optional<double> alpha;
    double width = 0;           // wrapped to this width; 0 = one line
    std::optional<Align> align; // each paragraph on the side where its own script begins
    double anchorX = 0, anchorY = 0;
    bool centred = false; // (x, y) is its middle
    double fit = 0;       // made smaller, then cut, until it is no wider
};
Ref<Label> label(Group& parent, const std::string& text, double x, double y, const LabelOptions& options = {});
// One of several sentences, wrapped to `width` behind its mark, which stands where the language begins.
Ref<Label> bullet(Group& parent, const std::string& text, double x, double y, double width, Color mark,
                  LabelOptions options = {});
// Lowers a label's size by `step` at a time, down to `smallest`, while it is wider than `width`.
void shrink(Label& label, double width, double smallest, double step = 1);

// The game's answer to a finger: the object dims while pressed, or `scaled` shrinks and springs back. Lists still
// scroll under it. Everything that can be tapped goes through here.
void onTap(Ref<Object> object, Handler handler, Ref<Object> scaled = {});
// An invisible area that takes taps; `scaled` as above.
Ref<Rect> tapArea(Group& parent, double x, double y, double w, double h, Handler handler, Ref<Object> scaled = {});

// After a tap that only asked "for sure?": a second one that follows too quickly doesn't count as the answer. Nor
// does it buy what takes the place of the thing that was just paid.
void holdForAnswer();

// A handler for what can't be undone: the first tap asks "FOR SURE?" in place of the caption, the second one does
// it.
Handler twice(Ref<Label> caption, Handler handler, std::string question = "FOR SURE?");

// One short vibration, unless the player has switched it off on the phone.
void haptic();

// ---- grounds

struct SurfaceOptions {
    double radius = theme::radius::card;
    bool shadow = false;
    Paint paint = theme::color::surface;
    std::optional<double> alpha;
};
Ref<Rect> surface(Group& parent, double x, double y, double w, double h, const SurfaceOptions& options = {});
Ref<Rect> card(Group& parent, double x, double y, double w, double h, Color color = theme::color::surface);

struct GlassOptions {
    double radius = theme::radius::card;
    bool shadow = true;
    bool soft = false;               // a lighter shadow
    Paint tint;                      // a colour or a gradient
    std::optional<double> tintAlpha; // 0.85 over a colour, 1 over a gradient
};
struct Glass {
    Ref<Group> group; // at (x, y)
    Ref<Rect> ground; // the tint, or the glass itself: give this one the taps
    Ref<Rect> sheen;
};
Glass glass(Group& parent, double x, double y, double w, double h, const GlassOptions& options = {});

// ---- buttons and controls

enum class ButtonStyle {
    PRIMARY,     // pink, the one thing to do here
    FILLED,      // teal
    SECONDARY,   // a breath of teal
    PLAIN,       // text alone
    DESTRUCTIVE, // red text
    GHOST        // white text
};
struct ButtonOptions {
    std::string label;
    double left = 0, top = 0, width = 0, height = 44;
    std::optional<double> radius; // 22, at most half the height
    double size = 17;
    ButtonStyle style = ButtonStyle::PRIMARY;
    bool disabled = false;
    Handler onTap;
    bool twice = false;    // asks for a second tap first
    Handler onDisabledTap; // in place of `onTap`: say why it doesn't work
};
struct Button {
    Ref<Group> group;
    Ref<Label> caption;
    Ref<Rect> background; // takes the taps
};
Button button(Group& parent, const ButtonOptions& options);

struct SegmentedOptions {
    std::vector<std::string> items;
    double left = 0, top = 0, width = 0, height = 32;
    size_t selected = 0;
    std::function<void(size_t index)> onSelect; // also for the segment that was selected already
};
struct Segmented {
    Ref<Group> group;
    Ref<Rect> thumb;
    std::vector<Ref<Label>> labels;
};
Segmented segmented(Group& parent, const SegmentedOptions& options);

// A switch with its right end at `right`; the row around it takes the taps. It slides there when it `moves`.
void toggle(Group& parent, double right, double middle, bool on, bool moves = false);

struct Back {
    Ref<Rect> area;
    Ref<Group> glyph;
};
Back roundBack(Group& parent, double x, double y, Handler onTap);
Back backButton(Group& parent, Handler onTap); // at its place in the screen's top left

// ">" with (x, y) left of its point
Ref<Group> chevron(Group& parent, double x, double y, Color color = theme::color::tertiaryLabel, double scale = 1);

// ---- small displays

struct StatTileOptions {
    theme::TypeStyle valueStyle = theme::type::title;
    std::optional<Color> tint; // of the value
    Handler onTap;
};
struct StatTile {
    Ref<Rect> surface;
    Ref<Label> value, caption;
};
StatTile statTile(Group& parent, double x, double y, double w, double h, const std::string& value,
                  const std::string& caption, const StatTileOptions& options = {});

struct Chip {
    double width = 0;
    Ref<Rect> pill;
    Ref<Label> label;
};
Chip chip(Group& parent, const std::string& text, double x, double y, Color color = theme::color::accent);

struct ProgressBar {
    Ref<Rect> track, bar; // no bar at 0
};
ProgressBar progressBar(Group& parent, double x, double y, double w, double h, double fraction,
                        Color color = theme::color::accent);

// A question over the screen. One of its answers closes it, and so does a tap beside it.
//
//     kit::dialog(view(), {.title = "SELL THE HOUSE?", .text = "You get $1.2m.",
//                          .answers = {{"SELL", kit::ButtonStyle::DESTRUCTIVE, [=] { sell(); }}, {"KEEP IT"}}});
struct DialogOptions {
    std::string title, text;
    // Draws above the title, around x = 0 and from y on; answers the y of what follows.
    std::function<double(Group& card, double y)> picture;
    struct Answer {
        std::string label;
        ButtonStyle style = ButtonStyle::PLAIN;
        Handler onTap;
    };
    std::vector<Answer> answers;
    bool mustAnswer = false; // a tap beside it does nothing
};
Ref<Group> dialog(Group& view, const DialogOptions& options);

// A message at the bottom of the screen that goes by itself, or when the next one comes.
enum class Kind { INFO, GOOD, BAD };
Ref<Group> toasted(); // the one that is shown now
Ref<Group> toast(Group& parent, const std::string& text, Kind kind = Kind::INFO);

} // namespace game::ui::kit
