#include "music/charts/data.h"

#include "career/era.h"
#include "career/genres.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/releases.h"
#include "music/charts/model.h"
#include "music/collab/store.h"
#include "music/scene/schema.h"
#include "world/world/schema.h"
#include "world/world/shares.h"
#include "world/world/store.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <unordered_map>

namespace game::charts::data {

using scene::schema::NPC_OFFSET;
using world::schema::WORLD_OFFSET;

namespace {

// An artist of the address book goes by the name it has there.
const std::string DISPLAY_NAME =
    "COALESCE((SELECT name FROM rappers WHERE rappers.id = a.rapper AND rappers.who = a.who), a.name)";

struct Album {
    std::string name;
    int64_t sales, firstWeek;
    int month, year;
};
constexpr std::string_view ALBUM =
    "SELECT name, sales, firstWeek, month, year FROM albums WHERE who = ? AND id = ?";

std::string songGenre(db::Connection& db, int64_t song) {
    return db.row<std::string>("SELECT genre FROM item_genre WHERE kind = 'song' AND id = ?", song)
        .value_or(std::string(genres::DEFAULT));
}

// What most of its songs are; of equals the one that got there first.
std::string albumGenre(db::Connection& db, int who, int64_t album) {
    std::map<std::string, int> counts;
    std::string best(genres::DEFAULT);
    int most = 0;
    for (const std::string& genre : db.rows<std::string>("SELECT COALESCE((SELECT genre FROM item_genre WHERE kind "
                                                         "= 'song' AND id = s.id), ?) FROM songs s WHERE "
                                                         "who = ? AND (album = ? OR album2 = ?) ORDER BY id",
                                                         genres::DEFAULT, who, album, album)) {
        if (int count = ++counts[genre]; count > most) {
            most = count;
            best = genre;
        }
    }
    return best;
}

// A release of the scene with its artist.
struct Release {
    int64_t id;
    std::string title;
    int64_t artistId;
    std::string artist, genre;
    int last;
    int64_t score;
    int year;
};
std::string releaseSql(Kind kind, const std::string& where) {
    return "SELECT r.id, r.title, a.id, " + DISPLAY_NAME + ", r.genre, h.last, h.score, (r.t0 - 1) / 48 FROM " +
           scene::catalog::chart(kind).releases + " r JOIN npc_artist a ON a.id = r.artist LEFT JOIN " +
           scene::catalog::chart(kind).heard + " h ON h.id = r.id WHERE " + where;
}

void describe(ChartRow& row, const Release& release) {
    row.id = release.id;
    row.title = release.title;
    row.artist = release.artist;
    row.artistId = release.artistId;
    row.genre = release.genre;
    row.year = release.year;
}

// False when the player's item no longer exists.
bool describe(db::Connection& db, int who, Kind kind, int64_t id, const std::string& player, ChartRow& row) {
    row.player = true;
    row.id = id;
    if (kind == Kind::SONGS) {
        row.song = songs::record(db, who, id);
        if (!row.song) return false;
        row.title = row.song->title;
        row.artist = artistLine(*row.song, player);
        if (scene::schema::enabled) row.genre = songGenre(db, id);
    } else {
        auto album = db.row<Album>(ALBUM, who, id);
        if (!album) return false;
        row.title = album->name;
        row.artist = player;
        if (auto partner = collab::store::partnerOf(db, who, id)) row.artist += " & " + partner->name;
        row.album = id;
        if (scene::schema::enabled) row.genre = albumGenre(db, who, id);
    }
    return true;
}

Move moved(int last, int position) {
    if (last <= 0) return Move::NEW;
    return last < position ? Move::DOWN : last == position ? Move::SAME : Move::UP;
}

} // namespace

std::string artistLine(const songs::Record& song, const std::string& playerName) {
    if (song.released == releases::VERSE)
        return song.feat1 + ", " + playerName + (song.feat2 == "-" ? "" : ", " + song.feat2);
    std::string line = playerName;
    for (const std::string& name : {song.feat1, song.feat2, song.feat3}) {
        if (name == "-") break;
        line += ", " + name;
    }
    return line;
}

std::vector<ChartRow> chart(db::Connection& db, int who, Kind kind) {
    const scene::catalog::Chart& table = scene::catalog::chart(kind);
    auto ids = db.rows<int64_t>(
        "SELECT id FROM " + table.table + " WHERE who = ? ORDER BY score DESC, rowid LIMIT ?", who, table.places);

    struct Stat {
        int64_t ref;
        int peak, weeks;
    };
    std::unordered_map<int64_t, Stat> stats;
    if (db.has("chart_stat"))
        for (const Stat& stat :
             db.rows<Stat>("SELECT ref, peak, weeks FROM chart_stat WHERE who = ?1 AND kind = ?2 AND ref IN "
                           "(SELECT id FROM " +
                               table.table + " WHERE who = ?1)",
                           who, scene::catalog::chart(kind).name))
            stats[stat.ref] = stat;
    std::unordered_map<int64_t, Release> releases;
    if (db.has("npc_artist"))
        for (Release& release :
             db.rows<Release>(releaseSql(kind, "r.id IN (SELECT id - ? FROM " + table.table + " WHERE who = ?)"),
                              NPC_OFFSET, who))
            releases.emplace(release.id, std::move(release));

    std::string player = career::record(db, who).name;
    std::vector<ChartRow> rows;
    for (size_t i = 0; i < ids.size(); i++) {
        int64_t id = ids[i];
        ChartRow row{.position = int(i) + 1};
        int best = row.position;
        if (id >= NPC_OFFSET) {
            auto release = releases.find(id - NPC_OFFSET);
            if (release == releases.end()) continue;
            describe(row, release->second);
            row.last = release->second.last;
        } else if (id > 0) {
            if (!describe(db, who, kind, id, player, row)) continue;
            auto history =
                db.row<int, int>("SELECT last, best FROM " + table.history + " WHERE who = ? AND id = ?", who, id);
            if (history) std::tie(row.last, best) = *history;
        } else {
            continue; // an empty place
        }
        row.move = moved(row.last, row.position);
        auto stat = stats.find(id);
        if (stat != stats.end()) {
            best = std::min(best, stat->second.peak);
            row.weeks = stat->second.weeks;
            if (row.last == 0) row.move = Move::REENTRY;
        }
        row.peak = std::min(best, row.position);
        row.weeks++;
        rows.push_back(std::move(row));
    }
    return rows;
}

std::vector<ChartRow> worldChart(db::Connection& db, int who, std::string_view country, Kind kind) {
    if (country == "us") return chart(db, who, kind);
    std::vector<ChartRow> rows;
    if (!world::schema::enabled) return rows;

    struct Place {
        int rank;
        int64_t id, score;
        int last;
    };
    struct Star {
        std::string title, artist, genre, country;
        int64_t id;
        int year;
    };
    std::string player = career::record(db, who).name;
    for (const Place& place : db.rows<Place>("SELECT rank, id, score, last FROM world_chart WHERE who = ? AND "
                                             "country = ? AND kind = ? ORDER BY rank",
                                             who, country, scene::catalog::chart(kind).name)) {
        ChartRow row{.position = place.rank,
                     .move = moved(place.last, place.rank),
                     .last = place.last,
                     .score = place.score};
        row.chartCountry = country;
        if (place.id >= WORLD_OFFSET) {
            auto star = db.row<Star>("SELECT r.title, a.name, r.genre, a.country, a.id, (r.t0 - 1) / 48 FROM "
                                     "world_release r JOIN world_artist a "
                                     "ON a.id = r.artist WHERE r.who = ? AND r.id = ?",
                                     who, place.id - WORLD_OFFSET);
            if (!star) continue;
            row.title = star->title;
            row.artist = star->artist;
            row.genre = star->genre;
            row.year = star->year;
            row.country = star->country;
            row.worldArtist = star->id;
        } else if (place.id >= NPC_OFFSET) {
            auto release = db.row<Release>(releaseSql(kind, "r.id = ?"), place.id - NPC_OFFSET);
            if (!release) continue;
            describe(row, *release);
            row.id = 0;
        } else {
            if (!describe(db, who, kind, place.id, player, row)) continue;
        }
        std::string books = row.player ? "world_stat" : "world_home_stat";
        if (auto stat = db.row<int, int>("SELECT peak, weeks FROM " + books +
                                             " WHERE who = ? AND country = ? AND kind = ? AND ref = ?",
                                         who, country, scene::catalog::chart(kind).name, place.id))
            std::tie(row.peak, row.weeks) = *stat;
        rows.push_back(std::move(row));
    }
    return rows;
}

std::vector<ChartRow> genreChart(db::Connection& db, int who, Kind kind, std::string_view genre, size_t places) {
    std::vector<ChartRow> rows;
    for (const Release& release : db.rows<Release>(
             releaseSql(kind, "h.who = ? AND h.genre = ? AND h.score > 0 ORDER BY h.score DESC, r.id LIMIT ?"), who,
             genre, places)) {
        ChartRow row{.score = release.score};
        describe(row, release);
        rows.push_back(std::move(row));
    }

    std::string player = career::record(db, who).name;
    // They compete with what the large charts counted: at home in America all of it, and an album without what the
    // shops sold after the charts were made.
    bool abroad = world::schema::enabled && world::store::home(db, who) != world::catalog::US;
    bool counted = abroad || (world::schema::enabled && kind == Kind::ALBUMS);
    // Of a thousand songs only the ones that can be on the chart are looked at; what an album is, its songs tell.
    std::vector<std::tuple<int64_t, int64_t>> own;
    if (kind == Kind::SONGS)
        own = db.rows<int64_t, int64_t>(
            "SELECT id, newviews FROM songs s WHERE who = ? AND released = 1 AND newviews > 0 AND COALESCE((SELECT "
            "genre FROM item_genre WHERE kind = 'song' AND id = s.id), ?) = ? ORDER BY newviews DESC, id LIMIT ?",
            who, genres::DEFAULT, genre, counted ? -1 : int64_t(places));
    else
        own = db.rows<int64_t, int64_t>(
            "SELECT id, newSales FROM albums WHERE who = ? AND released = 1 AND newSales > 0 ORDER BY id", who);
    if (counted) {
        std::vector<world::shares::Row> week =
            world::shares::read(db, who, world::shares::WEEK, scene::catalog::chart(kind).name);
        for (auto& [id, score] : own) {
            const world::shares::Row* row = world::shares::find(week, id);
            score = !row     ? 0
                    : abroad ? row->parts[world::catalog::US]
                             : std::accumulate(row->parts.begin(), row->parts.end(), int64_t(0));
        }
        if (kind == Kind::SONGS) {
            std::ranges::sort(own, {},
                              [](const auto& item) { return std::pair(-std::get<1>(item), std::get<0>(item)); });
            own.resize(std::min(own.size(), places));
        }
    }
    std::erase_if(own, [](const auto& item) { return std::get<1>(item) <= 0; });
    for (auto [id, score] : own) {
        ChartRow row{.score = score};
        if (!describe(db, who, kind, id, player, row)) continue;
        if (row.genre == genre) rows.push_back(std::move(row));
    }

    std::stable_sort(rows.begin(), rows.end(),
                     [](const ChartRow& a, const ChartRow& b) { return a.score > b.score; });
    if (rows.size() > places) rows.resize(places);
    for (size_t i = 0; i < rows.size(); i++) rows[i].position = int(i) + 1;
    return rows;
}

// The best place of everything that the player has had on a chart, the newest chart included: that one goes into
// the table of the past only when the next one is made.
static std::string placesEver(const scene::catalog::Chart& chart) {
    return "(SELECT id, MIN(best) AS best, MIN(at) AS at FROM (SELECT id, best, rowid AS at FROM " + chart.history +
           " WHERE who = ?1 UNION ALL SELECT id, place, 1000000000 + id FROM (SELECT id, ROW_NUMBER() OVER (ORDER "
           "BY score DESC, rowid) AS place FROM " +
           chart.table + " WHERE who = ?1) WHERE id > 0 AND id < " + std::to_string(scene::schema::NPC_OFFSET) +
           " AND place <= " + std::to_string(chart.places) + ") GROUP BY id)";
}

History history(db::Connection& db, int who, Kind kind) {
    History history;
    std::string peaks = placesEver(scene::catalog::chart(kind));
    if (kind == Kind::SONGS) {
        struct Row {
            int peak;
            int64_t id;
            bool exists;
            std::string title, feat1, feat2, feat3;
            int released;
            int64_t album;
            int month, year;
        };
        for (Row& row :
             db.rows<Row>("SELECT best, h.id, s.id IS NOT NULL, title, feat1, feat2, feat3, released, "
                          "album, month, year FROM " +
                              peaks + " h LEFT JOIN songs s ON s.id = h.id AND s.who = ?1 ORDER BY best, at",
                          who))
            history.entries.push_back(
                {.peak = row.peak,
                 .id = row.id,
                 .exists = row.exists,
                 .song = {row.id, std::move(row.title), std::move(row.feat1), std::move(row.feat2),
                          std::move(row.feat3), row.released, row.album, row.month, row.year},
                 .month = row.month,
                 .year = row.year});
    } else {
        for (auto [peak, id] : db.rows<int, int64_t>("SELECT best, id FROM " + peaks + " ORDER BY best, at", who)) {
            Entry entry{.peak = peak, .id = id};
            if (auto album = db.row<Album>(ALBUM, who, id)) {
                entry.exists = true;
                entry.name = album->name;
                entry.sales = album->sales;
                entry.firstWeek = album->firstWeek;
                entry.month = album->month;
                entry.year = album->year;
            }
            history.entries.push_back(std::move(entry));
        }
    }
    for (const Entry& entry : history.entries) {
        history.number1 += entry.peak == 1;
        history.top10 += entry.peak <= 10;
        history.total++;
    }
    return history;
}

std::string weekOf(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return model::weekLabel(me.week, me.exists() ? me.year : era::model::DEFAULT_YEAR);
}

} // namespace game::charts::data
