#include "engine/text.h"

#include "engine/base/utf8.h"
#include "engine/paint/canvas.h"
#include "engine/text/fonts.h"
#include "engine/text/layout.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

TextHooks& hooks() {
    static TextHooks hooks;
    return hooks;
}

std::string hookedText(const std::string& text) { return hooks().text ? hooks().text(text) : text; }

std::string hookedFont(const std::string& font) {
    return hooks().font ? text::asBoldAs(font, hooks().font(font)) : font;
}

bool fits(const std::string& text, const TextStyle& style, const Fit& fit) {
    TextStyle whole = style;
    whole.lines = 0; // a text that only fits because it was cut doesn't fit
    Size size = measure(text, whole);
    return (fit.width <= 0 || size.width <= fit.width) && (fit.height <= 0 || size.height <= fit.height);
}

} // namespace

void setTextHooks(TextHooks changed) { hooks() = std::move(changed); }

Label::Label(std::string text, TextStyle style)
    : text(this, hookedText(text)), font(this, hookedFont(style.font)), size(this, style.size),
      wrap(this, style.wrap), align(this, style.align), lines(this, style.lines) {}

Box Label::bounds() const {
    Size size = measure(text, style());
    return {-anchorX * size.width, -anchorY * size.height, size.width, size.height};
}

void Label::draw(Canvas& canvas) const {
    Box box = bounds();
    canvas.text(text, style(), fill, {box.x, box.y});
}

void fitText(Label& label, const Fit& fit) {
    // A text that was pasted in may have thousands of letters. What can't be seen in any case isn't measured.
    constexpr double NARROWEST = 0.1; // letter, in parts of its size
    double smallest = std::max(4.0, std::min(fit.smallest, label.size.get()));
    double room = fit.width > 0 ? fit.width : fit.height > 0 ? label.wrap * std::ceil(fit.height / smallest) : 0;
    size_t most = size_t(room / (NARROWEST * smallest)) + 1;
    if (room > 0 && !fit.ending.empty() && label.text->size() > most)
        label.text = utf8::cut(label.text.get(), most);
    TextStyle style = label.style();
    const double size = style.size;
    auto smaller = [&](int steps) {
        double reached = fit.percent ? size * std::pow(1 - fit.step, steps) : size - fit.step * steps;
        return std::max(std::min(size, fit.smallest), reached);
    };
    // The first step at which it fits, found by halving: a wrapped text takes a while to measure.
    if (!fits(label.text, style, fit)) {
        int tooLarge = 0, enough = 1;
        while (smaller(enough) > fit.smallest && enough < 1000) enough++;
        while (enough - tooLarge > 1) {
            int middle = (tooLarge + enough) / 2;
            style.size = smaller(middle);
            (fits(label.text, style, fit) ? enough : tooLarge) = middle;
        }
        label.size = style.size = smaller(enough);
    }
    // Smaller letters also keep a word whole that is longer than the line.
    if (text::layout(label.text, style)->torn)
        for (double whole = style.size - 0.5; whole >= fit.smallest; whole -= 0.5) {
            TextStyle small = style;
            small.size = whole;
            if (text::layout(label.text, small)->torn) continue;
            label.size = style.size = whole;
            break;
        }
    if (fit.ending.empty() || fits(label.text, style, fit)) return;
    // Somewhat smaller letters beat lost ones, if that is enough to keep them all.
    constexpr double LEAST = 7, PART = 0.7;
    for (double tiny = style.size - 0.5; tiny >= std::max(LEAST, PART * fit.smallest); tiny -= 0.5) {
        TextStyle small = style;
        small.size = tiny;
        if (!fits(label.text, small, fit)) continue;
        label.size = tiny;
        return;
    }
    // The longest beginning that fits, found by halving.
    const std::string& text = label.text;
    size_t fitting = 0, tooLong = utf8::count(text);
    while (tooLong - fitting > 1) {
        size_t middle = (fitting + tooLong) / 2;
        (fits(utf8::cut(text, middle) + fit.ending, style, fit) ? fitting : tooLong) = middle;
    }
    label.text = utf8::cut(text, fitting) + fit.ending;
}

} // namespace engine
