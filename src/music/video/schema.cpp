#include "music/video/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "music/video/model.h"

namespace game::video::schema {

// Music videos that were made before there were productions have a life, too.
static void migrate(db::Connection& db, int who) {
    for (auto [id, dir] : db.rows<int64_t, double>("SELECT id, COALESCE(dir, 1) FROM videos WHERE who = ?1 AND id "
                                                   "NOT IN (SELECT id FROM video_meta WHERE "
                                                   "who = ?1)",
                                                   who))
        db.exec("INSERT INTO video_meta (who, id, quality) VALUES (?, ?, ?)", who, id, model::qualityFromDir(dir));
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        // AUTOINCREMENT: streams and diaries must not pass from a removed row to a new one.
        for (const char* table :
             {"video_meta (who INT, id INT, concept DEFAULT 'performance', theme DEFAULT 'love', location DEFAULT "
              "'studio', cast DEFAULT 'none', quality INT, hype INT DEFAULT 0, premiereAbs INT DEFAULT 0, likes "
              "INT DEFAULT 0, comments INT DEFAULT 0, ads INT DEFAULT 0, plaque INT DEFAULT 0, milestone INT "
              "DEFAULT 0, promoAbs INT DEFAULT -100, peak INT DEFAULT 0, chartWeeks INT DEFAULT 0)",
              "video_prod (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, song INT, kind, concept, theme, "
              "location, cast, director, price INT, dir REAL, budget REAL, split INT, weeks INT, weeksLeft INT, "
              "events INT DEFAULT 0, marketing REAL DEFAULT 0, cost INT, eventKey, done INT DEFAULT 0, startAbs "
              "INT)",
              "video_diary (who INT, prod INT, abs INT, text)",
              "video_extra (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, song INT, kind, title, quality INT, "
              "views INT DEFAULT 0, likes INT DEFAULT 0, released INT DEFAULT 1, abs INT)",
              "short_clip (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, song INT, platform, hook, abs INT, views "
              "INT DEFAULT 0, viral INT DEFAULT -1, boostLeft INT DEFAULT 0, lift REAL)",
              "video_chart (who INT, rank INT, ref, title, artist, views INT, last INT, player INT, weeks INT)"})
            db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        db.exec("DROP TABLE IF EXISTS video_week"); // the streams' history says the same
        db.exec("CREATE INDEX IF NOT EXISTS video_meta_idx ON video_meta (who, id)");
        db.index("videos", "who, id");
        db.index("video_prod", "who, done");
        db.index("video_prod", "who, song");
        db.index("video_diary", "who, prod");
        db.index("video_extra", "who, song");
        db.index("short_clip", "who, song");
        db.index("short_clip", "who, viral, boostLeft");
        db.column("video_chart", "weeks INT");
        db.index("video_chart", "who, rank");
        migrate(db, who);
    });
    enabled = true;
}

static const career::boot::Schema entry("video", ensure);

} // namespace game::video::schema
