// Everything that may be nominated at one edition, from the career and from the scene around it.
#include "career/genres.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "music/awards/store.h"
#include "music/listeners/history.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"
#include "music/video/model.h"
#include "music/video/schema.h"
#include "phone/reputation/store.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::awards::store {

namespace {

using model::AwardEntry;
using model::Kind;

// A fixed "chance" of an id, 0 to below 1, so that an edition always finds the same contenders.
double luck(int64_t id, int salt) {
    return double((id * 2654435761 + salt * 40503 + 12345) % 1000003 % 1000) / 1000;
}

double sceneCraft(double power, int64_t id, int salt) {
    return std::clamp(0.3 + 0.5 * std::pow(power / 1000, 0.6) + (luck(id, salt) - 0.5) * 0.3, 0.1, 1.0);
}

struct Season {
    db::Connection& db;
    int who;
    const Ceremony& ceremony;
    int year;
    model::CeremonyDates when = model::dates(ceremony, year);
    career::Record me = career::record(db, who);
    std::string mainGenre = genreMostly("SELECT genre FROM item_genre WHERE who = ? AND kind = 'song'", who);
    Contenders found;

    template <class... Values>
    std::string genreMostly(const std::string& genres, const Values&... values) {
        return db.value<std::string>("SELECT genre FROM (" + genres +
                                         ") WHERE genre != '' GROUP BY genre ORDER BY COUNT(*) DESC, genre LIMIT 1",
                                     values...);
    }

    double buzz() {
        double buzz = std::clamp(me.popularity / 100, 0.0, 1.0);
        if (db.has("scandal") &&
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM scandal WHERE who = ? AND open = 1)", who))
            buzz = std::max(0.0, buzz - 0.15);
        buzz += reputation::model::buzzShift(reputation::store::reputation(db, who).score);
        return std::clamp(buzz, 0.0, 1.0);
    }

    AwardEntry& add(Kind kind, int64_t ref, const std::string& title) {
        AwardEntry& entry = found.entries.emplace_back();
        entry.kind = kind;
        entry.ref = ref;
        entry.title = title;
        return entry;
    }

    // ---- the player

    struct Song {
        int64_t id = 0;
        std::string title, genre, guest;
        int abs = 0, peak = 0, weeks = 0;
        double craft = 0, streams = 0;
    };

    void songs() {
        std::unordered_map<int64_t, int64_t> streams; // of the season
        for (int abs = when.startAbs; abs <= when.endAbs; abs++)
            for (auto [item, count] : listeners::history::week(db, who, abs)) streams[item] += count;
        for (const Song& song : db.rows<Song>(
                 "SELECT s.id, title, genre, feat1, year * 48 + month, peak, weeks, "
                 "(lyrics + flow + prod + voice + quality) / 50.0, views FROM songs s LEFT JOIN item_genre g ON "
                 "g.kind = 'song' AND g.id = s.id AND g.who = s.who LEFT JOIN chart_stat c ON c.who = s.who AND "
                 "c.kind = 'songs' AND c.ref = s.id WHERE s.who = ?1 AND released IN (1, 2) AND year * 48 + month "
                 "BETWEEN ?2 AND ?3 GROUP BY s.id ORDER BY s.id",
                 who, when.startAbs, when.endAbs)) {
            AwardEntry& entry = add(Kind::SONG, song.id, song.title);
            entry.genre = song.genre.empty() ? mainGenre : song.genre;
            entry.releaseAbs = song.abs;
            entry.peak = song.peak;
            entry.weeks = song.weeks;
            entry.craft = song.craft;
            auto heard = streams.find(song.id);
            entry.streams = heard == streams.end() ? song.streams : double(heard->second);
            entry.collab = hasGuest(song.guest);
        }
    }

    static bool hasGuest(const std::string& name) { return !name.empty() && name != "-" && name != "0"; }

    void albums() {
        for (auto& [id, title, abs, sales, peak, weeks, craft] :
             db.rows<int64_t, std::string, int, double, int, int, double>(
                 "SELECT a.id, name, year * 48 + month, sales, peak, weeks, COALESCE((SELECT AVG((lyrics + flow + "
                 "prod + voice + quality) / 50.0) FROM songs s WHERE s.who = a.who AND a.id IN (album, album2) AND "
                 "s.released IN (1, 2)), 0.4) FROM albums a LEFT JOIN chart_stat c ON c.who = a.who AND c.kind = "
                 "'albums' AND c.ref = a.id WHERE a.who = ?1 AND released > 0 AND type != 3 AND year * 48 + month "
                 "BETWEEN ?2 AND ?3 ORDER BY a.id",
                 who, when.startAbs, when.endAbs)) {
            AwardEntry& entry = add(Kind::ALBUM, id, title);
            entry.genre = genreMostly(
                "SELECT g.genre FROM songs s JOIN item_genre g ON g.kind = 'song' AND g.id = "
                "s.id AND g.who = s.who WHERE s.who = ? AND ? IN (album, album2) AND released IN (1, 2)",
                who, id);
            if (entry.genre.empty()) entry.genre = mainGenre;
            entry.releaseAbs = abs;
            entry.sales = sales;
            entry.peak = peak;
            entry.weeks = weeks;
            entry.craft = craft;
        }
    }

