#include "music/platforms/soundify_store.h"

#include "career/record.h"
#include "core/db/transaction.h"
#include "core/releases.h"
#include "core/time/calendar.h"
#include "music/artist/store.h"
#include "music/charts/data.h"
#include "music/platforms/heard.h"
#include "music/songs/record.h"

#include <algorithm>
#include <string>

namespace game::platforms::soundify_store {

using catalog::SOUNDIFY;

namespace {

constexpr int POPULAR = 5, DISCOGRAPHY = 12, RESULTS = 20;

// Who is on the player's roster goes by the name that stands there.
const std::string SHOWN_NAME =
    "COALESCE((SELECT r.name FROM rappers r WHERE r.id = a.rapper AND r.who = a.who), a.name)";

const char* kindName(Kind kind) { return kind == Kind::SONG ? "song" : "album"; }

struct Artist {
    int64_t id;
    std::string name, genre;
    double power;
};
std::vector<Listened> listened(const std::vector<Artist>& artists) {
    std::vector<Listened> list;
    for (const Artist& artist : artists)
        list.push_back({artist.id, artist.name, artist.genre, model::npcMonthly(artist.power)});
    return list;
}

// The text as a part of others, whatever signs it holds.
std::string anywhere(const std::string& text) {
    std::string pattern = "%";
    for (char letter : text) {
        if (letter == '%' || letter == '_' || letter == '\\') pattern += '\\';
        pattern += letter;
    }
    return pattern + "%";
}

ArtistPage playersPage(db::Connection& db, int who) {
    ArtistPage page{.name = career::record(db, who).name};
    if (page.name.empty()) page.name = "-";
    store::Profile profile = store::profile(db, who, SOUNDIFY);
    page.monthly = profile.monthly;
    page.followers = profile.followers;
    page.verified = profile.verified;
    for (const store::Song& song : store::songs(db, who, SOUNDIFY)) {
        if (page.popular.size() == POPULAR) break;
        page.popular.push_back({song.title, song.total, song.cover()}); // ever, as on the album's page
    }
    for (const store::AlbumStreams& album : store::albums(db, who, SOUNDIFY))
        page.albums.push_back({.id = album.id, .name = album.name, .streams = album.streams});
    page.fans = store::fansAlsoLike(db, who, page.monthly);
    return page;
}

} // namespace

std::string Song::cover() const { return covers::song(id, album); }
std::string Album::cover() const { return covers::album(id); }

std::string cover(db::Connection& db, int who, int64_t song) {
    auto found = songs::record(db, who, song);
    return found ? found->cover() : covers::song(song, 1);
}

bool isFollowing(db::Connection& db, int who, int64_t artist) {
    return db.row<int>("SELECT 1 FROM soundify_follow WHERE who = ? AND artist = ?", who, artist).has_value();
}

bool toggleFollow(db::Connection& db, int who, int64_t artist) {
    return db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM soundify_follow WHERE who = ? AND artist = ?", who, artist) > 0) return false;
        db.exec("INSERT INTO soundify_follow (who, artist) VALUES (?, ?)", who, artist);
        return true;
    });
}

std::vector<Listened> followed(db::Connection& db, int who) {
    return listened(db.rows<Artist>(
        "SELECT a.id, name, genre, power FROM soundify_follow f JOIN npc_artist a ON a.id = f.artist "
        "AND a.who = f.who WHERE f.who = ? ORDER BY f.rowid",
        who));
}

bool isSaved(db::Connection& db, int who, Kind kind, int64_t id) {
    return db
        .row<int>("SELECT 1 FROM soundify_saved WHERE who = ? AND kind = ? AND ref = ?", who, kindName(kind), id)
        .has_value();
}

bool toggleSave(db::Connection& db, int who, Kind kind, int64_t id) {
    return db::transaction::run(db, [&] {
        const char* name = kindName(kind);
        if (db.exec("DELETE FROM soundify_saved WHERE who = ? AND kind = ? AND ref = ?", who, name, id) > 0)
            return false;
        db.exec("INSERT INTO soundify_saved (who, kind, ref) VALUES (?, ?, ?)", who, name, id);
        return true;
    });
}

std::vector<Song> savedSongs(db::Connection& db, int who) {
    return db.rows<Song>("SELECT s.id, title, album FROM soundify_saved f JOIN songs s ON s.id = ref AND s.who = "
                         "f.who WHERE f.who = ? AND kind = 'song' ORDER BY s.id DESC",
                         who);
}

std::vector<Album> savedAlbums(db::Connection& db, int who) {
    return db.rows<Album>("SELECT a.id, name FROM soundify_saved f JOIN albums a ON a.id = ref AND a.who = f.who "
                          "WHERE f.who = ? AND kind = 'album' ORDER BY a.id DESC",
                          who);
}

