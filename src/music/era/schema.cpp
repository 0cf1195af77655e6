#include "music/era/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/time/calendar.h"
#include "music/artist_catalog/catalog.h"
#include "music/era/artists.h"
#include "music/era/store.h"
#include "music/scene/schema.h"

#include <set>

namespace game::era::schema {

namespace {

void createTables(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS era_state (who INT, startYear INT, digitalSince INT, analogStart INT)");
    db.exec("CREATE TABLE IF NOT EXISTS genre_now (who INT, genre, share REAL)");
    db.exec("CREATE TABLE IF NOT EXISTS genre_share (who INT, abs INT, genre, share REAL)");
    db.exec("CREATE TABLE IF NOT EXISTS genre_move (who INT, id INTEGER PRIMARY KEY, genre, kind, strength REAL, "
            "startAbs INT, length INT, cause INT)");
    db.index("era_state", "who");
    db.index("genre_now", "who");
    db.index("genre_share", "who, abs");
}

void seedMarket(db::Connection& db, int who, int year, int week) {
    bool analog = model::isAnalog(year);
    db.exec("INSERT INTO era_state (who, startYear, digitalSince, analogStart) "
            "VALUES (?, ?, ?, ?)",
            who, year, analog ? 0 : year, analog);
    model::Shares shares = model::targetShares(model::yearFloat(year, week));
    store::setShares(db, who, shares);
    store::addSnapshot(db, who, time::calendar::absWeek(year, week), shares);
}

// The acts of the past stand in the scene from the start and are silent until their time comes. Answers how many
// releases of the scene came too early.
int64_t addPast(db::Connection& db, int who, int year, int now, bool begins) {
    auto names = db.rows<std::string>("SELECT name FROM npc_artist WHERE who = ?", who);
    std::set<std::string, std::less<>> known(names.begin(), names.end());
    std::vector<scene::schema::Artist> active;
    for (const auto& act : artist_catalog::catalog::past()) {
        if (known.contains(act.name) || act.retire < year) continue;
        db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                "VALUES (?, NULL, 0, ?, ?, ?)",
                who, act.name, act.genre, act.power);
        if (act.debut <= year) active.push_back({db.lastId(), std::string(act.genre), act.power});
    }

    for (auto [id, name] :
         db.rows<int64_t, std::string>("SELECT id, name FROM npc_artist WHERE who = ? AND id NOT IN "
                                       "(SELECT artist FROM npc_era WHERE who = ?) ORDER BY id",
                                       who, who)) {
        artists::Window years = artists::window(name, id);
        db.exec("INSERT INTO npc_era (who, artist, debut, retire) "
                "VALUES (?, ?, ?, ?)",
                who, id, years.debut, years.retire);
    }
    // In saves of before nobody of the catalogue ever left.
    for (auto [id, name, debut] :
         db.rows<int64_t, std::string, int>("SELECT id, name, debut FROM npc_era JOIN npc_artist ON id = artist "
                                            "WHERE npc_era.who = ? AND retire = ? ORDER BY id",
                                            who, artists::FOREVER)) {
        int last = artists::window(name, id).retire;
        if (last == artists::FOREVER) last = artists::lastYear(debut, id, year);
        db.exec("UPDATE npc_era SET retire = ? WHERE who = ? AND artist = ?", last, who, id);
    }
    for (const auto& artist : active) scene::schema::seedArtist(db, who, artist, now);

    // Nobody has released anything before the year of the debut. What artists begin with is at most 99 weeks old,
    // so the others needn't be looked through: the plus keeps SQLite from it.
    int64_t early = 0;
    for (std::string table : {"npc_songs", "npc_albums"})
        early += db.exec("DELETE FROM " + table +
                             " WHERE +who = ?1 AND artist IN (SELECT artist FROM npc_era WHERE who = ?1 AND "
                             "debut * 48 > ?2 - 100) AND t0 < (SELECT debut * 48 FROM npc_era WHERE who = ?1 AND "
                             "npc_era.artist = " +
                             table + ".artist)",
                         who, now);
    if (begins) // nor after the last one
        for (std::string table : {"npc_songs", "npc_albums"})
            early += db.exec("DELETE FROM " + table +
                                 " WHERE who = ?1 AND artist IN (SELECT artist FROM npc_era WHERE who = ?1 AND "
                                 "retire < ?2)",
                             who, year);
    db.exec("DELETE FROM npc_era WHERE who = ? AND artist NOT IN (SELECT id FROM npc_artist WHERE who = ?)", who,
            who);
    if (early > 0) scene::schema::forgetScores(db);
    return early;
}

} // namespace

void ensure(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists()) return;
    db::transaction::run(db, [&] {
        createTables(db);
        bool begins = !db.value<bool>("SELECT EXISTS (SELECT 1 FROM era_state WHERE who = ?)", who);
        if (begins) seedMarket(db, who, me.year, me.week);
        if (!db.has("npc_artist")) return;
        int64_t early = addPast(db, who, me.year, me.abs(), begins);
        // The first charts were full of them; those of the time take their places.
        if (begins && early > 0) scene::schema::fillCharts(db, who, me.abs());
    });
    enabled = true;
}

static const career::boot::Schema entry("era", ensure);

} // namespace game::era::schema
