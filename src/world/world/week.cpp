#include "world/world/week.h"

#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/db/known.h"
#include "core/in_order.h"
#include "core/random.h"
#include "core/scattered.h"
#include "engine/base/utf8.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "world/world/rules.h"
#include "world/world/schema.h"
#include "world/world/shares.h"
#include "world/world/store.h"
#include "world/world/strings.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <unordered_map>
#include <unordered_set>

namespace game::world {

using catalog::COUNT, catalog::LIST, catalog::PerCountry, catalog::US;
using game::scene::catalog::Chart, game::scene::catalog::Kind;
using game::scene::schema::NPC_OFFSET;
using schema::WORLD_OFFSET;

namespace {

constexpr std::string_view GLOBAL = "global";

std::string english(size_t country) { return engine::utf8::upper(LIST[country].name.english); }

// By genre, what each country takes of a release by the player.
using Weights = genres::PerGenre<PerCountry<double>>;
Weights weights(const model::Reach& reach, size_t home) {
    Weights weights;
    for (size_t genre = 0; genre < weights.size(); genre++) {
        weights[genre] = model::weights(reach, int(genre), home);
        for (size_t c = 0; c < COUNT; c++) weights[genre][c] *= rules::contentFactor(c, home, int(genre));
    }
    return weights;
}

int genreOf(std::string_view genre) { return std::max(0, genres::indexOf(genre)); } // Hip-Hop is the first

using Genres = std::unordered_map<int64_t, int>; // by song
std::shared_ptr<const Genres> songGenres(db::Connection& db) {
    auto now = db.same<int64_t, std::string>(
        "SELECT id, genre FROM item_genre WHERE kind = 'song' AND genre != '' ORDER BY id");
    static decltype(now) known;
    static std::shared_ptr<const Genres> genres;
    if (now != known) { // a song is new
        Genres songs;
        for (const auto& [id, genre] : *now) songs.emplace(id, genreOf(genre));
        genres = std::make_shared<const Genres>(std::move(songs));
        known = now;
    }
    return genres;
}

struct Item {
    int64_t id, amount;
    int genre = 0;
};
struct Released {
    std::vector<Item> songs, albums;
};

// The player's released music with what it sold: this week, or ever.
Released released(db::Connection& db, int who, bool week) {
    auto songs = songGenres(db);
    Released out;
    std::map<int64_t, genres::PerGenre<int>> albums; // the genres of their songs
    auto played = game::songs::played(db, who);
    for (const game::songs::Played& song : *played) {
        if (song.released <= 0) continue;
        auto known = songs->find(song.id);
        int genre = known == songs->end() ? 0 : known->second;
        int64_t amount = week ? song.newStreams : song.streams;
        if (amount > 0) out.songs.push_back({song.id, amount, genre});
        for (int64_t album : {song.album, song.album2})
            if (album > 1) albums[album][size_t(genre)]++;
    }
    for (auto [id, amount] :
         db.rows<int64_t, int64_t>(std::string("SELECT id, ") + (week ? "newSales" : "sales") +
                                       " FROM albums WHERE who = ? AND released = 1 ORDER BY id",
                                   who)) {
        if (amount <= 0) continue;
        const genres::PerGenre<int>& counts = albums[id];
        int best = 0; // of equals the first name
        for (size_t genre = 0; genre < counts.size(); genre++)
            if (counts[genre] > counts[size_t(best)] ||
                (counts[genre] == counts[size_t(best)] && counts[genre] > 0 &&
                 genres::LIST[genre] < genres::LIST[size_t(best)]))
                best = int(genre);
        out.albums.push_back({id, amount, best});
    }
    return out;
}

void book(db::Connection& db, int who, bool week) {
    Weights all = weights(store::reach(db, who), store::home(db, who));
    Released music = released(db, who, week);
    for (auto [kind, items] : {std::pair("songs", &music.songs), std::pair("albums", &music.albums)}) {
        std::vector<shares::Row> rows;
        rows.reserve(items->size());
        for (const Item& item : *items)
            rows.push_back({item.id, model::split(item.amount, all[size_t(item.genre)])});
        shares::write(db, who, week ? shares::WEEK : shares::EVER, kind, std::move(rows));
    }
}

// The week's shares join what was sold before.
void addToTotals(db::Connection& db, int who) {
    for (const char* kind : {"songs", "albums"}) {
        std::vector<shares::Row> ever = shares::read(db, who, shares::EVER, kind), fresh;
        InOrder totals(ever, &shares::Row::id);
        for (const shares::Row& week : shares::read(db, who, shares::WEEK, kind))
            if (shares::Row* before = totals.find(week.id))
                for (size_t c = 0; c < COUNT; c++) before->parts[c] += week.parts[c];
            else
                fresh.push_back(week);
        ever.insert(ever.end(), fresh.begin(), fresh.end());
        if (!fresh.empty()) std::ranges::sort(ever, {}, &shares::Row::id);
        shares::write(db, who, shares::EVER, kind, std::move(ever));
    }
}

// ---- the stars of other countries

struct Star {
    int64_t id;
    size_t country;
    int power;
};

struct Release {
    int64_t id, artist;
    int genre = 0;
    int64_t score = 0;
};

std::vector<Star> stars(db::Connection& db, int who) {
    std::vector<Star> stars;
    for (auto [id, country, power] : db.rows<int64_t, std::string, int>(
             "SELECT id, country, power FROM world_artist WHERE who = ? ORDER BY id", who))
        stars.push_back({id, size_t(std::max(0, catalog::indexOf(country))), power});
    return stars;
}

void releaseMusic(db::Connection& db, const std::vector<Star>& stars, int now, Random& random) {
    for (const Star& star : stars)
        for (Kind kind : {Kind::SONGS, Kind::ALBUMS}) {
            const Chart& chart = game::scene::catalog::chart(kind);
            if (random.fraction() >= chart.chance) continue;
            double strength = double(chart.strength(star.power)) * LIST[star.country].market;
            strength *= 0.6 + 0.6 * random.fraction();
            std::string title = game::scene::catalog::title(random);
            db.exec("INSERT INTO world_release (who, id, artist, kind, title, genre, t0, strength, score) "
                    "SELECT who, NULL, id, ?, ?, genre, ?, ?, 0 FROM world_artist WHERE "
                    "id = ?",
                    chart.name, title, now, int64_t(std::floor(strength)), star.id);
        }
}

std::vector<Release> rankMusic(db::Connection& db, int who, const Chart& chart, int now, Random& random) {
    struct Row {
        int64_t id, artist;
        std::string genre;
        int64_t strength;
        int t0;
    };
    db.exec("DELETE FROM world_release WHERE who = ? AND kind = ? AND t0 <= ?", who, chart.name, now - chart.life);
    std::vector<Release> releases;
    std::vector<std::tuple<int64_t, int64_t>> scores;
    for (const Row& row :
         db.rows<Row>("SELECT id, artist, genre, strength, t0 FROM world_release WHERE who = ? AND "
                      "kind = ? ORDER BY id",
                      who, chart.name)) {
        double score = double(row.strength) * chart.curve(now - row.t0) * (0.85 + 0.35 * random.fraction());
        releases.push_back({row.id, row.artist, genreOf(row.genre), int64_t(std::floor(score))});
        scores.emplace_back(row.id, releases.back().score);
    }
    db::batch::updateMost(db, who, "world_release", scores, {{"score"}});
    return releases;
}

// ---- the charts

struct Entry {
    int64_t id, value;
};

struct Contest { // everything that wants onto the charts of one kind
    PerCountry<std::vector<Entry>> countries;
    std::vector<Entry> global;

