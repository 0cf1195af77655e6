#include "music/scene/schema.h"

#include "career/boot.h"
#include "career/genres.h"
#include "career/record.h"
#include "core/db/batch.h"
#include "core/db/known.h"
#include "core/random.h"
#include "music/artist_catalog/catalog.h"
#include "music/scene/catalog.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::scene::schema {

namespace {

// The scores and last places change every week: those of the few releases that have one stand beside what the scene
// has put out in decades.
void keepScores(db::Connection& db, const catalog::Chart& chart) {
    db.exec("CREATE TABLE IF NOT EXISTS " + chart.heard +
            " (who INT, id INTEGER PRIMARY KEY, artist INT, genre, t0 INT, score INT, title, last INT)");
    if (db.column(chart.heard, "title")) {
        db.exec("UPDATE " + chart.heard + " SET title = (SELECT title FROM " + chart.releases +
                " r WHERE r.id = " + chart.heard + ".id)");
    }
    if (db.column(chart.heard, "last INT")) {
        db.exec("UPDATE " + chart.heard + " SET last = (SELECT last FROM " + chart.releases +
                " r WHERE r.id = " + chart.heard + ".id)");
    }
    if (db.has(chart.releases, "score")) {
        db.exec("DROP INDEX IF EXISTS idx_" + chart.releases + "_who_genre_score"); // a save of before
        db.exec("DROP INDEX IF EXISTS " + chart.releases + "_heard");
        db.exec(
            "INSERT OR REPLACE INTO " + chart.heard +
            " (who, id, artist, genre, t0, score, title, last) SELECT who, id, artist, genre, t0, score, title, last FROM " +
            chart.releases + " WHERE score > 0");
        db.exec("ALTER TABLE " + chart.releases + " DROP COLUMN score");
    }
    if (db.has(chart.releases, "last")) {
        db.exec("DROP INDEX IF EXISTS " + chart.releases + "_charted");
        db.exec("ALTER TABLE " + chart.releases + " DROP COLUMN last");
    }
}

void createTables(db::Connection& db) {
    // AUTOINCREMENT: profiles, peaks and era years of a removed artist or release must not pass to a new one.
    db.exec("CREATE TABLE IF NOT EXISTS npc_artist (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, rapper INT, "
            "name, genre, power INT)");
    for (std::string table : {"npc_songs", "npc_albums"}) {
        db.exec("CREATE TABLE IF NOT EXISTS " + table +
                " (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, artist INT, title, genre, t0 INT, strength "
                "INT)");
        db.index(table, "who, t0");
        db.index(table, "artist");
    }
    for (catalog::Kind kind : {catalog::Kind::SONGS, catalog::Kind::ALBUMS}) keepScores(db, catalog::chart(kind));
    db.exec("CREATE TABLE IF NOT EXISTS item_genre (who INT, kind, id INT, genre)");
    // What is counted weekly stands in the order of its key, without an index beside it; saves of before had one.
    bool old =
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM sqlite_master WHERE name = ?)", "idx_chart_stat_who_kind_ref");
    if (old) db.exec("ALTER TABLE chart_stat RENAME TO chart_stat_old");
    db.exec("CREATE TABLE IF NOT EXISTS chart_stat (who INT, kind, ref INT, peak INT, weeks INT, PRIMARY KEY (who, "
            "kind, ref)) WITHOUT ROWID");
    if (old) {
        db.exec("INSERT OR IGNORE INTO chart_stat (who, kind, ref, peak, weeks) "
                "SELECT * FROM chart_stat_old ORDER BY who, kind, ref");
        db.exec("DROP TABLE chart_stat_old");
    }
    db.exec("CREATE TABLE IF NOT EXISTS npc_era (who INT, artist INT, debut INT, retire INT)");
    db.index("npc_artist", "who");
    db.index("npc_era", "who, artist");
    db.exec("DROP INDEX IF EXISTS idx_item_genre_kind_id"); // now with the genre, so the table isn't read
    db.index("item_genre", "kind, id, genre");
}

