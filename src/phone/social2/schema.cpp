#include "phone/social2/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "phone/social2/sounds.h"

namespace game::social2::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        // An id is never given twice: the post's picture is a file that is named after it.
        db.exec("CREATE TABLE IF NOT EXISTS social2_post (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, platform, "
                "kind, caption, views INT, weekViews INT, likes INT, comments INT, shares INT, year INT, week INT, "
                "songId INT, extra, outcome, expires INT)");
        db.exec("CREATE TABLE IF NOT EXISTS social2_meta (who INT, platform, verified INT, button INT, trust REAL, "
                "earnings INT, lastSponsored INT)");
        db.exec("CREATE TABLE IF NOT EXISTS social2_week (who INT, platform, abs INT, views INT, followers INT, "
                "money INT)");
        sounds::ensure(db);
        // Older saves count more viewers than there are people.
        for (const char* column : {"views", "weekViews"})
            db.exec(std::string("UPDATE social2_post SET ") + column + " = 1000000000 WHERE who = ? AND " + column +
                        " > 1000000000",
                    who);
        db.index("social2_post", "who, platform");
        db.index("social2_post", "who, year, week");
        db.exec("CREATE INDEX IF NOT EXISTS social2_post_viral ON social2_post (who, platform) WHERE outcome = "
                "'viral'");
        db.index("social2_meta", "who, platform");
        db.index("social2_week", "who, platform, abs");

        if (db.row<int>("SELECT 1 FROM social2_meta WHERE who = ?", who)) return;
        for (Platform platform : PLATFORMS)
            db.exec("INSERT INTO social2_meta (who, platform, verified, button, trust, earnings, lastSponsored) "
                    "VALUES (?, ?, 0, 0, 1, 0, ?)",
                    who, about(platform).key, NEVER);
    });
    enabled = true;
}

static const career::boot::Schema entry("social2", ensure);

} // namespace game::social2::schema
