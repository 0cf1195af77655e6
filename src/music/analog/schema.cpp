#include "music/analog/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::analog::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        for (const char* table :
             {"airplay (who INT, songId INT, station, spins INT, peak INT, total INT)",
              "tv_rotation (who INT, videoId INT, level INT, viewers INT, weeks INT)",
              "release_format (who INT, kind, id INT, vinyl INT, cassette INT, cd INT, pressed INT)",
              "physical_week (who INT, year INT, week INT, vinyl INT, cassette INT, cd INT, singles INT, albums "
              "INT, earned INT)",
              "analog_meta (who INT, tourSong INT, tourUntil INT, lastTour INT, lastLive INT, lastInterview INT)"})
            db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        db.index("airplay", "who, songId");
        db.index("tv_rotation", "who");
        db.index("release_format", "who, kind, id");
        db.index("physical_week", "who, year, week");
        db.index("analog_meta", "who");
        if (!db.row<int>("SELECT who FROM analog_meta WHERE who = ?", who))
            db.exec("INSERT INTO analog_meta (who, tourSong, tourUntil, lastTour, lastLive, lastInterview) "
                    "VALUES (?, 0, 0, -99, -99, -99)",
                    who);
    });
    enabled = true;
}

static const career::boot::Schema entry("analog", ensure);

} // namespace game::analog::schema
