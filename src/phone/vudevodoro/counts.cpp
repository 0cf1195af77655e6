#include "phone/vudevodoro/counts.h"

#include "core/db/batch.h"
#include "core/db/known.h"
#include "core/db/packed.h"

#include <cmath>

namespace game::vudevodoro::counts {

namespace {

int64_t bits(double value) { return std::bit_cast<int64_t>(value); }
double fraction(int64_t bits) { return std::bit_cast<double>(bits); }

db::Known<All>& known() {
    static db::Known<All> known("SELECT artists, tracks FROM sc_count");
    return known;
}

} // namespace

Artist of(const ScArtist& a) {
    return {a.id, bits(a.followers), std::llround(a.plays), a.lastUpload, bits(a.peak), bits(a.momentum)};
}

Track of(const ScTrack& t) {
    return {t.id,
            std::llround(t.plays),
            std::llround(t.likes),
            std::llround(t.reposts),
            std::llround(t.comments),
            std::llround(t.last)};
}

void All::apply(ScWorld& world) const {
    for (const Artist& now : artists)
        if (ScArtist* artist = world.artists.find(now.id)) {
            artist->followers = fraction(now.followers);
            artist->plays = double(now.plays);
            artist->lastUpload = int(now.lastUpload);
            artist->peak = fraction(now.peak);
            artist->momentum = fraction(now.momentum);
        }
    for (const Track& now : tracks)
        if (ScTrack* track = world.tracks.find(now.id)) {
            track->plays = double(now.plays);
            track->likes = double(now.likes);
            track->reposts = double(now.reposts);
            track->comments = double(now.comments);
            track->last = double(now.last);
        }
}

All read(db::Connection& db, int who) {
    if (const All* all = known().find(db, who)) return *all;
    auto packed = db.row<std::string, std::string>("SELECT artists, tracks FROM sc_count WHERE who = ?", who);
    if (!packed) return {};
    return {db::unpack<Artist>(std::get<0>(*packed)), db::unpack<Track>(std::get<1>(*packed))};
}

void write(db::Connection& db, int who, const All& all) {
    db.exec("REPLACE INTO sc_count (who, artists, tracks) VALUES (?, CAST(? AS BLOB), CAST(? AS BLOB))", who,
            db::pack(all.artists), db::pack(all.tracks));
    known().keep(db, who, all);
    db.exec("DELETE FROM sc_shown");
}

void settleArtist(db::Connection& db, int who, int64_t id) {
    All all = read(db, who);
    auto now = std::ranges::find(all.artists, id, &Artist::id);
    if (now == all.artists.end()) return;
    db.exec("UPDATE sc_artist SET followers = ?, plays = ?, lastUpload = ?, peak = ?, momentum = ? WHERE who = ? "
            "AND id = ?",
            fraction(now->followers), now->plays, now->lastUpload, fraction(now->peak), fraction(now->momentum),
            who, id);
    all.artists.erase(now);
    write(db, who, all);
}

void settleTrack(db::Connection& db, int who, int64_t id) {
    All all = read(db, who);
    auto now = std::ranges::find(all.tracks, id, &Track::id);
    if (now == all.tracks.end()) return;
    db.exec(
        "UPDATE sc_track SET plays = ?, likes = ?, reposts = ?, comments = ?, last = ? WHERE who = ? AND id = ?",
        now->plays, now->likes, now->reposts, now->comments, now->last, who, id);
    all.tracks.erase(now);
    write(db, who, all);
}

void show(db::Connection& db, int who) {
    if (db.value<int>("SELECT who FROM sc_shown") == who) return;
    std::vector<std::tuple<int64_t, double, int64_t, int64_t, double, double>> artists;
    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t, int64_t, int64_t>> tracks;
    All all = read(db, who);
    for (const Artist& a : all.artists)
        artists.emplace_back(a.id, fraction(a.followers), a.plays, a.lastUpload, fraction(a.peak),
                             fraction(a.momentum));
    for (const Track& t : all.tracks) tracks.emplace_back(t.id, t.plays, t.likes, t.reposts, t.comments, t.last);
    db::Transaction filling(db, db::Transaction::Kind::SAVEPOINT); // which leaves the save's file alone
    for (const char* before : {"sc_artist_now", "sc_track_now", "sc_shown"})
        db.exec("DELETE FROM " + std::string(before));
    db::batch::insertAll(db, "sc_artist_now (id, followers, plays, lastUpload, peak, momentum)", artists);
    db::batch::insertAll(db, "sc_track_now (id, plays, likes, reposts, comments, last)", tracks);
    db.exec("INSERT INTO sc_shown (who) VALUES (?)", who);
    filling.keep();
}

void ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS sc_count (who INTEGER PRIMARY KEY, artists, tracks)");
    db.exec("CREATE TEMP TABLE IF NOT EXISTS sc_artist_now (id INTEGER PRIMARY KEY, followers REAL, plays REAL, "
            "lastUpload INT, peak REAL, momentum REAL)");
    db.exec("CREATE TEMP TABLE IF NOT EXISTS sc_track_now (id INTEGER PRIMARY KEY, plays REAL, likes REAL, reposts "
            "REAL, comments REAL, last REAL)");
    db.exec("CREATE TEMP TABLE IF NOT EXISTS sc_shown (who INT)"); // whose counts they are, unless out of date
    db.exec("DELETE FROM sc_shown");
}

} // namespace game::vudevodoro::counts
