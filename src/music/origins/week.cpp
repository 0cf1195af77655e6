// The week in which a remix is out brings its first song back, once.
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "music/origins/model.h"
#include "music/origins/schema.h"

namespace game::origins {

namespace {

void update(db::Connection& db, int who) {
    if (!schema::enabled) return;
    struct Remix {
        int64_t song, source;
        std::string title;
    };
    for (const Remix& remix : db.rows<Remix>(
             "SELECT songId, srcId, title FROM song_origin o WHERE who = ? AND kind = 'remix' AND revived = 0 "
             "AND EXISTS (SELECT 1 FROM songs WHERE songs.who = o.who AND songs.id = songId AND released = 1)",
             who)) {
        db.exec("UPDATE song_state SET heat = heat + ? WHERE who = ? AND kind = 'song' AND id = ?",
                model::REVIVE_HEAT, who, remix.source);
        db.exec("UPDATE song_origin SET revived = 1 WHERE who = ? AND songId = ?", who, remix.song);
        week::notify(db, who, "The remix brings " + remix.title + " back!");
    }
}

const week::pipeline::Part entry("week.origins.update", update);

} // namespace
} // namespace game::origins
