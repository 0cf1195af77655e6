#include "music/songs/record.h"

#include "core/db/known.h"
#include "core/releases.h"

#include <algorithm>

namespace game::songs {

static constexpr std::string_view SELECT =
    "SELECT id, title, feat1, feat2, feat3, released, album, month, year, COALESCE(luck, 1), COALESCE(quality, 1), "
    "COALESCE(lyrics, 5), COALESCE(flow, 5), COALESCE(prod, 5), COALESCE(voice, 5), views2, newviews FROM songs "
    "WHERE who = ? AND ";

std::optional<Record> record(db::Connection& db, int who, int64_t id) {
    return db.row<Record>(std::string(SELECT) + "id = ?", who, id);
}

std::vector<Record> released(db::Connection& db, int who, size_t most) {
    return db.rows<Record>(std::string(SELECT) + "released = 1 ORDER BY year DESC, month DESC, id DESC LIMIT ?",
                           who, most);
}

template <class Row>
using Rows = std::shared_ptr<const std::vector<Row>>;

static const std::string ALL =
    "SELECT id, title, released, album, album2, label, luck, quality, lyrics, flow, prod, voice, promo, "
    "COALESCE(feat1, '-'), feat2, feat3, feat1power, feat2power, feat3power, month, year FROM songs";
static db::Known<Rows<Song>> knownSongs(ALL);

Rows<Song> all(db::Connection& db, int who) {
    if (auto songs = knownSongs.find(db, who)) return *songs;
    return db.same<Song>(ALL + " WHERE +who = ? ORDER BY id", who); // the plus: as the table lies
}

static const std::string PLAYED =
    "SELECT id, released, album, album2, label, views, newviews, views2, cert, power FROM songs";
static db::Known<Rows<Played>> known(PLAYED);

Rows<Played> played(db::Connection& db, int who) {
    if (auto songs = known.find(db, who)) return *songs;
    return db.same<Played>(PLAYED + " WHERE +who = ? ORDER BY id", who);
}

void know(db::Connection& db, int who, std::vector<Played> songs) {
    known.keep(db, who, std::make_shared<const std::vector<Played>>(std::move(songs)));
}

void certify(db::Connection& db, int who, int64_t song, int level) {
    std::vector<Played> songs = *played(db, who);
    db.exec("UPDATE songs SET cert = ? WHERE who = ? AND id = ?", level, who, song);
    if (auto found = std::ranges::find(songs, song, &Played::id); found != songs.end()) found->cert = level;
    know(db, who, std::move(songs));
}

void countDown(db::Connection& db, int who) {
    std::vector<Song> songs = *all(db, who);
    std::vector<Played> weeks = *played(db, who);
    if (db.exec("UPDATE songs SET released = released - 1 WHERE who = ? AND released > ?", who, releases::VERSE) ==
        0)
        return;
    for (Song& song : songs) song.released -= song.released > releases::VERSE;
    for (Played& song : weeks) song.released -= song.released > releases::VERSE;
    knownSongs.keep(db, who, std::make_shared<const std::vector<Song>>(std::move(songs)));
    know(db, who, std::move(weeks));
}

std::string Record::cover() const { return covers::song(id, album); }

} // namespace game::songs
