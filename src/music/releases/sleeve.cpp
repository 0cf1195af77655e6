#include "music/releases/sleeve.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/base/utf8.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/genres.h"
#include "music/collab/store.h"
#include "ui/kit.h"
#include "ui/page.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <numbers>

namespace game::releases::sleeve {

namespace {

constexpr double SIDE = 300; // drawn at this size, then scaled

struct Inks {
    Color ground, deep, bright, light;
};
constexpr std::array<Inks, 8> INKS{{
    {{0.93, 0.36, 0.28}, {0.42, 0.09, 0.25}, {1, 0.76, 0.3}, {1, 0.95, 0.85}},
    {{0.13, 0.45, 0.55}, {0.05, 0.13, 0.27}, {0.98, 0.58, 0.36}, {0.93, 0.97, 0.92}},
    {{0.45, 0.3, 0.72}, {0.16, 0.07, 0.31}, {0.98, 0.48, 0.66}, {0.98, 0.93, 1}},
    {{0.95, 0.69, 0.24}, {0.5, 0.18, 0.15}, {0.2, 0.5, 0.52}, {1, 0.97, 0.86}},
    {{0.18, 0.55, 0.41}, {0.04, 0.2, 0.22}, {0.96, 0.83, 0.38}, {0.95, 1, 0.92}},
    {{0.9, 0.45, 0.6}, {0.36, 0.11, 0.38}, {0.44, 0.78, 0.84}, {1, 0.96, 0.95}},
    {{0.23, 0.35, 0.75}, {0.07, 0.08, 0.26}, {0.95, 0.38, 0.42}, {0.93, 0.95, 1}},
    {{0.75, 0.63, 0.5}, {0.25, 0.16, 0.17}, {0.82, 0.3, 0.2}, {1, 0.97, 0.9}},
}};

// Chances that are the same whenever this sleeve is drawn.
struct Dice {
    uint64_t state;
    double operator()(double low, double high) {
        state = state * 6364136223846793005u + 1442695040888963407u;
        return low + (high - low) * double(state >> 33) / double(1ull << 31);
    }
};

void disc(Group& on, double x, double y, double radius, const Paint& fill) {
    Ref<Circle> circle = on.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = fill;
}

void polygon(Group& on, std::vector<engine::Point> points, const Paint& fill) {
    on.add<engine::Polygon>(std::move(points))->fill = fill;
}

void hipHop(Group& on, const Inks& inks, Dice& dice) { // a record, and light that falls across it
    double x = dice(110, 190), y = dice(110, 150);
    disc(on, x, y, 104, inks.deep);
    for (double radius : {92.0, 78.0, 64.0}) disc(on, x, y, radius, inks.ground.withAlpha(0.16));
    disc(on, x, y, 36, inks.bright);
    disc(on, x, y, 6, inks.deep);
    double from = dice(-60, 120);
    polygon(on, {{from, 0}, {from + 52, 0}, {from + 172, SIDE}, {from + 120, SIDE}}, inks.light.withAlpha(0.2));
}

void pop(Group& on, const Inks& inks, Dice& dice) { // balloons of colour
    const Color colors[] = {inks.bright, inks.light, inks.deep, inks.bright, inks.ground};
    for (int i = 0; i < 5; i++) {
        double x = 30 + 60 * i + dice(-22, 22), y = dice(50, 190), radius = dice(34, 66);
        disc(on, x, y, radius, colors[i].withAlpha(0.88));
        disc(on, x - 0.3 * radius, y - 0.35 * radius, 0.16 * radius, engine::WHITE.withAlpha(0.5));
    }
}

void rock(Group& on, const Inks& inks, Dice& dice) { // rays, and a bolt before them
    double x = dice(100, 200), y = dice(90, 130);
    for (int i = 0; i < 12; i++) {
        double from = i * std::numbers::pi / 6, to = from + std::numbers::pi / 12;
        polygon(on,
                {{x, y},
                 {x + 450 * std::cos(from), y + 450 * std::sin(from)},
                 {x + 450 * std::cos(to), y + 450 * std::sin(to)}},
                inks.deep.withAlpha(0.45));
    }
    auto bolt = [&](double by, const Color& tint) {
        polygon(on,
                {{x + 26 + by, y - 78 + by},
                 {x - 46 + by, y + 18 + by},
                 {x - 6 + by, y + 18 + by},
                 {x - 28 + by, y + 96 + by},
                 {x + 50 + by, y - 14 + by},
                 {x + 8 + by, y - 14 + by}},
                tint);
    };
    bolt(6, inks.deep);
    bolt(0, inks.bright);
}

void country(Group& on, const Inks& inks, Dice& dice) { // an evening sun over the hills
    disc(on, dice(80, 220), dice(95, 130), 58, inks.bright);
    auto hills = [&](double y, double high, const Color& tint) {
        std::vector<engine::Point> points{{0, SIDE}};
        double start = dice(0, 6);
        for (double x = 0; x <= SIDE; x += 10) points.emplace_back(x, y + high * std::sin(start + x / 58));
        points.emplace_back(SIDE, SIDE);
        polygon(on, std::move(points), tint);
    };
    hills(158, 18, inks.deep.withAlpha(0.45));
    hills(196, 14, inks.deep);
}

void metal(Group& on, const Inks& inks, Dice& dice) { // a black star with too many points
    double turn = dice(0, 0.5);
    auto star = [&](double outer, double inner, const Paint& fill) {
        std::vector<engine::Point> points;
        for (int i = 0; i < 26; i++) {
            double angle = turn + i * std::numbers::pi / 13, radius = i % 2 ? inner : outer;
            points.emplace_back(SIDE / 2 + radius * std::cos(angle), 122 + radius * std::sin(angle));
        }
        polygon(on, std::move(points), fill);
    };
    ui::kit::rect(on, 0, 0, SIDE, SIDE, engine::BLACK.withAlpha(0.45));
    star(150, 74, inks.bright);
    star(126, 62, inks.deep);
    disc(on, SIDE / 2, 122, 34, inks.bright);
    disc(on, SIDE / 2 + 12, 114, 30, inks.deep);
}

void jazz(Group& on, const Inks& inks, Dice& dice) { // keys, and smoke above them
    double x = dice(60, 120);
    for (int i = 0; i < 4; i++)
        disc(on, x + 46 * i, 78 + dice(-24, 24), 52 - 6 * i, (i % 2 ? inks.light : inks.bright).withAlpha(0.5));
    constexpr double KEY = SIDE / 8;
    for (int i = 0; i < 8; i++) ui::kit::rect(on, i * KEY + 1.5, 128, KEY - 3, 76, inks.light, 4);
    for (int i : {0, 1, 3, 4, 5}) ui::kit::rect(on, (i + 1) * KEY - 10, 128, 20, 46, inks.deep, 3);
}

void words(Group& on, const Sleeve& sleeve, const Inks& inks) {
    constexpr double LEFT = 20, WIDTH = SIDE - 2 * LEFT;
    // Titles and names are never translated, so the texts come after the labels.
    auto line = [&](const std::string& text, double y, const char* font, double size, double smallest, Color tint) {
        Ref<engine::Label> label =
            ui::kit::label(on, "", LEFT, y, {.font = font, .size = size, .color = tint, .anchorY = 0.5});
        label->text = engine::utf8::upper(text);
        engine::fitText(label, {.width = WIDTH, .smallest = smallest, .ending = "…"});
    };
    line(sleeve.title, 244, ui::theme::font::black, 46, 24, inks.light);
    line(sleeve.artist, 277, ui::theme::font::semi, 16, 12, inks.light.withAlpha(0.75));
}

} // namespace

Ref<Group> draw(Group& parent, const Sleeve& sleeve, double x, double y, double size) {
    constexpr std::array MOTIFS{hipHop, pop, rock, country, metal, jazz}; // in the genres' order
    Dice dice{uint64_t(sleeve.seed) * 7919 + 17};
    dice(0, 1);
    const Inks& inks = INKS[size_t(dice(0, double(INKS.size()) - 0.001))];
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->xScale = group->yScale = size / SIDE;
    group->clip = engine::Box{0, 0, SIDE, SIDE};
    Ref<Rect> ground = ui::kit::rect(group, 0, 0, SIDE, SIDE, {});
    ground->fill = engine::Gradient{inks.ground, inks.deep};
    MOTIFS[size_t(std::max(0, charts::genres::indexOf(sleeve.genre)))](group, inks, dice);
    Ref<Rect> shade = ui::kit::rect(group, 0, 190, SIDE, SIDE - 190, {});
    shade->fill = engine::Gradient{inks.deep.withAlpha(0), inks.deep};
    words(group, sleeve, inks);
    return group;
}

void small(Group& parent, const std::optional<Sleeve>& sleeve, double x, double y, double size) {
    if (sleeve) draw(parent, *sleeve, x, y, size)->clipRadius = 0.18 * SIDE;
}

void print(const Sleeve& sleeve, const std::string& file) {
    constexpr double PIXELS = 480, QUALITY = 0.85;
    Group page;
    draw(page, sleeve, 0, 0, SIDE);
    engine::photo::snapshot(page, {0, 0, SIDE, SIDE}, PIXELS / SIDE, file, QUALITY);
}

std::optional<Sleeve> ofSong(db::Connection& db, int who, int64_t song) {
    struct Row {
        std::string title, artist, genre;
    };
    // A guest verse stands on somebody else's record.
    auto row = db.row<Row>("SELECT title, CASE released WHEN 2 THEN feat1 ELSE (SELECT name FROM data WHERE who = "
                           "songs.who) END, (SELECT genre FROM item_genre WHERE kind = 'song' AND id = songs.id) "
                           "FROM songs WHERE who = ? AND id = ?",
                           who, song);
    if (!row) return {};
    return Sleeve{row->title, row->artist, row->genre, song};
}

std::optional<Sleeve> ofAlbum(db::Connection& db, int who, int64_t album) {
    struct Row {
        std::string title, artist, genre;
    };
    auto row = db.row<Row>("SELECT name, (SELECT name FROM data WHERE who = albums.who), (SELECT genre FROM "
                           "item_genre g JOIN songs ON songs.id = g.id WHERE kind = 'song' AND songs.who = "
                           "albums.who AND (album = albums.id OR album2 = albums.id) GROUP BY genre ORDER BY "
                           "COUNT(*) DESC LIMIT 1) FROM albums WHERE who = ? AND id = ?",
                           who, album);
    if (!row) return {};
    if (auto partner = collab::store::partnerOf(db, who, album)) row->artist += " & " + partner->name;
    return Sleeve{row->title, row->artist, row->genre, 3 * album + 1};
}

// What never got a picture, such as a guest verse or an album's track that became a single, gets one when it is
// first shown.
static void printMissing(const std::string& file) {
    int64_t id = 0;
    if (!globals.db || !file.ends_with(".jpg")) return;
    auto numbered = [&](std::string_view start) {
        if (!file.starts_with(start)) return false;
        const char *from = file.data() + start.size(), *to = file.data() + file.size() - 4;
        auto read = std::from_chars(from, to, id);
        return read.ec == std::errc() && read.ptr == to;
    };
    std::optional<Sleeve> sleeve;
    if (numbered("single"))
        sleeve = ofSong(*globals.db, globals.Who, id);
    else if (numbered("album") && id > 1)
        sleeve = ofAlbum(*globals.db, globals.Who, id);
    if (sleeve) print(*sleeve, file);
}

static const bool printer = [] {
    ui::page::printCover = printMissing;
    return true;
}();

} // namespace game::releases::sleeve
