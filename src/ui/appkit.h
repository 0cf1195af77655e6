// Skins for the apps on the phone. An app makes one and draws all its screens with it:
//
//     const appkit::AppSkin SKIN({.accent = {0.11, 0.73, 0.33}, .tabs = {{.key = "home", .label = "Home",
//                                                                         .icon = "home", .scene = "soundify"}}});
//
//     SKIN.backdrop(view());
//     double top = SKIN.header(view(), "Library", [this] { leaveTo("phone"); });
//     page::scroll(view(), top, [&](Group& content, double width) {
//         return SKIN.shelf(content, 0, width, "Made for you", items);
//     }, SKIN.NAV_HEIGHT);
//     SKIN.nav(view(), "home", {.scene = name()});
//
// Whatever has no picture gets its initials on a coloured ground; the same seed, usually a row's id, always gives
// the same colour.
#pragma once

#include "engine/scene.h"
#include "ui/kit.h"

namespace engine {
class TextField;
}

namespace game::ui::appkit {

using kit::Handler;

struct AppTab {
    std::string key, label; // the label passes through the skin's `text`
    std::string icon;       // of ui/icons.h
    std::string scene;
    engine::Params params;
    Handler onTap;       // in place of the scene
    bool action = false; // can be tapped while it is the current one: for writing something
    int64_t badge = 0;   // on its icon, above 0
};

struct SkinOptions {
    Color accent = theme::color::tint, onAccent{0.02, 0.06, 0.03};
    Color ink{0.07, 0.07, 0.07}, panel{0.13, 0.13, 0.14}, muted{0.7, 0.7, 0.72};
    std::vector<AppTab> tabs;
    bool plainBar = false;         // a flat tab bar as wide as the screen
    Color current = engine::WHITE; // its current tab
    bool iconOnly = false;         // tabs without words
    Color badge = theme::color::bad;
    std::function<std::string(const std::string& key)> text;
};

// Something to the right of a title: "Show all".
struct Action {
    std::string label;
    Handler onTap;
};

// Draws a face or sleeve, with its top left at (x, y).
using Picture = std::function<void(Group& parent, double x, double y, double size)>;

// A picture is the first of these that is given: one that is drawn, initials, a file of the documents, or the
// title's initials.
struct ShelfItem {
    std::string initials, cover;
    std::string title, subtitle;
    int64_t seed = 0;
    Handler onTap;
    Picture picture = {};
    bool round = false; // of a drawn picture
};
struct RowOptions {
    double height = 0; // ROW
    Handler onTap;
    std::string initials, cover;
    bool round = true; // of initials
    bool tile = false; // the title's initials on a square
    int64_t seed = 0;
    std::string title, subtitle, right;
    Color titleColor = theme::color::text;
    std::optional<Color> rightColor;
    double rightWidth = 0;
    bool chevron = false;
    Picture picture = {};
};
struct ButtonOptions {
    std::string label;
    double left = 0, top = 0, width = 0, height = 34; // width 0: as the label needs
    bool outline = false;
    Color edge{1, 1, 1, 0.45}, ink = theme::color::text; // of an outline button
    Handler onTap;
};
struct Button {
    Ref<Rect> shape;
    Ref<Label> caption;
    double width = 0;
};
struct ChipItem {
    std::string label;
    int count = 0;
};
struct Shortcut {
    std::string title, cover, initials;
    int64_t seed = 0;
    std::optional<Color> tone; // ground of the icon
    std::string icon;
    Handler onTap;
};
struct Stat {
    std::string value, label, delta;
    std::optional<Color> deltaColor;
};

// What a tab bar does before it opens another scene, and the tabs it shows in place of the skin's own.
struct Leaving {
    std::string scene; // removed
    Handler before;    // called first
    const std::vector<AppTab>* tabs = nullptr;
};

// Up to two initials, or "?".
std::string initials(const std::string& name);

// How many are new: "3", "99+", or nothing at 0. Around (x, y).
Ref<Group> badge(Group& parent, double x, double y, int64_t count, Color ground, int64_t most = 99);

struct SearchField {
    std::string placeholder, text;
    Color ground, muted;
    std::function<void(const std::string& text)> onSubmit;
    std::function<void(const std::string& text)> onChanged; // with every letter
};
inline constexpr double SEARCH_HEIGHT = 40;
Ref<engine::TextField> searchField(Group& parent, double x, double y, double width, const SearchField& options);

class AppSkin {
public:
    explicit AppSkin(SkinOptions options = {});

    const Color ACCENT, ON_ACCENT, INK, PANEL, MUTED;
    const std::vector<AppTab> TABS;
    static constexpr double TAB_BAR = 58;
    const double NAV_HEIGHT; // room to keep free at the bottom
    static constexpr double CARD = 128, ROW = 60;
    static const std::vector<Color> PALETTE;

    std::string text(const std::string& key) const;
    static Color toneOf(int64_t seed);

    // ---- the frame
    void backdrop(Group& parent) const;
    double header(Group& parent, const std::string& title, Handler onBack = {},
                  const std::string& subtitle = "") const;
    double section(Group& parent, double y, const std::string& title, const Action& action = {},
                   double right = 0) const;
    double nav(Group& parent, const std::string& currentKey, const Leaving& leaving = {}) const; // the bar's top

    // ---- pictures
    Ref<Circle> avatar(Group& parent, double centerX, double centerY, double size, const std::string& name,
                       int64_t seed) const;
    Ref<Rect> tile(Group& parent, double x, double y, double size, const std::string& title, int64_t seed,
                   std::optional<double> radius = {}) const;
    Ref<Rect> cover(Group& parent, const std::string& file, double x, double y, double size,
                    std::optional<double> radius = {}) const;

    // ---- content; each answers the y of what follows
    double shelf(Group& parent, double y, double width, const std::string& title,
                 const std::vector<ShelfItem>& items, const Action& action = {}) const;
    double row(Group& parent, double y, double width, const RowOptions& options) const;
    Button button(Group& parent, const ButtonOptions& options) const;
    double chips(Group& parent, double x, double y, double width, const std::vector<ChipItem>& items,
                 size_t selected, std::function<void(size_t index)> onSelect) const;
    double empty(Group& parent, double y, double width, const std::string& icon, const std::string& text,
                 const Action& action = {}) const;
    double shortcuts(Group& parent, double y, double width, const std::vector<Shortcut>& items) const;
    double stats(Group& parent, double y, double width, const std::vector<Stat>& items,
                 const std::string& title = "") const;

private:
    const bool plainBar_, iconOnly_;
    const Color current_, badge_;
    const std::function<std::string(const std::string&)> text_;
};

} // namespace game::ui::appkit
