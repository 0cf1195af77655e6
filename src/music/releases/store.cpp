#include "music/releases/store.h"

#include "career/record.h"
#include "career/reward.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/releases.h"
#include "music/analog/store.h"
#include "music/collab/schema.h"
#include "music/collab/store.h"
#include "music/releases/model.h"
#include "music/strategy/store.h"
#include "music/streams/album.h"
#include "music/streams/schema.h"

#include <algorithm>
#include <cmath>

namespace game::releases::store {

using difficulty::profiles::DifficultyProfile;

namespace {

constexpr int ADDED_SINGLE_POWER_BONUS = 20, MIXTAPE_POWER_BONUS = 10;

constexpr auto DRAFT =
    "SELECT id, name, type = 3, promo, (SELECT COUNT(*) FROM songs WHERE songs.who = albums.who AND "
    "(songs.album = albums.id OR songs.album2 = albums.id)) FROM albums WHERE who = ? AND ";

int lastPosition(db::Connection& db, int who, int64_t album) {
    return db.value<int>("SELECT MAX(track) FROM songs WHERE who = ?1 AND (album = ?2 OR album2 = ?2)", who, album);
}

int64_t contract(db::Connection& db, int who) {
    return db.value<int64_t>("SELECT id FROM labels WHERE who = ? AND now = 1", who);
}

double difficulty(db::Connection& db, int who) {
    return difficulty::effects::factorOf(db, who, &DifficultyProfile::releasePop, 1);
}

void celebrate(db::Connection& db, int who, double gain) { career::scalePopularity(db, who, 1 + gain); }

int64_t preSales(db::Connection& db, int who, int64_t album, int type) {
    return std::max(streams::album::preSales(db, who, album), streams::album::fanFloor(db, who, type));
}

} // namespace

// ---- albums in preparation

std::vector<Draft> drafts(db::Connection& db, int who) {
    return db.rows<Draft>(std::string(DRAFT) + "released = 0 ORDER BY id DESC", who);
}

std::optional<Draft> draft(db::Connection& db, int who, int64_t album) {
    return db.row<Draft>(std::string(DRAFT) + "released = 0 AND id = ?", who, album);
}

int64_t nextAlbum(db::Connection& db) { return db.value<int64_t>("SELECT MAX(id) FROM albums") + 1; }

int64_t create(db::Connection& db, int who, const std::string& title, bool mixtape) {
    return db::transaction::run(db, [&] {
        int64_t id = nextAlbum(db);
        db.exec("INSERT INTO albums (who, id, name, released, type, month, year, coverx, covery, size, sales, "
                "time, firstWeek, firstMonth, promo, newSales, cert, label) "
                "VALUES (?, ?, ?, 0, ?, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)",
                who, id, title, mixtape ? MIXTAPE : ALBUM);
        return id;
    });
}

void rename(db::Connection& db, int who, int64_t album, const std::string& title) {
    db.exec("UPDATE albums SET name = ? WHERE who = ? AND id = ? AND released = 0", title, who, album);
}

void remove(db::Connection& db, int who, int64_t album) {
    db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM albums WHERE who = ? AND id = ? AND released = 0", who, album) == 0) return;
        db.exec("UPDATE songs SET album = ? WHERE who = ? AND album = ?", SINGLES, who, album);
        db.exec("UPDATE songs SET album2 = 0 WHERE who = ? AND album2 = ?", who, album);
        db.exec("UPDATE videos SET album2 = 0 WHERE who = ? AND album2 = ?", who, album);
        if (collab::schema::enabled) db.exec("DELETE FROM collab_album WHERE who = ? AND album = ?", who, album);
    });
}

std::vector<Track> tracks(db::Connection& db, int who, int64_t album) {
    struct Row {
        int64_t id;
        std::string title;
        int position;
        double sum;
        std::string feat1, feat2, feat3;
    };
    std::vector<Track> tracks;
    for (Row& row :
         db.rows<Row>("SELECT id, title, track, lyrics + flow + prod + voice + quality, feat1, feat2, feat3 FROM "
                      "songs WHERE who = ?1 AND (album = ?2 OR album2 = ?2) ORDER BY track, id",
                      who, album))
        tracks.push_back({row.id,
                          std::move(row.title),
                          row.position,
                          songs::model::rating(row.sum),
                          {std::move(row.feat1), std::move(row.feat2), std::move(row.feat3)}});
    return tracks;
}

