// Colours, fonts, type styles, distances, and the part of the display that a screen may draw in.
//
//     kit::label(view(), "CASH", x, y, {.style = theme::type::footnote, .color = theme::color::gold});
#pragma once

#include "engine/value.h"

#include <optional>

namespace engine {
class Group;
class Label;
class Rect;
class Circle;
class Shape;
class Image;
class ScrollView;
enum class Align;
} // namespace engine

namespace game {

// The display's own words, used all over the game's drawing code.
using engine::Align;
using engine::Circle;
using engine::Color;
using engine::Gradient;
using engine::Group;
using engine::Image;
using engine::Label;
using engine::Object;
using engine::Paint;
using engine::Rect;
using engine::Ref;
using engine::ScrollView;
using engine::Shape;

namespace ui::theme {

namespace color {
inline constexpr Color background{0, 0, 0};
inline constexpr Color surface{0.11, 0.11, 0.118};        // cards
inline constexpr Color surfaceRaised{0.173, 0.173, 0.18}; // rows of releases and songs
inline constexpr Color outline{0.22, 0.22, 0.227};
inline constexpr Color text{1, 1, 1};
inline constexpr Color textDim{0.557, 0.557, 0.576};
inline constexpr Color accent{0, 0.74, 0.63}; // teal
inline constexpr Color accentDark{0, 0.55, 0.48};
inline constexpr Color hot{0.97, 0.45, 0.5};      // primary buttons run from here ...
inline constexpr Color hotDark{0.86, 0.29, 0.55}; // ... to here
inline constexpr Color gold{1, 0.84, 0.04};
inline constexpr Color good{0.19, 0.82, 0.35};
inline constexpr Color bad{1, 0.27, 0.23};
inline constexpr Color disabled{0.173, 0.173, 0.18};
inline constexpr Color blue{0.04, 0.52, 1};
inline constexpr Color purple{0.75, 0.35, 0.95};
inline constexpr Color gray{0.557, 0.557, 0.576};
inline constexpr Color label = text;
inline constexpr Color secondaryLabel{0.557, 0.557, 0.576};
inline constexpr Color tertiaryLabel{0.282, 0.282, 0.29};
inline constexpr Color separator{0.329, 0.329, 0.345, 0.6};
inline constexpr Color groupedBackground = background;
inline constexpr Color secondaryGroupedBackground = surface;
inline constexpr Color fill{0.471, 0.471, 0.502, 0.36}; // tracks of bars and segmented controls
inline constexpr Color tint = accent;
inline constexpr Color warning{1, 0.62, 0.04};
inline constexpr Color glass{0.118, 0.118, 0.125, 0.78};
inline constexpr Color glassSheen{1, 1, 1, 0.1};
inline constexpr Color glassRim{1, 1, 1, 0.16};
} // namespace color

// The looks of two apps on the phone.
namespace brand {
namespace soundify {
inline constexpr Color ink{0.07, 0.07, 0.07}, panel{0.13, 0.13, 0.13}, muted{0.7, 0.7, 0.7};
}
namespace x {
inline constexpr Color blue{0.11, 0.63, 0.95}, ink{0, 0, 0}, muted{0.45, 0.46, 0.49}, line{0.2, 0.21, 0.23};
}
} // namespace brand

// Screens name fonts only through these: the translation swaps them where a language needs another script.
namespace font {
inline constexpr const char* black = "fonts/InterDisplay-Bold.ttf"; // titles, large figures, titles of rows
inline constexpr const char* bold = "fonts/Inter-Bold.ttf";
inline constexpr const char* semi = "fonts/Inter-SemiBold.ttf"; // captions of buttons, toasts
inline constexpr const char* medium = "fonts/Inter-Medium.ttf";
inline constexpr const char* regular = "fonts/Inter-Regular.ttf";
inline constexpr const char* brand = "fonts/black.ttf"; // brand marks
} // namespace font

struct TypeStyle {
    const char* font = font::regular;
    double size = 14;
    std::optional<Color> color; // none: white, or what the label asks for
};

namespace type {
inline constexpr TypeStyle largeTitle{font::black, 34};
inline constexpr TypeStyle title{font::black, 22};
inline constexpr TypeStyle title2{font::bold, 20};
inline constexpr TypeStyle headline{font::semi, 17};
inline constexpr TypeStyle body{font::regular, 17};
inline constexpr TypeStyle callout{font::regular, 16};
inline constexpr TypeStyle subhead{font::regular, 15, color::secondaryLabel};
inline constexpr TypeStyle footnote{font::regular, 13, color::secondaryLabel};
inline constexpr TypeStyle caption{font::medium, 12, color::secondaryLabel};
inline constexpr TypeStyle sectionHeader{font::regular, 13, color::secondaryLabel};
inline constexpr TypeStyle button{font::semi, 17};
inline constexpr TypeStyle hero{font::black, 44};
} // namespace type

namespace space {
inline constexpr double xs = 4, sm = 8, md = 12, lg = 16, xl = 24, xxl = 32;
inline constexpr double margin = 16; // between the screen's edge and its content
inline constexpr double row = 52, tap = 44;
} // namespace space

namespace radius {
inline constexpr double card = 20, button = 22, chip = 11, group = 20, tile = 8;
}

// The rectangle that a screen may draw in. `full...` reach behind notches and bars, where only grounds belong.
struct ScreenRect {
    double left = 0, top = 0, width = 0, height = 0;
    double right = 0, bottom = 0, centerX = 0, centerY = 0;
    double fullTop = 0, fullHeight = 0, fullBottom = 0;
};
// Measured at every call, never kept: the player can change the play area. `full` true: also behind notches.
ScreenRect screen(bool full = false);

} // namespace ui::theme
} // namespace game
