#include "phone/wiki/list.h"

#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist/look.h"
#include "ui/functions.h"

namespace game::wiki::list {

using namespace ui;
namespace font = theme::font;
namespace look = artist::look;

namespace {

constexpr Color GOOD{0.05, 0.45, 0.2}, BAD{0.68, 0.16, 0.14}; // on white
constexpr double SIZE = 14;

// A long name takes a second line, so all rows have letters of one size.
void draw(Group& group, double width, double height, const Row& row) {
    constexpr double YEAR = look::MARGIN, TITLE = look::MARGIN + 48;
    double end = width - look::MARGIN, middle = height / 2;
    kit::label(group, std::to_string(row.year), YEAR, middle,
               {.font = font::semi, .size = SIZE, .color = look::MUTED, .anchorY = 0.5});
    double value = kit::label(group, row.value, end, middle,
                              {.font = font::bold,
                               .size = SIZE,
                               .color = row.good               ? GOOD
                                        : row.subtitle.empty() ? BAD
                                                               : look::MUTED,
                               .anchorX = 1,
                               .anchorY = 0.5})
                       ->width();
    double room = end - TITLE - value - 12;
    Ref<Label> title = kit::label(group, row.title, TITLE, middle,
                                  {.font = font::semi,
                                   .size = SIZE,
                                   .color = look::INK,
                                   .width = room,
                                   .align = Align::LEFT,
                                   .anchorY = 0.5});
    title->lines = 2;
    if (!row.subtitle.empty()) {
        title->y = middle - 8;
        kit::label(group, row.subtitle, TITLE, middle + title->height() / 2 + 1,
                   {.size = 12.5, .color = look::MUTED, .anchorY = 0.5, .fit = room});
    }
    kit::rect(group, look::MARGIN, height - 1, width - 2 * look::MARGIN, 1, look::BORDER);
}

} // namespace

void show(Group& view, const List& list, std::vector<Row> rows, kit::Handler onBack) {
    look::page(view);
    double top = look::topBar(view, std::move(onBack)), above = 0, across = 0;
    Ref<ScrollView> scroll = look::scroll(view, top, [&](Group& content, double width) {
        across = width;
        double y = look::title(content, 0, width, list.title, i18n::named(list.artist));
        if (rows.empty()) return above = look::paragraph(content, y, width, list.empty);
        if (!list.caption.empty())
            kit::label(content, list.caption, width - look::MARGIN, y - 16,
                       {.font = font::semi, .size = 11, .color = look::MUTED, .anchorX = 1, .anchorY = 0.5});
        return above = y;
    });
    if (!rows.empty()) {
        size_t count = rows.size();
        double height = rows[0].subtitle.empty() ? 50 : 68;
        scroll->rows(
            count, height,
            [rows = std::move(rows), across, height](Group& group, size_t i) {
                draw(group, across, height, rows[i]);
            },
            above);
    }
    functions::mask(view);
}

} // namespace game::wiki::list
