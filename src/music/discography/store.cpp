#include "music/discography/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/releases.h"
#include "music/releases/store.h"

namespace game::discography::store {

namespace {

constexpr std::string_view DELUXE = " (Deluxe)";

std::string songsWhere(const std::string& condition, const std::string& views = "views") {
    return "SELECT id, title, album, month, year, " + views +
           ", released, feat1, feat2, feat3 FROM songs WHERE who = ?1 "
           "AND " +
           condition;
}
std::string videosWhere(const std::string& condition) {
    return "SELECT id, title, album, week, year, views, released, feat1, feat2, feat3 FROM videos WHERE who = ?1 "
           "AND released = 1 AND " +
           condition;
}
constexpr auto ALBUM =
    "SELECT id, name, type, year, released, sales, firstWeek, newSales FROM albums WHERE who = ? AND ";

} // namespace

std::optional<Song> song(db::Connection& db, int who, int64_t id) {
    return db.row<Song>(songsWhere("id = ?2"), who, id);
}

double rating(db::Connection& db, int who, int64_t song) {
    return songs::model::rating(db.value<double>(
        "SELECT lyrics + flow + prod + voice + quality FROM songs WHERE who = ? AND id = ?", who, song));
}

std::optional<Song> video(db::Connection& db, int who, int64_t id) {
    return db.row<Song>(videosWhere("id = ?2"), who, id);
}

std::optional<Album> album(db::Connection& db, int who, int64_t id) {
    return db.row<Album>(std::string(ALBUM) + "id = ?", who, id);
}
std::vector<Song> tracks(db::Connection& db, int who, int64_t album) {
    return db.rows<Song>(songsWhere("(album = ?2 OR album2 = ?2) ORDER BY track, id"), who, album);
}
std::vector<Song> videos(db::Connection& db, int who, int64_t album) {
    return db.rows<Song>(videosWhere("(album = ?2 OR album2 = ?2) ORDER BY id"), who, album);
}

// ---- lists

std::vector<Album> albums(db::Connection& db, int who) {
    return db.rows<Album>(std::string(ALBUM) + "released = 1 AND id > 1 ORDER BY CAST(time AS INT), id DESC", who);
}

std::vector<Single> singles(db::Connection& db, int who) {
    return db.rows<Single>(
        "SELECT id, title, year, CAST(views2 AS INT) FROM songs WHERE who = ? AND released = 1 AND album = 1 "
        "ORDER BY year DESC, month DESC, id DESC",
        who);
}

std::vector<Song> songs(db::Connection& db, int who, Order order) {
    const char* orders[] = {"year DESC, month DESC, track DESC", "year, month, track", "CAST(views2 AS INT) DESC"};
    return db.rows<Song>(songsWhere(std::string("released = 1 ORDER BY ") + orders[size_t(order)], "views2"), who);
}

std::vector<Song> popular(db::Connection& db, int who) {
    return db.rows<Song>(
        songsWhere("released IN (1, 2) ORDER BY CAST(newviews AS INT) DESC, id DESC LIMIT 5", "views2"), who);
}

// ---- what else can be made of it

Outcome makeSingle(db::Connection& db, int who, int64_t song, int64_t album) {
    constexpr double NEW_LUCK = 1.1, NEW_POPULARITY = 0.05;
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<Song> found = store::song(db, who, song);
        if (!found || found->isSingle()) return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.energy = SINGLE_ENERGY}); !paid) return paid;
        career::scalePopularity(db, who, 1 + NEW_POPULARITY);
        for (auto [table, week] : {std::pair("songs", "month"), std::pair("videos", "week")})
            db.exec(std::string("UPDATE ") + table +
                        " SET album = 1, album2 = ?1, luck = luck * ?2, year = data.year, " + week +
                        " = data.week FROM data WHERE data.who = ?3 AND " + table + ".who = ?3 AND id = ?4",
                    album, NEW_LUCK, who, song);
        return done();
    });
}

std::optional<Deluxe> deluxe(db::Connection& db, int who, const Album& album) {
    return db.row<Deluxe>("SELECT id, released FROM albums WHERE who = ? AND name = ?", who,
                          album.name + std::string(DELUXE));
}

bool canBeDeluxe(db::Connection& db, int who, const Album& album) {
    if (!album.released || album.type == releases::MIXTAPE || album.name.ends_with("(Deluxe)")) return false;
    return deluxe(db, who, album) ||
           db.value<bool>("SELECT EXISTS (SELECT 1 FROM songs WHERE who = ? AND album = ? AND album2 = 0)", who,
                          album.id);
}

int64_t makeDeluxe(db::Connection& db, int who, const Album& album) {
    return db::transaction::run(db, [&] {
        if (std::optional<Deluxe> there = deluxe(db, who, album)) return there->id;
        int64_t id = releases::store::create(db, who, album.name + std::string(DELUXE), false);
        db.exec("UPDATE songs SET album2 = ? WHERE who = ? AND album = ? AND album2 = 0", id, who, album.id);
        return id;
    });
}

} // namespace game::discography::store