    void videos() {
        struct Video {
            int64_t id = 0;
            std::string title, guest;
            int abs = 0;
            double views = 0, director = 1;
        };
        bool produced = video::schema::enabled && db.has("video_meta");
        for (const Video& video : db.rows<Video>("SELECT id, title, feat1, year * 48 + week, views, COALESCE(dir, "
                                                 "1) FROM videos WHERE who = ?1 AND "
                                                 "released > 0 AND year * 48 + week BETWEEN ?2 AND ?3 ORDER BY id",
                                                 who, when.startAbs, when.endAbs)) {
            AwardEntry& entry = add(Kind::VIDEO, video.id, video.title);
            entry.releaseAbs = video.abs;
            entry.views = video.views;
            entry.collab = hasGuest(video.guest);

            // A video has its song's id; older ones only its title.
            double songCraft = 0.5;
            entry.genre = mainGenre;
            if (auto song = db.row<std::string, int, double>(
                    "SELECT COALESCE(genre, ''), COALESCE(peak, 0), (lyrics + flow + prod + voice + quality) / "
                    "50.0 FROM songs s LEFT JOIN item_genre g ON g.kind = 'song' AND g.id = s.id AND g.who = s.who "
                    "LEFT JOIN chart_stat c ON c.who = s.who AND c.kind = 'songs' AND c.ref = s.id WHERE s.who = "
                    "?1 AND released IN (1, 2) AND (s.id = ?2 OR title = ?3) ORDER BY s.id = ?2 DESC, s.id DESC "
                    "LIMIT 1",
                    who, video.id, video.title)) {
                auto& [genre, peak, craft] = *song;
                if (!genre.empty()) entry.genre = genre;
                entry.peak = peak;
                songCraft = craft;
            }
            double quality = std::clamp(std::log(std::max(1.0, video.director)) / std::log(5.0), 0.0, 1.0);
            if (produced)
                if (auto meta = db.row<double, std::string, std::string>(
                        "SELECT COALESCE(quality, 50), concept, theme FROM video_meta WHERE who = ? AND id = ?",
                        who, video.id)) {
                    auto& [points, concept_, theme] = *meta;
                    quality = std::clamp(points / 100, 0.0, 1.0);
                    video::model::Stars fit = video::model::stars(entry.genre, concept_, theme); // 1 to 3 each
                    entry.concept_ = std::clamp(0.5 * quality + 0.5 * (fit.concept_ + fit.theme - 2) / 4, 0.0, 1.0);
                }
            entry.craft = 0.45 * quality + 0.55 * songCraft;
        }
    }

    void tours() {
        // What was sold on each stop; a tour that was booked without a plan has no such count.
        std::string sold =
            db.has("tour_state")
                ? "COALESCE((SELECT SUM(sold) FROM tour_state s WHERE s.who = t.who AND s.tourId = t.id), 0)"
                : "0";
        for (auto& [id, title, tickets] : db.rows<int64_t, std::string, double>(
                 "SELECT id, name, " + sold + " FROM tours t WHERE who = ? AND year = ? ORDER BY id", who,
                 time::calendar::yearOf(when.endAbs))) {
            AwardEntry& entry = add(Kind::TOUR, id, title);
            entry.windowYear = year;
            entry.tickets = tickets;
            entry.craft = 0.5;
        }
    }

    void player() {
        songs();
        albums();
        videos();
        tours();
        if (int64_t followers = me.igFollowers + me.twFollowers + me.subs; followers > 0) {
            AwardEntry& entry = add(Kind::SOCIAL, 0, me.name);
            entry.windowYear = year;
            entry.followers = double(followers);
            entry.craft = 0.5;
        }
        double buzz = this->buzz();
        for (AwardEntry& entry : found.entries) {
            entry.artist = model::PLAYER;
            entry.artistName = me.name.empty() ? "You" : me.name;
            entry.buzz = buzz;
        }
        if (auto first =
                db.value<int>("SELECT MIN(year * 48 + month) FROM songs WHERE who = ? AND released IN (1, 2)", who))
            found.context.artistFirst[model::PLAYER] = first;
    }

    // ---- the scene

    struct Act {
        int64_t id = 0;
        std::string name;
        double power = 0, buzz = 0;
        bool released = false; // something in time
    };

    AwardEntry& add(Kind kind, int64_t ref, const std::string& title, const Act& act) {
        AwardEntry& entry = add(kind, ref, title);
        entry.npc = true;
        entry.artist = "n" + std::to_string(act.id);
        entry.artistName = act.name;
        entry.buzz = act.buzz;
        return entry;
    }

