// The frame and the rows of every list-like screen:
//
//     page::backdrop(view());
//     double top = page::header(view(), "HOUSES", {.onBack = [this] { leaveTo("third"); }});
//     page::scroll(view(), top, [&](Group& content, double width) {
//         return page::group(content, 0, width, {
//             {.title = "Villa", .value = "$1.2m", .icon = icons::get("house"), .onTap = [=] { buy(); }},
//             {.title = "Sell all", .destructive = true, .onTap = [=] { sell(); }},
//         }).bottom;
//     });
//     functions::mask(view());
//
// Backdrop, header and action rows stand on the screen; everything else stands in a scroll view's content, where
// x is 0 at the left margin and the width is the one that `build` gets.
#pragma once

#include "ui/kit.h"

namespace game::ui::page {

using kit::Handler;

inline constexpr double MARGIN = 16;     // left and right of the page
inline constexpr double GAP = 8;         // between rows and cards
inline constexpr double ROW_RADIUS = 20; // of rows and cards

namespace accent {
inline constexpr Color pink = theme::color::hot, teal = theme::color::accent, blue = theme::color::blue,
                       purple = theme::color::purple, gold = theme::color::gold, gray = theme::color::gray;
}

// ---- the frame

inline constexpr const char* WALLPAPER = "images/ui/notes_bg.jpg";
inline constexpr double WALLPAPER_ALPHA = 0.55;
Ref<Image> wallpaper(Group& parent);
void backdrop(Group& parent); // the ground of every page

struct HeaderOptions {
    Handler onBack;
    std::string subtitle;
    double rightReserve = 0; // 50 or more beside a header action
    bool large = false;
    std::optional<int64_t> cash, energy; // what the player has, in the top right; shakes when it doesn't suffice
};
double header(Group& parent, const std::string& title, const HeaderOptions& options = {}); // y of the content

// The round button in the top right.
Ref<Rect> headerAction(Group& parent, const std::string& iconFile, Handler onTap, bool enabled = true);

// `build` draws the content and answers its height. `bottomReserve` keeps room for a bar below: its height and
// distance from the screen's bottom, and GAP.
using Build = std::function<double(Group& content, double width)>;
Ref<ScrollView> scroll(Group& parent, double top, const Build& build, double bottomReserve = 0);
// The way back over a list that begins with a picture at the screen's upper edge, free of words for `high`. What
// comes after it passes below a bar of the page's colour, never below the bare arrow.
void backOverPicture(Group& parent, ScrollView& list, double high, Color ground, kit::Handler onBack);

// The screen's list: its first one that scrolls up and down, or nothing.
engine::ScrollView* list(Group& view);

// Where the screen shows the player's cash and energy, for whoever has to say that they don't suffice.
struct Amounts {
    Ref<Object> cash, energy;
};
Amounts& amounts();

// A list of any length: rows of one height, built when they come near the window.
using BuildRow = std::function<void(Group& row, double width, size_t index)>;
Ref<ScrollView> rows(Group& parent, double top, size_t count, double height, const BuildRow& build,
                     double bottomReserve = 0);

// In place of a list that would be empty: why it is, below a sign in the middle of the page.
void nothing(Group& parent, double top, const std::string& text, const std::string& iconFile, Color accent);
// The same within a list; answers the y below it.
double blank(Group& content, double width, double y, const std::string& text, const std::string& iconFile,
             Color accent, const std::string& more = {}); // how it would fill

// A thing with some light round it, for the free room below a short form or list.
void ornament(Group& parent, double top, const std::string& file, Color accent, double bottomReserve = 0);

// What a page is about, at its top: one figure or name that catches the eye, with a thing beside it.
struct Banner {
    std::string caption, title, text, more; // each on lines of its own, where it isn't empty
    std::string picture;                    // a thing's file
    Color tint = theme::color::tint;
    std::optional<Color> captionColor, titleColor;
    std::optional<double> part; // of a bar below, 0 to 1
    Handler onTap;
};
double banner(Group& parent, double y, double width, const Banner& banner); // y of what follows

// ---- grouped lists

double sectionHeader(Group& parent, double y, const std::string& text); // y of the list below

struct GroupRow {
    std::string title, subtitle, value;
    std::string icon, iconText;      // a leading tile with this picture file, or with a short text
    Color tint = theme::color::tint; // of the tile
    bool chevron = true;             // on rows that can be tapped
    bool destructive = false;
    std::optional<Color> titleColor;
    double height = 0; // 50, or 60 with a subtitle
    Handler onTap;
    bool twice = false; // asks for a second tap first
};
struct Grouped {
    struct Row {
        Ref<Rect> area;
        Ref<Label> caption; // the title
    };
    double bottom = 0; // y of what follows
    std::vector<Row> rows;
};
Grouped group(Group& parent, double y, double width, const std::vector<GroupRow>& rows, double gap = 24);

// ---- single rows

struct RowOptions {
    std::string flagImage; // a leading flag ...
    double flagHeight = 0;
    std::optional<Color> accent; // ... or a leading square in this colour, with one of these in it:
    std::string flag;            // a picture file (.png) or a text
    std::string icon;            // a picture file
    std::string glyph;           // a text in the accent's colour
    std::string flagFont, glyphFont;
    double flagSize = 0, glyphSize = 0;
    bool chevron = false;
};
struct Row {
    Ref<Rect> surface;
    double contentLeft = 0; // x where text starts
};
Row row(Group& parent, double y, double w, double h, const RowOptions& options = {});

// The player's picture of that name, or the empty cover.
Ref<Rect> cover(Group& parent, const std::string& file, double x, double y, double size);
inline void (*printCover)(const std::string& file) = nullptr; // asked first for a picture that isn't there

struct Release {
    int64_t id = 0;
    std::string title;
    std::string year; // with what else belongs below the title
};
// `prefix` is "single" or "album".
Ref<ScrollView> releaseList(Group& parent, double top, const std::vector<Release>& items, const std::string& prefix,
                            std::function<void(const Release& item)> onTap);

struct Song {
    int64_t id = 0;
    int64_t album = 0; // 1 is the singles
    std::string title;
    int month = 0; // the week of the year, 1 to 48
    int year = 0;
};
void songRow(Group& row, double width, const Song& song, const std::string& subtitle); // SONG_HEIGHT high
inline constexpr double SONG_HEIGHT = 72;
double songRows(Group& content, double width, const std::vector<Song>& songs,
                const std::function<std::string(const Song& song)>& subtitleOf); // their height

struct ActionRow {
    Ref<Group> group; // turns and scales about its centre
    Ref<Rect> card;
    Ref<Label> caption;
    Ref<Image> image;
    double centerY = 0;
};
// A wide bar that does something; `icon` is a picture's name in images/.
ActionRow actionRow(Group& parent, double y, const std::string& text, const std::string& icon, Paint paint,
                    std::function<void(Ref<Group> row)> onTap, bool disabled = false);

} // namespace game::ui::page
