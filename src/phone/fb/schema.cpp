#include "phone/fb/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "music/artist/store.h"
#include "phone/fb/store.h"
#include "phone/fb/week.h"
#include "phone/social/network.h"

#include <set>

namespace game::fb::schema {

namespace {

void createTables(db::Connection& db) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS fb_account (who INT, id INTEGER PRIMARY KEY, kind, ref INT, name, relation, "
        "mutual INT, town, work, followers INT, note)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_post (who INT, id INTEGER PRIMARY KEY, author INT, text, abs INT, kind, "
            "ref INT, likes INT, loves INT, hahas INT, wows INT, comments INT, shares INT, tone INT)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_comment (who INT, id INTEGER PRIMARY KEY, post INT, author INT, text, "
            "abs INT)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_react (who INT, post INT, kind)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_notice (who INT, id INTEGER PRIMARY KEY, abs INT, kind, account INT, "
            "post INT, text, read INT)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_profile (who INT, followers INT, bio, town)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_seed (who INT)");
    db.exec("CREATE TABLE IF NOT EXISTS fb_week (who INT, abs INT)");
    db.index("fb_account", "who, relation");
    db.index("fb_account", "who, kind, ref");
    db.index("fb_post", "who, abs");
    db.index("fb_post", "who, author, abs");
    db.index("fb_post", "who, kind, ref");
    db.index("fb_comment", "who, post");
    db.index("fb_react", "who, post");
    db.index("fb_notice", "who, read");
    db.index("fb_week", "who, abs");
}

void seed(db::Connection& db, int who) {
    constexpr int FRIENDS = 28, REQUESTS = 33; // added up
    SeededRandom random(int64_t(who) * 6151 + 3);
    for (int i = 1; i <= PEOPLE; i++)
        store::addPerson(db, who, random, i <= FRIENDS ? "friend" : i <= REQUESTS ? "request" : "suggested", 60);
    db.exec("INSERT INTO fb_account (who, kind, ref, name, relation, mutual, town, work, followers, note) VALUES "
            "(?, 'page', 0, 'Music Daily', 'follow', 0, '', 'Media/news company', 2400000, 'Media/news company')",
            who);
    if (!db.row<int>("SELECT 1 FROM fb_profile WHERE who = ?", who))
        db.exec("INSERT INTO fb_profile (who, followers, bio, town) VALUES (?, 0, '', '')", who);
    db.exec("INSERT INTO fb_seed (who) VALUES (?)", who);
}

} // namespace

void addArtists(db::Connection& db, int who) {
    constexpr size_t FOLLOWED = 8; // the strongest
    auto known = db.rows<int64_t>("SELECT ref FROM fb_account WHERE who = ? AND kind = 'artist'", who);
    std::set<int64_t> there(known.begin(), known.end());
    std::vector<artist::store::Artist> scene = social::network::artists(db, who);
    for (size_t i = 0; i < scene.size(); i++)
        if (!there.contains(scene[i].id))
            db.exec("INSERT INTO fb_account (who, kind, ref, name, relation, mutual, town, work, followers, note) "
                    "VALUES (?, 'artist', ?, ?, ?, 0, '', 'Musician/band', ?, 'Musician/band')",
                    who, scene[i].id, scene[i].name, i < FOLLOWED ? "follow" : "suggested",
                    150'000 + int64_t(scene[i].power) * 4'000);
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        bool first = !db.row<int>("SELECT 1 FROM fb_seed WHERE who = ?", who);
        if (first) seed(db, who);
        std::optional<int> now = social::network::week(db, who);
        if (now) addArtists(db, who);
        // A world that begins isn't empty. It comes whole or not at all, also when the game is closed on the way.
        for (int ago = 3; first && now && ago >= 0; ago--)
            db::transaction::attempt(db, "a week of the friends network",
                                     [&] { fb::write(db, who, *now - ago, true); });
    });
    enabled = true;
}

static const career::boot::Schema entry("fb", ensure);

} // namespace game::fb::schema
