#include "music/artist/store.h"

#include "career/week/state.h"
#include "core/db/batch.h"
#include "core/db/connection.h"
#include "engine/base/utf8.h"
#include "music/artist/abroad.h"
#include "music/artist/profile_data.h"
#include "music/artist/schema.h"
#include "music/era/store.h"
#include "music/scene/places.h"
#include "music/scene/schema.h"
#include "world/world/schema.h"

#include <algorithm>
#include <set>
#include <unordered_map>

namespace game::artist::store {

namespace {

// An artist of the address book goes by the name it has there.
const std::string DISPLAY_NAME =
    "COALESCE((SELECT name FROM rappers WHERE rappers.id = a.rapper AND rappers.who = a.who), a.name)";

// One line of text: whatever separates words becomes a single blank.
std::string clean(std::string_view text, size_t characters) {
    std::string line;
    for (char c : text) {
        bool gap = uint8_t(c) <= ' ' || c == 127;
        if (!gap)
            line += c;
        else if (!line.empty() && line.back() != ' ')
            line += ' ';
    }
    line = engine::utf8::cut(line, characters);
    while (!line.empty() && line.back() == ' ') line.pop_back();
    return line;
}

int songsWith(db::Connection& db, int who, const std::string& name) {
    return db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ?1 AND ?2 IN (feat1, feat2, feat3)", who, name);
}

std::vector<Release> releases(db::Connection& db, int who, int64_t artist, scene::catalog::Kind kind,
                              const std::string& order, int limit) {
    const scene::catalog::Chart& chart = scene::catalog::chart(kind);
    // Weeks count from 1 to 48, so that week 48 belongs to its own year.
    auto releases = db.rows<Release>("SELECT id, title, (t0 - 1) / 48, COALESCE((SELECT score FROM " + chart.heard +
                                         " h WHERE h.id = r.id), 0) AS score, 0 FROM " + chart.releases +
                                         " r WHERE artist = ? AND who = ? ORDER BY " + order + " LIMIT ?",
                                     artist, who, limit);
    for (Release& release : releases)
        release.peak = scene::places::run(db, who, kind, scene::schema::NPC_OFFSET + release.id).peak;
    return releases;
}

} // namespace

void released(db::Connection& db, int who, int64_t artist) {
    db.exec("INSERT INTO artist_career (who, artist, songs, bestPos, weeksCharted, totalScore) "
            "VALUES (?, ?, 1, 0, 0, 0) ON CONFLICT DO UPDATE SET songs = songs + 1",
            who, artist);
}

void weekly(db::Connection& db, int who, const std::vector<Scored>& scored, const std::vector<Charted>& charted) {
    struct Week {
        int64_t score = 0;
        int best = 0; // 0: not on the chart
    };
    std::unordered_map<int64_t, Week> weeks;
    weeks.reserve(scored.size());
    for (const Scored& song : scored) weeks[song.artist].score += song.score;
    for (const Charted& song : charted) {
        int& best = weeks[song.artist].best;
        best = best == 0 ? song.position : std::min(best, song.position);
    }
    std::vector<std::tuple<int64_t, int, int64_t>> rows;
    for (const auto& [artist, week] : weeks) rows.emplace_back(artist, week.best, week.score);
    std::ranges::sort(rows); // as they lie in the save
    db::batch::Given given(rows);
    given.exec(db,
               "UPDATE artist_career SET totalScore = totalScore + given(artist, 1), "
               "weeksCharted = weeksCharted + (given(artist, 0) > 0), "
               "bestPos = CASE WHEN given(artist, 0) > 0 AND (bestPos = 0 OR bestPos > given(artist, 0)) "
               "THEN given(artist, 0) ELSE bestPos END WHERE " +
                   db::batch::mine("artist"),
               who);
    for (auto [artist, best, score] : given.missing())
        db.exec("INSERT INTO artist_career (who, artist, songs, bestPos, weeksCharted, totalScore) "
                "VALUES (?, ?, 0, ?, ?, ?)",
                who, artist, best, best > 0, score);
}

std::optional<ArtistView> view(db::Connection& db, int who, int64_t artist) {
    struct Row {
        int64_t id;
        std::string name, genre;
        int power;
    };
    auto row = db.row<Row>("SELECT a.id, " + DISPLAY_NAME +
                               ", a.genre, a.power FROM npc_artist a WHERE who = ? AND id = ?",
                           who, artist);
    if (!row) return {};
    ArtistView view{.id = row->id, .name = row->name, .genre = row->genre, .power = row->power};
    if (auto profile = db.row<std::string, std::string, std::string, int, std::string>(
            "SELECT city, label, tag, debut, bio FROM artist_profile WHERE who = ? AND artist = ?", who, artist))
        std::tie(view.city, view.label, view.tag, view.debut, view.bio) = *profile;
    int year = week::state::stored(db, who).year;
    view.newcomer = view.debut > year;
    view.left =
        db.value<int>("SELECT retire FROM npc_era WHERE who = ? AND artist = ? AND retire < ?", who, artist, year);
    if (view.newcomer) view.bio = profile_data::newcomer(view.tag);
    if (auto career = db.row<int, int, int, double>(
            "SELECT songs, bestPos, weeksCharted, totalScore FROM artist_career WHERE who = ? AND artist = ?", who,
            artist))
        std::tie(view.songs, view.bestPos, view.weeksCharted, view.totalScore) = *career;
    view.withYou = songsWith(db, who, view.name);
    view.top =
        db.rows<ArtistView::Song>("SELECT title, score FROM heard_songs WHERE artist = ? AND who = ? AND score > 0 "
                                  "ORDER BY score DESC, id LIMIT 3",
                                  artist, who);
    view.newest = db.row<ArtistView::Newest>(
        "SELECT title, t0 FROM npc_songs WHERE artist = ? AND who = ? ORDER BY t0 DESC, id DESC", artist, who);
    return view;
}

std::optional<ArtistView> viewWorld(db::Connection& db, int who, int64_t star) {
    struct Row {
        int64_t id;
        std::string name, genre, country;
        int power;
    };
    if (!world::schema::enabled) return {};
    auto row =
        db.row<Row>("SELECT id, name, genre, country, power FROM world_artist WHERE who = ? AND id = ?", who, star);
    int country = row ? world::catalog::indexOf(row->country) : -1;
    if (country < 0) return {};
    profile_data::ArtistProfile profile = abroad::generate({.id = row->id,
                                                            .who = who,
                                                            .name = row->name,
                                                            .genre = row->genre,
                                                            .country = size_t(country),
                                                            .power = row->power,
                                                            .year = week::state::stored(db, who).year});
    ArtistView view{.id = row->id,
                    .name = row->name,
                    .genre = row->genre,
                    .power = row->power,
                    .city = profile.city,
                    .label = profile.label,
                    .tag = profile.tag,
                    .debut = profile.debut,
                    .bio = profile.bio,
                    .withYou = songsWith(db, who, row->name),
                    .country = row->country};
    if (auto record = db.row<int, int, int>("SELECT peak, weeks, number1 FROM world_artist_stat WHERE who = ? AND "
                                            "artist = ? AND country = ?",
                                            who, star, row->country))
        std::tie(view.bestPos, view.weeksCharted, view.number1) = *record;
    std::tie(view.songs, view.totalScore) =
        db.row<int, double>("SELECT COUNT(*), TOTAL(score) FROM world_release WHERE artist = ? AND kind = 'songs'",
                            star)
            .value_or(std::tuple(0, 0.0));
    view.top = db.rows<ArtistView::Song>("SELECT title, score FROM world_release WHERE artist = ? AND kind = "
                                         "'songs' AND score > 0 ORDER BY score DESC, id LIMIT 3",
                                         star);
    view.newest = db.row<ArtistView::Newest>(
        "SELECT title, t0 FROM world_release WHERE artist = ? ORDER BY t0 DESC, id DESC LIMIT 1", star);
    return view;
}

constexpr int ALBUMS = 12;

Discography discography(db::Connection& db, int who, int64_t artist, int limit) {
    return {releases(db, who, artist, scene::catalog::Kind::SONGS, "score DESC, t0 DESC, id", limit),
            releases(db, who, artist, scene::catalog::Kind::ALBUMS, "t0 DESC, id DESC", ALBUMS)};
}

Discography discographyWorld(db::Connection& db, int who, int64_t star, int limit) {
    auto read = [&](const char* kind, const std::string& order, int limit) {
        return db.rows<Release>(
            "SELECT id, title, (t0 - 1) / 48, score, (SELECT peak FROM world_release_stat WHERE "
            "who = ?1 AND release = r.id) FROM world_release r WHERE artist = ?2 AND kind = ?3 "
            "ORDER BY " +
                order + " LIMIT ?4",
            who, star, kind, limit);
    };
    return {read("songs", "score DESC, t0 DESC, id", limit), read("albums", "t0 DESC, id DESC", ALBUMS)};
}

std::vector<Related> related(db::Connection& db, int who, int64_t artist, std::string_view genre, int limit) {
    std::vector<Related> others;
    for (const Artist& other : active(db, who))
        if (other.genre == genre && other.id != artist && int(others.size()) < limit)
            others.push_back({other.id, other.name});
    return others;
}

std::vector<Related> relatedWorld(db::Connection& db, int who, int64_t star, std::string_view country, int limit) {
    return db.rows<Related>("SELECT id, name FROM world_artist WHERE who = ? AND country = ? AND id != ? ORDER BY "
                            "power DESC, id LIMIT ?",
                            who, country, star, limit);
}

std::vector<Artist> scene(db::Connection& db, int who) {
    if (!db.has("npc_artist")) return {};
    return *db.same<Artist>("SELECT id, rapper, " + DISPLAY_NAME +
                                ", genre, power FROM npc_artist a WHERE who = ? ORDER BY power DESC, id",
                            who);
}

std::vector<Artist> active(db::Connection& db, int who) {
    std::vector<Artist> artists = scene(db, who);
    std::set<int64_t> inactive = era::store::inactive(db, who, week::state::stored(db, who).year);
    std::erase_if(artists, [&](const Artist& artist) { return inactive.contains(artist.id); });
    return artists;
}

std::vector<Artist> directory(db::Connection& db, int who, std::string_view search) {
    if (!db.has("npc_artist")) return {};
    std::vector<Artist> artists = db.rows<Artist>(
        "SELECT id, rapper, shown, genre, power FROM (SELECT id, rapper, " + DISPLAY_NAME +
            " AS shown, genre, power FROM npc_artist a WHERE who = ?) WHERE shown LIKE '%' || ? || '%' ORDER BY "
            "lower(shown), id",
        who, search);
    std::set<int64_t> inactive = era::store::inactive(db, who, week::state::stored(db, who).year);
    std::erase_if(artists, [&](const Artist& artist) { return inactive.contains(artist.id); });
    return artists;
}

std::optional<int64_t> artistOfRapper(db::Connection& db, int who, int64_t rapper) {
    return db.row<int64_t>("SELECT id FROM npc_artist WHERE who = ? AND rapper = ? ORDER BY id", who, rapper);
}

Cleaned cleanProfile(const Profile& profile) {
    Cleaned cleaned;
    cleaned.profile = {clean(profile.city, MAX_FIELD), clean(profile.label, MAX_FIELD),
                       clean(profile.bio, MAX_BIO)};
    if (cleaned.profile.city.empty())
        cleaned.refusal = "CITY_EMPTY";
    else if (cleaned.profile.label.empty())
        cleaned.refusal = "LABEL_EMPTY";
    return cleaned;
}

bool editable(db::Connection& db, int who, int64_t artist) {
    return db.has("artist_origin") &&
           db.value<bool>(
               "SELECT EXISTS (SELECT 1 FROM artist_origin WHERE who = ? AND artist = ? AND kind = 'player')", who,
               artist);
}

// A biography that nobody has rewritten tells of the new town and label.
static std::string retold(const ArtistView& before, const Profile& now) {
    profile_data::ArtistProfile told{before.name,  before.genre, before.city,
                                     before.label, before.tag,   before.debut};
    for (int form = 1; form <= 4; form++)
        if (now.bio == profile_data::bio(told, form)) {
            told.city = now.city;
            told.label = now.label;
            return profile_data::bio(told, form);
        }
    return now.bio;
}

std::string updateProfile(db::Connection& db, int who, int64_t artist, const Profile& profile) {
    if (!editable(db, who, artist)) return "NOT_EDITABLE";
    Cleaned cleaned = cleanProfile(profile);
    if (std::optional<ArtistView> before = view(db, who, artist); before && cleaned.refusal.empty())
        db.exec("UPDATE artist_profile SET city = ?, label = ?, bio = ? WHERE who = ? AND artist = ?",
                cleaned.profile.city, cleaned.profile.label, retold(*before, cleaned.profile), who, artist);
    return cleaned.refusal;
}

} // namespace game::artist::store
