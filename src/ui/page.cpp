#include "ui/page.h"

#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/even.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>

namespace game::ui::page {

namespace color = theme::color;
namespace font = theme::font;
namespace type = theme::type;
using kit::label;
using kit::rect;
using kit::shrink;

namespace {

Ref<Image> picture(Group& parent, const std::string& file, double x, double y, double size, double alpha = 1) {
    Ref<Image> image = engine::addImage(parent, file, size, size);
    if (image) {
        image->x = x;
        image->y = y;
        image->alpha = alpha;
    }
    return image;
}

Gradient dyed(Color color) { return {color, {0.55 * color.r, 0.42 * color.g, 0.6 * color.b}}; }

// A square that holds an icon or a letter at the start of a row.
Ref<Rect> tile(Group& parent, double centerX, double centerY, double size, Color color) {
    Ref<Rect> ground = rect(parent, centerX - size / 2, centerY - size / 2, size, size, color, 0.28 * size);
    ground->fill = dyed(color);
    return ground;
}

constexpr double END = 24; // free room behind the last row

// The card of a release or song with its picture.
constexpr double CARD_HEIGHT = SONG_HEIGHT, COVER = 52, COVER_INSET = 10, CARD_TEXT = 76;

Ref<Rect> pictureCard(Group& content, double y, double width, const std::string& file) {
    Ref<Rect> card =
        kit::surface(content, 0, y, width, CARD_HEIGHT, {.radius = ROW_RADIUS, .paint = color::surfaceRaised});
    cover(content, file, COVER_INSET, y + COVER_INSET, COVER)->radius = ROW_RADIUS - COVER_INSET;
    return card;
}

} // namespace

// ---- the frame

Ref<Image> wallpaper(Group& parent) {
    constexpr double WIDTH = 1080, HEIGHT = 1920; // of the picture
    theme::ScreenRect screen = theme::screen();
    double scale = std::max(screen.width / WIDTH, screen.fullHeight / HEIGHT);
    Ref<Image> image = engine::addImage(parent, WALLPAPER, std::ceil(WIDTH * scale), std::ceil(HEIGHT * scale));
    if (image) {
        image->x = screen.centerX;
        image->y = screen.fullTop + screen.fullHeight / 2;
        image->alpha = WALLPAPER_ALPHA;
    }
    return image;
}

void backdrop(Group& parent) {
    theme::ScreenRect screen = theme::screen();
    rect(parent, screen.left, screen.fullTop, screen.width, screen.fullHeight, color::background);
    wallpaper(parent);
}

// Right-aligned figures in the header; answers the width that they take.
static double purse(Group& parent, const HeaderOptions& options) {
    theme::ScreenRect screen = theme::screen();
    bool both = options.cash && options.energy;
    double right = screen.right - MARGIN, y = screen.top + 30 - (both ? 10 : 0), width = 0;
    amounts() = {};
    if (options.cash) {
        Ref<Label> figure = label(parent, numbers::money(double(*options.cash)), right, y,
                                  {.font = theme::font::black,
                                   .size = 14,
                                   .color = *options.cash < 0 ? color::bad : color::good,
                                   .anchorX = 1,
                                   .anchorY = 0.5});
        amounts().cash = figure;
        width = figure->width();
        y += 20;
    }
    if (options.energy) {
        Ref<Label> figure =
            label(parent, std::to_string(*options.energy), right, y,
                  {.font = theme::font::black, .size = 14, .color = accent::blue, .anchorX = 1, .anchorY = 0.5});
        amounts().energy = figure;
        icons::draw(parent, "energy", right - figure->width() - 10, y, 14, accent::blue);
        width = std::max(width, figure->width() + 20);
    }
    return width > 0 ? width + 12 : 0;
}

double header(Group& parent, const std::string& title, const HeaderOptions& given) {
    HeaderOptions options = given;
    options.rightReserve += purse(parent, given);
    theme::ScreenRect screen = theme::screen();
    double left = screen.left + MARGIN, top = screen.top + 8;
    if (options.onBack) kit::roundBack(parent, left, top + 4, options.onBack); // level with the title

    if (!options.large) {
        bool two = !options.subtitle.empty();
        double x = options.onBack ? left + 30 : left;
        double deeper = two && i18n::isRTL() ? 3 : 0; // Arabic letters reach far below their line
        Ref<Label> text =
            label(parent, title, x, top + (two ? 14 : 22) - deeper, {.style = type::title2, .anchorY = 0.5});
        if (deeper > 0) text->size = text->size - deeper;
        double room = screen.right - MARGIN - options.rightReserve - x;
        if (!two)
            fit::inTwoLines(text, room, 42, 9);
        else
            engine::fitText(text, {.width = room, .smallest = 13, .ending = "…"});
        if (two)
            shrink(label(parent, options.subtitle, x, top + 33 + deeper, {.style = type::footnote, .anchorY = 0.5}),
                   room, 10);
        return top + 54;
    }

    double row = options.onBack ? top + 44 : top + 4;
    double reserve = options.onBack ? 0 : options.rightReserve; // below the buttons there is room
    Ref<Label> text = label(parent, title, left, row + 18, {.style = type::largeTitle, .anchorY = 0.5});
    shrink(text, screen.right - MARGIN - left - reserve, 14);
    double y = row + 38;
    if (!options.subtitle.empty()) {
        label(parent, options.subtitle, left, y + 7, {.style = type::subhead, .anchorY = 0.5});
        y += 22;
    }
    return y + 10;
}

Ref<Rect> headerAction(Group& parent, const std::string& iconFile, Handler onTap, bool enabled) {
    constexpr double SIZE = 36;
    theme::ScreenRect screen = theme::screen();
    double x = screen.right - MARGIN - SIZE, y = screen.top + 12;
    Ref<Rect> ground = kit::surface(parent, x, y, SIZE, SIZE,
                                    {.radius = SIZE / 2, .paint = enabled ? accent::teal : color::disabled});
    picture(parent, iconFile, x + SIZE / 2, y + SIZE / 2, 18, enabled ? 1 : 0.35);
    if (enabled) kit::onTap(ground, std::move(onTap));
    return ground;
}

namespace {

// As wide as the screen, so that shadows and shelves aren't cut at the margins; the content keeps to them.
Ref<ScrollView> list(Group& parent, double top, double bottomReserve) {
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> view = parent.add<ScrollView>(screen.width, screen.bottom - top - bottomReserve);
    view->x = screen.left;
    view->y = top;
    view->content().x = MARGIN;
    view->endReserve = END;
    return view;
}

} // namespace

Ref<ScrollView> scroll(Group& parent, double top, const Build& build, double bottomReserve) {
    Ref<ScrollView> view = list(parent, top, bottomReserve);
    Group& content = view->content();
    double height = build(content, view->width() - 2 * MARGIN);
    motion::cascade(content);
    rect(content, 0, height, 1, 0, engine::BLACK.withAlpha(0));
    return view;
}

void backOverPicture(Group& parent, ScrollView& list, double high, Color ground, kit::Handler onBack) {
    constexpr double HEIGHT = 54, DISC = 18, FADES = 30;
    theme::ScreenRect screen = theme::screen();
    double height = screen.top - screen.fullTop + HEIGHT, gone = std::max(high - height, FADES);
    Ref<Rect> bar = rect(parent, screen.left, screen.fullTop, screen.width, height, ground);
    bar->onTap([bar = &*bar](const engine::Tap&) { return bar->alpha > 0.5; });
    Ref<Circle> disc = parent.add<Circle>(DISC);
    disc->fill = engine::BLACK.withAlpha(0.5);
    disc->takesTouches = false;
    engine::Box arrow = kit::backButton(parent, std::move(onBack)).glyph->screenBounds();
    disc->x = arrow.x + arrow.width / 2;
    disc->y = arrow.y + arrow.height / 2;
    list.onScroll = [=](double position) {
        bar->alpha = std::clamp((position - gone) / FADES + 1, 0.0, 1.0);
        disc->alpha = 1 - bar->alpha;
    };
    list.onScroll(list.position());
}

Ref<ScrollView> rows(Group& parent, double top, size_t count, double height, const BuildRow& build,
                     double bottomReserve) {
    Ref<ScrollView> view = list(parent, top, bottomReserve);
    double width = view->width() - 2 * MARGIN;
    view->rows(count, height + GAP, [=](Group& row, size_t index) { build(row, width, index); });
    motion::cascade(view->content());
    return view;
}

engine::ScrollView* list(Group& view) {
    for (size_t i = 0; i < view.count(); i++) {
        Object& child = view.child(i);
        if (auto* found = dynamic_cast<engine::ScrollView*>(&child); found && !found->horizontal()) return found;
        if (auto* group = dynamic_cast<Group*>(&child))
            if (engine::ScrollView* found = list(*group)) return found;
    }
    return nullptr;
}

Amounts& amounts() {
    static Amounts shown;
    return shown;
}

namespace {

constexpr double SIGN = 84; // of an empty list

constexpr double RINGS = 3, APART = 0.3; // apart as a part of what stands in them

// The light and the rings of a loudspeaker round something of this size.
void shine(Group& parent, double x, double y, double size, Color accent) {
    if (Ref<Image> glow = picture(parent, "images/ui/glow.png", x, y, 4.4 * size, 0.35)) {
        glow->tint = accent;
        glow->blend = engine::Blend::ADD;
        glow->takesTouches = false;
    }
    for (int i = 1; i <= RINGS; i++) {
        Ref<Circle> ring = parent.add<Circle>(size * (0.5 + APART * i));
        ring->x = x;
        ring->y = y;
        ring->fill = Paint{};
        ring->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.13 - 0.035 * i), .width = 1.2};
        ring->takesTouches = false;
    }
}