    explicit Contest(size_t most) {
        for (auto& entries : countries) entries.reserve(most);
        global.reserve(most);
    }
    void add(int64_t id, const PerCountry<double>& values, size_t home = US, double loved = 1) {
        int64_t sum = 0;
        for (size_t c = 0; c < COUNT; c++) {
            auto whole = int64_t(std::floor(values[c]));
            if (whole <= 0) continue;
            if (c != US) countries[c].push_back({id, int64_t(std::floor(double(whole) * (c == home ? loved : 1)))});
            sum += whole;
        }
        if (sum > 0) global.push_back({id, sum});
    }
};

Contest gather(db::Connection& db, int who, const Chart& chart, const std::vector<Star>& stars,
               const std::vector<Release>& foreign) {
    std::unordered_map<int64_t, double> appeal;
    auto powers = db.same<int64_t, int>("SELECT id, power FROM npc_artist WHERE who = ?", who);
    for (auto [id, power] : *powers) appeal[id] = model::exportAppeal(power);
    auto heard = game::scene::schema::heard(db, who, chart.kind);
    std::vector<shares::Row> own = shares::read(db, who, shares::WEEK, chart.name);
    Contest contest(heard->size() + foreign.size() + own.size());
    for (const auto& [id, artist, genreName, t0, score, title] : *heard) {
        int genre = genres::indexOf(genreName);
        if (genre < 0) continue;
        size_t home = schema::artistCountry(artist);
        double abroad = appeal[artist];
        PerCountry<double> values;
        for (size_t c = 0; c < COUNT; c++) {
            double value = double(score);
            if (c != US) value = value * LIST[c].market * (c == home ? model::LOCAL_BOOST : abroad);
            values[c] = value * LIST[c].taste[size_t(genre)];
        }
        contest.add(NPC_OFFSET + id, values);
    }

    std::unordered_map<int64_t, const Star*> artists;
    for (const Star& star : stars) artists[star.id] = &star;
    for (const Release& release : foreign) {
        const Star* star = artists[release.artist];
        if (!star || release.score <= 0) continue;
        const catalog::Country& home = LIST[star->country];
        double half = model::exportAppeal(star->power) * 0.5;
        PerCountry<double> values{};
        for (size_t c = 0; c < COUNT; c++) {
            if (c == star->country)
                values[c] = double(release.score) * model::LOCAL_BOOST;
            else if (LIST[c].continent == home.continent)
                values[c] = double(release.score) / home.market * LIST[c].market * half *
                            LIST[c].taste[size_t(release.genre)];
        }
        contest.add(WORLD_OFFSET + release.id, values);
    }

    // Most of the player's listeners live at home, however small it is: its chart would be theirs for decades.
    const size_t home = store::home(db, who);
    const double loved = std::max(0.5, std::sqrt(LIST[home].market)); // a star of a small country leads it, too
    for (const shares::Row& item : own) {
        PerCountry<double> values;
        std::ranges::copy(item.parts, values.begin());
        contest.add(item.id, values, home, loved);
    }
    return contest;
}

struct Moment {
    bool number1 = false;
    size_t country = 0;
};

struct Best {
    int64_t song = 0;
    int rank = 0; // 0 for none
};

struct Week { // what the player's music has done in the world
    size_t home = US;
    Best risen; // of the songs that reached their best place at home
    std::vector<std::string> notes;
    std::vector<Moment> moments;
    model::ReachContext reach;
};

// One of the player's on a chart: counts its week, and tells what happened for the first time.
void count(db::Connection& db, int who, const Chart& chart, std::optional<size_t> country, int64_t item, int rank,
           Week& week) {
    std::string_view code = country ? LIST[*country].code : GLOBAL;
    bool first = country && chart.kind == Kind::SONGS &&
                 !db.row<int>("SELECT 1 FROM world_stat WHERE who = ? AND country = ?", who, code);
    if (country == week.home && chart.kind == Kind::SONGS && (week.risen.rank == 0 || rank < week.risen.rank)) {
        auto peak =
            db.row<int>("SELECT peak FROM world_stat WHERE who = ? AND country = ? AND kind = ? AND ref = ?", who,
                        code, chart.name, item);
        if (!peak || rank < *peak) week.risen = {item, rank};
    }
    db.exec("INSERT INTO world_stat (who, country, kind, ref, peak, weeks, number1) "
            "VALUES (?1, ?2, ?3, ?4, ?5, 1, ?5 = 1) ON CONFLICT DO UPDATE SET peak = "
            "MIN(peak, ?5), weeks = weeks + 1, number1 = number1 + (?5 = 1)",
            who, code, chart.name, item, rank);
    if (first) {
        week.notes.push_back("FIRST CHART ENTRY IN " + english(*country));
        week.moments.push_back({false, *country});
    }
    if (country && chart.kind == Kind::SONGS) {
        int& best = week.reach.positions[*country];
        best = best == 0 ? rank : std::min(best, rank);
    }
    if (rank != 1) return;
    if (country) week.reach.number1 = true;
    if (db.value<int>("SELECT number1 FROM world_stat WHERE who = ? AND country = ? AND kind = ? AND ref = ?", who,
                      code, chart.name, item) != 1)
        return;
    auto title = chart.kind == Kind::SONGS
                     ? db.row<std::string>("SELECT title FROM songs WHERE who = ? AND id = ?", who, item)
                     : db.row<std::string>("SELECT name FROM albums WHERE who = ? AND id = ?", who, item);
    week.notes.push_back("#1 IN " + (country ? english(*country) : "THE WORLD") + (title ? ": " + *title : ""));
    if (country) week.moments.push_back({true, *country});
}

// What a new song has come to: the chart at home is the one that matters most. A first entry and a number one are
// told anyway. Only what no song has done before is a triumph; others come as far every week, above all those that
// the player has a verse on.
void tellHome(db::Connection& db, int who, const Week& week) {
    constexpr int HIT = 10;
    auto [song, rank] = week.risen;
    if (rank <= 1 || !week.notes.empty()) return;
    int best =
        db.value<int>("SELECT MIN(peak) FROM world_stat WHERE who = ? AND country = ? AND kind = 'songs' AND "
                      "ref != ?",
                      who, LIST[week.home].code, song); // of another one, or 0
    auto [title, own] =
        db.row<std::string, bool>("SELECT title, released = 1 FROM songs WHERE who = ? AND id = ?", who, song)
            .value_or(std::tuple("", true));
    bool hit = rank <= HIT, better = best == 0 || rank < best;
    week::Weight weight = better && (hit || best == 0) ? week::Weight::TRIUMPH
                          : better || (hit && own)     ? week::Weight::NEWS
                                                       : week::Weight::ROUTINE;
    week::notify(db, who, "NUMBER " + std::to_string(rank) + " IN " + english(week.home) + ": " + title, weight,
                 "world_map");
}

using Places = std::unordered_map<int64_t, int>;

void rank(db::Connection& db, int who, const Chart& chart, std::optional<size_t> country,
          std::vector<Entry>& entries, size_t places, const Places& last, Week& week) {
    places = std::min(places, entries.size());
    std::ranges::partial_sort(entries, entries.begin() + ptrdiff_t(places), {},
                              [](const Entry& entry) { return std::pair(-entry.value, entry.id); });
    std::string_view code = country ? LIST[*country].code : GLOBAL;
    for (size_t i = 0; i < places; i++) {
        const Entry& entry = entries[i];
        auto before = last.find(entry.id);
        db.exec("INSERT INTO world_chart (who, country, kind, rank, id, score, last) "
                "VALUES (?, ?, ?, ?, ?, ?, ?)",
                who, code, chart.name, i + 1, entry.id, entry.value, before == last.end() ? 0 : before->second);
        if (entry.id < NPC_OFFSET) count(db, who, chart, country, entry.id, int(i) + 1, week);
    }
}

void rankAll(db::Connection& db, int who, const Chart& chart, Contest& contest, Week& week) {
    bool songs = chart.kind == Kind::SONGS;
    std::map<std::string, Places, std::less<>> last;
    for (auto& [country, id, rank] : db.rows<std::string, int64_t, int>(
             "SELECT country, id, rank FROM world_chart WHERE who = ? AND kind = ?", who, chart.name))
        last[country][id] = rank;
    db.exec("DELETE FROM world_chart WHERE who = ? AND kind = ?", who, chart.name);

    for (size_t c = 0; c < COUNT; c++)
        if (c != US)
            rank(db, who, chart, c, contest.countries[c], songs ? 50 : 20, last[std::string(LIST[c].code)], week);
    rank(db, who, chart, {}, contest.global, songs ? 200 : 100, last[std::string(GLOBAL)], week);

    if (!songs) return; // at home the charts have their own books
    int place = 0;
    for (int64_t id :
         db.rows<int64_t>("SELECT id FROM " + chart.table + " WHERE who = ? ORDER BY score DESC, rowid LIMIT ?",
                          who, chart.places)) {
        place++;
        if (id <= 0 || id >= NPC_OFFSET) continue;
        week.reach.positions[US] = place;
        week.reach.number1 |= place == 1;
        break;
    }
}

void countStars(db::Connection& db, int who) {
    db.exec("INSERT INTO world_artist_stat (who, artist, country, peak, weeks, number1) "
            "SELECT c.who, r.artist, c.country, MIN(c.rank), 1, MIN(c.rank) = 1 FROM "
            "world_chart c JOIN world_release r ON r.id = c.id - ?2 WHERE c.who = ?1 AND c.kind = 'songs' AND "
            "c.country != 'global' AND c.id >= ?2 GROUP BY r.artist, c.country ON CONFLICT DO UPDATE SET peak = "
            "MIN(peak, excluded.peak), weeks = weeks + 1, number1 = number1 + excluded.number1",
            who, WORLD_OFFSET);
    db.exec("INSERT INTO world_release_stat (who, release, peak, weeks) "
            "SELECT c.who, r.id, c.rank, 1 FROM world_chart c JOIN world_release r "
            "ON r.id = c.id - ?2 JOIN world_artist a ON a.id = r.artist WHERE c.who = ?1 AND c.kind = 'songs' AND "
            "c.country = a.country AND c.id >= ?2 ON CONFLICT DO UPDATE SET peak = MIN(peak, excluded.peak), weeks "
            "= weeks + 1",
            who, WORLD_OFFSET);
}

// How long everybody has stood on the chart at home, and how high: the one that the player looks at.
void countHome(db::Connection& db, int who, size_t home) {
    if (home == US) return; // there the charts have their own books
    std::string_view code = LIST[home].code;
    db.exec("DELETE FROM world_home_stat WHERE who = ?1 AND (country, kind, ref) NOT IN (SELECT country, kind, id "
            "FROM world_chart WHERE who = ?1 AND country = ?2)",
            who, code);
    db.exec("UPDATE world_home_stat AS s SET peak = MIN(peak, rank), weeks = weeks + 1 FROM world_chart c WHERE "
            "s.who = ?1 AND c.who = ?1 AND c.country = s.country AND c.kind = s.kind AND c.id = s.ref",
            who);
    db.exec("INSERT OR IGNORE INTO world_home_stat (who, country, kind, ref, peak, weeks) "
            "SELECT who, country, kind, id, rank, 1 FROM world_chart WHERE "
            "who = ? AND country = ? AND last = 0 AND id >= ?",
            who, code, NPC_OFFSET);
}

// ---- how the player's name travels

void travel(db::Connection& db, int who, int now, model::ReachContext& week) {
    constexpr int KEPT_WEEKS = 8;
    int64_t tour = career::job(db, who).tour();
    if (tour > 0 && db.has("tour_state")) {
        week.tourArea = db.value<int>("SELECT area FROM tour_state WHERE who = ? AND tourId = ?", who, tour);
        std::set<size_t> countries;
        for (const std::string& code :
             db.rows<std::string>("SELECT country FROM tour_country WHERE who = ? AND tourId = ?", who, tour))
            if (int c = catalog::indexOf(code); c >= 0) countries.insert(size_t(c));
        if (!countries.empty()) week.tourCountries = std::move(countries);
    }
    // Whoever sings along brings the people at home.
    std::unordered_set<std::string> guests;
    auto songs = game::songs::all(db, who);
    auto played = game::songs::played(db, who);
    InOrder weeks(*played, &game::songs::Played::id);
    for (const game::songs::Song& song : *songs) {
        if (song.released <= 0 || (song.feat1 == "-" && song.feat2 == "-" && song.feat3 == "-")) continue;
        if (auto heard = weeks.find(song.id); heard && heard->newStreams > 0)
            guests.insert({song.feat1, song.feat2, song.feat3});
    }
    guests.erase("-");
    if (!guests.empty()) {
        auto scene =
            db.same<int64_t, std::string>("SELECT a.id, COALESCE(r.name, a.name) FROM npc_artist a LEFT JOIN "
                                          "rappers r ON r.id = a.rapper AND r.who = a.who WHERE a.who = ?",
                                          who);
        for (const auto& [artist, name] : *scene)
            if (guests.contains(name)) week.collabs.insert(schema::artistCountry(artist));
    }
    week.popularity = career::record(db, who).popularity;

    size_t home = store::home(db, who);
    model::Reach before = store::reach(db, who);
    for (size_t c = 0; c < COUNT; c++)
        if (before[c] <= 0) before[c] = model::floor(home, c);
    model::Reach reach = model::stepReach(before, home, week);
    db.exec("DELETE FROM world_reach WHERE who = ?", who);
    db.exec("DELETE FROM world_reach_week WHERE who = ? AND (abs >= ? OR abs <= ?)", who, now, now - KEPT_WEEKS);
    for (size_t c = 0; c < COUNT; c++) {
        double rounded = std::round(reach[c] * 1e4) / 1e4;
        db.exec("INSERT INTO world_reach (who, country, reach) VALUES (?, ?, ?)", who, LIST[c].code, rounded);
        db.exec("INSERT INTO world_reach_week (who, abs, country, reach) "
                "VALUES (?, ?, ?, ?)",
                who, now, LIST[c].code, rounded);
    }
}

// ---- what the papers write

// A local hero who has just taken the top of the charts at home; not more often than every fourth week.
void praiseStar(db::Connection& db, int who, const WeekState& state, int now) {
    constexpr int QUIET_WEEKS = 4;
    if (db.row<int>("SELECT 1 FROM world_moment WHERE who = ? AND kind = 'star' AND abs > ?", who,
                    now - QUIET_WEEKS))
        return;
    struct Hero {
        int64_t id;
        std::string country, name, title;
    };
    auto hero =
        db.row<Hero>("SELECT c.id, c.country, a.name, r.title FROM world_chart c JOIN world_release r ON "
                     "r.id = c.id - ?2 JOIN world_artist a ON a.id = r.artist WHERE c.who = ?1 AND c.kind = "
                     "'songs' AND c.rank = 1 AND c.last != 1 AND c.id >= ?2 AND a.country = c.country ORDER "
                     "BY c.country LIMIT 1",
                     who, WORLD_OFFSET);
    if (!hero) return;
    career::report(
        db, who, state, "world",
        career::variant(strings::LOCAL_HERO, state, {hero->name, catalog::within(hero->country), hero->title}),
        hero->id);
    db.exec("INSERT INTO world_moment (who, abs, kind, country, ref) "
            "VALUES (?, ?, 'star', ?, ?)",
            who, now, hero->country, hero->id);
}

void remember(db::Connection& db, int who, const WeekState& state, int now, const std::vector<Moment>& moments) {
    constexpr int KEPT_WEEKS = 96;
    for (const Moment& moment : moments)
        db.exec("INSERT INTO world_moment (who, abs, kind, country, ref) "
                "VALUES (?, ?, ?, ?, 0)",
                who, now, moment.number1 ? "number1" : "entry", LIST[moment.country].code);
    db.exec("DELETE FROM world_moment WHERE who = ? AND abs < ?", who, now - KEPT_WEEKS);

    std::string player = career::record(db, who).name;
    if (moments.empty() || player.empty()) return praiseStar(db, who, state, now);
    auto best = std::ranges::find(moments, true, &Moment::number1);
    if (best == moments.end()) best = moments.begin();
    career::report(db, who, state, "world",
                   career::variant(best->number1 ? strings::NUMBER_ONE : strings::ENTERED, state,
                                   {player, catalog::within(std::string(LIST[best->country].code))}));
}

} // namespace

void split(db::Connection& db, int who, const WeekState&) {
    if (!schema::enabled) return;
    book(db, who, true);
    addToTotals(db, who);
}

void countLateSales(db::Connection& db, int who) {
    if (!schema::enabled) return;
    std::map<int64_t, int64_t> sold;
    for (auto [id, sales] :
         db.rows<int64_t, int64_t>("SELECT id, sales FROM albums WHERE who = ? AND released = 1 AND id > 1", who))
        sold[id] = sales;
    std::vector<shares::Row> albums = shares::read(db, who, shares::EVER, "albums");
    for (shares::Row& album : albums) {
        PerCountry<int64_t>& p = album.parts;
        int64_t counted = std::accumulate(p.begin(), p.end(), int64_t(0)), left = sold[album.id] - counted;
        if (counted <= 0 || left <= 0) continue;
        PerCountry<double> where;
        std::ranges::copy(p, where.begin());
        PerCountry<int64_t> more = model::split(left, where);
        for (size_t c = 0; c < p.size(); c++) p[c] += more[c];
    }
    shares::write(db, who, shares::EVER, "albums", albums);
}

void seedTotals(db::Connection& db, int who) { book(db, who, false); }

void update(db::Connection& db, int who, const WeekState& state) {
    std::optional<int> now = game::scene::schema::now(db, who);
    if (!schema::enabled || !game::scene::schema::enabled || !now) return;
    ChartRandom random = scattered(int64_t(who) * 7349 + int64_t(*now) * 31);
    std::vector<Star> all = stars(db, who);
    releaseMusic(db, all, *now, random);
    Week week{.home = store::home(db, who)};
    for (Kind kind : {Kind::SONGS, Kind::ALBUMS}) {
        const Chart& chart = game::scene::catalog::chart(kind);
        Contest contest = gather(db, who, chart, all, rankMusic(db, who, chart, *now, random));
        rankAll(db, who, chart, contest, week);
    }
    countStars(db, who);
    countHome(db, who, week.home);
    travel(db, who, *now, week.reach);

    constexpr size_t TOLD = 2;
    for (size_t i = 0; i < std::min(TOLD, week.notes.size()); i++)
        week::notify(db, who, week.notes[i],
                     week.notes[i].starts_with("#1") ? week::Weight::TRIUMPH : week::Weight::NEWS, "world_map");
    tellHome(db, who, week);
    remember(db, who, state, *now, week.moments);
    certify(db, who);
}

int certify(db::Connection& db, int who, bool silent) {
    int given = 0;
    struct Told { // one a week: the first of its level in a country rather than another one
        std::string text;
        week::Weight weight = week::Weight::ROUTINE;
    } told;
    // Ranks by release; a star has thousands.
    using Held = std::map<std::string, std::unordered_map<int64_t, PerCountry<int>>>;
    static db::Known<Held> known("SELECT kind, id, country, rank FROM world_cert");
    bool atHand = known.find(db, who);
    Held all = known.take(db, who);
    if (!atHand)
        for (const auto& [kind, id, country, rank] : db.rows<std::string, int64_t, std::string, int>(
                 "SELECT kind, id, country, rank FROM world_cert WHERE who = ?", who))
            if (int c = catalog::indexOf(country); c >= 0) all[kind][id][size_t(c)] = rank;
    for (std::string kind : {"songs", "albums"}) {
        std::unordered_map<int64_t, PerCountry<int>>& held = all[kind];
        bool albums = kind == "albums";
        PerCountry<int64_t> least; // sold for any certificate
        for (size_t c = 0; c < COUNT; c++) {
            const rules::Country& country = rules::get(c);
            least[c] = albums ? country.levels[0].albums : country.levels[0].songs * country.songStreams;
        }
        for (const shares::Row& item : shares::read(db, who, shares::EVER, kind)) {
            const PerCountry<int64_t>& sold = item.parts;
            PerCountry<int>& before = held[item.id];
            for (size_t c = 0; c < COUNT; c++) {
                if (c == US || sold[c] < least[c]) continue;
                int64_t units = rules::units(c, albums, sold[c]);
                if (rules::certRank(c, albums, units) <= before[c]) continue;
                rules::Certified level = rules::certLevel(c, albums, units);
                std::string_view code = LIST[c].code;
                given++;
                db.exec("INSERT INTO world_cert (who, kind, id, country, level, rank) "
                        "VALUES (?1, ?2, ?3, ?4, ?5, ?6) ON CONFLICT DO UPDATE SET level = "
                        "?5, rank = ?6",
                        who, kind, item.id, code, level.level, level.rank);
                before[c] = level.rank;
                if (silent) continue;
                db.exec("INSERT INTO world_cert_log (who, abs, kind, id, country, level) "
                        "VALUES (?, ?, ?, ?, ?, ?)",
                        who, game::scene::schema::now(db, who).value_or(0), kind, item.id, code, level.level);
                auto title = db.row<std::string>(albums ? "SELECT name FROM albums WHERE who = ? AND id = ?"
                                                        : "SELECT title FROM songs WHERE who = ? AND id = ?",
                                                 who, item.id);
                if (!title || told.weight == week::Weight::NEWS) continue;
                bool first = std::ranges::none_of(held, [&](const auto& other) {
                    return other.first != item.id && other.second[c] >= level.rank;
                });
                if (first || told.text.empty())
                    told = {level.level + " IN " + english(c) + ": " + *title,
                            first ? week::Weight::NEWS : week::Weight::ROUTINE};
            }
        }
    }
    if (!told.text.empty()) week::notify(db, who, told.text, told.weight, "world_map");
    known.keep(db, who, std::move(all));
    return given;
}

std::optional<std::vector<Contender>> usContenders(db::Connection& db, int who, std::string_view kind,
                                                   int64_t weakest) {
    if (!schema::enabled || store::home(db, who) == US) return {};
    std::vector<Contender> contenders;
    for (const shares::Row& item : shares::read(db, who, shares::WEEK, kind))
        if (item.parts[US] > weakest) contenders.push_back({item.id, item.parts[US]});
    return contenders;
}

void addUsStreams(db::Connection& db, int who, int64_t song, int64_t streams) {
    std::vector<shares::Row> songs = shares::read(db, who, shares::WEEK, "songs");
    shares::Row* row = shares::find(songs, song);
    if (!row) return;
    row->parts[US] += streams;
    shares::write(db, who, shares::WEEK, "songs", songs);
}

std::optional<Totals> usTotals(db::Connection& db, int who) {
    if (!schema::enabled || store::home(db, who) == US) return {};
    Totals totals;
    for (const shares::Row& song : shares::read(db, who, shares::EVER, "songs"))
        totals.songs[song.id] = song.parts[US];
    for (const shares::Row& album : shares::read(db, who, shares::EVER, "albums"))
        totals.albums[album.id] = album.parts[US];
    return totals;
}

std::function<double(int64_t song)> payFactors(db::Connection& db, int who) {
    if (!schema::enabled) return [](int64_t) { return 1.0; };
    size_t home = store::home(db, who);
    Weights all = weights(store::reach(db, who), home);
    genres::PerGenre<double> factors;
    for (size_t genre = 0; genre < factors.size(); genre++) {
        double sum = 0, paid = 0;
        for (size_t c = 0; c < COUNT; c++) {
            sum += all[genre][c];
            paid += all[genre][c] * rules::payFactor(c, home);
        }
        factors[genre] = sum > 0 ? paid / sum : 1;
    }
    return [factors, songs = songGenres(db)](int64_t song) {
        auto genre = songs->find(song);
        return factors[genre == songs->end() ? 0 : size_t(genre->second)];
    };
}

static const week::pipeline::Part weeklySplit("week.world.split", split);
static const week::pipeline::Part weeklyUpdate("week.world.update", update);

} // namespace game::world
