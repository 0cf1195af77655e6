// The shipped fonts. Only these are used, never one of the machine, so a text looks the same everywhere.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

typedef struct _PangoContext PangoContext;
typedef struct _PangoFont PangoFont;
typedef struct _PangoFontDescription PangoFontDescription;

namespace engine::text {

// The layout works in one size, from which every other is scaled: text grows smoothly and is laid out once.
inline constexpr double LAYOUT_SIZE = 64;

PangoContext* context();
// What a font file is called in a layout, with the fonts that help out where it lacks a character. A missing font
// becomes the one of the interface.
const PangoFontDescription* description(const std::string& file);

// Above and below the base line, in parts of the text size. Only fonts with Latin letters have a say: those of
// other scripts are much taller, and a list would jump where one name is Arabic.
struct LineHeight {
    double above = 0, below = 0;
};
LineHeight lineHeight(const std::string& file);

// The font of another script that a text changes to: its bold one (the file ending in "-Bold") where the text was
// bold.
std::string asBoldAs(const std::string& before, const std::string& font);

using FontId = uint16_t;
FontId idOf(PangoFont* font);

// The outline of a glyph in parts of the text size, y upwards as in font files; a curve's points as FreeType marks
// them.
struct Outline {
    struct Point {
        float x, y;
    };
    std::vector<Point> points;
    std::vector<char> tags;
    std::vector<short> contours; // the last point of each
    float left = 0, right = 0, bottom = 0, top = 0;
};
const Outline& outline(FontId font, uint32_t glyph);

// Emoji are pictures: 32-bit colour, premultiplied, `rise` parts of the text size above the base line at their top.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;
    double x = 0, rise = 0, size = 0; // offset, top and width in parts of the text size
};
bool isPictures(FontId font);
const Picture& picture(FontId font, uint32_t glyph);

} // namespace engine::text