double sign(Group& parent, double x, double y, double room, const std::string& text, const std::string& iconFile,
            Color accent) {
    constexpr double WIDEST = 280;
    shine(parent, x, y, SIGN, accent);
    Ref<Group> tile = parent.add<Group>();
    tile->x = x;
    tile->y = y;
    if (std::string thing = icons::thing(iconFile); thing.empty() || !picture(tile, thing, 0, 0, 1.5 * SIGN)) {
        rect(tile, -SIGN / 2, -SIGN / 2, SIGN, SIGN, accent, 0.3 * SIGN)->fill = dyed(accent);
        picture(tile, iconFile, 0, 0, 0.46 * SIGN);
    }
    motion::pop(tile, 0.86, 420);
    double below = y + SIGN * (0.5 + APART * RINGS) + 14;
    Ref<Label> words = label(parent, text, x, below,
                             {.font = font::black,
                              .size = 17,
                              .color = color::secondaryLabel,
                              .width = std::min(WIDEST, room),
                              .align = engine::Align::CENTER,
                              .anchorX = 0.5});
    fit::balance(words);
    return below + words->height();
}

} // namespace

void nothing(Group& parent, double top, const std::string& text, const std::string& iconFile, Color accent) {
    theme::ScreenRect screen = theme::screen();
    double y = top + std::clamp(0.34 * (screen.bottom - top), 1.3 * SIGN, 2.5 * SIGN);
    sign(parent, screen.centerX, y, screen.width - 2 * MARGIN, text, iconFile, accent);
}

