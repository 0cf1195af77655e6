#include "music/artist/look.h"

#include "career/era.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/charts/look.h"
#include "ui/motion.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::artist::look {

using namespace ui;
using engine::Stroke;
using kit::label;
using kit::rect;
namespace font = theme::font;

namespace {

double across(double width) { return width - 2 * MARGIN; }

Ref<Rect> outlined(Group& parent, double x, double y, double w, double h, Color fill, double radius = 0) {
    Ref<Rect> box = rect(parent, x + 0.5, y + 0.5, w - 1, h - 1, fill, radius);
    box->stroke = Stroke{.paint = BORDER, .width = 1};
    return box;
}

// As invisible on white as the kit's is on black.
Ref<Rect> tapArea(Group& parent, double x, double y, double w, double h, Handler handler, Ref<Object> scaled = {}) {
    Ref<Rect> area = rect(parent, x, y, w, h, PAGE.withAlpha(0.01));
    kit::onTap(area, std::move(handler), scaled);
    return area;
}

} // namespace

// ---- the frame

void page(Group& parent) {
    theme::ScreenRect screen = theme::screen();
    rect(parent, screen.left, screen.fullTop, screen.width, screen.fullHeight, PAGE);
}

double topBar(Group& parent, Handler onBack, Handler onSearch) {
    constexpr double HEIGHT = 54;
    theme::ScreenRect screen = theme::screen();
    double bottom = screen.top + HEIGHT, middle = screen.top + HEIGHT / 2;
    rect(parent, screen.left, screen.fullTop, screen.width, bottom - screen.fullTop, SOFT);
    rect(parent, screen.left, bottom - 1, screen.width, 1, BORDER);
    // Nobody knows the word before the internet.
    bool printed = globals.db && era::store::isAnalog(*globals.db, globals.Who);
    if (!printed)
        label(parent, "W I K I", screen.centerX, middle - 7,
              {.font = SERIF, .size = 21, .color = INK, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(label(parent, "The Music Encyclopedia", screen.centerX, middle + (printed ? 0 : 13),
                      {.font = printed ? SERIF : font::regular,
                       .size = printed ? 19.0 : 10.0,
                       .color = printed ? INK : MUTED,
                       .anchorX = 0.5,
                       .anchorY = 0.5}),
                screen.width - 112, 9);
    if (onBack) {
        Ref<Group> arrow = kit::chevron(parent, screen.left + MARGIN + 10, middle, INK, 1.8);
        arrow->rotation = 180;
        tapArea(parent, screen.left, screen.top + 4, 52, HEIGHT - 8, std::move(onBack), arrow)->name = "back";
    }
    if (onSearch) {
        double x = screen.right - MARGIN - 12;
        Ref<Group> glass = parent.add<Group>();
        glass->x = x;
        glass->y = middle;
        Ref<Circle> ring = glass->add<Circle>(6.5);
        ring->x = ring->y = -2;
        ring->fill = Paint{};
        ring->stroke = Stroke{.paint = INK, .width = 2};
        glass->add<engine::Polyline>(std::vector<engine::Point>{{3, 3}, {8, 8}},
                                     Stroke{.paint = INK, .width = 2.4});
        tapArea(parent, screen.right - 52, screen.top + 4, 52, HEIGHT - 8, std::move(onSearch), glass);
    }
    return bottom;
}

Ref<ScrollView> scroll(Group& parent, double top,
                       const std::function<double(Group& content, double width)>& build) {
    constexpr double END = 28;
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> view = parent.add<ScrollView>(screen.width, screen.bottom - top);
    view->x = screen.left;
    view->y = top;
    view->setLength(build(view->content(), screen.width));
    view->endReserve = END;
    motion::fadeIn(view, 180);
    return view;
}

// ---- the article

double title(Group& parent, double y, double width, const std::string& text, const std::string& tagline) {
    Ref<Label> name =
        label(parent, text, MARGIN, y + 14, {.font = SERIF, .size = 28, .color = INK, .width = across(width)});
    y += 14 + name->height() + 4;
    rect(parent, MARGIN, y, across(width), 1, BORDER);
    if (tagline.empty()) return y + 12;
    label(parent, tagline, MARGIN, y + 7, {.size = 11, .color = MUTED});
    return y + 30;
}

double paragraph(Group& parent, double y, double width, const std::string& text, const ParagraphOptions& options) {
    Ref<Label> words =
        label(parent, text, MARGIN + options.indent, y,
              {.size = options.size, .color = options.color, .width = across(width) - 2 * options.indent});
    return y + words->height() + 12;
}

double section(Group& parent, double y, double width, const std::string& text) {
    Ref<Label> head = label(parent, text, MARGIN, y + 10, {.font = SERIF, .size = 21, .color = INK});
    y += 10 + head->height() + 3;
    rect(parent, MARGIN, y, across(width), 1, BORDER);
    return y + 10;
}

double subsection(Group& parent, double y, double, const std::string& text) {
    Ref<Label> head = label(parent, text, MARGIN, y + 2, {.font = font::bold, .size = 14, .color = INK});
    return y + 2 + head->height() + 7;
}

Ref<Label> link(Group& parent, const std::string& text, double x, double y, Handler onTap,
                const LinkOptions& options) {
    Ref<Label> words = label(parent, text, x, y,
                             {.font = options.font,
                              .size = options.size,
                              .color = LINK,
                              .anchorX = options.anchorX,
                              .anchorY = options.anchorY});
    if (onTap) {
        constexpr double SPARE = 6;
        double w = words->width(), h = words->height();
        tapArea(parent, x - options.anchorX * w - SPARE, y - options.anchorY * h - SPARE, w + 2 * SPARE,
                h + 2 * SPARE, std::move(onTap), words);
    }
    return words;
}

namespace {

double run(Group& parent, double left, double right, double y, const std::vector<Item>& items,
           const std::string& lead, const std::string& separator) {
    constexpr double LINE = 22, SIZE = 13.5;
    double x = left;
    if (!lead.empty())
        x += label(parent, lead, x, y, {.font = font::bold, .size = SIZE, .color = INK})->width() + 5;
    for (const Item& item : items) {
        double wide = engine::measure(i18n::tr(item.text), {.font = font::regular, .size = SIZE}).width;
        if (x + wide > right && x > left) {
            x = left;
            y += LINE;
        }
        x += link(parent, item.text, x, y, item.onTap, {.size = SIZE})->width();
        if (&item != &items.back()) x += label(parent, separator, x, y, {.size = SIZE, .color = MUTED})->width();
    }
    return y + LINE;
}

} // namespace

double links(Group& parent, double y, double width, const std::vector<Item>& items, const std::string& lead,
             const std::string& separator) {
    return run(parent, MARGIN, width - MARGIN, y, items, lead, separator);
}

double categories(Group& parent, double y, double width, const std::vector<Item>& items) {
    constexpr double INSET = 9;
    Ref<Rect> box = outlined(parent, MARGIN, y + 8, across(width), 0, SOFT);
    double bottom = run(parent, MARGIN + INSET, width - MARGIN - INSET, y + 8 + INSET, items, "Categories:", " | ");
    box->h = bottom - y - 8 + INSET - 5;
    return y + 8 + box->h + 10;
}

double infobox(Group& parent, double y, double width, const Infobox& box) {
    static constexpr std::array<Color, 6> PALETTE{{{0.22, 0.42, 0.62},
                                                   {0.62, 0.3, 0.33},
                                                   {0.24, 0.5, 0.42},
                                                   {0.5, 0.36, 0.62},
                                                   {0.7, 0.48, 0.2},
                                                   {0.34, 0.42, 0.5}}};
    constexpr double INSET = 10, SIZE = 13;
    double w = across(width), inside = w - 2 * INSET, at = INSET;
    Ref<Group> group = parent.add<Group>();
    group->x = MARGIN;
    group->y = y;
    Ref<Rect> ground = outlined(group, 0, 0, w, 0, SOFT);

    auto centred = [&](const std::string& text, kit::LabelOptions options) {
        options.width = inside;
        options.align = Align::CENTER;
        options.anchorX = 0.5;
        Ref<Label> line = label(group, text, w / 2, at, options);
        at += line->height();
    };
    centred(box.title, {.font = SERIF, .size = 20, .color = INK});
    at += 8;

    double side = std::floor(w * 0.6), left = (w - side) / 2;
    rect(group, left, at, side, side, HEAD);
    Ref<Rect> square = rect(group, left, at, side, side, engine::WHITE);
    if (std::holds_alternative<std::monostate>(box.picture)) {
        Color top = PALETTE[size_t(std::max<int64_t>(0, box.seed)) % PALETTE.size()];
        square->fill = engine::Gradient{top, {top.r / 2, top.g / 2, top.b / 2}};
        // The disc reaches over the corners.
        double size = 1.42 * side;
        Ref<Group> frame = group->add<Group>();
        frame->clip = engine::Box{left, at, side, side};
        charts::look::avatar(frame, box.title, box.seed, w / 2 - size / 2, at + 0.46 * side - size / 2, size,
                             size / 2);
    } else {
        square->fill = box.picture;
    }
    at += side + 6;
    if (!box.caption.empty()) {
        centred(box.caption, {.size = 11, .color = MUTED});
        at += 4;
    }
    at += 4;
    if (!box.band.empty()) {
        constexpr double BAND_HEIGHT = 25;
        rect(group, INSET / 2, at, w - INSET, BAND_HEIGHT, BAND);
        label(group, box.band, w / 2, at + BAND_HEIGHT / 2,
              {.font = font::bold, .size = SIZE, .color = INK, .anchorX = 0.5, .anchorY = 0.5});
        at += BAND_HEIGHT + 5;
    }
    double column = std::floor(inside * 0.38);
    for (const Infobox::Row& row : box.rows) {
        Ref<Label> head = label(group, row.label, INSET, at + 3,
                                {.font = font::bold, .size = SIZE, .color = INK, .width = column - 6});
        double x = INSET + column, room = inside - column;
        Ref<Label> value =
            label(group, row.value, x, at + 3, {.size = SIZE, .color = row.onTap ? LINK : INK, .width = room});
        double high = std::max(head->height(), value->height()) + 7;
        if (row.onTap) tapArea(group, x - 4, at - 2, room + 8, high + 4, row.onTap, value);
        at += high;
    }
    ground->h = at + 3;
    return y + at + 18;
}

double table(Group& parent, double y, double width, const std::vector<std::string>& headers,
             const std::vector<std::vector<Item>>& rows, const std::vector<double>& fractions) {
    constexpr double ROW = 29, INSET = 7, SIZE = 13;
    bool headed = std::ranges::any_of(headers, [](const std::string& text) { return !text.empty(); });
    auto cells = [&](const std::function<void(size_t column, double x, double w)>& draw) {
        double x = MARGIN;
        for (size_t column = 0; column < headers.size(); column++) {
            double w = fractions[column] * across(width);
            draw(column, x, w);
            x += w;
        }
        y += ROW;
    };
    auto text = [&](const std::string& words, double x, double w, bool centre, const char* face, Color tint) {
        Ref<Label> shown =
            label(parent, words, centre ? x + w / 2 : x + INSET, y + ROW / 2,
                  {.font = face, .size = SIZE, .color = tint, .anchorX = centre ? 0.5 : 0, .anchorY = 0.5});
        kit::shrink(shown, w - (w < 60 ? 4 : 2 * INSET - 4), 7, 0.5);
    };
    // Lines between cells are shared: each box reaches over the next one's edge.
    auto ground = [&](double x, double w, Color fill) { return outlined(parent, x, y, w + 1, ROW + 1, fill); };

    if (headed)
        cells([&](size_t column, double x, double w) {
            ground(x, w, HEAD);
            text(headers[column], x, w, true, font::bold, INK);
        });
    for (const std::vector<Item>& row : rows)
        cells([&](size_t column, double x, double w) {
            bool heads = !headed && column == 0;
            ground(x, w, heads ? SOFT : PAGE);
            if (column >= row.size()) return;
            const Item& cell = row[column];
            text(cell.text, x, w, column > 0, heads ? font::semi : font::regular, cell.onTap ? LINK : INK);
            if (cell.onTap) tapArea(parent, x, y, w, ROW, cell.onTap);
        });
    return y + 16;
}

std::string life(const std::string& bio, const std::string& tag) {
    std::string text = bio;
    for (std::string_view before : {" with ", " through "}) // nobody works with "Independent"
        if (text.ends_with(std::string(before) + "Independent."))
            text.replace(text.rfind("Independent."), std::string::npos, "a label of their own.");
    text = i18n::tr(text);
    std::string words = i18n::tr(tag);
    size_t at = tag.empty() || words == tag ? std::string::npos : text.find(engine::utf8::lower(tag));
    return at == std::string::npos ? text : text.replace(at, tag.size(), words);
}

double button(Group& parent, double y, double width, const std::string& text, Handler onTap) {
    constexpr double HEIGHT = 40;
    Ref<Rect> ground = rect(parent, MARGIN, y, across(width), HEIGHT, LINK, 5);
    kit::shrink(label(parent, text, width / 2, y + HEIGHT / 2,
                      {.font = font::bold, .size = 14, .color = engine::WHITE, .centred = true}),
                across(width) - 16, 9);
    kit::onTap(ground, std::move(onTap));
    return y + HEIGHT + 12;
}

// ---- forms

Field field(Group& parent, double y, double width, engine::FieldOptions options, double height) {
    constexpr double INSET = 10;
    Ref<Rect> ground = outlined(parent, MARGIN, y, across(width), height, PAGE, 4);
    options.font = font::regular;
    options.color = INK;
    Ref<engine::TextField> input = parent.add<engine::TextField>(
        across(width) - 2 * INSET, height - 2 * (options.several ? INSET - 2 : 4), options);
    input->x = MARGIN + across(width) / 2;
    input->y = y + height / 2;
    ground->onTap([input](const engine::Tap&) {
        input->focus();
        return true;
    });
    return {input, y + height + 14};
}

double choices(Group& parent, double y, double width, const std::string& title,
               const std::vector<std::string>& choices, size_t chosen, std::function<void(size_t)> onChoose) {
    constexpr double HEIGHT = 28, LINE = 34, INSET = 12, BETWEEN = 8;
    struct Chip {
        Ref<Rect> pill;
        Ref<Label> words;
        void show(bool chosen) const {
            pill->fill = chosen ? LINK : SOFT;
            pill->stroke = Stroke{.paint = chosen ? LINK : BORDER, .width = 1};
            words->fill = chosen ? PAGE : INK;
        }
    };
    auto chips = std::make_shared<std::vector<Chip>>();
    y = subsection(parent, y, width, title);
    double x = MARGIN;
    for (size_t i = 0; i < choices.size(); i++) {
        Ref<Label> words = label(parent, choices[i], 0, 0, {.size = 13, .anchorY = 0.5});
        kit::shrink(words, across(width) - 2 * INSET, 9);
        double w = words->width() + 2 * INSET;
        if (x + w > width - MARGIN && x > MARGIN) {
            x = MARGIN;
            y += LINE;
        }
        Ref<Rect> pill = outlined(parent, x, y, w, HEIGHT, SOFT, HEIGHT / 2);
        words->toFront();
        words->x = x + INSET;
        words->y = y + HEIGHT / 2;
        chips->push_back({pill, words});
        chips->back().show(i == chosen);
        kit::onTap(pill, [=] {
            for (size_t other = 0; other < chips->size(); other++) (*chips)[other].show(other == i);
            onChoose(i);
        });
        x += w + BETWEEN;
    }
    return y + LINE + 10;
}

} // namespace game::artist::look
