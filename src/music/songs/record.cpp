#include "music/songs/record.h"

#include "core/db/known.h"

namespace game::songs {

static constexpr std::string_view SELECT =
    "SELECT id, title, feat1, feat2, feat3, released, album, month, year, COALESCE(luck, 1), COALESCE(quality, 1), "
    "COALESCE(lyrics, 5), COALESCE(flow, 5), COALESCE(prod, 5), COALESCE(voice, 5), views2, newviews FROM songs "
    "WHERE "
    "who = ? AND ";

std::optional<Record> record(db::Connection& db, int who, int64_t id) {
    return db.row<Record>(std::string(SELECT) + "id = ?", who, id);
}

std::vector<Record> released(db::Connection& db, int who, size_t most) {
    return db.rows<Record>(std::string(SELECT) + "released = 1 ORDER BY year DESC, month DESC, id DESC LIMIT ?",
                           who, most);
}

std::shared_ptr<const std::vector<Song>> all(db::Connection& db, int who) {
    return db.same<Song>("SELECT id, title, released, album, album2, label, luck, quality, lyrics, flow, prod, "
                         "voice, promo, COALESCE(feat1, '-'), feat2, feat3, feat1power, feat2power, feat3power, "
                         "month, year FROM songs WHERE +who = ? ORDER BY id", // the plus: as the table lies
                         who);
}

static const std::string PLAYED =
    "SELECT id, released, album, album2, label, views, newviews, views2, cert, power FROM songs";
static db::Known<std::shared_ptr<const std::vector<Played>>> known(PLAYED);

std::shared_ptr<const std::vector<Played>> played(db::Connection& db, int who) {
    if (auto songs = known.find(db, who)) return *songs;
    return db.same<Played>(PLAYED + " WHERE +who = ? ORDER BY id", who);
}

void know(db::Connection& db, int who, std::vector<Played> songs) {
    known.keep(db, who, std::make_shared<const std::vector<Played>>(std::move(songs)));
}

std::string cover(int64_t song, int64_t album) {
    return album == 1 ? "single" + std::to_string(song) + ".jpg" : "album" + std::to_string(album) + ".jpg";
}

std::string Record::cover() const { return songs::cover(id, album); }

} // namespace game::songs