void addArtists(db::Connection& db, int who) {
    int64_t top = std::max<int64_t>(1, db.value<int64_t>("SELECT MAX(price) FROM rappers WHERE who = ?", who));
    for (auto [id, name, price] : db.rows<int64_t, std::string, int64_t>(
             "SELECT id, name, price FROM rappers WHERE who = ? AND id NOT IN "
             "(SELECT rapper FROM npc_artist WHERE who = ? AND rapper > 0) ORDER BY id",
             who, who))
        db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                "VALUES (?, NULL, ?, ?, ?, ?)",
                who, id, name, artist_catalog::catalog::genreOf(name), int64_t(std::floor(1000.0 * price / top)));

    auto names = db.rows<std::string>("SELECT name FROM npc_artist WHERE who = ? AND rapper = 0", who);
    std::set<std::string, std::less<>> known(names.begin(), names.end());
    for (const artist_catalog::catalog::Act& act : artist_catalog::catalog::extra())
        if (!known.contains(act.name))
            db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                    "VALUES (?, NULL, 0, ?, ?, ?)",
                    who, act.name, act.genre, act.power);
}

// The first chart of a new scene; its releases push out the fillers one for one.
void fillChart(db::Connection& db, int who, const catalog::Chart& chart, int now, Random& random) {
    auto releases = alive(db, who, chart, now);
    std::erase_if(releases, [&](const Release& release) { return release.t0 > now; });
    score(db, who, chart, now, releases, random);
    std::stable_sort(releases.begin(), releases.end(),
                     [](const Release& a, const Release& b) { return a.score > b.score; });

    int entered = 0;
    db.exec("DELETE FROM " + chart.table + " WHERE who = ? AND id >= ?", who, NPC_OFFSET);
    for (const Release& release : releases) {
        if (entered == chart.places || release.score <= 0) continue;
        entered++;
        db.exec("INSERT INTO " + chart.table + " (who, id, score) VALUES (?, ?, ?)", who, NPC_OFFSET + release.id,
                release.score);
    }
    db.exec("DELETE FROM " + chart.table + " WHERE rowid IN (SELECT rowid FROM " + chart.table +
                " WHERE who = ? AND id < 0 ORDER BY score, rowid DESC LIMIT ?)",
            who, entered);
}

} // namespace

// What could be heard last week can still be in the next one, but for the oldest.
struct Alive {
    int since = 0;
    std::vector<Release> releases;
};
static const std::string ALIVE = "SELECT id, artist, strength, t0, 0 FROM ";
static db::Known<Alive>& knownAlive(catalog::Kind kind) {
    static db::Known<Alive> songs(ALIVE + catalog::chart(catalog::Kind::SONGS).releases),
        albums(ALIVE + catalog::chart(catalog::Kind::ALBUMS).releases);
    return kind == catalog::Kind::SONGS ? songs : albums;
}

std::vector<Release> alive(db::Connection& db, int who, const catalog::Chart& chart, int now) {
    int since = now - chart.life;
    if (const Alive* known = knownAlive(chart.kind).find(db, who); known && known->since <= since) {
        std::vector<Release> releases = known->releases;
        std::erase_if(releases, [&](const Release& release) { return release.t0 <= since; });
        return releases;
    }
    // They lie together at the end of what decades have brought.
    return db.rows<Release>(ALIVE + chart.releases + " WHERE id >= (SELECT MIN(id) FROM " + chart.releases +
                                " WHERE who = ?1 AND t0 > ?2) AND +who = ?1 AND +t0 > ?2 ORDER BY id",
                            who, since);
}

void addNewest(db::Connection& db, int who, const catalog::Chart& chart, int now, std::vector<Release>& alive) {
    int since = now - chart.life;
    for (const Release& release :
         db.rows<Release>(ALIVE + chart.releases + " WHERE id > ? AND +who = ? AND +t0 > ? ORDER BY id",
                          alive.empty() ? 0 : alive.back().id, who, since))
        alive.push_back(release);
    knownAlive(chart.kind).keep(db, who, {since, alive});
}

static const std::string HEARD = "SELECT id, artist, genre, t0, score, title FROM ";
static db::Known<std::shared_ptr<const std::vector<Heard>>>& known(catalog::Kind kind) {
    static db::Known<std::shared_ptr<const std::vector<Heard>>> songs(HEARD +
                                                                      catalog::chart(catalog::Kind::SONGS).heard),
        albums(HEARD + catalog::chart(catalog::Kind::ALBUMS).heard);
    return kind == catalog::Kind::SONGS ? songs : albums;
}