std::optional<ArtistPage> artist(db::Connection& db, int who, int64_t id) {
    if (id == 0) return playersPage(db, who);
    auto found = db.row<std::string, double>(
        "SELECT " + SHOWN_NAME + ", power FROM npc_artist a WHERE a.who = ? AND a.id = ?", who, id);
    if (!found) return {};
    ArtistPage page{.id = id, .name = std::get<0>(*found), .monthly = model::npcMonthly(std::get<1>(*found))};
    page.verified = page.monthly >= catalog::VERIFIED_AT;
    page.following = isFollowing(db, who, id);
    using time::calendar::yearOf;
    for (auto& [title, score, genre, released] : db.rows<std::string, int64_t, std::string, int>(
             "SELECT title, score, genre, t0 FROM heard_songs WHERE artist = ? AND who = ? AND "
             "score > 0 ORDER BY score DESC, id LIMIT ?",
             id, who, POPULAR))
        page.popular.push_back({.title = title, .streams = score, .genre = genre, .year = yearOf(released)});
    for (auto& [album, title, genre, released] :
         db.rows<int64_t, std::string, std::string, int>("SELECT id, title, genre, t0 FROM npc_albums WHERE artist "
                                                         "= ? AND who = ? ORDER BY t0 DESC, id DESC LIMIT ?",
                                                         id, who, DISCOGRAPHY))
        page.albums.push_back({.id = album, .name = title, .genre = genre, .year = yearOf(released)});
    page.fans = store::fansAlsoLike(db, who, page.monthly, id);
    if (auto about = game::artist::store::view(db, who, id))
        page.about = {about->bio, about->tag, about->city, about->label, about->debut};
    return page;
}

std::optional<AlbumPage> album(db::Connection& db, int who, int64_t id) {
    auto name = db.row<std::string>("SELECT name FROM albums WHERE who = ? AND id = ? AND released = 1", who, id);
    if (!name) return {};
    AlbumPage page{{id, *name}};
    page.saved = isSaved(db, who, Kind::ALBUM, id);
    page.tracks = db.rows<AlbumPage::Track>(
        "SELECT id, title, 0, EXISTS (SELECT 1 FROM soundify_saved f WHERE f.who = s.who AND kind = 'song' AND ref "
        "= s.id) FROM songs s WHERE who = ?1 AND ?2 IN (album, album2) AND released = 1 ORDER BY track, id",
        who, id);
    auto all = heard::songs(db, who);
    for (AlbumPage::Track& track : page.tracks) {
        if (const heard::Song* known = heard::find(*all, track.id)) track.streams = known->on[SOUNDIFY].total;
        page.streams += track.streams;
    }
    return page;
}

Found search(db::Connection& db, int who, const std::string& text) {
    if (text.empty()) return {};
    std::string pattern = anywhere(text);
    Found found;
    found.artists =
        listened(db.rows<Artist>("SELECT id, " + SHOWN_NAME +
                                     " AS shown, genre, power FROM npc_artist a WHERE who = ?1 AND (shown "
                                     "LIKE ?2 ESCAPE '\\' OR genre = ?3 COLLATE NOCASE) ORDER BY id LIMIT ?4",
                                 who, pattern, text, RESULTS));
    found.mine = db.rows<Song>("SELECT id, title, album FROM songs WHERE who = ? AND released = 1 AND title LIKE ? "
                               "ESCAPE '\\' ORDER BY id DESC LIMIT ?",
                               who, pattern, RESULTS);
    found.songs =
        db.rows<Charted>("SELECT title, " + SHOWN_NAME +
                             ", a.id, s.genre, (s.t0 - 1) / 48 FROM npc_songs s JOIN npc_artist a ON a.id = "
                             "s.artist WHERE s.who = ? AND title LIKE ? ESCAPE '\\' ORDER BY s.id LIMIT ?",
                         who, pattern, RESULTS);
    found.albums = db.rows<Album>("SELECT id, name FROM albums WHERE who = ? AND released = 1 AND id > 1 AND name "
                                  "LIKE ? ESCAPE '\\' ORDER BY id DESC LIMIT ?",
                                  who, pattern, RESULTS);
    return found;
}

Shelves shelves(db::Connection& db, int who) {
    Shelves shelves;
    shelves.recent =
        db.rows<Song>("SELECT id, title, album FROM songs WHERE who = ? AND released = 1 ORDER BY year "
                      "DESC, month DESC, id DESC LIMIT ?",
                      who, SHELF);
    shelves.newest = db.row<Album>("SELECT id, name FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY "
                                   "id DESC LIMIT 1",
                                   who);
    shelves.playlists = store::playlists(db, who, SOUNDIFY);
    if (shelves.playlists.size() > SHELF) shelves.playlists.resize(SHELF);
    for (const charts::data::ChartRow& row : charts::data::chart(db, who, charts::data::Kind::SONGS)) {
        if (shelves.charts.size() == SHELF) break;
        if (!row.player) shelves.charts.push_back({row.title, row.artist, row.artistId, row.genre, row.year});
    }
    shelves.fans = store::fansAlsoLike(
        db, who,
        db.value<int64_t>("SELECT monthly FROM platform_profile WHERE who = ? AND platform = 'soundify'", who));
    shelves.followed = followed(db, who);
    return shelves;
}

} // namespace game::platforms::soundify_store
