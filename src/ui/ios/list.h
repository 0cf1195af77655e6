// Lists as the phone's own apps show them: rows in cards, over the whole screen. A page, from back to front:
//
//     ios::applyAppearance();
//     ios::ground(view());
//     double top = ios::navBar(view(), {.title = "Wi-Fi", .back = "Settings", .onBack = [=] { pop(); }});
//     ios::scroll(view(), top, [=](Group& content, double width) {
//         return ios::section(content, ios::MARGIN, width,
//                             {{.title = "Wi-Fi", .icon = {"wifi", ios::C.blue}, .toggle = {{on, change}}},
//                              {.title = "Studio 5G", .check = true, .onTap = [=] { join(); }}},
//                             {.footer = "Known networks are joined by themselves."});
//     });
//     ios::dim(view());
//     ios::homeIndicator(view(), [=] { leave(); });
//
// How large and how bold rows are, how bright the screen is and whether it is day or night the player chooses in
// Settings.
#pragma once

#include "ui/ios/palette.h"
#include "ui/kit.h"

#include <memory>

namespace game::ui::ios {

using kit::Handler;

inline constexpr double MARGIN = 16, ROW = 44;
inline constexpr Color UNSEEN{0, 0, 0, 0.001}; // of an area that takes touches

double textSize(double base);
const char* font(bool bold = false);

// ---- the page

Ref<Rect> ground(Group& parent);
Ref<Rect> dim(Group& parent, std::optional<double> brightness = {}); // as it was set; no object on a bright screen

struct NavBarOptions {
    std::string title, back; // `back` names where it leads
    Handler onBack;
    struct {
        std::string label;
        bool bold = false;
        std::optional<Color> color;
        Handler onTap;
    } right;
};
double navBar(Group& parent, const NavBarOptions& options); // answers where the page begins

// `build` answers its height; its content is as wide as the screen.
Ref<ScrollView> scroll(Group& parent, double top, const std::function<double(Group& content, double width)>& build,
                       double reserve = 0);

// The bar at the bottom: a tap or a swipe upwards leaves the app. Dark on a light page, unless told otherwise.
Ref<Rect> homeIndicator(Group& parent, Handler onSwipe, std::optional<bool> light = {});

// ---- what stands on it. Each answers the y of what follows.

double largeTitle(Group& parent, double y, const std::string& text);

Ref<Rect> searchBox(Group& parent, double y, double width); // for a field of one's own
double search(Group& parent, double y, double width, const std::string& text = "Search", Handler onTap = {});

struct PhoneRow {
    std::string title, subtitle;
    struct Icon {
        std::string name; // one of `icons`, on a tile
        Color tile;
        std::function<void(Group& parent, double x, double y)> draw; // or its own picture around that point
    } icon{};
    std::string value;
    std::optional<Color> valueColor{};
    bool chevron = false;
    struct Toggle {
        bool on = false;
        std::function<void(bool on)> onChange;
    };
    std::optional<Toggle> toggle{};
    bool check = false;
    bool center = false; // a button
    std::optional<Color> color{};
    bool bold = false;
    double size = 16, height = 0; // 0: as high as its texts need
    Handler onTap{};
};
struct SectionOptions {
    std::string header, footer;
};
double section(Group& parent, double y, double width, const std::vector<PhoneRow>& rows,
               const SectionOptions& options = {});

// ---- single pieces, each around (x, y)

Ref<Rect> tile(Group& parent, double x, double y, double side, Color color, const std::string& icon = {});
void chevron(Group& parent, double x, double y);

class Switch {
public:
    Switch(Group& parent, double x, double y, bool on);
    void set(bool on, bool animate = true);
    bool on = false;
    Ref<Rect> track; // takes the taps

private:
    Ref<Circle> knob;
};
std::shared_ptr<Switch> switch_(Group& parent, double x, double y, bool on,
                                std::function<void(bool on)> onChange = {});

} // namespace game::ui::ios