// The scores are new, and little else. `alone`: the save holds nobody else's.
static void know(db::Connection& db, int who, const catalog::Chart& chart, const std::vector<Heard>& before,
                 const std::vector<Release>& releases, bool alone) {
    std::vector<Heard> all;
    all.reserve(releases.size());
    auto old = before.begin();
    for (const Release& release : releases) {
        if (release.score <= 0) continue;
        while (old != before.end() && old->id < release.id) ++old;
        if (old != before.end() && old->id == release.id)
            all.push_back(*old);
        else if (auto fresh = db.row<Heard>(HEARD + chart.heard + " WHERE id = ?", release.id))
            all.push_back(std::move(*fresh));
        else
            continue;
        all.back().score = release.score;
    }
    if (alone ||
        db.value<size_t>("SELECT COUNT(*) FROM " + chart.heard + " WHERE who = ? AND score > 0", who) == all.size())
        known(chart.kind).keep(db, who, std::make_shared<const std::vector<Heard>>(std::move(all)));
}

void score(db::Connection& db, int who, const catalog::Chart& chart, int now, std::vector<Release>& releases,
           Random& random, const Places& last) {
    auto before = heard(db, who, chart.kind);
    std::vector<std::tuple<int64_t, int64_t, int>> rows;
    for (Release& release : releases) {
        release.score = int64_t(std::floor(double(release.strength) * chart.curve(now - release.t0) *
                                           (0.85 + 0.35 * random.fraction())));
        auto place = last.find(release.id);
        rows.emplace_back(release.id, release.score, place == last.end() ? 0 : place->second);
    }
    for (auto [id, score, place] : db::batch::updateMost(db, who, chart.heard, rows, {{"score"}, {"last"}}))
        db.exec(
            "REPLACE INTO " + chart.heard +
                " (who, id, artist, genre, t0, score, title, last) SELECT who, id, artist, genre, t0, ?, title, ? FROM " +
                chart.releases + " WHERE id = ?",
            score, place, id);
    for (const Heard& release : *before)
        if (release.t0 <= now - chart.life) db.exec("DELETE FROM " + chart.heard + " WHERE id = ?", release.id);
    auto count = db.value<size_t>("SELECT COUNT(*) FROM " + chart.heard); // that is quick
    if (count != releases.size())                                         // some had no score, or are others'
        count -=
            size_t(db.exec("DELETE FROM " + chart.heard + " WHERE who = ? AND t0 <= ?", who, now - chart.life));
    know(db, who, chart, *before, releases, count == releases.size());
}

void forgetScores(db::Connection& db) {
    for (catalog::Kind kind : {catalog::Kind::SONGS, catalog::Kind::ALBUMS})
        db.exec("DELETE FROM " + catalog::chart(kind).heard + " WHERE id NOT IN (SELECT id FROM " +
                catalog::chart(kind).releases + ")");
}

std::shared_ptr<const std::vector<Heard>> heard(db::Connection& db, int who, catalog::Kind kind) {
    if (auto all = known(kind).find(db, who)) return *all;
    return db.same<Heard>(HEARD + catalog::chart(kind).heard + " WHERE who = ? AND score > 0 ORDER BY id", who);
}

std::vector<const Heard*> strongest(const std::vector<Heard>& heard, size_t most) {
    std::vector<const Heard*> all;
    for (const Heard& release : heard) all.push_back(&release);
    most = std::min(most, all.size());
    auto order = [](const Heard* a) { return std::tie(a->score, a->genre, a->artist, a->t0, a->id); };
    std::ranges::nth_element(all, all.begin() + ptrdiff_t(most), std::greater(), order);
    all.resize(most);
    std::ranges::sort(all, std::greater(), order);
    return all;
}

std::set<std::string> titles(db::Connection& db, int who, const catalog::Chart& chart) {
    auto all = heard(db, who, chart.kind);
    std::set<std::string> titles;
    for (const Heard* release : strongest(*all, size_t(chart.within()))) titles.insert(release->title);
    return titles;
}

std::optional<int> now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? std::optional(me.abs()) : std::nullopt;
}

