#include "phone/x/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "music/artist/store.h"
#include "phone/social/network.h"
#include "phone/social/text.h"
#include "phone/x/model.h"
#include "phone/x/week.h"
#include "world/world/catalog.h"

#include <array>
#include <cmath>
#include <set>

namespace game::x::schema {

namespace {

constexpr const char* INSERT = "INSERT INTO x_account (who, kind, ref, handle, name, followers, verified) "
                               "VALUES (?, ?, ?, ?, ?, ?, ?)";

void createTables(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS x_account (who INT, id INTEGER PRIMARY KEY, kind, ref INT, handle, name, "
            "followers INT, verified INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_tweet (who INT, id INTEGER PRIMARY KEY, account INT, text, abs INT, "
            "likes INT, retweets INT, replies INT, views INT, replyTo INT, kind, ref INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_follow (who INT, account INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_notice (who INT, id INTEGER PRIMARY KEY, abs INT, kind, account INT, "
            "ref INT, text, read INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_dm (who INT, id INTEGER PRIMARY KEY, account INT, abs INT, "
            "fromPlayer INT, text, read INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_like (who INT, kind, ref INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_week (who INT, abs INT)");
    db.exec("CREATE TABLE IF NOT EXISTS x_seed (who INT)");
    db.index("x_account", "who, kind, ref");
    db.index("x_tweet", "who, abs");
    db.index("x_tweet", "who, account, abs");
    db.index("x_tweet", "who, replyTo, abs");
    db.index("x_tweet", "who, kind, ref");
    db.index("x_follow", "who, account");
    db.index("x_notice", "who, read");
    db.index("x_notice", "who, ref");
    db.index("x_dm", "who, account");
    db.index("x_dm", "who, abs");
    db.index("x_dm", "who, fromPlayer, read");
    db.index("x_like", "who, kind, ref");
    db.index("x_week", "who, abs");
}

void seed(db::Connection& db, int who) {
    constexpr std::array PERSONAS = {"stan", "critic", "casual", "hype", "fan"};
    SeededRandom random(int64_t(who) * 9973 + 17);
    for (int i = 0; i < FANS; i++) {
        std::string handle = social::text::author(random), name = handle.substr(1);
        if (name[0] >= 'a' && name[0] <= 'z') name[0] = char(name[0] - 'a' + 'A');
        const char* persona = random.pick(PERSONAS);
        int64_t followers = random.integer(40, 9000);
        db.exec(INSERT, who, "fan", 0, handle, name + " (" + persona + ")", followers, 0);
    }
    db.exec(INSERT, who, "news", 0, "@MusicDesk", "Music Desk", 250'000, 1);
    if (!db.row<int>("SELECT 1 FROM x_profile WHERE who = ?", who)) // the profile's editor may have been first
        db.exec("INSERT INTO x_profile (who, bio, banner, pinned) VALUES (?, '', 'blue', 0)", who);
    db.exec("INSERT INTO x_seed (who) VALUES (?)", who);
}

} // namespace

void addArtists(db::Connection& db, int who) {
    auto known = db.rows<int64_t>("SELECT ref FROM x_account WHERE who = ? AND kind = 'artist'", who);
    std::set<int64_t> there(known.begin(), known.end());
    for (const artist::store::Artist& artist : social::network::artists(db, who))
        if (!there.contains(artist.id))
            db.exec(INSERT, who, "artist", artist.id, "@" + model::squash(artist.name), artist.name,
                    20'000 + artist.power * 900, 1);
}

// The same for stars of other countries.
static void addWorldAccounts(db::Connection& db, int who) {
    constexpr double UNKNOWN = 0.1; // the market of a country that isn't among the twelve
    if (!db.has("world_artist") || !db.has("x_account")) return;
    struct Star {
        int64_t id = 0;
        std::string name, country;
        double power = 0;
    };
    for (const Star& star : db.rows<Star>(
             "SELECT id, name, country, power FROM world_artist WHERE who = ?1 AND id NOT IN (SELECT ref FROM "
             "x_account WHERE who = ?1 AND kind = 'wartist') ORDER BY id",
             who)) {
        const world::catalog::Country* country = world::catalog::get(star.country);
        double followers = 15'000 + std::floor(star.power * 600 * (country ? country->market : UNKNOWN) * 4);
        db.exec(INSERT, who, "wartist", star.id, "@" + model::squash(star.name), star.name, int64_t(followers), 1);
    }
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        bool first = !db.row<int>("SELECT 1 FROM x_seed WHERE who = ?", who);
        if (first) seed(db, who);
        std::optional<int> now = social::network::week(db, who);
        if (now) addArtists(db, who); // who ended before the internet never comes
        addWorldAccounts(db, who);
        // A world that begins isn't empty.
        for (int ago = 3; first && now && ago >= 0; ago--)
            db::transaction::attempt(db, "a week of the micro-blog", [&] { x::write(db, who, *now - ago, true); });
    });
    enabled = true;
}

static const career::boot::Schema entry("x", ensure);
static const career::boot::Schema abroad("x.abroad", addWorldAccounts); // when their countries are there

} // namespace game::x::schema
