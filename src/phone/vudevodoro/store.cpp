#include "phone/vudevodoro/store.h"

#include "career/record.h"
#include "core/db/batch.h"
#include "core/difficulty/profiles.h"
#include "core/scattered.h"
#include "phone/vudevodoro/counts.h"
#include "phone/vudevodoro/schema.h"
#include "phone/vudevodoro/titles.h"

#include <bit>
#include <charconv>
#include <cmath>
#include <sstream>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace game::vudevodoro::store {

namespace {

struct Held {
    int who;
    ScWorld world;
    Titles titles;
};
std::optional<Held> cache;

constexpr const char *ARTIST =
                         "SELECT id, name, handle, genre, style, city, talent, consistency, ambition, network, "
                         "volatility, stage, followers, plays, lastUpload, joined, quitAt, crew, peak, "
                         "momentum, beef, beefSince, signed, broke, 0, 1, 0, 0, 0 FROM sc_artist WHERE who = ?",
                     *TRACK =
                         "SELECT id, artist, title, kind, quality, seed, week, plays, likes, reposts, comments, "
                         "last, hot, feat, viral, viralUntil, song, 0, 0 FROM sc_track WHERE who = ? AND hot = 1";

// Of a track that isn't in the player's library.
constexpr const char* FREE = "NOT EXISTS (SELECT 1 FROM sc_like l WHERE l.who = ?1 AND l.track = sc_track.id) AND "
                             "NOT EXISTS (SELECT 1 FROM sc_repost r WHERE r.who = ?1 AND r.track = sc_track.id)";

// Stands for a row as the save needs it: counts to about 2.5 per cent, shares to a thousandth. What isn't in it
// alone never causes a write.
class Signature {
public:
    Signature& whole(int64_t value) {
        hash = (hash ^ uint64_t(value)) * 0x9e3779b97f4a7c15;
        hash ^= hash >> 32;
        return *this;
    }
    Signature& count(double value) {
        static const auto SMALL = [] { // most counts are small whole numbers
            std::array<int64_t, 1024> small;
            for (size_t i = 0; i < small.size(); i++) small[i] = step(double(i));
            return small;
        }();
        bool small = value >= 0 && value < double(SMALL.size()) && value == double(int(value));
        return whole(small ? SMALL[size_t(value)] : step(value));
    }
    Signature& share(double value) { return whole(std::llround(1000 * value)); }
    Signature& text(const std::string& value) { return whole(int64_t(std::hash<std::string>()(value))); }
    uint64_t value() const { return hash ? hash : 1; }

private:
    static int64_t step(double value) { return std::llround(40 * std::log1p(std::max(0.0, value))); }
    uint64_t hash = 1;
};

uint64_t signature(const ScArtist& a) { // the rest stays as it began
    Signature sum;
    sum.whole(a.stage).whole(a.quitAt).whole(a.crew).whole(a.beef).whole(a.beefSince);
    sum.whole(a.signed_).whole(a.broke).share(a.talent).text(a.name);
    return sum.value();
}

uint64_t signature(const ScTrack& t) {
    Signature sum;
    sum.whole(t.hot).share(t.viral).whole(t.viralUntil);
    return sum.value();
}

uint64_t countSignature(const ScArtist& a) {
    Signature sum;
    sum.count(a.followers).count(a.plays).count(a.peak).whole(a.lastUpload);
    return sum.value();
}

uint64_t countSignature(const ScTrack& t) {
    Signature sum;
    sum.count(t.plays).count(t.likes).count(t.reposts).count(t.comments);
    sum.whole(t.artist == PLAYER ? int64_t(t.last) : 0);
    return sum.value();
}

// Most artists have quit, and their counts stay as they are: what stands for these needn't be made again.
uint64_t recount(ScArtist& a) {
    auto bits = [](double value) { return std::bit_cast<int64_t>(value); };
    Signature sum;
    sum.whole(bits(a.followers)).whole(bits(a.plays)).whole(bits(a.peak)).whole(a.lastUpload);
    uint64_t before = std::exchange(a.exact, sum.value());
    return before == a.exact ? a.counted : countSignature(a);
}
uint64_t recount(const ScTrack& t) { return countSignature(t); }

// Some at a time: one list of all would be moved again and again while it grows.
template <class Row>
void readAll(db::Connection& db, int who, const std::string& select, int64_t from, ById<Row>& all) {
    constexpr size_t TOGETHER = 100;
    while (true) {
        std::vector<Row> rows = db.rows<Row>(select + " AND id >= ? ORDER BY id LIMIT ?", who, from, TOGETHER);
        for (Row& row : rows) from = all.add(std::move(row)).id + 1;
        if (rows.size() < TOGETHER) return;
    }
}

std::string text(const std::vector<StyleWave>& waves) {
    std::string all;
    for (const StyleWave& wave : waves) {
        std::string heat = std::to_string(std::llround(wave.heat * 1e4) + 100'000); // "1" and five digits
        if (!all.empty()) all += '/';
        all += wave.style + "|" + wave.genre + "|" + heat[1] + "." + heat.substr(2) + "|" +
               std::to_string(wave.born) + "|" + std::to_string(wave.peakAt);
    }
    return all;
}

double numberOr(const std::string& text, double otherwise) {
    double value = otherwise;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

void write(db::Connection& db, int who, const ScArtist& a) {
    if (a.stored)
        db.exec("UPDATE sc_artist SET name = ?, talent = ?, stage = ?, followers = ?, plays = ?, lastUpload = ?, "
                "quitAt = ?, crew = ?, peak = ?, momentum = ?, beef = ?, beefSince = ?, signed = ?, broke = ? "
                "WHERE who = ? AND id = ?",
                a.name, a.talent, a.stage, a.followers, a.plays, a.lastUpload, a.quitAt, a.crew, a.peak, a.momentum,
                a.beef, a.beefSince, a.signed_, a.broke, who, a.id);
    else
        db.exec("INSERT OR REPLACE INTO sc_artist (who, id, name, handle, genre, style, city, talent, "
                "consistency, ambition, network, volatility, stage, followers, plays, lastUpload, joined, "
                "quitAt, crew, peak, momentum, beef, beefSince, signed, broke, forgotten) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, "
                "?, ?, ?, ?, ?, ?, 0)",
                who, a.id, plain(a.name), a.handle, a.genre, a.style, a.city, a.talent, a.consistency, a.ambition,
                a.network, a.volatility, a.stage, a.followers, a.plays, a.lastUpload, a.joined, a.quitAt, a.crew,
                a.peak, a.momentum, a.beef, a.beefSince, a.signed_, a.broke);
}

void write(db::Connection& db, int who, const ScTrack& t) {
    if (t.stored)
        db.exec(
            "UPDATE sc_track SET plays = ?, likes = ?, reposts = ?, comments = ?, last = ?, hot = ?, viral = ?, "
            "viralUntil = ? WHERE who = ? AND id = ?",
            t.plays, t.likes, t.reposts, t.comments, t.last, t.hot, t.viral, t.viralUntil, who, t.id);
    else
        db.exec("INSERT OR REPLACE INTO sc_track (who, id, artist, title, kind, quality, seed, week, plays, "
                "likes, reposts, comments, last, hot, feat, viral, viralUntil, song) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                who, t.id, t.artist, plain(t.title), t.kind, t.quality, t.seed, t.week, t.plays, t.likes, t.reposts,
                t.comments, t.last, t.hot, t.feat, t.viral, t.viralUntil, t.song);
}

// Whose counts stand outside the row: not the player's, nor those that hardly change any more.
bool countedApart(const ScArtist& artist) { return !artist.player() && !artist.quit(); }
bool countedApart(const ScTrack& track) { return track.artist != PLAYER; }

template <class Row, class Counts>
void write(db::Connection& db, int who, ById<Row>& rows, std::vector<Counts>& counts) {
    std::vector<Counts> now;
    auto known = counts.begin();
    for (Row& row : rows) {
        while (known != counts.end() && known->id < row.id) ++known;
        uint64_t stored = signature(row), counted = recount(row);
        if (stored != row.stored || (counted != row.counted && !countedApart(row)))
            write(db, who, row);
        else if (counted != row.counted)
            now.push_back(counts::of(row));
        else if (known != counts.end() && known->id == row.id)
            now.push_back(*known);
        row.stored = stored;
        row.counted = counted;
    }
    counts = std::move(now);
}

// Of the tracks that went cold before the platform opened, each artist's best ones stay, and the great ones.
void keepBest(ScWorld& world) {
    std::vector<ScTrack*> cold;
    for (ScTrack& track : world.tracks)
        if (!track.hot) cold.push_back(&track);
    std::stable_sort(cold.begin(), cold.end(), [](auto* a, auto* b) { return a->plays > b->plays; });
    std::unordered_map<int64_t, int> ofArtist;
    std::unordered_set<int64_t> gone;
    for (const ScTrack* track : cold)
        if (++ofArtist[track->artist] > HISTORY_TRACKS && track->plays < 5 * KEEP_TRACK_PLAYS)
            gone.insert(track->id);
    world.tracks.drop([&](const ScTrack& track) { return gone.contains(track.id); });
}

} // namespace

int weekOf(const career::Record& record) { return record.abs() - 1; }

int now(db::Connection& db, int who) { return weekOf(career::record(db, who)); }

ChartRandom random(const ScWorld& world) {
    return scattered((world.seed * 7919 + int64_t(world.abs) * 104729) % 2147483646);
}

std::string plain(std::string text) {
    std::ranges::replace(text, ';', ',');
    return text;
}

void forget() { cache.reset(); }

ScWorld* held(int who) { return cache && cache->who == who ? &cache->world : nullptr; }

std::vector<StyleWave> waves(const std::string& text) {
    std::vector<StyleWave> waves;
    std::istringstream all(text);
    for (std::string piece; std::getline(all, piece, '/');) {
        std::vector<std::string> fields;
        std::istringstream one(piece);
        for (std::string field; std::getline(one, field, '|');) fields.push_back(field);
        if (fields.size() == 5)
            waves.push_back({fields[0], fields[1], numberOr(fields[2], 0), int(numberOr(fields[3], 0)),
                             int(numberOr(fields[4], 20))});
    }
    return waves;
}

ScWorld* world(db::Connection& db, int who) {
    struct Header {
        int abs, start;
        int64_t nextArtist, nextTrack;
        int breakthroughs, btYear, btCount;
        int64_t seed;
        std::string waves;
    };
    auto header = db.row<Header>("SELECT abs, start, nextArtist, nextTrack, breakthroughs, btYear, btCount, seed, "
                                 "waves FROM sc_meta WHERE who = ?",
                                 who);
    if (!header) return nullptr;
    if (ScWorld* ready = held(who);
        ready && ready->abs == header->abs && ready->seed == header->seed && ready->nextTrack == header->nextTrack)
        return ready;

    ScWorld world{.abs = header->abs, .start = header->start};
    world.seed = std::max<int64_t>(header->seed, 1);
    world.nextArtist = std::max<int64_t>(header->nextArtist, 1);
    world.nextTrack = std::max<int64_t>(header->nextTrack, 1);
    world.breakthroughs = header->breakthroughs;
    world.btYear = header->btYear;
    world.btCount = header->btCount;
    world.waves = waves(header->waves);
    readAll(db, who, ARTIST, 0, world.artists);
    readAll(db, who, TRACK, db.value<int64_t>("SELECT next FROM sc_title WHERE who = ?", who), world.tracks);
    counts::read(db, who).apply(world);
    auto stored = [](auto& row) { row.stored = signature(row), row.counted = recount(row); };
    std::ranges::for_each(world.artists, stored);
    std::ranges::for_each(world.tracks, stored);
    cache = Held{who, std::move(world), Titles::read(db, who)};
    return &cache->world;
}

void log(db::Connection& db, int who, const ScEvent& event) {
    db.exec("INSERT INTO sc_event (who, abs, hour, kind, actor, target, track, text) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
            who, event.abs, event.hour, event.kind, event.actor, event.target, event.track, plain(event.text));
}

void save(db::Connection& db, int who, const std::vector<ScEvent>& events) {
    ScWorld& world = cache.value().world;
    try {
        db::transaction::run(db, [&] {
            db.exec("INSERT OR REPLACE INTO sc_meta (who, abs, start, nextArtist, nextTrack, breakthroughs, "
                    "btYear, btCount, seed, waves) "
                    "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    who, world.abs, world.start ? world.start : world.abs, world.nextArtist, world.nextTrack,
                    world.breakthroughs, world.btYear, world.btCount, world.seed, text(world.waves));
            counts::All counts = counts::read(db, who);
            write(db, who, world.artists, counts.artists);
            write(db, who, world.tracks, counts.tracks);
            counts::write(db, who, counts);
            for (const ScTrack& track : world.tracks)
                if (!track.hot) cache->titles.add(track.id, plain(track.title), track.plays);
            if (world.abs % TITLE_WEEKS == 0) cache->titles.write(db, who);
            std::vector<std::tuple<int, int, int, std::string, int64_t, int64_t, int64_t, std::string>> news;
            for (const ScEvent& e : events)
                news.emplace_back(who, e.abs, e.hour, e.kind, e.actor, e.target, e.track, plain(e.text));
            db::batch::insertAll(db, "sc_event (who, abs, hour, kind, actor, target, track, text)", news);
            db.exec("DELETE FROM sc_event WHERE who = ? AND abs < ?", who, world.abs - KEEP_EVENTS);
            // The feed shows the newest, and no artist's story tells of these.
            db.exec("DELETE FROM sc_event WHERE who = ? AND abs = ? AND kind IN ('upload', 'join')", who,
                    world.abs - KEEP_UPLOADS);
            db.exec("DELETE FROM sc_track WHERE who = ?1 AND week < ?2 AND " + std::string(FORGOTTEN) + " AND " +
                        FREE,
                    who, world.abs - KEEP_EVENTS);
        });
    } catch (...) {
        forget();
        throw;
    }
    world.tracks.drop([](const ScTrack& track) { return !track.hot; });
}

void forgetTracks(db::Connection& db, int who, int abs) {
    struct Track {
        int64_t id, artist;
        std::string title;
        double plays;
        int week;
        bool old, shown = false;
    };
    std::vector<Track> tracks;
    const ScWorld& world = *store::world(db, who);
    for (int64_t artist = abs % FORGET_WEEKS; artist < world.nextArtist; artist += FORGET_WEEKS) {
        if (const ScArtist* known = world.artists.find(artist);
            !known || (known->quit() && abs - known->quitAt > 2 * FORGET_WEEKS && abs / FORGET_WEEKS % 4))
            continue; // hardly any of theirs can go now
        for (Track& track :
             db.rows<Track>("SELECT id, artist, title, plays, week, hot = 0 AND song = 0 AND week < ?, 0 "
                            "FROM sc_track INDEXED BY sc_track_artist WHERE who = ? AND artist = ?",
                            abs - KEEP_EVENTS - model::HOT_WEEKS, who, artist))
            if (artist != PLAYER) tracks.push_back(std::move(track));
    }
    const std::vector<counts::Track> counts = counts::read(db, who).tracks;
    for (Track& track : tracks)
        if (auto now = std::ranges::lower_bound(counts, track.id, {}, &counts::Track::id);
            now != counts.end() && now->id == track.id)
            track.plays = double(now->plays);
    // What a profile or a feed may show of an artist, and a search of a title.
    constexpr int BEST = 6, NEWEST = 8;
    std::unordered_map<int64_t, int> best, newest, gone;
    std::ranges::sort(tracks, std::greater(), [](const Track& track) { return std::pair(track.plays, track.id); });
    for (Track& track : tracks) track.shown = ++best[track.artist] <= BEST;
    std::ranges::sort(tracks, std::greater(), [](const Track& track) { return std::pair(track.week, track.id); });
    for (Track& track : tracks)
        if (++newest[track.artist] <= NEWEST) track.shown = true;

    for (const Track& track : tracks)
        if (track.old && !track.shown && cache->titles.outshine(track.title, track.plays) &&
            db.exec("DELETE FROM sc_track WHERE who = ?1 AND id = ?2 AND " + std::string(FREE), who, track.id))
            gone[track.artist]++;
    for (auto [artist, count] : gone)
        db.exec("UPDATE sc_artist SET forgotten = forgotten + ? WHERE who = ? AND id = ?", count, who, artist);
}

ScWorld* open(db::Connection& db, int who) {
    career::Record today = career::record(db, who);
    if (!schema::enabled || today.year < schema::OPEN_YEAR ||
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_meta WHERE who = ?)", who))
        return nullptr;
    int now = weekOf(today);
    ScWorld world{.abs = std::max(schema::OPEN_YEAR * 48, now - HISTORY_WEEKS)};
    world.seed = 1 + (int64_t(who) * 7919 + int64_t(now) * 31) % 2147483000;
    ChartRandom first(world.seed);
    model::seed(world, first);

    const auto& profile = difficulty::profiles::get(today.level);
    std::vector<ScEvent> kept;
    while (world.abs < now) {
        bool recent = world.abs >= now - HISTORY_FEED;
        ChartRandom luck = random(world);
        for (const ScEvent& event : model::step(world, luck, profile))
            if (recent || (event.kind != "upload" && event.kind != "join" && event.kind != "repost"))
                kept.push_back(event);
    }
    keepBest(world);
    cache = Held{who, std::move(world), {}};
    save(db, who, kept);
    return &cache->world;
}

} // namespace game::vudevodoro::store
