#include "phone/wiki/list.h"

#include "engine/text.h"
#include "engine/touch.h"
#include "ui/functions.h"
#include "ui/icons.h"

namespace game::wiki::list {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double HEIGHT = 62;

void draw(Group& group, double width, const Row& row) {
    constexpr double YEAR = 14, TITLE = 64, END = 14;
    page::row(group, 0, width, HEIGHT);
    bool two = !row.subtitle.empty();
    double middle = HEIGHT / 2, upper = two ? middle - 10 : middle, lower = two ? middle + 11 : middle;
    kit::label(group, std::to_string(row.year), YEAR, middle,
               {.font = font::black, .size = 14, .color = color::textDim, .anchorY = 0.5});
    double value = kit::label(group, row.value, width - END, lower,
                              {.font = font::black,
                               .size = two ? 12.0 : 14.0,
                               .color = row.good ? color::good : color::bad,
                               .anchorX = 1,
                               .anchorY = 0.5})
                       ->width();
    double room = width - TITLE - END;
    kit::shrink(kit::label(group, row.title, TITLE, upper, {.font = font::black, .size = 15, .anchorY = 0.5}),
                two ? room : room - value - 12, 9);
    if (two)
        kit::shrink(kit::label(group, row.subtitle, TITLE, lower,
                               {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    room - value - 12, 8);
}

} // namespace

void show(Group& view, const List& list, std::vector<Row> rows, kit::Handler onBack) {
    constexpr double CAPTION = 20;
    page::backdrop(view);
    double top = page::header(view, list.title, {.onBack = std::move(onBack)});
    if (rows.empty()) {
        page::nothing(view, top, list.empty, icons::get(list.icon), page::accent::blue);
    } else {
        double above = list.caption.empty() ? 0 : CAPTION, across = 0;
        Ref<ScrollView> scroll = page::scroll(view, top, [&](Group& content, double width) {
            across = width;
            if (above > 0)
                kit::label(content, list.caption, width - 14, 0,
                           {.font = font::black, .size = 11, .color = color::textDim, .anchorX = 1});
            return above;
        });
        size_t count = rows.size();
        scroll->rows(
            count, HEIGHT + page::GAP,
            [rows = std::move(rows), across](Group& group, size_t i) { draw(group, across, rows[i]); }, above);
    }
    functions::mask(view);
}

} // namespace game::wiki::list
