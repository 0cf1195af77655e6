#include "world/world/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "music/scene/catalog.h"
#include "world/world/shares.h"
#include "world/world/store.h"
#include "world/world/week.h"

#include <cmath>

namespace game::world::schema {

namespace {

void createTables(db::Connection& db) {
    shares::ensure(db);
    db.exec("CREATE TABLE IF NOT EXISTS world_home (who INT, country)");
    db.exec("CREATE TABLE IF NOT EXISTS world_reach (who INT, country, reach REAL)");
    db.exec("CREATE TABLE IF NOT EXISTS world_reach_week (who INT, abs INT, country, reach REAL)");
    db.exec("CREATE TABLE IF NOT EXISTS world_artist (who INT, id INTEGER PRIMARY KEY, country, name, genre, power "
            "INT)");
    db.exec("CREATE TABLE IF NOT EXISTS world_release (who INT, id INTEGER PRIMARY KEY, artist INT, kind, title, "
            "genre, t0 INT, strength INT, score INT)");
    db.exec(
        "CREATE TABLE IF NOT EXISTS world_chart (who INT, country, kind, rank INT, id INT, score INT, last INT, "
        "PRIMARY KEY (who, country, kind, rank)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS world_stat (who INT, country, kind, ref INT, peak INT, weeks INT, number1 "
            "INT, PRIMARY KEY (who, country, kind, ref)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS world_cert (who INT, kind, id INT, country, level, rank INT, PRIMARY KEY "
            "(who, kind, id, country)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS world_cert_log (who INT, abs INT, kind, id INT, country, level)");
    db.exec("CREATE TABLE IF NOT EXISTS world_moment (who INT, abs INT, kind, country, ref INT)");
    db.exec("CREATE TABLE IF NOT EXISTS world_artist_stat (who INT, artist INT, country, peak INT, weeks INT, "
            "number1 INT, PRIMARY KEY (who, artist, country)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS world_release_stat (who INT, release INT, peak INT, weeks INT, PRIMARY KEY "
            "(who, release)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS world_home_stat (who INT, country, kind, ref INT, peak INT, weeks INT, "
            "PRIMARY KEY (who, country, kind, ref)) WITHOUT ROWID");
    db.exec("CREATE TABLE IF NOT EXISTS tour_country (who INT, tourId INT, country)");
    db.index("world_home", "who");
    db.index("world_reach", "who");
    db.index("world_reach_week", "who, abs");
    db.index("world_artist", "who, country");
    db.index("world_release", "who, kind, t0");
    db.index("world_release", "artist");
    db.index("world_cert_log", "who, abs");
    db.index("world_moment", "who, abs");
    db.index("tour_country", "who, tourId");
}

void seedStars(db::Connection& db, int who, int now) {
    using game::scene::catalog::Chart, game::scene::catalog::Kind;
    ChartRandom random(int64_t(who) * 48'611 + 17);
    for (size_t country = 0; country < catalog::COUNT; country++)
        for (const catalog::Star& star : catalog::LOCAL_STARS[country]) {
            if (star.name.empty()) continue;
            std::string_view genre = game::genres::LIST[size_t(star.genre)];
            db.exec("INSERT INTO world_artist (who, id, country, name, genre, power) "
                    "VALUES (?, NULL, ?, ?, ?, ?)",
                    who, catalog::LIST[country].code, star.name, genre, star.power);
            int64_t artist = db.lastId();
            auto release = [&](Kind kind, int most, int oldest) {
                const Chart& chart = game::scene::catalog::chart(kind);
                for (int64_t left = random.integer(1, most); left > 0; left--) {
                    double strength = double(chart.strength(star.power)) * catalog::LIST[country].market;
                    strength *= 0.6 + 0.6 * random.fraction();
                    std::string title = game::scene::catalog::title(random);
                    int64_t age = random.integer(0, oldest);
                    db.exec("INSERT INTO world_release (who, id, artist, kind, title, genre, t0, strength, score) "
                            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, 0)",
                            who, artist, chart.name, title, genre, now - age, int64_t(std::floor(strength)));
                }
            };
            release(Kind::SONGS, 3, 30);
            release(Kind::ALBUMS, 2, 80);
        }
}

} // namespace

size_t artistCountry(int64_t artist) {
    static const size_t ABROAD[] = {size_t(catalog::indexOf("gb")), size_t(catalog::indexOf("ca")),
                                    size_t(catalog::indexOf("au")), size_t(catalog::indexOf("gb")),
                                    size_t(catalog::indexOf("ca"))};
    return artist % 5 ? catalog::US : ABROAD[artist / 5 % 5];
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        enabled = true;
        career::Record me = career::record(db, who);
        if (!me.exists()) return;
        if (!db.row<int>("SELECT 1 FROM world_home WHERE who = ?", who))
            store::settle(db, who, catalog::US, me.popularity);
        if (!db.row<int>("SELECT 1 FROM world_artist WHERE who = ?", who)) seedStars(db, who, me.abs());
        if (!db.row<int>("SELECT 1 FROM world_part WHERE who = ? AND span = 'ever' AND LENGTH(sold) > 0", who)) {
            world::seedTotals(db, who);
            world::certify(db, who, true);
        }
    });
}

static const career::boot::Schema entry("world", ensure);

} // namespace game::world::schema