double blank(Group& content, double width, double y, const std::string& text, const std::string& iconFile,
             Color accent, const std::string& more) {
    y = sign(content, width / 2, y + 1.9 * SIGN, width, text, iconFile, accent);
    if (more.empty()) return y;
    Ref<Label> below =
        label(content, more, width / 2, y + 6,
              {.style = type::subhead, .width = 0.8 * width, .align = Align::CENTER, .anchorX = 0.5});
    fit::balance(below);
    return y + 6 + below->height();
}

void ornament(Group& parent, double top, const std::string& file, Color accent, double bottomReserve) {
    constexpr double LEAST = 150, MOST = 170;
    theme::ScreenRect screen = theme::screen();
    double room = screen.bottom - top - bottomReserve;
    if (room < LEAST) return;
    double size = std::min(0.5 * room, MOST), y = top + 0.48 * room;
    shine(parent, screen.centerX, y, 0.8 * size, accent);
    if (Ref<Image> thing = picture(parent, file, screen.centerX, y, size)) {
        thing->takesTouches = false;
        motion::pop(thing, 0.86, 420);
    }
}

double banner(Group& parent, double y, double width, const Banner& banner) {
    constexpr double INSET = 16, THING = 92;
    auto toward = [](Color from, Color to, double part) {
        return Color{from.r + (to.r - from.r) * part, from.g + (to.g - from.g) * part,
                     from.b + (to.b - from.b) * part};
    };
    Ref<Rect> card = kit::surface(parent, 0, y, width, 0,
                                  {.paint = Gradient{toward(banner.tint, color::background, 0.5),
                                                     toward(banner.tint, color::background, 0.86)}});
    card->stroke = engine::Stroke{.paint = banner.tint.withAlpha(0.45), .width = 1};
    std::vector<Ref<Label>> lines;
    double room = width - 2 * INSET - (banner.picture.empty() ? 0 : THING + 4), below = y + INSET - 2;
    auto line = [&](const std::string& text, const kit::LabelOptions& options, double gap) {
        if (text.empty()) return;
        lines.push_back(label(parent, text, INSET, below, options));
        fit::keepParts(lines.back());
        below += lines.back()->height() + gap;
    };
    line(banner.caption,
         {.font = font::semi,
          .size = 12,
          .color = banner.captionColor.value_or(toward(banner.tint, engine::WHITE, 0.45)),
          .width = room},
         3);
    if (!banner.title.empty()) {
        Ref<Label> title = label(parent, banner.title, INSET, below,
                                 {.font = font::black, .size = 28, .color = banner.titleColor, .width = room});
        bool amount = banner.title.find(' ') == std::string::npos; // is never broken in two
        engine::fitText(title, {.height = amount ? 38.0 : 68.0, .smallest = 17});
        lines.push_back(title);
        below += title->height() + 3;
    }
    for (const std::string& text : {banner.text, banner.more})
        line(text, {.font = font::medium, .size = 13, .color = engine::WHITE.withAlpha(0.72), .width = room}, 2);
    if (double least = y + THING + 0.5 * INSET; !banner.picture.empty() && below < least) {
        for (Ref<Label> line : lines) line->y = line->y + (least - below) / 2;
        below = least;
    }
    if (banner.part) {
        below += 10;
        kit::progressBar(parent, INSET, below, width - 2 * INSET, 6, *banner.part,
                         toward(banner.tint, engine::WHITE, 0.25));
        below += 6;
    }
    double height = below + INSET - y, x = width - INSET - THING / 2;
    card->h = height;
    double middle = y + (banner.part ? height - INSET : height) / 2;
    if (!banner.picture.empty()) {
        if (Ref<Image> glow = picture(parent, "images/ui/glow.png", x, middle, 1.6 * THING, 0.55)) {
            glow->tint = banner.tint;
            glow->takesTouches = false;
        }
        if (Ref<Image> thing = picture(parent, banner.picture, x, middle, THING)) thing->takesTouches = false;
    }
    if (banner.onTap) kit::onTap(card, banner.onTap);
    return y + height + GAP;
}

