#include "phone/goggle/webdata.h"

#include "career/audience.h"
#include "career/genres.h"
#include "career/job.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "music/artist/store.h"
#include "phone/goggle/webtexts.h"
#include "phone/news/sites.h"
#include "phone/social/text.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

namespace game::goggle::webdata {

namespace calendar = time::calendar;

static constexpr Color BLACK = engine::BLACK, WHITE = engine::WHITE;

const std::array<WebSite, 4> SITES{{{"fanthread",
                                     "Fanthread",
                                     "fanthread.glow",
                                     "The front page of music fandom",
                                     WHITE,
                                     {1, 0.27, 0},
                                     {1, 0.27, 0}},
                                    {"ticketbooth",
                                     "TicketBooth",
                                     "ticketbooth.glow",
                                     "Tickets to live music",
                                     WHITE,
                                     {0.02, 0.29, 0.75},
                                     {0.02, 0.38, 0.92}},
                                    {"streamstats",
                                     "Streamstats",
                                     "streamstats.glow",
                                     "Every stream, counted",
                                     {0.11, 0.95, 0.55},
                                     {0.07, 0.08, 0.09},
                                     {0.11, 0.73, 0.4}},
                                    {"versed",
                                     "Versed",
                                     "versed.glow",
                                     "Lyrics, credits and the stories behind the songs",
                                     BLACK,
                                     {1, 1, 0.39},
                                     {0.55, 0.45, 0}}}};

const WebSite& site(std::string_view key) {
    auto found = std::ranges::find(SITES, key, &WebSite::key);
    return found == SITES.end() ? SITES[0] : *found;
}

const WebSite* find(std::string_view typed) {
    constexpr size_t BEGINNING = 5; // letters that suffice
    std::string text = news::sites::plain(typed);
    if (text.empty()) return nullptr;
    for (const WebSite& site : SITES) {
        std::string name = news::sites::plain(site.name);
        if (text == name || text == news::sites::plain(site.domain)) return &site;
        if (text.size() >= BEGINNING && name.starts_with(text)) return &site;
    }
    return nullptr;
}

int64_t hash(std::string_view text) {
    int64_t h = 7;
    for (char c : text) h = (h * 31 + uint8_t(c)) % 1000003;
    return h;
}

// For things whose ids follow each other: the first number after such seeds hardly differs.
static ChartRandom of(int64_t seed) {
    ChartRandom random(seed);
    random.fraction();
    return random;
}

static std::string nameOf(const career::Record& me) { return me.name.empty() ? "You" : me.name; }

static std::string withoutBlanks(std::string text) {
    std::erase(text, ' ');
    return text;
}

// ---- the forum

std::vector<ForumBoard> boards(db::Connection& db, int who) {
    return {{"hot", "Hot"},
            {"news", "Music News"},
            {"drama", "Drama"},
            {"fans", withoutBlanks(nameOf(career::record(db, who))) + "Fans"}};
}

static bool isDrama(const std::string& kind) { return kind == "scandal" || kind == "beef"; }

// Nobody cheers or doubts when somebody is exhausted, married or dead: there stands what people like about the
// songs.
static bool isPersonal(const std::string& kind) {
    constexpr std::string_view KINDS[] = {"life", "health", "relationship", "wedding", "birth", "death"};
    return std::ranges::count(KINDS, kind) > 0;
}

static std::vector<ForumThread> newsThreads(db::Connection& db, int who) {
    constexpr int FRESH = 30;
    std::vector<ForumThread> all;
    bool heard = db.value<bool>("SELECT EXISTS (SELECT 1 FROM songs WHERE who = ? AND released = 1)", who);
    for (auto& [id, kind, headline] : db.rows<int64_t, std::string, std::string>(
             "SELECT id, kind, headline FROM news WHERE who = ? ORDER BY id DESC LIMIT ?", who, FRESH)) {
        if (isPersonal(kind) && !heard) continue; // there are no songs to speak of
        ChartRandom random = of(id * 977);
        ForumThread thread{"n" + std::to_string(id), isDrama(kind) ? "drama" : "news", headline};
        thread.author = social::text::author(random);
        thread.score = random.integer(40, 2400) + (kind == "scandal" ? 1800 : 0);
        thread.comments = random.integer(12, 640);
        thread.kind = kind;
        thread.ref = id;
        all.push_back(std::move(thread));
    }
    return all;
}

std::vector<ForumThread> threads(db::Connection& db, int who, std::string_view board) {
    static constexpr std::array<const char*, 4> SONG_TITLES{
        "What's everyone's favourite line on \"#\"?", "\"#\" is their most underrated song. Change my mind.",
        "Just heard \"#\" for the first time. Wow.", "Ranking every song from the new era, starting with \"#\""};
    constexpr int SONGS = 6, ALBUMS = 3;
    std::vector<ForumThread> all = newsThreads(db, who);
    for (auto& [id, title] : db.rows<int64_t, std::string>(
             "SELECT id, title FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT ?", who, SONGS)) {
        ChartRandom random = of(id * 613);
        ForumThread thread{"s" + std::to_string(id), "fans"};
        thread.title = i18n::format(random.pick(SONG_TITLES), title);
        thread.author = social::text::author(random);
        thread.score = random.integer(20, 900);
        thread.comments = random.integer(8, 220);
        thread.kind = "song";
        thread.ref = id;
        all.push_back(std::move(thread));
    }
    for (auto& [id, name] : db.rows<int64_t, std::string>(
             "SELECT id, name FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY id DESC LIMIT ?", who,
             ALBUMS)) {
        ChartRandom random = of(id * 389);
        ForumThread thread{"a" + std::to_string(id), "fans", name + ": rate it out of 10"};
        thread.author = social::text::author(random);
        thread.score = random.integer(80, 1500);
        thread.comments = random.integer(40, 400);
        thread.kind = "album";
        thread.ref = id;
        all.push_back(std::move(thread));
    }
    if (!board.empty() && board != "hot")
        std::erase_if(all, [&](const ForumThread& thread) { return thread.board != board; });
    std::ranges::sort(all, [](const ForumThread& a, const ForumThread& b) {
        return a.score != b.score ? a.score > b.score : a.id > b.id;
    });
    return all;
}

static const Pool<24>& tone(const ForumThread& thread) {
    const std::string& kind = thread.kind;
    if (kind == "song" || kind == "album" || isPersonal(kind)) return webtexts::FANS;
    return kind == "chart" || kind == "release" || kind == "goal" ? webtexts::HYPE
           : isDrama(kind)                                        ? webtexts::DRAMA
                                                                  : webtexts::CRITICAL;
}

std::optional<ForumThread> thread(db::Connection& db, int who, const std::string& id) {
    constexpr int OWN_TONE = 70, GRADED = 60, ANSWERS = 30; // per cent
    std::vector<ForumThread> all = threads(db, who);
    auto found = std::ranges::find(all, id, &ForumThread::id);
    if (found == all.end()) return {};
    ForumThread thread = std::move(*found);
    bool album = thread.kind == "album";
    double popularity = career::record(db, who).popularity;
    const Pool<24>& lines = tone(thread);
    // What one says of a song or a picture would be strange below a headline.
    bool music = album || thread.kind == "song";
    thread.body = album   ? webtexts::ABOUT_ALBUMS[size_t(thread.ref) % webtexts::ABOUT_ALBUMS.size()]
                  : music ? webtexts::ABOUT_SONGS[size_t(thread.ref) % webtexts::ABOUT_SONGS.size()]
                  : isPersonal(thread.kind)
                      ? webtexts::ABOUT_SOMEBODY
                      : webtexts::ABOUT_NEWS[size_t(thread.ref) % webtexts::ABOUT_NEWS.size()];
    ChartRandom random(hash(id) + 11);
    int64_t count = random.integer(6, 9);
    std::set<std::string_view> said;
    std::set<std::string> others;
    for (int i = 1; i <= count; i++) {
        ForumReply reply;
        if (random.integer(1, 100) <= OWN_TONE || !music)
            reply.text = lines.pick(random, said);
        else
            others.insert(reply.text = social::text::comment(random, popularity, others));
        if (album && random.integer(1, 100) <= GRADED)
            reply.grade = std::to_string(random.integer(5, 10)) + "/10. ";
        reply.author = social::text::author(random);
        reply.score = std::max<int64_t>(1, thread.score / (i + 1) + random.integer(-20, 40));
        if (i > 2) reply.reply = random.integer(1, 100) <= ANSWERS;
        thread.replies.push_back(std::move(reply));
    }
    return thread;
}

// ---- the ticket shop

namespace {

struct Area {
    int64_t price, seats;
    std::array<const char*, 6> cities;
};
constexpr std::array<Area, 4> AREAS{
    {{30, 1'500, {"Chicago", "Detroit", "Atlanta", "Houston", "Phoenix", "Denver"}},
     {55, 8'000, {"New York", "Los Angeles", "Miami", "Seattle", "Toronto", "Las Vegas"}},
     {85, 25'000, {"London", "Paris", "Berlin", "Amsterdam", "Madrid", "Stockholm"}},
     {120, 70'000, {"Tokyo", "Sydney", "Sao Paulo", "Seoul", "Lagos", "Mexico City"}}}};
const Area& areaOf(int number) { return AREAS[number < 1 || number > int(AREAS.size()) ? 1 : size_t(number - 1)]; }

std::string dateOf(int abs, int later = 0) {
    constexpr const char *DAYS[] = {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"},
                         *MONTHS[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                      "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    int week = calendar::weekOf(abs), day = (week - 1) % calendar::WEEKS_IN_MONTH * 7 + 3 + later;
    return std::string(DAYS[(abs + later) % 7]) + ", " + MONTHS[calendar::monthOf(week) - 1] + " " +
           std::to_string(day);
}

// Only while it runs: a tour that is over sells nothing.
std::optional<TicketEvent> ownTour(db::Connection& db, int who, const career::Record& me) {
    career::Job job = career::job(db, who);
    if (!job.isTour()) return {};
    auto name =
        db.row<std::string>("SELECT name FROM tours WHERE who = ? AND id = ? AND finished = 0", who, job.tour());
    if (!name) return {};
    TicketEvent event{.mine = true, .artist = nameOf(me), .title = *name, .shows = std::max(1, job.weeks)};
    if (event.title.empty()) event.title = event.artist + " Live";
    if (db.has("tour_state"))
        std::tie(event.area, event.weekly) =
            db.row<int, int>("SELECT area, MAX(1, COALESCE(freq, 1)) FROM tour_state WHERE who = ? AND tourId = ?",
                             who, job.tour())
                .value_or(std::tuple(2, 1));
    event.shows *= event.weekly;
    event.price = areaOf(event.area).price;
    event.sold = std::min(1.0, 0.45 + me.popularity / 250);
    event.start = me.abs() + 1;
    return event;
}

} // namespace

std::vector<TicketEvent> events(db::Connection& db, int who) {
    static constexpr std::array<const char*, 5> TITLES{"World Tour", "Live", "Arena Tour", "The Tour",
                                                       "Stadium Run"};
    constexpr size_t STARS = 8;
    constexpr int SEASON = 12; // weeks with the same tours
    career::Record me = career::record(db, who);
    std::vector<TicketEvent> all;
    if (auto own = ownTour(db, who, me)) all.push_back(*own);
    if (!db.has("npc_artist")) return all;
    std::vector<artist::store::Artist> stars = artist::store::active(db, who);
    if (stars.size() > STARS) stars.resize(STARS);
    for (const auto& star : stars) {
        double power = std::clamp(star.power / 1000.0, 0.0, 1.0);
        ChartRandom random = of(star.id * 211 + me.abs() / SEASON);
        TicketEvent event{.ref = star.id, .artist = star.name};
        event.area = power >= 0.7 ? 4 : power >= 0.4 ? 3 : 2;
        event.title = star.name + " " + random.pick(TITLES);
        event.shows = int(random.integer(4, 8));
        double more = double(random.integer(0, 10)) / 100;
        event.price = int64_t(std::floor(double(areaOf(event.area).price) * (0.9 + 0.8 * power)));
        event.sold = std::min(1.0, 0.5 + 0.42 * power + more);
        event.start = me.abs() + int(random.integer(1, 10));
        all.push_back(std::move(event));
    }
    return all;
}

std::optional<TicketEvent> event(db::Connection& db, int who, int64_t ref) {
    static constexpr std::array<const char*, 6> VENUES{"Arena", "Stadium",      "Theatre",
                                                       "Hall",  "Amphitheatre", "Dome"};
    static constexpr std::pair<std::string_view, double> SEATS[] = {
        {"Floor", 1.8}, {"Lower bowl", 1.25}, {"Upper bowl", 1}, {"VIP package", 4.5}};
    constexpr double SOLD_OUT = 0.98, FEW_LEFT = 0.85;
    std::vector<TicketEvent> all = events(db, who);
    auto found = std::ranges::find(all, ref, &TicketEvent::ref);
    if (found == all.end()) return {};
    TicketEvent event = std::move(*found);
    const Area& area = areaOf(event.area);
    ChartRandom random(hash(event.title) + 5);
    size_t first = size_t(random.integer(0, 5));
    for (int i = 0; i < std::min(event.shows, 6); i++) {
        double sold = std::min(1.0, event.sold + double(random.integer(-10, 10)) / 100);
        ShowDate show{.city = area.cities[(first + size_t(i)) % 6], .venue = random.pick(VENUES)};
        // Stars play every other week.
        show.date =
            event.mine ? dateOf(event.start + i / event.weekly, i % event.weekly) : dateOf(event.start + 2 * i);
        show.state = sold >= SOLD_OUT   ? ShowDate::SOLD_OUT
                     : sold >= FEW_LEFT ? ShowDate::FEW_LEFT
                                        : ShowDate::ON_SALE;
        show.left = int64_t(std::floor((1 - sold) * double(area.seats)));
        event.dates.push_back(std::move(show));
    }
    for (auto [name, factor] : SEATS)
        event.sections.push_back({name, int64_t(std::floor(double(event.price) * factor))});
    return event;
}

// ---- stream counts

static int64_t ownListeners(db::Connection& db, int who) {
    auto audience = audience::now(db, who);
    double listeners = std::floor(audience.fans + audience.casual);
    double popularity = career::record(db, who).popularity;
    return int64_t(listeners > 0 ? listeners : std::floor(popularity * popularity * 2500));
}

std::vector<StatsArtist> topArtists(db::Connection& db, int who, int most) {
    constexpr size_t STARS = 30;
    std::vector<StatsArtist> all{{0, nameOf(career::record(db, who)), ownListeners(db, who)}};
    if (db.has("npc_artist")) {
        std::map<int64_t, int64_t> weekly;
        if (db.has("npc_songs"))
            for (auto [artist, score] :
                 db.rows<int64_t, int64_t>("SELECT artist, SUM(score) FROM heard_songs WHERE who = ? AND "
                                           "score > 0 GROUP BY artist",
                                           who))
                weekly[artist] = score;
        std::vector<artist::store::Artist> stars = artist::store::active(db, who);
        if (stars.size() > STARS) stars.resize(STARS);
        for (const auto& star : stars) {
            double power = std::clamp(star.power / 1000.0, 0.0, 1.0);
            all.push_back({star.id, star.name,
                           int64_t(std::floor(95e6 * std::pow(power, 1.6) + double(weekly[star.id]) * 0.5))});
        }
    }
    std::ranges::stable_sort(all, std::ranges::greater(), &StatsArtist::listeners);
    for (size_t i = 0; i < all.size(); i++) all[i].rank = int(i) + 1;
    std::erase_if(all, [&](const StatsArtist& artist) { return artist.rank > most && !artist.mine(); });
    return all;
}

static std::vector<StatsSong> ownSongs(db::Connection& db, int who) {
    return db.rows<StatsSong>(
        "SELECT 1, title, '', newviews, views, 0 FROM songs WHERE who = ? AND released = 1 ORDER BY "
        "views DESC, id",
        who);
}

std::vector<StatsSong> topSongs(db::Connection& db, int who, int most) {
    constexpr int STRONGEST = 40;
    std::vector<StatsSong> all = ownSongs(db, who);
    std::string me = nameOf(career::record(db, who));
    for (StatsSong& song : all) song.artist = me;
    if (db.has("npc_songs")) {
        auto scene = db.rows<StatsSong>(
            "SELECT 0, title, COALESCE(r.name, a.name), score, 0, 0 FROM heard_songs h "
            "JOIN npc_artist a ON a.id = h.artist LEFT JOIN rappers r ON r.who = a.who AND r.id = a.rapper "
            "WHERE h.who = ? AND score > 0 ORDER BY score DESC LIMIT ?",
            who, STRONGEST);
        all.insert(all.end(), scene.begin(), scene.end());
    }
    std::ranges::stable_sort(all, std::ranges::greater(), &StatsSong::weekly);
    for (size_t i = 0; i < all.size(); i++) all[i].rank = int(i) + 1;
    auto own = std::ranges::find(all, true, &StatsSong::mine);
    int best = own == all.end() ? 0 : own->rank;
    std::erase_if(all, [&](const StatsSong& song) { return song.rank > most && song.rank != best; });
    return all;
}

ArtistStats artistStats(db::Connection& db, int who, int64_t ref) {
    constexpr int ALL = 1000, SONGS = 15;
    ArtistStats stats;
    for (const StatsArtist& artist : topArtists(db, who, ALL))
        if (artist.ref == ref) stats.listed = artist;
    if (ref == 0) {
        stats.songs = ownSongs(db, who);
        for (const StatsSong& song : stats.songs) stats.total += song.total;
    } else if (db.has("npc_songs")) {
        stats.songs = db.rows<StatsSong>(
            "SELECT 0, s.title, '', COALESCE(score, 0), 0, 0 FROM npc_songs s LEFT JOIN "
            "heard_songs h ON h.id = s.id WHERE s.who = ? AND s.artist = ? ORDER BY 4 DESC, s.id "
            "DESC LIMIT ?",
            who, ref, SONGS);
    }
    return stats;
}

// ---- lyrics

static std::optional<SongPage> ownSong(db::Connection& db, int who, int64_t id) {
    auto song = db.row<std::string, std::string, std::string, std::string, std::string, int, int64_t>(
        "SELECT title, feat1, feat2, feat3, COALESCE((SELECT name FROM albums a WHERE a.who = s.who "
        "AND a.id IN (s.album, album2) AND a.id > 1 AND a.released = 1), ''), year, views "
        "FROM songs s WHERE who = ? AND id = ? AND released = 1",
        who, id);
    if (!song) return {};
    SongPage page{
        .title = std::get<0>(*song), .artist = nameOf(career::record(db, who)), .album = std::get<4>(*song)};
    for (const std::string& guest : {std::get<1>(*song), std::get<2>(*song), std::get<3>(*song)})
        if (!guest.empty() && guest != "-") page.feats.push_back(guest);
    page.year = std::get<5>(*song);
    page.views = std::get<6>(*song);
    return page;
}

static std::optional<SongPage> sceneSong(db::Connection& db, int who, int64_t id) {
    if (!db.has("npc_songs")) return {};
    auto song =
        db.row<std::string, std::string, int>("SELECT title, COALESCE(r.name, a.name), t0 FROM npc_songs s JOIN "
                                              "npc_artist a ON a.id = artist LEFT JOIN rappers "
                                              "r ON r.who = a.who AND r.id = a.rapper WHERE s.who = ? AND s.id = ?",
                                              who, id);
    if (!song) return {};
    return SongPage{
        .title = std::get<0>(*song), .artist = std::get<1>(*song), .year = calendar::yearOf(std::get<2>(*song))};
}

std::optional<SongPage> songPage(db::Connection& db, int who, const Work& song) {
    using namespace webtexts;
    std::optional<SongPage> page = song.mine ? ownSong(db, who, song.id) : sceneSong(db, who, song.id);
    if (!page) return {};
    page->writers = page->feats;
    page->writers.insert(page->writers.begin(), page->artist);
    ChartRandom random(hash(page->title + page->artist));
    page->producer = PRODUCERS.pick(random);
    std::string about(ABOUT.pick(random));
    bool artistFirst = about.starts_with('#');
    page->about = artistFirst ? i18n::format(about, page->artist, page->title)
                              : i18n::format(about, page->title, page->artist);
    const Pool<4>& verse = VERSES[size_t(random.integer(1, int64_t(VERSES.size()))) - 1];
    for (size_t i = 0; i < verse.size(); i++) page->lines.push_back({std::string(verse[i])});
    std::set<std::string_view> noted;
    for (size_t line : {1, 3}) page->lines[line].note = NOTES.pick(random, noted);
    if (!song.mine) page->views = random.integer(20'000, 900'000);
    return page;
}

// ---- reviews

double albumScore(double quality, int64_t seed) {
    ChartRandom random(seed);
    double jitter = double(random.integer(-6, 6)) / 10;
    double score = 3.2 + std::clamp(quality, 0.0, 100.0) / 100 * 5.6 + jitter;
    return std::clamp(std::floor(score * 10 + 0.5) / 10, 1.0, 9.8);
}

std::vector<AlbumReview> reviews(db::Connection& db, int who, size_t most) {
    constexpr int SCENE = 20;
    career::Record me = career::record(db, who);
    struct Sorted {
        int key;
        AlbumReview review;
    };
    std::vector<Sorted> all;
    // Half of it is what went into the songs, up to 11 each, half the skills they were made with, up to 10.
    for (
        auto& [id, name, year, quality] : db.rows<int64_t, std::string, int, double>(
            "SELECT id, name, year, COALESCE((SELECT AVG(quality / 11.0 + (lyrics + flow + prod + voice) / 40.0) * 50 "
            "FROM songs s WHERE s.who = a.who AND a.id IN (s.album, s.album2)), 50) "
            "FROM albums a WHERE who = ? AND released = 1 AND id > 1",
            who))
        all.push_back({calendar::absWeek(year, calendar::WEEKS_IN_YEAR - 1),
                       {{true, id}, name, nameOf(me), year, albumScore(quality, id * 7919 + 3)}});
    if (db.has("npc_albums"))
        for (auto& [id, title, artist, abs, strength] : db.rows<int64_t, std::string, std::string, int, double>(
                 "SELECT s.id, title, COALESCE(r.name, a.name), t0, strength FROM npc_albums s JOIN npc_artist a "
                 "ON a.id = artist LEFT JOIN rappers r ON r.who = a.who AND r.id = a.rapper WHERE s.who = ? AND t0 "
                 "<= ? ORDER BY t0 DESC, s.id DESC LIMIT ?",
                 who, me.abs(), SCENE)) {
            double quality = (std::log10(std::max(1.0, strength)) - 3.4) / 2 * 100;
            all.push_back(
                {abs, {{false, id}, title, artist, calendar::yearOf(abs), albumScore(quality, id * 104729 + 1)}});
        }
    std::ranges::sort(all, [](const Sorted& a, const Sorted& b) {
        return a.key != b.key ? a.key > b.key : a.review.album.id > b.review.album.id;
    });
    std::vector<AlbumReview> result;
    for (size_t i = 0; i < std::min(most, all.size()); i++) result.push_back(std::move(all[i].review));
    return result;
}

std::optional<AlbumReview> review(db::Connection& db, int who, const Work& album) {
    using namespace webtexts;
    constexpr size_t ALL = 1000;
    constexpr double FAIR = 6;
    for (AlbumReview& review : reviews(db, who, ALL)) {
        if (review.album.mine != album.mine || review.album.id != album.id) continue;
        ChartRandom random(hash(review.title + review.artist) + 17);
        review.writer = CRITICS.pick(random);
        // Albums that come out one after the other have nothing in common.
        auto turn = size_t(album.id);
        auto next = [&](const auto& pool, size_t place) {
            return std::string(pool[(turn + turn / pool.size() * place) % pool.size()]);
        };
        review.paragraphs.push_back(i18n::format(next(OPENINGS, 0), review.artist, review.title));
        const std::array<Pool<6>, 3>& tone = review.best() ? HIGH : review.score >= FAIR ? MID : LOW;
        for (size_t i = 0; i < tone.size(); i++) review.paragraphs.push_back(next(tone[i], i));
        return review;
    }
    return {};
}

} // namespace game::goggle::webdata
