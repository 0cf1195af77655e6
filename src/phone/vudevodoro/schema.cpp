#include "phone/vudevodoro/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "phone/vudevodoro/counts.h"
#include "phone/vudevodoro/store.h"
#include "phone/vudevodoro/titles.h"

namespace game::vudevodoro::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        for (std::string_view table : {
                 "sc_meta (who INT PRIMARY KEY, abs INT, start INT, nextArtist INT, nextTrack INT, breakthroughs "
                 "INT, btYear INT, btCount INT, seed INT, waves TEXT)",
                 "sc_artist (who INT, id INT, name TEXT, handle TEXT, genre TEXT, style TEXT, city TEXT, talent "
                 "REAL, consistency REAL, ambition REAL, network REAL, volatility REAL, stage INT, followers REAL, "
                 "plays REAL, lastUpload INT, joined INT, quitAt INT, crew INT, peak REAL, momentum REAL, beef "
                 "INT, beefSince INT, signed INT, broke INT, PRIMARY KEY (who, id)) WITHOUT ROWID",
                 "sc_track (who INT, id INT, artist INT, title TEXT, kind TEXT, quality REAL, seed INT, week INT, "
                 "plays REAL, likes REAL, reposts REAL, comments REAL, last REAL, hot INT, feat INT, viral REAL, "
                 "viralUntil INT, song INT DEFAULT 0, PRIMARY KEY (who, id)) WITHOUT ROWID",
                 "sc_event (who INT, abs INT, hour INT, kind TEXT, actor INT, target INT, track INT, text TEXT)",
                 "sc_player (who INT PRIMARY KEY, pro INT, proUntil INT, trust REAL, uploadsAbs INT, uploadsWeek "
                 "INT, lastPlays REAL, lastPay REAL, earned REAL, carry REAL DEFAULT 0)",
                 "sc_follow (who INT, artist INT, abs INT, checked INT, PRIMARY KEY (who, artist))",
                 "sc_like (who INT, track INT, abs INT, PRIMARY KEY (who, track))",
                 "sc_repost (who INT, track INT, abs INT, stage INT, PRIMARY KEY (who, track))",
                 "sc_comment (who INT, id INT, track INT, at REAL, text TEXT, abs INT, checked INT, "
                 "PRIMARY KEY (who, id))",
                 "sc_dm (who INT, id INT, abs INT, kind TEXT, artist INT, track INT, state TEXT, text TEXT, "
                 "PRIMARY KEY (who, id))",
                 "sc_link (who INT, artist INT, npc INT, PRIMARY KEY (who, artist))",
                 "sc_release (who INT, song INT, track INT, abs INT, PRIMARY KEY (who, song))",
             })
            db.exec("CREATE TABLE IF NOT EXISTS " + std::string(table));
        for (const char* column : {"distFrom INT DEFAULT -1", "yearOf INT DEFAULT 0", "yearPlays REAL DEFAULT 0",
                                   "yearStart REAL DEFAULT 0", "prevYear INT DEFAULT 0", "prevPlays REAL DEFAULT 0",
                                   "prevFollowers REAL DEFAULT 0"})
            db.column("sc_player", column);
        db.column("sc_artist", "forgotten INT DEFAULT 0"); // how many of the tracks are no longer kept
        counts::ensure(db);
        Titles::ensure(db);
        // Queries name the index that they need: by `who` alone, the planner would read all tracks.
        for (std::string_view index :
             {"sc_track_artist ON sc_track (who, artist)", "sc_track_song ON sc_track (who, song) WHERE song > 0",
              "sc_track_player ON sc_track (who, plays) WHERE artist = 0", "sc_event_who ON sc_event (who, abs)",
              "sc_dm_state ON sc_dm (who, state)", "sc_dm_remix ON sc_dm (who, abs) WHERE kind = 'remix'",
              "sc_repost_week ON sc_repost (who, abs)",
              "sc_event_headline ON sc_event (who, text) WHERE kind = 'headline'"})
            db.exec("CREATE INDEX IF NOT EXISTS " + std::string(index));
        for (std::string before : {"sc_track_week", "sc_track_title", "sc_track_hot"}) // of older saves
            db.exec("DROP INDEX IF EXISTS " + before);
        db.exec("CREATE INDEX IF NOT EXISTS sc_track_forgotten ON sc_track (who, week) WHERE " +
                std::string(store::FORGOTTEN));
    });
    store::forget(); // another save may have been opened
    enabled = true;
}

static const career::boot::Schema entry("vudevodoro", ensure);

} // namespace game::vudevodoro::schema
