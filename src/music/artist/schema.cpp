#include "music/artist/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "music/artist/profile_data.h"
#include "music/era/artists.h"

namespace game::artist::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS artist_profile (who INT, artist INT, city TEXT, label TEXT, tag TEXT, "
                "debut INT, bio TEXT)");
        // Saves of before had an index beside the table.
        bool old = db.value<bool>("SELECT EXISTS (SELECT 1 FROM sqlite_master WHERE name = 'artist_career_one')");
        if (old) db.exec("ALTER TABLE artist_career RENAME TO artist_career_old");
        db.exec("CREATE TABLE IF NOT EXISTS artist_career (who INT, artist INT, songs INT, bestPos INT, "
                "weeksCharted INT, totalScore REAL, PRIMARY KEY (who, artist)) WITHOUT ROWID");
        if (old) {
            db.exec("INSERT INTO artist_career (who, artist, songs, bestPos, weeksCharted, totalScore) "
                    "SELECT * FROM artist_career_old");
            db.exec("DROP TABLE artist_career_old");
        }
        db.exec("CREATE TABLE IF NOT EXISTS artist_origin (who INT, artist INT, kind TEXT, year INT, week INT)");
        db.index("artist_origin", "who, artist");
        for (std::string table : {"artist_profile", "artist_career"})
            db.exec("DELETE FROM " + table +
                        " WHERE who = ? AND artist NOT IN (SELECT id FROM npc_artist WHERE who = ?)",
                    who, who);

        struct Artist {
            int64_t id;
            std::string name, genre;
        };
        for (const Artist& artist :
             db.rows<Artist>("SELECT id, name, genre FROM npc_artist WHERE who = ? AND id NOT IN "
                             "(SELECT artist FROM artist_profile WHERE who = ?) ORDER BY id",
                             who, who)) {
            auto profile = profile_data::generate({.name = artist.name,
                                                   .genre = artist.genre,
                                                   .debut = era::artists::window(artist.name, artist.id).debut,
                                                   .id = artist.id,
                                                   .who = who});
            db.exec("INSERT INTO artist_profile (who, artist, city, label, tag, debut, bio) "
                    "VALUES (?, ?, ?, ?, ?, ?, ?)",
                    who, artist.id, profile.city, profile.label, profile.tag, profile.debut, profile.bio);
        }
    });
}

static const career::boot::Schema entry("artist", ensure);

} // namespace game::artist::schema