// ---- grouped lists

double sectionHeader(Group& parent, double y, const std::string& text) {
    shrink(label(parent, text, MARGIN, y + 6, {.style = type::sectionHeader}), theme::screen().width - 4 * MARGIN,
           9);
    return y + 28;
}

namespace {

bool showsChevron(const GroupRow& row) { return row.onTap && row.chevron && !row.destructive; }

// What stands in all rows alike has letters of one size.
struct Words {
    std::vector<Ref<Label>> titles, subtitles, values;
};

Grouped::Row groupRow(Group& parent, const GroupRow& row, double y, double width, double height, Words& words) {
    double middle = y + height / 2;
    bool hasTile = !row.icon.empty() || !row.iconText.empty();
    double left = hasTile ? 56 : 16;
    double right = width - 16 - (showsChevron(row) ? 18 : 0);

    Grouped::Row drawn;
    drawn.area = rect(parent, 0, y, width, height, color::secondaryGroupedBackground.withAlpha(0.01));
    if (hasTile) {
        constexpr double CENTER = 29;
        tile(parent, CENTER, middle, 30, row.tint);
        if (!row.icon.empty())
            picture(parent, row.icon, CENTER, middle, 18);
        else
            label(parent, row.iconText, CENTER, middle,
                  {.font = font::bold, .size = 13, .anchorX = 0.5, .anchorY = 0.5});
    }

    bool two = !row.subtitle.empty();
    std::optional<Color> titleColor = row.destructive ? color::bad : row.titleColor;
    drawn.caption = label(parent, row.title, left, two ? middle - 9 : middle,
                          {.style = type::body, .color = titleColor, .anchorY = 0.5});
    double titleRoom = right - left;
    if (!row.value.empty()) {
        Ref<Label> value = label(parent, row.value, right, middle,
                                 {.style = type::callout,
                                  .color = color::secondaryLabel,
                                  .align = Align::RIGHT,
                                  .anchorX = 1,
                                  .anchorY = 0.5});
        shrink(value, titleRoom * 0.55, 10);
        words.values.push_back(value);
        titleRoom -= value->width() + 12;
    }
    if (two) {
        // Somewhat smaller, or cut: one endless name doesn't make the letters of all rows tiny.
        engine::fitText(drawn.caption, {.width = titleRoom, .smallest = drawn.caption->size, .ending = "…"});
        words.subtitles.push_back(
            label(parent, row.subtitle, left, middle + 11, {.style = type::footnote, .anchorY = 0.5}));
        shrink(words.subtitles.back(), titleRoom, 9, 0.5);
    } else
        fit::inTwoLines(drawn.caption, titleRoom, 39, 11);
    words.titles.push_back(drawn.caption);
    if (showsChevron(row)) kit::chevron(parent, width - 18, middle);
    if (row.onTap) kit::onTap(drawn.area, row.twice ? kit::twice(drawn.caption, row.onTap) : row.onTap);
    return drawn;
}

} // namespace

