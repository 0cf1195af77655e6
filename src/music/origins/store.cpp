#include "music/origins/store.h"

#include "career/week/state.h"
#include "core/db/transaction.h"
#include "music/origins/classics.h"
#include "music/origins/schema.h"
#include "music/scene/schema.h"

#include <algorithm>

namespace game::origins::store {

namespace {

constexpr int PENDING = 99; // slot of songs that aren't paid yet

// The table comes with the first career that is opened.
bool ready(db::Connection& db) { return schema::enabled && db.has("song_origin"); }

using time::calendar::yearOf;

} // namespace

std::optional<OriginSource> source(db::Connection& db, int who, std::string_view srcKind, int64_t srcId) {
    if (srcKind == model::OWN) {
        struct Own {
            std::string title, genre;
            int year;
            double lyrics, luck, quality;
        };
        auto own =
            db.row<Own>("SELECT title, (SELECT genre FROM item_genre WHERE kind = 'song' AND item_genre.id = "
                        "songs.id), year, COALESCE(lyrics, 5), COALESCE(luck, 1), quality FROM songs WHERE who = "
                        "? AND id = ?",
                        who, srcId);
        if (!own) return std::nullopt;
        return OriginSource{.title = own->title,
                            .genre = own->genre,
                            .year = own->year,
                            .lyrics = own->lyrics,
                            .luck = own->luck,
                            .quality = own->quality};
    }
    if (srcKind == model::NPC) {
        struct Hit {
            std::string title, artist, genre;
            int t0;
            double power;
            int64_t rapper;
            int relationship;
        };
        auto hit =
            db.row<Hit>("SELECT s.title, a.name, s.genre, s.t0, a.power, a.rapper, (SELECT relationship FROM "
                        "rappers WHERE who = a.who AND id = a.rapper) FROM npc_songs s JOIN npc_artist a ON a.id = "
                        "s.artist WHERE s.who = ? AND s.id = ?",
                        who, srcId);
        if (!hit) return std::nullopt;
        return OriginSource{.title = hit->title,
                            .artist = hit->artist,
                            .genre = hit->genre,
                            .year = yearOf(hit->t0),
                            .power = hit->power,
                            .lyrics = model::lyrics(hit->power),
                            .rapper = hit->rapper,
                            .relationship = hit->relationship};
    }
    if (srcKind == model::CLASSIC)
        if (const classics::ClassicSong* song = classics::get(srcId))
            return OriginSource{.title = song->title,
                                .artist = std::string(song->artist),
                                .genre = std::string(song->genre),
                                .year = song->year,
                                .power = double(song->power),
                                .lyrics = model::lyrics(song->power)};
    return std::nullopt;
}

std::vector<CoverCandidate> hits(db::Connection& db, int who, int count) {
    if (!scene::schema::enabled) return {};
    struct Hit {
        int64_t id;
        std::string title, artist, genre;
        int t0;
        double power;
        int64_t rapper;
        int relationship;
    };
    int now = week::state::stored(db, who).year;
    std::vector<CoverCandidate> hits;
    for (const Hit& hit : db.rows<Hit>(
             "SELECT s.id, s.title, a.name, s.genre, s.t0, a.power, a.rapper, (SELECT relationship FROM rappers "
             "WHERE who = a.who AND id = a.rapper) FROM heard_songs s JOIN npc_artist a "
             "ON a.id = s.artist WHERE s.who = ? AND score > 0 ORDER BY score DESC LIMIT ?",
             who, count)) {
        int year = yearOf(hit.t0);
        hits.push_back({.srcKind = model::NPC,
                        .id = hit.id,
                        .title = hit.title,
                        .artist = hit.artist,
                        .genre = hit.genre,
                        .year = year,
                        .factor = model::factor(model::COVER, now - year, hit.power),
                        .official = hit.rapper > 0 && model::canOfficial(hit.relationship)});
    }
    return hits;
}

std::vector<CoverCandidate> classics(db::Connection& db, int who) {
    int now = week::state::stored(db, who).year;
    std::vector<CoverCandidate> all;
    for (const classics::ClassicSong& song : classics::list(now))
        all.push_back({.srcKind = model::CLASSIC,
                       .id = song.id,
                       .title = song.title,
                       .artist = std::string(song.artist),
                       .genre = std::string(song.genre),
                       .year = song.year,
                       .factor = model::factor(model::COVER, now - song.year, song.power)});
    std::ranges::stable_sort(all, std::ranges::greater(), &CoverCandidate::factor);
    return all;
}

std::vector<CoverCandidate> ownSongs(db::Connection& db, int who) {
    if (!ready(db)) return {};
    struct Own {
        int64_t id;
        std::string title, genre;
        int year;
        int64_t views;
        int remixes;
    };
    std::vector<CoverCandidate> songs;
    for (const Own& own : db.rows<Own>(
             "SELECT id, title, (SELECT genre FROM item_genre WHERE kind = 'song' AND item_genre.id = songs.id), "
             "year, views, (SELECT COUNT(*) FROM song_origin o WHERE o.who = songs.who AND o.kind = 'remix' AND "
             "o.srcKind = 'own' AND o.srcId = songs.id) FROM songs WHERE who = ?1 AND released = 1 AND id NOT IN "
             "(SELECT songId FROM song_origin WHERE who = ?1) ORDER BY CAST(views AS INT) DESC",
             who))
        songs.push_back({.srcKind = model::OWN,
                         .id = own.id,
                         .title = own.title,
                         .genre = own.genre,
                         .year = own.year,
                         .views = own.views,
                         .remixes = own.remixes});
    return songs;
}

bool begin(db::Connection& db, int who, const Origin& origin) {
    std::optional<OriginSource> from = source(db, who, origin.srcKind, origin.srcId);
    if (!from) return false;
    if (origin.kind != model::OFFICIAL) return true;
    if (from->rapper == 0 || !model::canOfficial(from->relationship)) return false;
    db.exec("UPDATE rappers SET selected = (id = ?) WHERE who = ? AND (selected > 0 OR id = ?)", from->rapper, who,
            from->rapper);
    return true;
}

void record(db::Connection& db, int who, const Origin& origin) {
    if (!ready(db) || origin.kind.empty()) return;
    std::optional<OriginSource> from = source(db, who, origin.srcKind, origin.srcId);
    auto song = db.value<int64_t>("SELECT MAX(id) FROM songs WHERE who = ?", PENDING);
    if (from && song > 0)
        db.exec("INSERT INTO song_origin (who, songId, kind, srcKind, srcId, artist, title, year, power, "
                "royalty, revived) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0)",
                who, song, origin.kind, origin.srcKind, origin.srcId, from->artist, from->title, from->year,
                from->power, model::royalty(origin.kind));
}

std::string title(std::string_view kind, const OriginSource& source, const std::string& player) {
    if (kind == model::REMIX) return source.title + " (Remix)";
    if (kind == model::OFFICIAL) return source.title + " (" + player + " Remix)";
    return source.title;
}

bool isDerived(db::Connection& db, int who, int64_t song) {
    return ready(db) && db.row<int>("SELECT 1 FROM song_origin WHERE who = ? AND songId = ?", who, song);
}

std::map<int64_t, double> factors(db::Connection& db, int who, int year) {
    std::map<int64_t, double> factors;
    if (ready(db))
        for (auto& [song, kind, from, power] : db.rows<int64_t, std::string, int, double>(
                 "SELECT songId, kind, COALESCE(year, ?), power FROM song_origin WHERE who = ?", year, who))
            factors[song] = model::factor(kind, year - from, power);
    return factors;
}

std::map<int64_t, double> royalties(db::Connection& db, int who) {
    std::map<int64_t, double> shares;
    if (ready(db))
        for (auto [song, share] :
             db.rows<int64_t, double>("SELECT songId, royalty FROM song_origin WHERE who = ? AND royalty > 0", who))
            shares[song] = share;
    return shares;
}

} // namespace game::origins::store
