#include "music/charts/look.h"

#include "career/genres.h"
#include "character/look/somebody.h"
#include "character/strangers/model.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/artist_catalog/catalog.h"
#include "music/charts/model.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/record.h"
#include "ui/motion.h"
#include "world/world/catalog.h"

#include <algorithm>
#include <array>

namespace game::charts::look {

using namespace ui;
using data::ChartRow;
using data::Move;
using engine::Gradient;
using kit::label;
using kit::rect;
namespace font = theme::font;

namespace {

constexpr double MARGIN = page::MARGIN;
constexpr double STAT_WIDTH = 29; // of a column of the rows: last week, peak, weeks

void fit(Ref<Label> text, double width) {
    engine::fitText(text, {.width = width, .smallest = 9, .step = 0.5, .ending = "…"});
}

double statColumn(double width, int column) { return width - 12 - STAT_WIDTH * (2.5 - column); }

std::string figure(int value) { return value > 0 ? std::to_string(value) : "-"; }

// How the line has moved, centred on (x, y).
void badge(Group& parent, double x, double y, Move move) {
    if (move == Move::NONE) return;
    if (move == Move::SAME) {
        rect(parent, x - 5, y - 1, 10, 2, MUTED, 1);
        return;
    }
    if (move == Move::UP || move == Move::DOWN) {
        if (Ref<Image> triangle = engine::addImage(parent, "images/triangle.png", 10, 10)) {
            triangle->x = x;
            triangle->y = y;
            triangle->rotation = move == Move::UP ? 180 : 0;
            triangle->tint = move == Move::UP ? UP : DOWN;
        }
        return;
    }
    bool isNew = move == Move::NEW;
    constexpr double PILL_HEIGHT = 13;
    Ref<Rect> pill = rect(parent, x, y, 0, PILL_HEIGHT, isNew ? YELLOW : INK, PILL_HEIGHT / 2);
    Ref<Label> text = label(parent, isNew ? "NEW" : "RE-ENTRY", x, y,
                            {.font = font::bold,
                             .size = isNew ? 8.5 : 7,
                             .color = isNew ? ON_YELLOW : ON_INK,
                             .anchorX = 0.5,
                             .anchorY = 0.5});
    pill->anchorX = pill->anchorY = 0.5;
    pill->w = text->width() + 10;
    if (!motion::entering()) return;
    motion::pop(pill, 1.35, 260);
    motion::pop(text, 1.35, 260);
}

// Charts abroad keep books of the player alone, and the one at home of everybody. Of the others, who is new there
// is sure to have no past.
std::string record(const ChartRow& row, int known, int ofNew) {
    return known > 0 ? std::to_string(known) : row.last > 0 ? "-" : std::to_string(ofNew);
}

// The page of the line's artist; the player's lines lead nowhere.
Handler leads(const ChartRow& row, const RowOptions& options) {
    if (row.player) return {};
    bool world = row.worldArtist > 0;
    int64_t artist = world ? row.worldArtist : row.artistId;
    if (artist == 0) return {};
    Params params{{"id", artist}, {"from", options.from}, {"fromParams", options.fromParams}};
    if (world) params.set("world", true);
    return [=] { engine::scenes::enter("artist_profile", params); }; // the chart stays as it was left
}

} // namespace

// ---- the frame

void page(Group& parent) {
    theme::ScreenRect screen = theme::screen();
    rect(parent, screen.left, screen.fullTop, screen.width, screen.fullHeight, PAGE);
}

double topBar(Group& parent, Handler onBack, const std::string& title) {
    theme::ScreenRect screen = theme::screen();
    double bottom = screen.top + 48;
    kit::roundBack(parent, screen.left + MARGIN, screen.top + 6, std::move(onBack));
    label(parent, title, screen.centerX, screen.top + 24,
          {.style = theme::type::headline, .anchorX = 0.5, .anchorY = 0.5});
    rect(parent, screen.left, bottom - 1, screen.width, 1, LINE);
    return bottom;
}

double menu(Group& parent, double y, const std::vector<std::string>& labels, size_t selected,
            std::function<void(size_t index)> onSelect) {
    constexpr double HEIGHT = 40, LEAST_GAP = 10, MOST_GAP = 30, SMALLEST = 8;
    theme::ScreenRect screen = theme::screen();
    double room = screen.width - 2 * MARGIN;
    std::vector<Ref<Label>> texts;
    for (size_t i = 0; i < labels.size(); i++)
        texts.push_back(label(parent, labels[i], 0, y + HEIGHT / 2 - 1,
                              {.font = i == selected ? font::semi : font::medium,
                               .size = 15,
                               .color = i == selected ? INK : MUTED,
                               .anchorY = 0.5}));
    auto widths = [&] {
        double sum = 0;
        for (Ref<Label> text : texts) sum += text->width();
        return sum;
    };
    double gaps = std::max<double>(1, double(texts.size()) - 1);
    while (widths() + gaps * LEAST_GAP > room && texts[0]->size > SMALLEST)
        for (Ref<Label> text : texts) text->size -= 0.5;
    double gap = std::clamp((room - widths()) / gaps, LEAST_GAP, MOST_GAP);
    double x = screen.left + MARGIN;
    for (size_t i = 0; i < texts.size(); i++) {
        double width = texts[i]->width();
        texts[i]->x = x;
        if (i == selected)
            rect(parent, x, y + HEIGHT - 3, width, 3, theme::color::tint, 1.5);
        else
            kit::onTap(
                rect(parent, x - gap / 2, y, width + gap, HEIGHT, PAGE.withAlpha(0.01)), [=] { onSelect(i); },
                texts[i]);
        x += width + gap;
    }
    rect(parent, screen.left, y + HEIGHT, screen.width, 1, LINE);
    return y + HEIGHT + 1;
}

Ref<ScrollView> scroll(Group& parent, double top,
                       const std::function<double(ScrollView& list, double width)>& build) {
    constexpr double END = 24; // free room behind the last row
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> list = parent.add<ScrollView>(screen.width, screen.bottom - top);
    list->x = screen.left;
    list->y = top;
    list->endReserve = END;
    double height = build(list, screen.width);
    if (list->length() < height) list->setLength(height);
    motion::fadeIn(list, 200);
    return list;
}

double header(Group& parent, double y, double width, const std::string& title, const std::string& subtitle) {
    fit(label(parent, title, MARGIN, y + 30, {.font = DISPLAY, .size = 34, .anchorY = 0.5}), width - 2 * MARGIN);
    y += 52;
    if (subtitle.empty()) return y;
    fit(label(parent, subtitle, MARGIN, y + 6, {.font = font::medium, .size = 13, .color = MUTED, .anchorY = 0.5}),
        width - 2 * MARGIN);
    return y + 24;
}

std::string title(std::string_view market, data::Kind kind) {
    bool songs = kind == data::Kind::SONGS;
    if (market == "us") return songs ? "THE HOT 100" : "THE HOT 200";
    if (market == "global") return songs ? "GLOBAL 200" : "GLOBAL 100 ALBUMS";
    return engine::utf8::upper(world::catalog::get(market)->name.english) + (songs ? " TOP 50" : " TOP 20 ALBUMS");
}

double empty(Group& parent, double y, double width, const std::string& text) {
    constexpr double HEIGHT = 190, DISC = 66;
    double middle = y + HEIGHT / 2;
    Ref<Rect> sleeve = rect(parent, width / 2 - DISC / 2, middle - DISC, DISC, DISC, engine::WHITE, 14);
    sleeve->fill = engine::PictureFill{.file = "nophoto.jpg"};
    sleeve->alpha = 0.8;
    label(parent, text, width / 2, middle + 28,
          {.font = font::medium, .size = 15, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
    return y + HEIGHT;
}

double fill(ScrollView& list, double y, size_t count, double pitch,
            std::function<void(Group& row, size_t index)> draw) {
    size_t first = list.content().count();
    list.rows(count, pitch, std::move(draw), y);
    motion::cascade(list.content(), {.top = y, .rowHeight = pitch, .from = first});
    return y + double(count) * pitch;
}

// ---- lines of a chart

Color artistColor(int64_t artist) {
    static constexpr std::array<Color, 8> PALETTE{{{0.91, 0.33, 0.44},
                                                   {0.96, 0.55, 0.24},
                                                   {0.2, 0.62, 0.93},
                                                   {0.6, 0.42, 0.95},
                                                   {0.16, 0.7, 0.6},
                                                   {0.86, 0.36, 0.72},
                                                   {0.87, 0.68, 0.2},
                                                   {0.4, 0.5, 0.95}}};
    return PALETTE[size_t(std::max<int64_t>(artist, 0)) % PALETTE.size()];
}

// Three of its members, close together in a disc; always the same ones.
static void group(Group& parent, const std::string& name, double x, double y, double size, const Paint& ground) {
    namespace portrait = ui::avatar;
    struct Place {
        double x, foot, size; // parts of the disc
    };
    constexpr std::array<Place, 3> PLACES{{{0.25, 0.98, 0.68}, {0.77, 0.96, 0.68}, {0.5, 1.08, 0.78}}};
    constexpr double CROWN = 310, SHOULDERS = 805; // rows of the portrait that are seen
    constexpr int YOUNG = 30;                      // newcomers aren't grey
    Ref<Group> frame = parent.add<Group>();
    frame->x = x;
    frame->y = y;
    frame->takesTouches = false;
    Ref<engine::Circle> disc = frame->add<engine::Circle>(size / 2);
    disc->x = disc->y = size / 2;
    disc->fill = ground;
    frame->clip = engine::Box{0, 0, size, size};
    frame->clipRadius = size / 2;
    size_t letters = name.size();
    for (const Place& place : PLACES) {
        std::string member = name + " " + std::to_string(&place - PLACES.data());
        int sex = 1 + int(letters++ % 2);
        double scale = place.size * size / (SHOULDERS - CROWN);
        portrait::draw(frame, game::look::somebody::portrait(member, sex, YOUNG),
                       {.x = place.x * size + (portrait::CANVAS_WIDTH / 2 - portrait::FACE_X) * scale,
                        .baseY = place.foot * size + (portrait::CANVAS_HEIGHT - SHOULDERS) * scale,
                        .scale = scale,
                        .sex = sex,
                        .shadow = false});
    }
}

void avatar(Group& parent, const std::string& name, int64_t artist, double x, double y, double size,
            double radius) {
    Color top = artistColor(artist);
    Gradient tone{top, {top.r * 0.42, top.g * 0.38, top.b * 0.5}};
    if (radius >= size / 2) {
        if (artist_catalog::catalog::isGroup(name, artist_catalog::catalog::genreOf(name)))
            return group(parent, name, x, y, size, tone);
        bool woman = strangers::genderOf(name) == strangers::Gender::WOMAN;
        return game::look::somebody::face(parent, name, woman ? 2 : 1, x + size / 2, y + size / 2, size, tone);
    }
    rect(parent, x, y, size, size, engine::WHITE, radius)->fill = tone;
    label(parent, "", x + size / 2, y + size / 2,
          {.font = DISPLAY, .size = size * 0.4, .anchorX = 0.5, .anchorY = 0.5})
        ->text = model::initials(name); // not for translation: "HQ" is a person
}

void artwork(Group& parent, const ChartRow& row, double x, double y, double size, double radius) {
    if (!row.player) {
        sleeve::draw(parent, sleeve::ofOthers(row.title, row.genre, row.year), x, y, size, radius);
        return;
    }
    std::string file = row.song ? covers::song(row.song->id, row.song->album) : covers::album(row.album);
    page::cover(parent, file, x, y, size)->radius = radius;
}

double hero(Group& parent, double y, double width, const ChartRow& row, const RowOptions& options) {
    constexpr double RADIUS = 24, INSET = 16;
    const double ART = std::clamp(theme::screen().height * 0.19, 92.0, 130.0); // smaller on short screens
    double w = width - 2 * MARGIN;
    Ref<Group> card = parent.add<Group>();
    card->x = MARGIN;
    card->y = y;
    bool holds = row.peak == 1 && row.weeks > 1 && row.last == 1;
    double textTop = INSET + ART + 22, statsTop = textTop + 42 + (holds ? 20 : 0);
    double height = options.stats ? statsTop + 48 + INSET : statsTop + 4;

    Color tone = row.player ? YELLOW : artistColor(std::max(row.artistId, row.worldArtist));
    rect(card, 0, 0, w, height, SOFT, RADIUS);
    Ref<Rect> light = rect(card, 0, 0, w, height, engine::WHITE, RADIUS);
    light->fill = Gradient{tone.withAlpha(row.player ? 0.34 : 0.42), tone.withAlpha(0.02)};
    if (Handler handler = leads(row, options)) kit::onTap(light, handler);

    // The place in large figures, the record beside it.
    double left = INSET, art = w - INSET - ART;
    Ref<Label> place = label(card, std::to_string(row.position), (left + art) / 2, INSET + ART * 0.42,
                             {.font = DISPLAY, .size = ART * 0.84, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(place, art - left - 10, 40, 4);
    badge(card, (left + art) / 2, INSET + ART - 10, row.move);
    for (int i = 3; i >= 1; i--)
        rect(card, art - i, INSET + 2 * i, ART + 2 * i, ART + i, engine::BLACK.withAlpha(0.12), 16 + i);
    artwork(card, row, art, INSET, ART, 16);

    fit(label(card, i18n::named(row.title), left, textTop, {.font = DISPLAY, .size = 22, .anchorY = 0.5}),
        w - 2 * left);
    fit(label(card, i18n::named(row.artist), left, textTop + 21,
              {.font = font::medium, .size = 14, .color = INK.withAlpha(0.62), .anchorY = 0.5}),
        w - 2 * left);
    if (holds)
        label(card, "Holds at No. 1", left, textTop + 42,
              {.font = font::semi, .size = 12, .color = YELLOW, .anchorY = 0.5});
    if (options.stats) {
        constexpr double GAP = 8;
        double box = (w - 2 * INSET - 2 * GAP) / 3, x = INSET;
        auto stat = [&](const std::string& value, const std::string& caption) {
            rect(card, x, statsTop, box, 48, engine::BLACK.withAlpha(0.32), 14);
            label(card, value, x + box / 2, statsTop + 18,
                  {.font = DISPLAY, .size = 19, .anchorX = 0.5, .anchorY = 0.5});
            kit::shrink(label(card, caption, x + box / 2, statsTop + 36,
                              {.font = font::semi, .size = 9, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5}),
                        box - 6, 8, 0.5);
            x += box + GAP;
        };
        stat(figure(row.last), "LAST WEEK");
        stat(record(row, row.peak, row.position), "PEAK POS.");
        stat(record(row, row.weeks, 1), "WKS ON CHART");
    }
    if (motion::enabled()) {
        card->alpha = 0;
        card->y += 14;
        engine::move(card, {.y = y, .alpha = 1}, {.time = 320, .delay = 60, .easing = engine::ease::outQuad});
    }
    return y + height + 16;
}

double strip(Group& parent, double y, double width, bool stats) {
    constexpr double HEIGHT = 26;
    rect(parent, 0, y, width, HEIGHT, SOFT);
    auto text = [&](const char* words, double x, double anchor, double room) {
        kit::shrink(label(parent, words, x, y + HEIGHT / 2,
                          {.font = font::semi, .size = 9, .color = MUTED, .anchorX = anchor, .anchorY = 0.5}),
                    room, 6.5, 0.5);
    };
    text("THIS WEEK", MARGIN, 0, statColumn(width, 0) - STAT_WIDTH / 2 - MARGIN);
    if (stats) {
        text("LW", statColumn(width, 0), 0.5, STAT_WIDTH - 3);
        text("PEAK", statColumn(width, 1), 0.5, STAT_WIDTH - 3);
        text("WKS", statColumn(width, 2), 0.5, STAT_WIDTH - 3);
    }
    return y + HEIGHT;
}

void chartRow(Group& row, double width, const ChartRow& line, const RowOptions& options) {
    constexpr double PLACE = 26, ART_LEFT = 50, ART = 42, TEXT = ART_LEFT + ART + 10, MIDDLE = HEIGHT / 2;
    if (line.player) {
        rect(row, 0, 0, width, HEIGHT, HIGHLIGHT);
        rect(row, 0, 0, 3, HEIGHT, YELLOW);
    }
    if (Handler handler = leads(line, options)) kit::tapArea(row, 0, 0, width, HEIGHT, handler);

    bool moves = line.move != Move::NONE;
    label(row, std::to_string(line.position), PLACE, moves ? MIDDLE - 7 : MIDDLE,
          {.font = DISPLAY, .size = line.position >= 100 ? 16.0 : 20.0, .anchorX = 0.5, .anchorY = 0.5});
    badge(row, PLACE, MIDDLE + 14, line.move);
    artwork(row, line, ART_LEFT, MIDDLE - ART / 2, ART, 9);

    double room = (options.stats ? statColumn(width, 0) - STAT_WIDTH / 2 : width - MARGIN) - TEXT - 2;
    Ref<Label> title = label(row, i18n::named(line.title), TEXT, MIDDLE - 9,
                             {.font = font::semi, .size = 14.5, .width = room, .anchorY = 0.5});
    title->lines = 2;
    bool two = title->height() > 24;
    if (two) title->size = 14;
    fit(label(row, i18n::named(line.artist), TEXT, two ? MIDDLE + 18 : MIDDLE + 10,
              {.size = 12, .color = MUTED, .anchorY = 0.5}),
        room);
    if (options.stats) {
        auto stat = [&](int column, const std::string& value, bool bright) {
            label(row, value, statColumn(width, column), MIDDLE,
                  {.font = bright ? font::bold : font::medium,
                   .size = 13,
                   .color = bright ? INK : MUTED,
                   .anchorX = 0.5,
                   .anchorY = 0.5});
        };
        stat(0, figure(line.last), false);
        stat(1, record(line, line.peak, line.position), record(line, line.peak, line.position) == "1");
        stat(2, record(line, line.weeks, 1), false);
    }
    rect(row, ART_LEFT, HEIGHT - 1, width - ART_LEFT, 1, LINE);
}

// ---- the player's history

void historyCard(Group& row, double width, data::Kind kind, const data::Entry& entry,
                 const std::string& playerName) {
    constexpr double BOX = 64, ART = 60, TEXT = MARGIN + BOX + 8 + ART + 12, MIDDLE = HISTORY_HEIGHT / 2;
    bool top = entry.peak == 1;
    rect(row, MARGIN, MIDDLE - ART / 2, BOX, ART, top ? YELLOW : SOFT, 12);
    label(row, std::to_string(entry.peak), MARGIN + BOX / 2, MIDDLE - 7,
          {.font = DISPLAY, .size = 25, .color = top ? ON_YELLOW : INK, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(
        label(row, "Peak Position", MARGIN + BOX / 2, MIDDLE + 17,
              {.font = font::medium, .size = 9, .color = top ? ON_YELLOW : MUTED, .anchorX = 0.5, .anchorY = 0.5}),
        BOX - 2, 8, 0.5);

    bool song = kind == data::Kind::SONGS;
    page::cover(row, song ? covers::song(entry.song.id, entry.song.album) : covers::album(entry.id),
                MARGIN + BOX + 8, MIDDLE - ART / 2, ART)
        ->radius = 12;

    std::string second = i18n::named(playerName), third;
    if (!song) {
        third = functions::short_yt(double(entry.sales)) + " sold · " +
                functions::short_yt(double(entry.firstWeek)) + " first week";
    } else if (entry.song.released == releases::VERSE) {
        second = entry.song.feat1;
        third = "Featuring " + playerName + (entry.song.feat2 == "-" ? "" : ", " + entry.song.feat2);
    } else if (entry.song.feat1 != "-") {
        third = "Featuring " + data::artistLine(entry.song, "").substr(2); // without the player in front
    }

    double room = width - TEXT - MARGIN;
    std::vector<std::string> lines{second};
    if (!third.empty()) lines.push_back(third);
    lines.push_back("Released " + std::string(model::month(entry.month)) + " " + std::to_string(entry.year));
    constexpr double TITLE = 19, PITCH = 15.5;
    double y = MIDDLE - (TITLE + PITCH * double(lines.size())) / 2;
    fit(label(row, song ? i18n::named(entry.song.title) : i18n::named(entry.name), TEXT, y + TITLE / 2 - 1,
              {.font = font::bold, .size = 15, .anchorY = 0.5}),
        room);
    y += TITLE + PITCH / 2;
    for (const std::string& line : lines) {
        bool last = &line == &lines.back();
        fit(label(row, line, TEXT, y,
                  {.size = last ? 10.5 : 12.0, .color = last ? MUTED.withAlpha(0.75) : MUTED, .anchorY = 0.5}),
            room);
        y += PITCH;
    }
    rect(row, MARGIN, HISTORY_HEIGHT - 1, width - MARGIN, 1, LINE);
}

} // namespace game::charts::look
