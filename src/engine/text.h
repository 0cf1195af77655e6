// Text on the display, and its size before it is drawn.
#pragma once

#include "engine/display.h"

namespace engine {

// START is where the script of each paragraph begins; one line is left.
enum class Align { LEFT, CENTER, RIGHT, START };

struct TextStyle {
    std::string font; // a font file among the resources
    double size = 14; // content units, fractions included
    double wrap = 0;  // wrapped to this width; 0 = one line
    Align align = Align::LEFT;
    int lines = 0; // at most so many, the last ending in "…"; 0 = any number
    bool operator==(const TextStyle&) const = default;
};

struct Size {
    double width = 0, height = 0;
    bool operator==(const Size&) const = default;
};

// Known at once, without drawing, and kept: ask as often as you like.
Size measure(const std::string& text, const TextStyle& style);

class Label : public Object {
public:
    Label(std::string text, TextStyle style = {});
    // A text assigned later passes no hook: translate it first where it needs that.
    Property<std::string> text;
    Property<std::string> font;
    Property<double> size;
    Property<double> wrap;
    Property<Align> align;
    Property<int> lines;
    Property<Paint> fill{this, WHITE};
    TextStyle style() const { return {font, size, wrap, align, lines}; }
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
};

// Every new label, field and placeholder passes these once, when it is made: the game hangs its translation and its
// fonts for other scripts here.
struct TextHooks {
    std::function<std::string(const std::string& text)> text;
    std::function<std::string(const std::string& font)> font;
};
void setTextHooks(TextHooks hooks);

// Makes a label fit by lowering its size in steps; then, if `ending` isn't empty, by dropping whole characters
// behind it.
struct Fit {
    double width = 0;  // a line must not be wider ...
    double height = 0; // ... or a wrapped text not higher than this; 0 = doesn't matter
    double smallest = 8;
    double step = 1; // units; below 1 and `percent` set: parts of the size
    bool percent = false;
    std::string ending; // "…", "..." or nothing
};
void fitText(Label& label, const Fit& fit);

} // namespace engine
