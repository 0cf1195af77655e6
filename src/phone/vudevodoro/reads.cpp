#include "phone/vudevodoro/reads.h"

#include "core/db/transaction.h"
#include "phone/vudevodoro/counts.h"
#include "phone/vudevodoro/schema.h"
#include "phone/vudevodoro/store.h"

namespace game::vudevodoro::reads {

namespace {

template <class Row, class... Values>
std::vector<Row> list(db::Connection& db, const std::string& sql, int who, const Values&... values) {
    try {
        counts::show(db, who);
        return db.rows<Row>(sql, who, values...);
    } catch (const db::Error& error) {
        db::transaction::report("reading the upload platform", error);
        return {};
    }
}

const std::string
    ARTIST = "SELECT a.id, name, handle, genre, style, city, talent, consistency, ambition, network, volatility, "
             "a.stage, COALESCE(n.followers, a.followers) AS followers, COALESCE(n.plays, a.plays), "
             "COALESCE(n.lastUpload, a.lastUpload), joined, quitAt, crew, COALESCE(n.peak, a.peak), "
             "COALESCE(n.momentum, a.momentum) AS momentum, beef, beefSince, signed, broke, 0, 1, 0, 0, 0 "
             "FROM sc_artist a LEFT JOIN sc_artist_now n ON n.id = a.id ",
    TRACK = "SELECT t.id, t.artist, title, t.seed, week, COALESCE(n.plays, t.plays) AS plays, "
            "COALESCE(n.last, t.last) AS last, COALESCE(a.handle, '?'), COALESCE(a.genre, ''), t.song "
            "FROM ",
    NOW = " LEFT JOIN sc_track_now n ON n.id = t.id ",
    BY = " LEFT JOIN sc_artist a ON a.who = t.who AND a.id = t.artist" + NOW,
    EVENT = "SELECT e.abs, hour, e.kind, actor, target, e.track, text, a.name, a.handle, a.genre, b.name, "
            "b.handle, t.title, t.seed, COALESCE(n.plays, t.plays), COALESCE(n.likes, t.likes), t.week, t.song, "
            "(SELECT genre FROM sc_artist o WHERE o.who = t.who AND o.id = t.artist) FROM sc_event e "
            "LEFT JOIN sc_artist a ON a.who = e.who AND a.id = actor "
            "LEFT JOIN sc_artist b ON b.who = e.who AND b.id = target "
            "LEFT JOIN sc_track t ON t.who = e.who AND t.id = e.track" +
            NOW,
    NEWEST = " ORDER BY e.abs DESC, hour DESC LIMIT ";

} // namespace

bool ready(db::Connection& db, int who) {
    if (!schema::enabled) return false;
    auto opened = [&] { return db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_meta WHERE who = ?)", who); };
    if (opened()) return true;
    db::transaction::attempt(db, "opening the upload platform", [&] { store::open(db, who); });
    return opened();
}

int now(db::Connection& db, int who) { return db.value<int>("SELECT abs FROM sc_meta WHERE who = ?", who); }

std::vector<era::dynamics::StyleWave> waves(db::Connection& db, int who) {
    std::vector<era::dynamics::StyleWave> found;
    for (const StyleWave& wave :
         store::waves(db.value<std::string>("SELECT waves FROM sc_meta WHERE who = ?", who)))
        found.push_back({wave.style, wave.genre, wave.heat});
    std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.heat > b.heat; });
    return found;
}

std::optional<ScArtist> artist(db::Connection& db, int who, int64_t id) {
    auto found = list<ScArtist>(db, ARTIST + "WHERE who = ? AND a.id = ?", who, id);
    if (found.empty()) return {};
    return found.front();
}

std::vector<ScArtist> artists(db::Connection& db, int who, const Artists& asked) {
    return list<ScArtist>(db,
                          ARTIST +
                              "WHERE who = ? AND stage <> 8 AND stage >= ? AND (?3 = '' OR genre = ?3) ORDER BY " +
                              (asked.rising ? "momentum" : "followers") + " DESC, a.id LIMIT ?4",
                          who, asked.stageMin, asked.genre, asked.limit);
}

std::vector<ScArtist> following(db::Connection& db, int who, int limit) {
    return list<ScArtist>(db,
                          ARTIST + "JOIN sc_follow f ON f.who = a.who AND f.artist = a.id WHERE a.who = ? "
                                   "ORDER BY f.abs DESC, f.rowid DESC LIMIT ?",
                          who, limit);
}

std::vector<ScArtist> crew(db::Connection& db, int who, const ScArtist& artist) {
    if (!artist.crew) return {};
    return list<ScArtist>(db, ARTIST + "WHERE who = ? AND crew = ? AND a.id <> ? ORDER BY stage = 8, a.id LIMIT 2",
                          who, artist.crew, artist.id);
}

int64_t trackCount(db::Connection& db, int who, int64_t artist) {
    return db.value<int64_t>("SELECT (SELECT COUNT(*) FROM sc_track INDEXED BY sc_track_artist WHERE who = ?1 AND "
                             "artist = ?2) + forgotten FROM sc_artist WHERE who = ?1 AND id = ?2",
                             who, artist);
}

