#include "music/artist/store.h"

#include "core/db/connection.h"
#include "music/artist/schema.h"

#include <algorithm>
#include <map>

namespace game::artist::store {

void released(db::Connection& db, int who, int64_t artist) {
    if (!schema::enabled) return;
    db.exec("INSERT INTO artist_career VALUES (?, ?, 1, 0, 0, 0) ON CONFLICT DO UPDATE SET songs = songs + 1", who,
            artist);
}

void weekly(db::Connection& db, int who, const std::vector<Scored>& scored, const std::vector<Charted>& charted) {
    if (!schema::enabled) return;
    struct Week {
        int64_t score = 0;
        int best = 0; // 0: not on the chart
    };
    std::map<int64_t, Week> weeks;
    for (const Scored& song : scored) weeks[song.artist].score += song.score;
    for (const Charted& song : charted) {
        int& best = weeks[song.artist].best;
        best = best == 0 ? song.position : std::min(best, song.position);
    }
    for (const auto& [artist, week] : weeks)
        db.exec("INSERT INTO artist_career VALUES (?1, ?2, 0, ?3, ?3 > 0, ?4) ON CONFLICT DO UPDATE SET "
                "totalScore = totalScore + ?4, weeksCharted = weeksCharted + (?3 > 0), "
                "bestPos = CASE WHEN ?3 > 0 AND (bestPos = 0 OR bestPos > ?3) THEN ?3 ELSE bestPos END",
                who, artist, week.best, week.score);
}

} // namespace game::artist::store