void move(db::Connection& db, int who, int64_t album, int64_t song, int by) {
    db::transaction::run(db, [&] {
        auto from = db.row<int>(
            "SELECT track FROM songs WHERE who = ?1 AND id = ?2 AND (album = ?3 OR album2 = ?3)", who, song, album);
        if (!from || *from + by < 1 || *from + by > lastPosition(db, who, album)) return;
        db.exec("UPDATE songs SET track = track - ?1 WHERE who = ?2 AND (album = ?3 OR album2 = ?3) AND track = ?4",
                by, who, album, *from + by);
        db.exec("UPDATE songs SET track = ? WHERE who = ? AND id = ?", *from + by, who, song);
    });
}

std::vector<Single> singles(db::Connection& db, int who, int64_t album) {
    return db.rows<Single>(
        "SELECT id, title, year, album2, (SELECT name FROM albums WHERE albums.who = songs.who AND albums.id = "
        "album2) FROM songs WHERE who = ?1 AND released = 1 AND album = 1 ORDER BY "
        "CASE album2 WHEN ?2 THEN 0 WHEN 0 THEN 1 ELSE 2 END, CASE album2 WHEN ?2 THEN id END DESC, year DESC, "
        "month DESC",
        who, album);
}

void add(db::Connection& db, int who, int64_t album, int64_t single) {
    db::transaction::run(db, [&] {
        if (db.exec(
                "UPDATE songs SET album2 = ?, track = ? WHERE who = ? AND id = ? AND released = 1 AND album = 1 "
                "AND album2 = 0",
                album, lastPosition(db, who, album) + 1, who, single) > 0)
            db.exec("UPDATE videos SET album2 = ? WHERE who = ? AND id = ?", album, who, single);
    });
}

void takeOff(db::Connection& db, int who, int64_t album, int64_t single) {
    db::transaction::run(db, [&] {
        if (db.exec("UPDATE songs SET album2 = 0 WHERE who = ? AND id = ? AND album2 = ?", who, single, album) == 0)
            return;
        db.exec("UPDATE videos SET album2 = 0 WHERE who = ? AND id = ?", who, single);
        int position = 0;
        for (const Track& track : tracks(db, who, album))
            db.exec("UPDATE songs SET track = ? WHERE who = ? AND id = ?", ++position, who, track.id);
    });
}

// ---- the release

bool releaseSingle(db::Connection& db, int who, int64_t song) {
    return db::transaction::run(db, [&] {
        StoredWeek now = week::state::stored(db, who);
        auto steps = db.row<int>("SELECT promo FROM songs WHERE who = ? AND id = ? AND released = 0", who, song);
        if (!steps) return false;
        analog::store::settleFormats(db, who, "song", song);
        db.exec("UPDATE songs SET released = 1, year = ?, month = ?, label = ?, promo = 0 WHERE who = ? AND id = ?",
                now.year, now.week, contract(db, who), who, song);
        celebrate(db, who, model::singleGain(*steps, difficulty(db, who)));
        strategy::store::recordTeaser(db, who, song, now.year, now.week, *steps);
        career::reward(db, who);
        return true;
    });
}

bool releaseAlbum(db::Connection& db, int who, int64_t album) {
    return db::transaction::run(db, [&] {
        StoredWeek now = week::state::stored(db, who);
        std::optional<Draft> found = draft(db, who, album);
        if (!found) return false;
        analog::store::settleFormats(db, who, "album", album);
        int type = found->tracks > model::LP_TRACKS ? LP : ALBUM;
        int64_t ordered = found->mixtape ? 0 : preSales(db, who, album, type);
        if (found->mixtape) type = MIXTAPE;

        int64_t label = contract(db, who);
        db.exec("UPDATE albums SET released = 1, month = ?, year = ?, label = ?, type = ?, sales = ? WHERE who = ? "
                "AND id = ?",
                now.week, now.year, label, type, ordered, who, album);
        db.exec(
            "UPDATE songs SET released = 1, month = ?, year = ?, label = ?, promo = 0 WHERE who = ? AND album = ?",
            now.week, now.year, label, who, album);
        db.exec("UPDATE songs SET released = 1, power = power + ? WHERE who = ? AND album2 = ?",
                ADDED_SINGLE_POWER_BONUS, who, album);
        if (found->mixtape)
            db.exec("UPDATE songs SET power = MIN(100, power + ?1) WHERE who = ?2 AND (album = ?3 OR album2 = ?3)",
                    MIXTAPE_POWER_BONUS, who, album);

        celebrate(db, who, model::albumGain(found->steps, found->mixtape, difficulty(db, who)));
        for (int64_t song : db.rows<int64_t>("SELECT id FROM songs WHERE who = ? AND album = ?", who, album))
            strategy::store::recordTeaser(db, who, song, now.year, now.week, found->steps);
        career::reward(db, who);
        collab::store::release(db, who, album, ordered);
        return true;
    });
}

} // namespace game::releases::store