std::vector<Track> tracks(db::Connection& db, int who, const Tracks& asked) {
    bool hot = asked.order == Order::HOT;
    std::string sql = TRACK + "sc_track t";
    if (asked.artist) sql += " INDEXED BY sc_track_artist";
    sql += BY + "WHERE t.who = ?1 AND ";
    sql += asked.artist ? "t.artist = ?2" : "?2 IS NULL";
    sql += " AND (?3 = '' OR a.genre = ?3) AND week >= ?4";
    if (!asked.artist && !hot) // ids grow with the weeks
        sql += " AND t.id > COALESCE((SELECT id FROM sc_track WHERE who = ?1 AND week < ?4 ORDER BY id DESC LIMIT "
               "1), 0)";
    if (hot) sql += " AND hot = 1 AND t.id >= COALESCE((SELECT next FROM sc_title WHERE who = ?1), 0)";
    sql += hot ? " ORDER BY last DESC" : asked.order == Order::NEW ? " ORDER BY week DESC" : " ORDER BY plays DESC";
    return list<Track>(db, sql + ", t.id DESC LIMIT ?5", who, asked.artist, asked.genre, asked.since, asked.limit);
}

std::vector<Track> fromFollowed(db::Connection& db, int who, int limit) {
    // Ids grow with the weeks, so the index alone tells which are the newest.
    return list<Track>(db,
                       TRACK + "sc_track t" + BY +
                           "WHERE t.who = ?1 AND t.id IN (SELECT own.id FROM sc_follow f CROSS JOIN sc_track own "
                           "INDEXED BY sc_track_artist ON own.who = f.who AND own.artist = f.artist "
                           "WHERE f.who = ?1 ORDER BY own.id DESC LIMIT ?2) ORDER BY t.id DESC",
                       who, limit);
}

std::vector<Track> saved(db::Connection& db, int who, Saved which) {
    return list<Track>(db,
                       TRACK + (which == Saved::LIKES ? "sc_like" : "sc_repost") +
                           " s CROSS JOIN sc_track t ON t.who = s.who AND t.id = s.track" + BY +
                           "WHERE s.who = ? ORDER BY s.abs DESC, s.rowid DESC LIMIT 60",
                       who);
}

std::optional<Page> track(db::Connection& db, int who, int64_t id) {
    auto found = list<ScTrack>(
        db,
        "SELECT t.id, artist, title, kind, quality, seed, week, COALESCE(n.plays, t.plays), "
        "COALESCE(n.likes, t.likes), COALESCE(n.reposts, t.reposts), COALESCE(n.comments, t.comments), "
        "COALESCE(n.last, t.last), hot, feat, viral, viralUntil, song, 0, 0 FROM sc_track t" +
            NOW + "WHERE who = ? AND t.id = ?",
        who, id);
    if (found.empty()) return {};
    Page page{found.front()};
    page.by = artist(db, who, page.track.artist).value_or(ScArtist{.name = "?", .handle = "?"});
    if (page.track.feat > 0) page.with = artist(db, who, page.track.feat);
    return page;
}

Found search(db::Connection& db, int who, const std::string& text) {
    std::string wanted;
    std::copy_if(text.begin(), text.end(), std::back_inserter(wanted),
                 [](char c) { return c != '%' && c != '_' && c != '\''; });
    if (wanted.empty()) return {};
    wanted = "%" + wanted + "%";
    return {list<ScArtist>(db,
                           ARTIST + "WHERE who = ?1 AND (name LIKE ?2 OR handle LIKE ?2 OR style LIKE ?2) "
                                    "ORDER BY followers DESC, a.id LIMIT 12",
                           who, wanted),
            list<Track>(db,
                        TRACK + "sc_track t" + BY +
                            "WHERE t.who = ? AND title LIKE ? ORDER BY plays DESC, t.id DESC LIMIT 12",
                        who, wanted)};
}

std::vector<Event> feed(db::Connection& db, int who, int limit) {
    return list<Event>(
        db,
        EVENT +
            "WHERE e.who = ? AND (e.kind IN ('stage', 'signed', 'breakthrough', 'beef', 'crew', "
            "'wave', 'viral', 'comeback', 'quit', 'repost') OR "
            "(e.kind = 'upload' AND (target > 0 OR COALESCE((SELECT followers FROM sc_artist_now WHERE "
            "id = actor), a.followers) >= 3000)))" +
            NEWEST + "?",
        who, limit);
}

std::vector<Event> story(db::Connection& db, int who, int64_t artist) {
    return list<Event>(db,
                       EVENT +
                           "WHERE e.who = ?1 AND e.kind IN ('stage', 'signed', 'breakthrough', 'beef', 'crew', "
                           "'viral', 'comeback', 'quit') AND "
                           "(actor = ?2 OR (target = ?2 AND e.kind IN ('beef', 'crew')))" +
                           NEWEST + "30",
                       who, artist);
}

std::vector<Event> activity(db::Connection& db, int who, int limit) {
    return list<Event>(db,
                       EVENT +
                           "WHERE e.who = ? AND ((e.kind IN ('follow', 'repost') AND target = 0 AND actor <> 0) OR "
                           "(e.kind = 'stage' AND actor = 0))" +
                           NEWEST + "?",
                       who, limit);
}

std::vector<Message> messages(db::Connection& db, int who) {
    return list<Message>(db,
                         "SELECT d.id, abs, d.kind, d.artist, track, state, text, name, title FROM sc_dm d "
                         "LEFT JOIN sc_artist a ON a.who = d.who AND a.id = d.artist "
                         "LEFT JOIN sc_track t ON t.who = d.who AND t.id = track WHERE d.who = ? "
                         "ORDER BY state = 'open' DESC, abs DESC, d.id DESC LIMIT 30",
                         who);
}

std::vector<Author> pool(db::Connection& db, int who, int week, int limit) {
    return list<Author>(db,
                        "SELECT * FROM (SELECT id, name, handle FROM sc_artist WHERE who = ? AND id > 0 AND "
                        "joined <= ? ORDER BY id DESC LIMIT ?) ORDER BY id",
                        who, week, limit);
}

} // namespace game::vudevodoro::reads