void seedArtist(db::Connection& db, int who, const Artist& artist, int now) {
    ChartRandom random(artist.id * 7919 + who);
    auto strength = [&](int64_t base) {
        return int64_t(std::floor(double(base) * (0.6 + 0.6 * random.fraction())));
    };

    for (int64_t songs = random.integer(2, 5); songs > 0; songs--) {
        std::string genre = artist.genre;
        if (random.integer(1, 10) == 1) genre = genres::LIST[random.integer(1, genres::LIST.size()) - 1];
        int64_t streams = strength(catalog::songStrength(artist.power));
        std::string title = catalog::title(random);
        int64_t t0 = now - random.integer(0, 45);
        db.exec("INSERT INTO npc_songs (who, id, artist, title, genre, t0, strength) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?)",
                who, artist.id, title, genre, t0, streams);
    }
    for (int64_t albums = random.integer(2, 4); albums > 0; albums--) {
        int64_t units = strength(catalog::albumStrength(artist.power));
        std::string title = catalog::title(random);
        int64_t t0 = now - random.integer(0, 99);
        db.exec("INSERT INTO npc_albums (who, id, artist, title, genre, t0, strength) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?)",
                who, artist.id, title, artist.genre, t0, units);
    }
}

// What an artist sings is drawn without a look at the others; on the chart no two titles are the same.
static void partTitles(db::Connection& db, int who, const catalog::Chart& chart) {
    ChartRandom random(who * 31 + 7);
    std::set<std::string> taken;
    for (auto [id, title] : db.rows<int64_t, std::string>(
             "SELECT r.id, r.title FROM " + chart.heard + " h JOIN " + chart.releases +
                 " r ON r.id = h.id WHERE h.who = ? AND score > 0 ORDER BY score DESC, h.t0, h.id LIMIT ?",
             who, chart.within())) {
        if (taken.insert(title).second) continue;
        std::string fresh = catalog::title(random, taken);
        for (const std::string& table : {chart.releases, chart.heard})
            db.exec("UPDATE " + table + " SET title = ? WHERE id = ?", fresh, id);
    }
}

void fillCharts(db::Connection& db, int who, int now) {
    ChartRandom random(int64_t(who) * 104729 + now);
    for (catalog::Kind kind : {catalog::Kind::SONGS, catalog::Kind::ALBUMS}) {
        fillChart(db, who, catalog::chart(kind), now, random);
        partTitles(db, who, catalog::chart(kind));
    }
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        std::optional<int> today = now(db, who);
        if (!today) return;

        // A calendar that lies behind its releases belongs to another career: that one gets a scene of its own.
        if (db.value<int>("SELECT MAX(t0) FROM npc_songs WHERE who = ?", who) > *today + 1)
            for (std::string table : {"npc_artist", "npc_songs", "npc_albums", "item_genre"})
                db.exec("DELETE FROM " + table + " WHERE who = ?", who);

        db.exec("DELETE FROM npc_artist WHERE who = ? AND rapper > 0 AND rapper NOT IN "
                "(SELECT id FROM rappers WHERE who = ?)",
                who, who);
        // Decades of releases have few artists: they are found by steps through the index, not by reading it all.
        // The plus keeps SQLite from going through everything that the career has.
        for (std::string table : {"npc_songs", "npc_albums"})
            db.exec("DELETE FROM " + table +
                        " WHERE +who = ? AND artist IN (WITH RECURSIVE found (act) AS (SELECT MIN(artist) FROM " +
                        table + " UNION ALL SELECT (SELECT MIN(artist) FROM " + table +
                        " WHERE artist > act) FROM found WHERE act IS NOT NULL) "
                        "SELECT act FROM found WHERE act NOT IN (SELECT id FROM npc_artist))",
                    who);

        addArtists(db, who);
        bool fresh = !db.value<bool>("SELECT EXISTS (SELECT 1 FROM npc_songs WHERE who = ?)", who);
        auto silent = db.rows<Artist>("SELECT id, genre, power FROM npc_artist WHERE who = ? AND NOT EXISTS "
                                      "(SELECT 1 FROM npc_songs WHERE artist = npc_artist.id) ORDER BY id",
                                      who);
        // Whoever had left before the career began stays silent.
        auto gone =
            db.rows<int64_t>("SELECT artist FROM npc_era WHERE who = ? AND retire * 48 + 48 < ?", who, *today);
        std::set<int64_t> left(gone.begin(), gone.end());
        std::erase_if(silent, [&](const Artist& artist) { return left.contains(artist.id); });
        for (const Artist& artist : silent) seedArtist(db, who, artist, *today);

        if (fresh && !silent.empty()) fillCharts(db, who, *today);
        forgetScores(db);
    });
    enabled = true;
}

static const career::boot::Schema entry("charts", ensure);

} // namespace game::scene::schema