Grouped group(Group& parent, double y, double width, const std::vector<GroupRow>& rows, double gap) {
    auto heightOf = [](const GroupRow& row) {
        return row.height > 0 ? row.height : row.subtitle.empty() ? 50.0 : 60.0;
    };
    double height = 0;
    for (const GroupRow& row : rows) height += heightOf(row);
    kit::surface(parent, 0, y, width, height,
                 {.radius = theme::radius::group, .paint = color::secondaryGroupedBackground});

    Grouped list;
    Words words;
    for (const GroupRow& row : rows) {
        double rowHeight = heightOf(row);
        list.rows.push_back(groupRow(parent, row, y, width, rowHeight, words));
        y += rowHeight;
        if (&row != &rows.back()) {
            double left = row.icon.empty() && row.iconText.empty() ? 16 : 56;
            rect(parent, left, y - 0.5, width - left, 1, color::separator);
        }
    }
    even(words.titles, 12);
    even(words.subtitles, 10);
    even(words.values, 12);
    list.bottom = y + gap;
    return list;
}

// ---- single rows

Row row(Group& parent, double y, double w, double h, const RowOptions& options) {
    constexpr double LEFT = 14, TEXT_GAP = 12;
    double middle = y + h / 2;
    Row row{.contentLeft = 16};
    row.surface = kit::surface(parent, 0, y, w, h,
                               {.radius = theme::radius::group, .paint = color::secondaryGroupedBackground});
    if (!options.flagImage.empty()) {
        constexpr double FRAME = 3;
        double height = options.flagHeight > 0 ? options.flagHeight : std::min(24.0, h - 24), width = 1.5 * height;
        rect(parent, LEFT - FRAME, middle - height / 2 - FRAME, width + 2 * FRAME, height + 2 * FRAME,
             color::background, 8);
        if (Ref<Image> flag = engine::addImage(parent, options.flagImage, width, height)) {
            flag->x = LEFT + width / 2;
            flag->y = middle;
        }
        row.contentLeft = LEFT + width + 2 * FRAME + TEXT_GAP;
    } else if (options.accent) {
        double size = std::min(h - 20, 36.0), x = LEFT + size / 2;
        auto text = [&](const std::string& text, const std::string& own, double ownSize, double part, Color color) {
            label(parent, text, x, middle,
                  {.font = own.empty() ? font::black : own,
                   .size = ownSize > 0 ? ownSize : part * size,
                   .color = color,
                   .anchorX = 0.5,
                   .anchorY = 0.5});
        };
        tile(parent, x, middle, size, *options.accent);
        if (options.flag.ends_with(".png"))
            picture(parent, options.flag, x, middle, 0.58 * size);
        else if (!options.flag.empty())
            text(options.flag, options.flagFont, options.flagSize, 0.55, color::text);
        else if (!options.icon.empty())
            picture(parent, options.icon, x, middle, 0.52 * size);
        else if (!options.glyph.empty())
            text(options.glyph, options.glyphFont, options.glyphSize, 0.42, color::text);
        row.contentLeft = LEFT + size + TEXT_GAP;
    }
    if (options.chevron) kit::chevron(parent, w - 18, middle);
    return row;
}