    void releases(scene::catalog::Kind kind, std::unordered_map<int64_t, Act>& acts) {
        const scene::catalog::Chart& chart = scene::catalog::chart(kind);
        bool songs = kind == scene::catalog::Kind::SONGS;
        std::vector<double> sums{0}; // of the curve, up to each age
        for (int age = 0; age < chart.life; age++) sums.push_back(sums.back() + chart.curve(age));

        struct Release {
            int64_t id = 0, artist = 0;
            std::string title, genre;
            int abs = 0;
            double strength = 0;
            int peak = 0, weeks = 0;
        };
        for (const Release& release : db.rows<Release>(
                 "SELECT r.id, r.artist, title, COALESCE(NULLIF(r.genre, ''), a.genre), t0, strength, peak, weeks "
                 "FROM " +
                     chart.releases +
                     " r JOIN npc_artist a ON a.id = r.artist LEFT JOIN chart_stat c ON c.who = r.who AND c.kind = "
                     "?1 AND c.ref = r.id + ?2 WHERE r.who = ?3 AND t0 BETWEEN ?4 AND ?5 ORDER BY r.id",
                 chart.name, scene::schema::NPC_OFFSET, who, when.startAbs, when.endAbs)) {
            auto known = acts.find(release.artist);
            if (known == acts.end()) continue;
            Act& act = known->second;
            act.released = true;
            double audience = release.strength * sums[size_t(std::min(when.endAbs - release.abs + 1, chart.life))];
            AwardEntry& entry = add(songs ? Kind::SONG : Kind::ALBUM, release.id, release.title, act);
            entry.genre = release.genre;
            entry.releaseAbs = release.abs;
            entry.peak = release.peak;
            entry.weeks = release.weeks;
            entry.craft = sceneCraft(act.power, release.id, songs ? 1 : 2);
            entry.collab = songs && luck(release.id, 3) < 0.15;
            (songs ? entry.streams : entry.sales) = audience;
            if (!songs || release.peak == 0) continue;

            // What charts has a video, two weeks later.
            AwardEntry video = entry;
            video.kind = Kind::VIDEO;
            video.releaseAbs = release.abs + 2;
            video.weeks = 0;
            video.streams = 0;
            video.views = audience * (0.25 + 0.2 * luck(release.id, 4));
            video.craft = sceneCraft(act.power, release.id, 5);
            video.concept_ = sceneCraft(act.power, release.id, 6);
            found.entries.push_back(std::move(video));
        }
    }

    void scene() {
        if (!db.has("npc_artist")) return;
        std::set<int64_t> rivals;
        if (db.has("rival"))
            for (int64_t artist :
                 db.rows<int64_t>("SELECT artist FROM rival WHERE who = ? AND state = 'beef'", who))
                rivals.insert(artist);
        std::unordered_map<int64_t, Act> acts;
        for (Act& act : db.rows<Act>("SELECT id, name, power, 0, 0 FROM npc_artist WHERE who = ?", who)) {
            act.buzz = std::clamp(std::pow(act.power / 1000, 0.7) + (rivals.contains(act.id) ? 0.1 : 0), 0.0, 1.0);
            acts.emplace(act.id, act);
        }
        releases(scene::catalog::Kind::SONGS, acts);
        releases(scene::catalog::Kind::ALBUMS, acts);

        // The biggest names also tour, and are followed.
        constexpr size_t STARS = 10;
        std::vector<const Act*> stars;
        for (const auto& [id, act] : acts)
            if (act.released) stars.push_back(&act);
        std::ranges::sort(stars, [](const Act* a, const Act* b) {
            return a->power != b->power ? a->power > b->power : a->id < b->id;
        });
        if (stars.size() > STARS) stars.resize(STARS);
        for (const Act* star : stars) {
            double tickets =
                (20000 + std::pow(star->power, 1.5) * 55) * (0.6 + 0.8 * luck(star->id * 31 + year, 6));
            double followers =
                (50000 + std::pow(star->power, 1.6) * 380) * (0.6 + 0.8 * luck(star->id * 17 + year, 7));
            for (Kind kind : {Kind::TOUR, Kind::SOCIAL}) {
                AwardEntry& entry = add(kind, star->id, star->name, *star);
                entry.windowYear = year;
                entry.craft = 0.5;
                (kind == Kind::TOUR ? entry.tickets : entry.followers) =
                    std::floor(kind == Kind::TOUR ? tickets : followers);
            }
        }
        // The founding artists of the scene are in nobody's memory as new ones.
        if (db.has("artist_origin"))
            for (auto [artist, abs] :
                 db.rows<int64_t, int>("SELECT artist, year * 48 + week FROM artist_origin WHERE who = ?", who))
                found.context.artistFirst["n" + std::to_string(artist)] = abs;
    }
};

} // namespace

Contenders entries(db::Connection& db, int who, const Ceremony& ceremony, int year) {
    Season season{db, who, ceremony, year};
    season.found.context.who = who;
    season.found.context.year = year;
    if (!season.me.exists()) return std::move(season.found);
    if (season.mainGenre.empty()) season.mainGenre = genres::DEFAULT;
    season.found.context.playerFactor = model::playerFactor(difficulty::effects::bars(season.me.level));
    if (int level = campaign(db, who, ceremony, year); level > 0)
        season.found.context.campaign = model::CAMPAIGN_BUZZ[size_t(level) - 1];
    season.player();
    season.scene();
    return std::move(season.found);
}

} // namespace game::awards::store
