#include "world/world/store.h"

#include "career/record.h"
#include "core/db/transaction.h"
#include "music/scene/places.h"
#include "music/scene/schema.h"
#include "world/world/peaks.h"
#include "world/world/schema.h"
#include "world/world/shares.h"

#include <algorithm>
#include <cmath>

namespace game::world::store {

using catalog::COUNT, catalog::LIST, catalog::US;

size_t home(db::Connection& db, int who) {
    if (!schema::enabled) return US;
    int found = catalog::indexOf(db.value<std::string>("SELECT country FROM world_home WHERE who = ?", who));
    return found < 0 ? US : size_t(found);
}

void settle(db::Connection& db, int who, size_t country, double popularity) {
    db.exec("DELETE FROM world_home WHERE who = ?", who);
    db.exec("INSERT INTO world_home (who, country) VALUES (?, ?)", who, LIST[country].code);
    db.exec("DELETE FROM world_reach WHERE who = ?", who);
    model::Reach reach = model::seedReach(country, popularity);
    for (size_t c = 0; c < COUNT; c++)
        db.exec("INSERT INTO world_reach (who, country, reach) VALUES (?, ?, ?)", who, LIST[c].code, reach[c]);
}

void askForHome(db::Connection& db, int who) {
    db.exec("CREATE TABLE IF NOT EXISTS world_home (who INT, country)"); // the first career has none yet
    db.exec("INSERT INTO world_home (who, country) VALUES (?, '')", who);
}
bool asksForHome(db::Connection& db, int who) {
    return db.has("world_home") && db.row<int>("SELECT 1 FROM world_home WHERE who = ? AND country = ''", who);
}

bool setHome(db::Connection& db, int who, std::string_view country) {
    int chosen = catalog::indexOf(country);
    if (!schema::enabled || chosen < 0) return false;
    db::transaction::run(db, [&] { settle(db, who, size_t(chosen), career::record(db, who).popularity); });
    return true;
}

model::Reach reach(db::Connection& db, int who) {
    model::Reach reach{};
    if (!schema::enabled) return reach;
    for (auto [code, value] :
         db.rows<std::string, double>("SELECT country, reach FROM world_reach WHERE who = ?", who))
        if (int c = catalog::indexOf(code); c >= 0) reach[size_t(c)] = value;
    return reach;
}

std::vector<CountrySummary> summary(db::Connection& db, int who) {
    std::vector<CountrySummary> countries;
    if (!schema::enabled) return countries;
    size_t home = store::home(db, who);
    model::Reach reach = store::reach(db, who);
    for (size_t c = 0; c < COUNT; c++) {
        CountrySummary country{.country = c, .reach = reach[c], .home = c == home};
        if (c == US) {
            auto ids =
                db.rows<int64_t>("SELECT id FROM hot WHERE who = ? ORDER BY score DESC, rowid LIMIT 100", who);
            auto own =
                std::ranges::find_if(ids, [](int64_t id) { return id > 0 && id < scene::schema::NPC_OFFSET; });
            if (own != ids.end()) country.now = int(own - ids.begin()) + 1;
            scene::places::Peaks songs = scene::places::peaks(db, who, scene::catalog::Kind::SONGS);
            country.peak = songs.best;
            country.number1 = songs.number1;
            country.albums = scene::places::peaks(db, who, scene::catalog::Kind::ALBUMS).best > 0;
        } else {
            std::string_view code = LIST[c].code;
            country.now =
                db.value<int>("SELECT MIN(rank) FROM world_chart WHERE who = ? AND country = ? AND kind = "
                              "'songs' AND id < ?",
                              who, code, scene::schema::NPC_OFFSET);
            std::tie(country.peak, country.number1, country.albums) =
                db.row<int, int, bool>(
                      "SELECT MIN(CASE kind WHEN 'songs' THEN peak END), SUM(CASE kind WHEN 'songs' "
                      "THEN number1 END), SUM(kind = 'albums') > 0 FROM world_stat WHERE who = ? "
                      "AND country = ?",
                      who, code)
                    .value_or(std::tuple(0, 0, false));
        }
        countries.push_back(country);
    }
    std::ranges::sort(countries, {}, [](const CountrySummary& country) {
        return std::tuple(!country.home, -country.reach, LIST[country.country].code);
    });
    return countries;
}

Peaks peaks(db::Connection& db, int who, bool albums) {
    scene::places::Peaks us =
        scene::places::peaks(db, who, albums ? scene::catalog::Kind::ALBUMS : scene::catalog::Kind::SONGS);
    Peaks peaks{us.best, us.number1};
    if (!db.has("world_home")) return peaks; // a save that is being opened
    size_t country = home(db, who);
    if (country == US) return peaks;
    auto [best, number1] = db.row<int, int>("SELECT MIN(peak), SUM(number1 > 0) FROM world_stat WHERE who = ? AND "
                                            "country = ? AND kind = ?",
                                            who, LIST[country].code, albums ? "albums" : "songs")
                               .value_or(std::tuple(0, 0));
    if (best > 0 && (peaks.best == 0 || best < peaks.best)) peaks.best = best;
    peaks.number1 = std::max(peaks.number1, number1);
    return peaks;
}

Certified certifiedAtHome(db::Connection& db, int who) {
    if (!db.has("world_home") || !db.has("world_cert")) return {};
    size_t country = home(db, who);
    if (country == US) return {};
    return db
        .row<Certified>(
            "SELECT COUNT(*), SUM(level LIKE '%DIAMOND%') FROM world_cert WHERE who = ? AND country = ?", who,
            LIST[country].code)
        .value_or(Certified{});
}

WorldTotals totals(db::Connection& db, int who, std::string_view kind) {
    if (!schema::enabled) return {};
    WorldTotals totals =
        db.row<WorldTotals>(
              "SELECT COUNT(DISTINCT CASE WHEN country != 'global' THEN country END), COUNT(DISTINCT "
              "CASE WHEN country != 'global' AND number1 > 0 THEN country END), MIN(CASE country WHEN "
              "'global' THEN peak END) FROM world_stat WHERE who = ? AND kind = ?",
              who, kind)
            .value_or(WorldTotals{});
    using scene::catalog::Kind;
    scene::places::Peaks us = scene::places::peaks(db, who, kind == "albums" ? Kind::ALBUMS : Kind::SONGS);
    totals.charted += us.best > 0;
    totals.number1 += us.number1 > 0;
    return totals;
}

model::PerCountry<int64_t> sold(db::Connection& db, int who, std::string_view kind, int64_t id) {
    if (!schema::enabled) return {};
    std::vector<shares::Row> all = shares::read(db, who, shares::EVER, kind);
    const shares::Row* row = shares::find(all, id);
    return row ? row->parts : model::PerCountry<int64_t>{};
}

} // namespace game::world::store