Ref<Rect> cover(Group& parent, const std::string& file, double x, double y, double size) {
    if (printCover && !engine::files::exists(file)) printCover(file);
    Ref<Rect> cover = rect(parent, x, y, size, size, engine::WHITE);
    cover->fill = engine::PictureFill{.file = engine::files::exists(file) ? file : "nophoto.jpg"};
    return cover;
}

Ref<ScrollView> releaseList(Group& parent, double top, const std::vector<Release>& items, const std::string& prefix,
                            std::function<void(const Release& item)> onTap) {
    constexpr double ARROW = 34;
    return rows(parent, top, items.size(), CARD_HEIGHT, [=](Group& row, double width, size_t index) {
        const Release& item = items[index];
        Ref<Rect> card = pictureCard(row, 0, width, prefix + std::to_string(item.id) + ".jpg");
        engine::fitText(
            label(row, i18n::named(item.title), CARD_TEXT, 25, {.font = font::black, .size = 16, .anchorY = 0.5}),
            {.width = width - CARD_TEXT - ARROW, .smallest = 13, .ending = "..."});
        label(row, item.year, CARD_TEXT, 48,
              {.font = font::semi, .size = 13, .color = color::textDim, .anchorY = 0.5});
        kit::chevron(row, width - 18, CARD_HEIGHT / 2);
        kit::onTap(card, [=] { onTap(item); });
    });
}

void songRow(Group& row, double width, const Song& song, const std::string& subtitle) {
    constexpr std::array MONTHS{"JAN", "FEB", "MAR",  "APR", "MAY", "JUN",
                                "JUL", "AUG", "SEPT", "OCT", "NOV", "DEC"};
    constexpr double RIGHT = 14;
    pictureCard(row, 0, width, covers::song(song.id, song.album));
    size_t month = std::clamp((song.month + 3) / 4, 1, 12);
    Ref<Label> date =
        label(row, std::string(MONTHS[month - 1]) + " " + std::to_string(song.year), width - RIGHT, 20,
              {.font = font::bold,
               .size = 10,
               .color = color::textDim,
               .align = Align::RIGHT,
               .anchorX = 1,
               .anchorY = 0.5});
    Ref<Label> title =
        label(row, i18n::named(song.title), CARD_TEXT, 20, {.font = font::black, .size = 15, .anchorY = 0.5});
    engine::fitText(title,
                    {.width = width - CARD_TEXT - RIGHT - date->width() - 8, .smallest = 11, .ending = "..."});
    engine::fitText(label(row, subtitle, CARD_TEXT, 48,
                          {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    {.width = width - CARD_TEXT - RIGHT, .smallest = 10, .ending = "..."});
}

double songRows(Group& content, double width, const std::vector<Song>& songs,
                const std::function<std::string(const Song& song)>& subtitleOf) {
    double y = 0;
    for (const Song& song : songs) {
        Ref<Group> row = content.add<Group>();
        row->y = y;
        songRow(row, width, song, subtitleOf(song));
        y += SONG_HEIGHT + GAP;
    }
    return y;
}

ActionRow actionRow(Group& parent, double y, const std::string& text, const std::string& icon, Paint paint,
                    std::function<void(Ref<Group> row)> onTap, bool disabled) {
    constexpr double HEIGHT = 44;
    theme::ScreenRect screen = theme::screen();
    double width = screen.width - 2 * MARGIN, left = -width / 2; // drawn about its centre
    ActionRow row{.group = parent.add<Group>(), .centerY = y + HEIGHT / 2};
    row.group->x = screen.centerX;
    row.group->y = row.centerY;
    row.card = kit::glass(row.group, left, -HEIGHT / 2, width, HEIGHT,
                          {.radius = HEIGHT / 2,
                           .shadow = !disabled,
                           .soft = true,
                           .tint = disabled ? Paint(color::disabled) : paint,
                           .tintAlpha = 0.62})
                   .ground;
    row.image = picture(row.group, "images/" + icon + ".png", left + 28, 0, 20, disabled ? 0.25 : 0.5);
    row.caption =
        label(row.group, text, left + 52, 0,
              {.font = font::semi, .size = 15, .color = disabled ? color::textDim : engine::WHITE, .anchorY = 0.5});
    shrink(row.caption, width - 66, 8);
    if (!disabled && onTap) kit::onTap(row.card, [=, group = row.group] { onTap(group); });
    return row;
}

} // namespace game::ui::page
