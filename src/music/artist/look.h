// The pages of the encyclopedia: white paper, serif headings, blue links, boxes with thin lines. Every article and
// directory is drawn with these; each function draws at `y` across `width`, the full width of the page, and answers
// the y below.
//
//     look::page(view());
//     double top = look::topBar(view(), [this] { leaveTo("wiki"); });
//     look::scroll(view(), top, [&](Group& content, double width) {
//         double y = look::title(content, 0, width, "Mara Lund");
//         y = look::infobox(content, y, width, {.title = "Mara Lund", .rows = {{"Origin", "Oslo"}}});
//         return look::paragraph(content, y, width, "Mara Lund is a pop artist from Oslo.");
//     });
#pragma once

#include "engine/widgets.h"
#include "ui/kit.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace game::artist::look {

using ui::kit::Handler;

inline constexpr const char* SERIF = "fonts/serif.ttf";
inline constexpr Color INK{0.125, 0.13, 0.135};
inline constexpr Color LINK{0.14, 0.35, 0.75};
inline constexpr Color MUTED{0.4, 0.42, 0.44};
inline constexpr Color BORDER{0.78, 0.8, 0.82};
inline constexpr Color SOFT{0.965, 0.97, 0.975};
inline constexpr Color HEAD{0.91, 0.92, 0.94};
inline constexpr Color BAND{0.985, 0.93, 0.77};
inline constexpr Color PAGE = engine::WHITE;
inline constexpr double MARGIN = 16;

// ---- the frame

void page(Group& parent);
double topBar(Group& parent, Handler onBack = {}, Handler onSearch = {});
Ref<ScrollView> scroll(Group& parent, double top, const std::function<double(Group& content, double width)>& build);

// ---- the article

inline constexpr const char* TAGLINE = "From the Music Encyclopedia";
double title(Group& parent, double y, double width, const std::string& text, const std::string& tagline = TAGLINE);

struct ParagraphOptions {
    double indent = 0, size = 14;
    Color color = INK;
};
double paragraph(Group& parent, double y, double width, const std::string& text,
                 const ParagraphOptions& options = {});
double section(Group& parent, double y, double width, const std::string& text);
double subsection(Group& parent, double y, double width, const std::string& text);

struct LinkOptions {
    double size = 14, anchorX = 0, anchorY = 0;
    std::string font;
};
Ref<engine::Label> link(Group& parent, const std::string& text, double x, double y, Handler onTap = {},
                        const LinkOptions& options = {});
struct Item {
    std::string text;
    Handler onTap;
};
double links(Group& parent, double y, double width, const std::vector<Item>& items, const std::string& lead = {},
             const std::string& separator = " | ");
double categories(Group& parent, double y, double width, const std::vector<Item>& items);

struct Infobox {
    std::string title;
    Paint picture;    // of the square; without one it shows the artist
    int64_t seed = 0; // chooses their colour
    std::string caption, band;
    struct Row {
        std::string label, value;
        Handler onTap;
    };
    std::vector<Row> rows;
};
double infobox(Group& parent, double y, double width, const Infobox& box);

// Without any header the first column heads the rows. The fractions part the width between the columns.
double table(Group& parent, double y, double width, const std::vector<std::string>& headers,
             const std::vector<std::vector<Item>>& rows, const std::vector<double>& fractions);

// An artist's life in the language of the game. The save tells it in English, with the tag inside.
std::string life(const std::string& bio, const std::string& tag);

double button(Group& parent, double y, double width, const std::string& text, Handler onTap);

// ---- forms

struct Field {
    Ref<engine::TextField> input;
    double bottom = 0; // y of what follows
};
Field field(Group& parent, double y, double width, engine::FieldOptions options, double height = 40);

// A few choices of which one holds; `onChoose` hears its place.
double choices(Group& parent, double y, double width, const std::string& title,
               const std::vector<std::string>& choices, size_t chosen, std::function<void(size_t)> onChoose);

} // namespace game::artist::look
