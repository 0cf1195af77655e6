// What all chart screens share: a dark page under text tabs, the number one on a large card, the rows with their
// moves, and the cards of the player's own chart history.
//
//     look::page(view());
//     double top = look::topBar(view(), [this] { leaveTo("actions"); });
//     look::scroll(view(), top, [&](ScrollView& list, double width) {
//         double y = look::header(list.content(), 0, width, "THE HOT 100", "Week of March 15, 2024");
//         y = look::hero(list.content(), y, width, rows[0]);
//         y = look::strip(list.content(), y, width);
//         return look::fill(list, y, rows.size() - 1, look::HEIGHT,
//                           [=](Group& row, size_t i) { look::chartRow(row, width, rows[i + 1]); });
//     });
//
// Each function draws at `y` and answers the y below it. Rows are only built when they come near the window.
#pragma once

#include "engine/scene.h"
#include "engine/touch.h"
#include "music/charts/data.h"
#include "ui/page.h"

#include <functional>
#include <string>
#include <vector>

namespace game::charts::look {

using engine::Params;
using ui::kit::Handler;
namespace theme = ui::theme;

inline constexpr double HEIGHT = 64;         // of a chart row
inline constexpr double HISTORY_HEIGHT = 92; // of a history card

inline constexpr Color INK = theme::color::label;
inline constexpr Color PAGE = theme::color::background;
inline constexpr Color MUTED = theme::color::secondaryLabel;
inline constexpr Color LINE{0.17, 0.17, 0.18};
inline constexpr Color SOFT = theme::color::secondaryGroupedBackground;
inline constexpr Color YELLOW = theme::color::gold; // the player and everything new
inline constexpr Color HIGHLIGHT{0.17, 0.135, 0.03};
inline constexpr Color UP = theme::color::good, DOWN = theme::color::bad;
inline constexpr Color ON_YELLOW = engine::BLACK, ON_INK = engine::BLACK;
inline constexpr const char* DISPLAY = theme::font::black;

// ---- the frame

void page(Group& parent);
double topBar(Group& parent, Handler onBack, const std::string& title = "Charts");
double menu(Group& parent, double y, const std::vector<std::string>& labels, size_t selected,
            std::function<void(size_t index)> onSelect);

// `build` draws the list and answers its height.
Ref<ScrollView> scroll(Group& parent, double top,
                       const std::function<double(ScrollView& list, double width)>& build);
double header(Group& parent, double y, double width, const std::string& title, const std::string& subtitle = {});
std::string title(std::string_view market, data::Kind); // of a country's chart, or the "global" one
double empty(Group& parent, double y, double width, const std::string& text);

// `count` rows of the same height, drawn from their own top left; answers the list's full height.
double fill(ScrollView& list, double y, size_t count, double pitch,
            std::function<void(Group& row, size_t index)> draw);

// ---- lines of a chart

struct RowOptions {
    bool stats = true;              // last week, peak, weeks
    std::string from = "billboard"; // where the page of a tapped artist leads back to
    Params fromParams;
};
double hero(Group& parent, double y, double width, const data::ChartRow& row, const RowOptions& options = {});
double strip(Group& parent, double y, double width, bool stats = true);
void chartRow(Group& row, double width, const data::ChartRow& line, const RowOptions& options = {});

// An artist's face, or those of a group, in a disc of a colour of their own; initials on a square.
Color artistColor(int64_t artist);
void avatar(Group& parent, const std::string& name, int64_t artist, double x, double y, double size, double radius);
void artwork(Group& parent, const data::ChartRow& row, double x, double y, double size, double radius);

// ---- the player's history

void historyCard(Group& row, double width, data::Kind kind, const data::Entry& entry,
                 const std::string& playerName);

} // namespace game::charts::look
