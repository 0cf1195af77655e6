#include "music/ranking/week.h"

#include "business/labelco/empire.h"
#include "business/labelco/store.h"
#include "career/genres.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/difficulty/effects.h"
#include "core/random.h"
#include "core/scattered.h"
#include "justice/rivals/week.h"
#include "music/artist/schema.h"
#include "music/artist/store.h"
#include "music/era/store.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "progress/events/week.h"
#include "world/world/week.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <unordered_map>

namespace game::ranking {

namespace catalog = game::scene::catalog;
using catalog::Chart;
using catalog::Kind;
using game::scene::schema::NPC_OFFSET;
using game::scene::schema::Places;
using game::scene::schema::Release;

namespace {

std::vector<int64_t> places(db::Connection& db, int who, const Chart& chart) {
    return db.rows<int64_t>("SELECT id FROM " + chart.table + " WHERE who = ? ORDER BY score DESC, rowid LIMIT ?",
                            who, chart.places);
}

void bookPlayer(db::Connection& db, int who, const Chart& chart, int64_t item, int place) {
    if (!db.exec("UPDATE " + chart.history + " SET last = ?, best = MIN(best, ?) WHERE who = ? AND id = ?", place,
                 place, who, item))
        db.exec("INSERT INTO " + chart.history + " (who, id, best, last) VALUES (?, ?, ?, ?)", who, item, place,
                place);
}

// Last week's chart goes into the careers of everything that stood on it.
Places book(db::Connection& db, int who, const Chart& chart) {
    std::vector<int64_t> ids = places(db, who, chart);
    Places last;
    std::vector<std::tuple<int, std::string_view, int64_t, int, int>> rows;
    for (size_t i = 0; i < ids.size(); i++) {
        int64_t id = ids[i];
        int place = int(i) + 1;
        if (id <= 0) continue;
        rows.emplace_back(who, chart.name, id, place, 1);
        if (id >= NPC_OFFSET)
            last[id - NPC_OFFSET] = place;
        else
            bookPlayer(db, who, chart, id, place);
    }
    std::ranges::sort(rows); // as they lie in the save
    db::batch::insertAll(db, "chart_stat (who, kind, ref, peak, weeks)", rows,
                         "ON CONFLICT DO UPDATE SET weeks = weeks + 1, peak = MIN(peak, excluded.peak)");
    db.exec("DELETE FROM " + chart.table + " WHERE who = ?", who);
    return last;
}

template <class Map>
double entry(const Map& map, int64_t id) {
    auto found = map.find(id);
    return found == map.end() ? 1 : found->second;
}

void release(db::Connection& db, int who, const Chart& chart, int now) {
    std::optional<double> level = difficulty::effects::levelOf(db, who);
    auto trends = events::trends(db, who);
    auto rival = rivals::strengths(db, who);
    int year = now / time::calendar::WEEKS_IN_YEAR; // in week 48 already the next one
    auto inactive = game::era::store::inactive(db, who, year);
    auto boost = labelco::store::boosts(db, who);
    auto weights = game::era::store::releaseWeights(db, who, year, inactive);
    auto managed = labelco::empire::managed(db, who);

    genres::PerGenre<double> lift;
    for (size_t g = 0; g < lift.size(); g++) lift[g] = genres::multiplier(trends, genres::LIST[g]);
    auto base = [&](int64_t id, const std::string& genre, int power) {
        int g = genres::indexOf(genre);
        return difficulty::effects::rivals(level, double(chart.strength(power))) * (g < 0 ? 1 : lift[g]) *
               entry(rival, id);
    };

    Random& random = chance();
    std::set<std::string> taken = game::scene::schema::titles(db, who, chart);
    std::vector<std::tuple<int, std::nullopt_t, int64_t, std::string, std::string, int, int64_t>> released;
    auto artists = db.same<int64_t, std::string, int>(
        "SELECT id, genre, power FROM npc_artist WHERE who = ? ORDER BY id", who);
    for (const auto& [id, genre, power] : *artists) {
        if (inactive.contains(id)) continue;
        int g = genres::indexOf(genre);
        if (random.fraction() >= chart.chance * (g < 0 ? 1 : weights[g])) continue;
        double r = random.fraction();
        int64_t strength = int64_t(
            std::floor(base(id, genre, power) * entry(boost, id) * (0.6 + 0.6 * r) * chart.blockbuster(power, r)));
        std::string title = catalog::title(random, taken);
        if (managed.contains(id)) continue; // the player's label decides what comes out
        released.emplace_back(who, std::nullopt, id, std::move(title), genre, now, strength);
        if (chart.kind == Kind::SONGS) artist::store::released(db, who, id);
    }
    db::batch::insertAll(db, chart.releases + " (who, id, artist, title, genre, t0, strength)", released);

    ChartRandom planned = scattered(int64_t(who) * 6151 + int64_t(now) * 17 + (chart.kind == Kind::SONGS ? 9 : 10));
    for (const auto& due : labelco::empire::releaseDue(db, who, chart.releases, now, base,
                                                       [&] { return catalog::title(planned, taken); }))
        if (chart.kind == Kind::SONGS) artist::store::released(db, who, due.artist);
}

void rank(db::Connection& db, int who, const Chart& chart, int now, std::vector<Release> releases,
          const Places& last) {
    game::scene::schema::score(db, who, chart, now, releases, chance(), last);

    std::vector<artist::store::Scored> scored;
    for (const Release& release : releases) scored.push_back({release.artist, release.score});
    size_t most = std::min(releases.size(), size_t(chart.places));
    auto order = [](const Release& a, const Release& b) {
        return a.score != b.score ? a.score > b.score : a.id < b.id;
    };
    std::ranges::nth_element(releases, releases.begin() + ptrdiff_t(most), order);
    releases.resize(most);
    std::ranges::sort(releases, order);
    std::vector<artist::store::Charted> charted;
    std::vector<std::tuple<int, int64_t, int64_t>> rows;
    for (const Release& release : releases) {
        if (release.score <= 0 || int(rows.size()) == chart.places) break;
        rows.emplace_back(who, NPC_OFFSET + release.id, release.score);
        charted.push_back({release.artist, int(rows.size())});
    }
    db::batch::insertAll(db, chart.table + " (who, id, score)", rows);
    if (chart.kind == Kind::SONGS) artist::store::weekly(db, who, scored, charted);
}

// Every item of the player's that beats the weakest place gets in.
void admit(db::Connection& db, int who, const Chart& chart) {
    auto weakest = db.row<std::optional<int64_t>>("SELECT MIN(score) FROM " + chart.table + " WHERE who = ?", who);
    if (!weakest || !*weakest) return;
    auto contenders = world::usContenders(db, who, chart.name, **weakest);
    if (!contenders && chart.kind == Kind::SONGS) {
        contenders.emplace();
        auto played = game::songs::played(db, who);
        for (const game::songs::Played& song : *played)
            if (song.newStreams > **weakest) contenders->push_back({song.id, song.newStreams});
    } else if (!contenders) {
        contenders = db.rows<world::Contender>(
            "SELECT id, newSales FROM albums WHERE who = ? AND released = 1 AND newSales > ? ORDER BY id", who,
            **weakest);
    }
    for (const world::Contender& item : *contenders)
        db.exec("INSERT INTO " + chart.table + " (who, id, score) VALUES (?, ?, ?)", who, item.id, item.value);
}

// Before the scene exists, places are held by fillers with a drawn score.
void fill(db::Connection& db, int who, const Chart& chart) {
    std::vector<int64_t> ids = places(db, who, chart);
    for (size_t i = 0; i < ids.size(); i++)
        if (ids[i] > 0 && ids[i] < NPC_OFFSET) bookPlayer(db, who, chart, ids[i], int(i) + 1);

    Random& random = chance();
    auto score = [&](int64_t most, int64_t low, int64_t high) {
        double factor = double(random.integer(8, most)) * 0.1;
        return int64_t(std::floor(factor * double(random.integer(low, high))));
    };
    for (int i = 1; i <= chart.places; i++) {
        int64_t drawn = chart.kind == Kind::SONGS
                            ? (i >= 93 ? score(13, 8'000'000, 21'000'000) : score(12, 2'500'000, 8'000'000))
                            : (i < 190 ? score(13, 800, 25'000) : score(12, 25'000, 200'000));
        db.exec("UPDATE " + chart.table + " SET score = ? WHERE who = ? AND id = ?", drawn, who, -i);
    }
    db.exec("DELETE FROM " + chart.table + " WHERE who = ? AND id > 0", who);
}

void rebuild(db::Connection& db, int who, const Chart& chart) {
    std::optional<int> now = game::scene::schema::now(db, who);
    if (game::scene::schema::enabled && now) {
        Places last = book(db, who, chart);
        std::vector<Release> releases = game::scene::schema::alive(db, who, chart, *now);
        release(db, who, chart, *now);
        game::scene::schema::addNewest(db, who, chart, *now, releases);
        rank(db, who, chart, *now, std::move(releases), last);
    } else {
        fill(db, who, chart);
    }
    admit(db, who, chart);
}

} // namespace

void songs(db::Connection& db, int who) {
    const Chart& chart = catalog::chart(Kind::SONGS);
    auto own = [&] {
        return std::ranges::count_if(places(db, who, chart), [](int64_t id) { return id > 0 && id < NPC_OFFSET; });
    };
    int64_t before = own();
    rebuild(db, who, chart);
    int64_t count = own();
    if (count == 0 || count == before) return;
    bool record = db.exec("UPDATE records SET on100 = ? WHERE who = ? AND on100 < ?", count, who, count) > 0;
    week::notify(db, who, std::to_string(count) + (count == 1 ? " song" : " songs") + " on the Hot 100",
                 record           ? week::Weight::NEWS
                 : count > before ? week::Weight::ROUTINE
                                  : week::Weight::RECEIPT, // fewer of them than last week
                 "billboard");
}

void albums(db::Connection& db, int who) { rebuild(db, who, catalog::chart(Kind::ALBUMS)); }

static const week::pipeline::Part songChart("week.ranking.songs", songs);
static const week::pipeline::Part albumChart("week.ranking.albums", albums);

} // namespace game::ranking
