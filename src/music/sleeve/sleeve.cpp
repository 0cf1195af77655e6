#include "music/sleeve/sleeve.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "core/releases.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "music/collab/store.h"
#include "music/sleeve/designers.h"
#include "music/songs/record.h"
#include "ui/avatar.h"
#include "ui/page.h"

#include <charconv>

namespace game::sleeve {

Ref<Group> draw(Group& parent, const Sleeve& sleeve, double x, double y, double size, double radius) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->xScale = group->yScale = size / SIDE;
    group->clip = engine::Box{0, 0, SIDE, SIDE};
    design(group, sleeve);
    group->clipRadius = radius * SIDE / size;
    group->kept = true;
    return group;
}

void small(Group& parent, const std::optional<Sleeve>& sleeve, double x, double y, double size) {
    if (sleeve) draw(parent, *sleeve, x, y, size, 0.18 * size);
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
        int year = 0;
        bool guest = false;
    };
    // A guest verse stands on somebody else's record.
    auto row =
        db.row<Row>("SELECT title, CASE WHEN released > 1 THEN feat1 ELSE (SELECT name FROM data WHERE who = "
                    "songs.who) END, (SELECT genre FROM item_genre WHERE kind = 'song' AND id = songs.id), "
                    "year, released > 1 FROM songs WHERE who = ? AND id = ?",
                    who, song);
    if (!row) return {};
    return Sleeve{row->title, row->artist, row->genre,
                  row->year,  song,        row->guest ? "" : ui::avatar::photo(db, who)};
}

std::optional<Sleeve> ofAlbum(db::Connection& db, int who, int64_t album) {
    struct Row {
        std::string title, artist, genre;
        int year = 0;
    };
    auto row = db.row<Row>("SELECT name, (SELECT name FROM data WHERE who = albums.who), (SELECT genre FROM "
                           "item_genre g JOIN songs ON songs.id = g.id WHERE kind = 'song' AND songs.who = "
                           "albums.who AND (album = albums.id OR album2 = albums.id) GROUP BY genre ORDER BY "
                           "COUNT(*) DESC LIMIT 1), year FROM albums WHERE who = ? AND id = ?",
                           who, album);
    if (!row) return {};
    if (auto partner = collab::store::partnerOf(db, who, album)) row->artist += " & " + partner->name;
    return Sleeve{row->title, row->artist, row->genre, row->year, album + 500, ui::avatar::photo(db, who)};
}

Sleeve ofOthers(const std::string& title, const std::string& genre, int year) {
    int64_t seed = year;
    for (char c : title) seed = (seed * 31 + uint8_t(c)) % 1'000'003;
    return {.title = title, .genre = genre, .year = year, .seed = seed};
}

void song(Group& parent, db::Connection& db, int who, int64_t song, double x, double y, double size) {
    auto out = db.row<int64_t>("SELECT album FROM songs WHERE who = ? AND id = ? AND released > 0", who, song);
    if (!out) return small(parent, ofSong(db, who, song), x, y, size);
    ui::page::cover(parent, covers::song(song, *out), x, y, size)->radius = 0.18 * size;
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

} // namespace game::sleeve
