// A career with songs that wait for their release.
#pragma once

#include "core/db/connection.h"

namespace game {

struct Written {
    std::string title = "Night Bus";
    int64_t album = 1;
    int track = 0;
    int steps = 0; // of its announcement
    double power = 100;
    std::string feat1 = "-", feat2 = "-", feat3 = "-";
};

inline int64_t write(db::Connection& db, int who, const Written& song = {}) {
    // The SELECT takes week and year from the career's row in data, so that row must exist;
    // without it nothing is inserted. month receives the week, promo receives steps, and who is
    // bound last, for the WHERE.
    db.exec(
        "INSERT INTO songs (who, title, album, album2, power, newviews, views, views2, cert, luck, quality, "
        "lyrics, "
        "flow, prod, voice, feat1, feat1power, feat2, feat2power, feat3, feat3power, released, month, year, promo, "
        "label, track) SELECT who, ?, ?, 0, ?, 0, 0, 0, 0, 1.5, 6, 6, 6, 6, 6, ?, 1, ?, 1, ?, 1, 0, week, year, ?, "
        "0, "
        "? FROM data WHERE who = ?",
        song.title, song.album, song.power, song.feat1, song.feat2, song.feat3, song.steps, song.track, who);
    // Read before the next INSERT, which would put its own id in place of the song's.
    int64_t id = db.lastId();
    if (db.has("item_genre"))
        db.exec("INSERT INTO item_genre (who, kind, id, genre) "
                "VALUES (?, 'song', ?, 'Pop')",
                who, id);
    return id;
}

} // namespace game
