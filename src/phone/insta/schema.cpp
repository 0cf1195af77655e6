#include "phone/insta/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/scattered.h"
#include "music/artist/store.h"
#include "phone/insta/model.h"
#include "phone/insta/week.h"
#include "phone/social/network.h"
#include "phone/social/text.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::insta::schema {

namespace {

struct Account {
    const char* kind;
    int64_t ref;
    std::string handle, name, bio;
    int64_t followers;
    bool following, followsYou, verified;
};
int64_t add(db::Connection& db, int who, const Account& account) {
    db.exec(
        "INSERT INTO ig_account (who, kind, ref, handle, name, bio, followers, following, followsYou, verified) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        who, account.kind, account.ref, account.handle, account.name, account.bio, account.followers,
        account.following, account.followsYou, account.verified);
    return db.lastId();
}

void createTables(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS ig_account (who INT, id INTEGER PRIMARY KEY, kind, ref INT, handle, name, "
            "bio, followers INT, following INT, followsYou INT, verified INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_post (who INT, id INTEGER PRIMARY KEY, account INT, kind, caption, "
            "abs INT, likes INT, comments INT, views INT, tone INT, icon INT, ref INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_story (who INT, id INTEGER PRIMARY KEY, account INT, abs INT, text, "
            "tone INT, seen INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_comment (who INT, id INTEGER PRIMARY KEY, target, post INT, "
            "account INT, handle, text, abs INT, mine INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_like (who INT, target, post INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_saved (who INT, target, post INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_dm (who INT, id INTEGER PRIMARY KEY, account INT, abs INT, fromMe INT, "
            "text, read INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_notice (who INT, id INTEGER PRIMARY KEY, abs INT, kind, account INT, "
            "ref INT, text, read INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_seed (who INT)");
    db.exec("CREATE TABLE IF NOT EXISTS ig_week (who INT, abs INT)");
    db.index("ig_account", "who, following");
    db.index("ig_account", "who, kind, ref");
    db.index("ig_post", "who, abs");
    db.index("ig_post", "who, account, abs");
    db.index("ig_post", "who, likes");
    db.index("ig_story", "who, abs");
    db.index("ig_comment", "who, target, post");
    db.index("ig_like", "who, target, post");
    db.index("ig_saved", "who, target, post");
    db.index("ig_dm", "who, account");
    db.index("ig_dm", "who, read, account");
    db.index("ig_notice", "who, read");
    db.index("ig_week", "who, abs");
}

void seed(db::Connection& db, int who) {
    constexpr int FANS = 30, FOLLOWED = 12, FOLLOWERS = 20;
    SeededRandom random(int64_t(who) * 4241 + 9);
    for (int i = 1; i <= FANS; i++) {
        std::string handle = social::text::author(random).substr(1);
        int64_t followers = random.integer(80, 12'000);
        add(db, who, {"fan", 0, handle, handle, "music lover", followers, i <= FOLLOWED, i <= FOLLOWERS, false});
    }
    for (const Account& account :
         {Account{"creator", 0, "beatbreakdown", "Beat Breakdown", "Production tips every day", 860'000, true,
                  false, true},
          {"creator", 0, "albumartdaily", "Album Art Daily", "The best covers", 410'000, true, false, false},
          {"news", 0, "musicdaily", "Music Daily", "Music news, all day", 3'200'000, true, false, true},
          {"brand", 0, "soundwavegear", "Soundwave Gear", "Headphones for artists", 1'200'000, false, false, true}})
        add(db, who, account);
    db.exec("INSERT INTO ig_seed (who) VALUES (?)", who);
}

void firstPosts(db::Connection& db, int who, int64_t account, const artist::store::Artist& artist,
                int64_t followers, int now, model::Said& said) {
    ChartRandom random = scattered(int64_t(who) * 977 + artist.id * 131);
    double scale = std::max(0.5, double(followers) / 300'000);
    for (int64_t left = random.integer(2, 4); left > 0; left--) {
        int64_t likes = int64_t(std::floor(double(random.integer(40, 900)) * scale));
        bool reel = random.integer(1, 3) == 1;
        std::string caption = model::caption(random, "artist", said);
        int64_t abs = now - random.integer(1, 6);
        int64_t tone = random.integer(1, int64_t(model::LOOKS));
        int64_t icon = random.integer(1, int64_t(model::LOOKS));
        db.exec("INSERT INTO ig_post (who, account, kind, caption, abs, likes, comments, views, tone, icon, ref) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0)",
                who, account, reel ? "reel" : "photo", caption, abs, likes, int64_t(double(likes) * 0.04),
                likes * (reel ? 14 : 4), tone, icon);
    }
}

} // namespace

void addArtists(db::Connection& db, int who) {
    constexpr size_t FOLLOWED = 10;
    auto known = db.rows<int64_t>("SELECT ref FROM ig_account WHERE who = ? AND kind = 'artist'", who);
    std::set<int64_t> there(known.begin(), known.end());
    career::Record me = career::record(db, who);
    int now = me.exists() ? me.abs() : 0;
    model::Said said;
    std::vector<artist::store::Artist> scene = social::network::artists(db, who);
    for (size_t i = 0; i < scene.size(); i++) {
        const artist::store::Artist& artist = scene[i];
        if (there.contains(artist.id)) continue;
        int64_t followers = 200'000 + int64_t(artist.power) * 6'000;
        int64_t account = add(db, who,
                              {"artist", artist.id, model::handle(artist.name), artist.name,
                               (artist.genre.empty() ? "Music" : artist.genre) + " artist", followers, i < FOLLOWED,
                               false, true});
        firstPosts(db, who, account, artist, followers, now, said);
    }
}

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        createTables(db);
        bool first = !db.row<int>("SELECT 1 FROM ig_seed WHERE who = ?", who);
        if (first) seed(db, who);
        std::optional<int> now = social::network::week(db, who);
        if (now) addArtists(db, who);
        // A world that begins isn't empty. It comes whole or not at all, also when the game is closed on the way.
        for (int ago = 3; first && now && ago >= 0; ago--)
            db::transaction::attempt(db, "a week of the photo network",
                                     [&] { insta::write(db, who, *now - ago, true); });
    });
    enabled = true;
}

static const career::boot::Schema entry("insta", ensure);

} // namespace game::insta::schema
