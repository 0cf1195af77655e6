#include "phone/insta/week.h"

#include "career/record.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "phone/insta/model.h"
#include "phone/insta/schema.h"
#include "phone/insta/texts.h"
#include "phone/social/network.h"
#include "phone/social/talk.h"

#include <algorithm>
#include <cmath>

namespace game::insta {

namespace network = social::network;
namespace talk = social::talk;
using talk::Standing;

namespace {

constexpr int MAX_NOTICES = 12, POSTS_LIVE = 40, STORIES_LIVE = 2; // weeks

struct Fan {
    int64_t id = 0;
    std::string handle;
};

class Week {
public:
    Week(db::Connection& db, int who, int abs, bool quiet)
        : db(db), who(who), abs(abs), quiet(quiet), random(int64_t(who) * 92821 + abs * 173),
          standing(talk::standing(db, who)) {}

    void write() {
        constexpr int REMEMBERED = 260; // captions
        heard =
            db.rows<std::string>("SELECT caption FROM ig_post WHERE who = ? AND abs <= ? AND ref = 0 ORDER BY abs "
                                 "DESC, id DESC LIMIT ?",
                                 who, abs, REMEMBERED);
        meetArtists();
        followed();
        releases();
        headlines();
        stories();
        if (!quiet) {
            fans =
                db.rows<Fan>("SELECT id, handle FROM ig_account WHERE who = ? AND kind = 'fan' ORDER BY id", who);
            comments();
            followers();
            messages();
            aboutPlayer();
        }
        forget();
    }

private:
    void notice(const char* kind, int64_t account, int64_t post, const std::string& text) {
        if (quiet || notices >= MAX_NOTICES) return;
        db.exec("INSERT INTO ig_notice (who, abs, kind, account, ref, text, read) VALUES (?, ?, ?, ?, ?, ?, 0)",
                who, abs, kind, account, post, text);
        notices++;
    }

    void post(int64_t account, bool reel, const std::string& caption, double scale, int64_t ref = 0) {
        double likes = std::floor(double(random.integer(40, 900)) * scale);
        double comments = std::floor(likes * (0.02 + random.fraction() * 0.05));
        int64_t tone = random.integer(1, int64_t(model::LOOKS));
        int64_t icon = random.integer(1, int64_t(model::LOOKS));
        db.exec("INSERT INTO ig_post (who, account, kind, caption, abs, likes, comments, views, tone, icon, ref) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                who, account, reel ? "reel" : "photo", caption, abs, int64_t(likes), int64_t(comments),
                int64_t(likes) * (reel ? 14 : 4), tone, icon, ref);
    }

    // With a new year, and by their first song, new ones come.
    void meetArtists() {
        songs = network::releases(db, who, abs);
        std::ranges::sort(songs, {}, &network::Story::id);
        bool known =
            career::record(db, who).week > 1 && std::ranges::all_of(songs, [&](const network::Story& song) {
                return bool(db.row<int>("SELECT 1 FROM ig_account WHERE who = ? AND kind = 'artist' AND ref = ?",
                                        who, song.artist));
            });
        if (!known) schema::addArtists(db, who);
    }

    void followed() {
        constexpr int SILENCE = 8; // weeks after which an artist always posts
        struct Account {
            int64_t id = 0;
            std::string kind;
            std::optional<int64_t> followers;
            int64_t ref = 0;
            bool posted = false; // lately
        };
        std::set<int64_t> silent = network::silent(db, who);
        auto accounts =
            db.rows<Account>("SELECT id, kind, followers, ref, EXISTS (SELECT 1 FROM ig_post p WHERE p.who = a.who "
                             "AND p.account = a.id AND p.abs > ?2) FROM ig_account a WHERE who = ?1 AND following "
                             "= 1 ORDER BY id",
                             who, abs - SILENCE);
        constexpr size_t FRESH = 10; // of the artists, who post most
        model::Said artists = network::lately(texts::ARTISTS, heard, FRESH),
                    creators = network::lately(texts::CREATORS, heard),
                    brands = network::lately(texts::BRANDS, heard), others = network::lately(texts::FANS, heard);
        for (const Account& account : accounts) {
            if (account.kind == "artist" && silent.contains(account.ref)) continue;
            following.push_back(account.id);
            if (account.kind == "artist") musicians.push_back(account.id);
            double scale = std::max(0.2, double(account.followers.value_or(1000)) / 300'000);
            auto chance = [&](int percent) { return random.integer(1, 100) <= percent; };
            if (account.kind == "artist") {
                if (account.posted && !chance(quiet ? 80 : 55)) continue;
                bool reel = random.integer(1, 3) == 1;
                std::string caption = model::caption(random, account.kind, artists);
                post(account.id, reel, caption, scale);
            } else if (account.kind == "creator" || account.kind == "brand") {
                if (!chance(60)) continue;
                bool reel = random.integer(1, 2) == 1;
                std::string caption =
                    model::caption(random, account.kind, account.kind == "brand" ? brands : creators);
                post(account.id, reel, caption, scale);
            } else if (account.kind == "fan" && chance(18)) {
                std::string caption = model::caption(random, account.kind, others);
                post(account.id, false, caption, 0.1);
            }
        }
    }

    bool told(int64_t account, int64_t ref) {
        return bool(db.row<int>("SELECT 1 FROM ig_post WHERE who = ? AND account = ? AND ref = ? AND abs > ?", who,
                                account, ref, abs - 3));
    }

    void releases() {
        for (const network::Story& song : songs) {
            auto account = db.row<int64_t, int64_t>(
                "SELECT id, followers FROM ig_account WHERE who = ? AND kind = 'artist' AND ref = ?", who,
                song.artist);
            if (!account || told(std::get<0>(*account), song.id)) continue;
            // Several come out each week: neighbours never say the same.
            std::string caption(texts::RELEASED[size_t(song.id * 5 + song.id / 16 * 3) % texts::RELEASED.size()]);
            post(std::get<0>(*account), false, i18n::fill(caption, {song.text}),
                 std::max(0.5, double(std::get<1>(*account)) / 200'000), song.id);
        }
    }

    void headlines() {
        constexpr int MOST = 3;
        auto desk =
            db.row<int64_t>("SELECT id FROM ig_account WHERE who = ? AND kind = 'news' ORDER BY id DESC", who);
        if (!desk) return;
        int left = MOST;
        for (const network::Story& story : network::headlines(db, who, abs)) {
            if (left == 0) break;
            if (told(*desk, story.id)) continue;
            post(*desk, false, story.text, 4, story.id);
            left--;
        }
    }

    void stories() {
        int64_t drawn = random.integer(4, 7);
        model::Said said = network::lately(
            texts::STORIES,
            db.rows<std::string>("SELECT text FROM ig_story WHERE who = ? AND abs <= ? ORDER BY abs DESC, id DESC",
                                 who, abs));
        for (int64_t left = std::min(int64_t(following.size()), drawn); left > 0; left--) {
            int64_t account = random.pick(musicians.empty() ? following : musicians); // it's their life
            std::string_view text = texts::STORIES.pick(random, said);
            int64_t tone = random.integer(1, int64_t(model::LOOKS));
            db.exec("INSERT INTO ig_story (who, account, abs, text, tone, seen) VALUES (?, ?, ?, ?, ?, 0)", who,
                    account, abs, text, tone);
        }
    }

    void comments() {                                            // on what the player posted lately
        constexpr int POSTS = 4, REMEMBERED = 40, WRITTEN = 100; // more than the player can post in two weeks
        if (fans.empty() || !db.has("social2_post")) return;
        double popularity = career::record(db, who).popularity;
        auto last =
            db.rows<std::string>("SELECT text FROM ig_comment WHERE +who = ? AND +target = 'own' AND mine = 0 "
                                 "ORDER BY id DESC LIMIT ?",
                                 who, REMEMBERED);
        std::set<std::string> said(last.begin(), last.end());
        for (auto [post, likes] : db.rows<int64_t, int64_t>(
                 "SELECT id, likes FROM (SELECT id, likes, kind, year * 48 + week AS abs FROM social2_post WHERE "
                 "who = ? AND platform = 'ig' ORDER BY id DESC LIMIT ?) WHERE abs > ? AND kind != 'story' ORDER BY "
                 "id DESC LIMIT ?",
                 who, WRITTEN, abs - 2, POSTS)) {
            for (int64_t left = random.integer(1, 3); left > 0; left--) {
                const Fan& fan = random.pick(fans);
                std::string text = model::comment(random, popularity, said, standing);
                said.insert(text);
                db.exec("INSERT INTO ig_comment (who, target, post, account, handle, text, abs, mine) VALUES (?, "
                        "'own', ?, ?, ?, ?, ?, 0)",
                        who, post, fan.id, fan.handle, text, abs);
                db.exec("UPDATE social2_post SET comments = comments + 1 WHERE id = ? AND who = ?", post, who);
                notice("comment", fan.id, post, fan.handle + " commented: " + text);
            }
            if (likes == 0) continue;
            const Fan& first = random.pick(fans);
            notice("like", first.id, post,
                   likes == 1 ? first.handle + " liked your post."
                              : first.handle + " and " + functions::comma(likes - 1) +
                                    (likes == 2 ? " other liked your post." : " others liked your post."));
        }
    }

    void followers() {
        for (int64_t left = random.integer(1, 3); left > 0; left--) {
            int64_t position = random.integer(0, 8);
            auto fan =
                db.row<Fan>("SELECT id, handle FROM ig_account WHERE who = ? AND kind = 'fan' AND followsYou "
                            "= 0 ORDER BY id LIMIT 1 OFFSET ?",
                            who, position);
            if (!fan) continue;
            db.exec("UPDATE ig_account SET followsYou = 1 WHERE id = ? AND who = ?", fan->id, who);
            notice("follow", fan->id, 0, fan->handle + " started following you.");
        }
    }

    template <size_t SIZE, size_t SPARE>
    std::string_view letter(const Pool<SIZE, SPARE>& pool, int64_t fan) {
        constexpr int REMEMBERED = 80;
        auto own = db.rows<std::string>(
            "SELECT text FROM ig_dm WHERE who = ? AND account = ? AND fromMe = 0 ORDER BY id DESC", who, fan);
        auto all = db.rows<std::string>(
            "SELECT text FROM ig_dm WHERE +who = ? AND fromMe = 0 ORDER BY id DESC LIMIT ?", who, REMEMBERED);
        model::Said said = network::written(pool, own, all);
        return pool.pick(random, said);
    }
    void messages() {
        if (standing == Standing::DEAD) return;
        constexpr int TRIES = 2, PERCENT = 45;
        for (int i = 0; i < TRIES; i++) {
            if (random.integer(1, 100) > PERCENT) continue;
            size_t position = size_t(random.integer(0, 25));
            if (position >= fans.size()) continue;
            int64_t fan = fans[position].id;
            db.exec("INSERT INTO ig_dm (who, account, abs, fromMe, text, read) VALUES (?, ?, ?, 0, ?, 0)", who, fan,
                    abs,
                    standing == Standing::KNOWN    ? letter(texts::MESSAGES, fan)
                    : standing == Standing::AWAY   ? letter(texts::TO_PRISON, fan)
                    : standing == Standing::SCREEN ? letter(texts::TO_ACTORS, fan)
                                                   : letter(texts::TO_NEWCOMERS, fan));
        }
    }

    // Whom the player follows speaks of what has happened to the player.
    void aboutPlayer() {
        constexpr int MOST = 3;
        std::vector<talk::Event> events = talk::events(db, who, abs);
        if (events.empty()) return;
        auto writers = db.rows<int64_t>(
            "SELECT id FROM ig_account WHERE who = ? AND kind = 'fan' AND following = 1 ORDER BY id", who);
        if (writers.empty()) return;
        std::vector<std::string> said;
        std::set<int64_t> told;
        for (auto& [caption, ref] :
             db.rows<std::string, int64_t>("SELECT caption, p.ref FROM ig_post p JOIN ig_account a ON a.id = "
                                           "account WHERE p.who = ? AND a.kind = 'fan' AND p.ref > 0 ORDER BY abs "
                                           "DESC, p.id DESC",
                                           who)) {
            said.push_back(std::move(caption));
            told.insert(ref);
        }
        int written = 0;
        for (const talk::Event& event : events) {
            if (told.contains(event.ref())) continue;
            for (int left = std::min(2, talk::voices(event)); left > 0 && written++ < MOST; left--) {
                said.insert(said.begin(), talk::line(texts::TALK, event, random, said));
                post(random.pick(writers), false, said.front(), 0.1, event.ref());
            }
        }
    }

    void forget() {
        db.exec("DELETE FROM ig_comment WHERE who = ?1 AND target = 'ig' AND post IN (SELECT id FROM ig_post WHERE "
                "who = ?1 AND abs < ?2)",
                who, abs - POSTS_LIVE);
        db.exec("DELETE FROM ig_post WHERE who = ? AND abs < ?", who, abs - POSTS_LIVE);
        db.exec("DELETE FROM ig_story WHERE who = ? AND abs < ?", who, abs - STORIES_LIVE);
    }

    db::Connection& db;
    const int who, abs;
    const bool quiet;
    SeededRandom random;
    const Standing standing;
    int notices = 0;
    std::vector<network::Story> songs;         // that came out
    std::vector<std::string> heard;            // newest first
    std::vector<int64_t> following, musicians; // among them
    std::vector<Fan> fans;
};

} // namespace

void write(db::Connection& db, int who, int abs, bool quiet) {
    if (!career::record(db, who).exists()) return;
    network::once(db, who, "ig_week", abs, [&] { Week(db, who, abs, quiet).write(); });
}

void update(db::Connection& db, int who) {
    if (!schema::enabled) return;
    if (std::optional<int> abs = network::week(db, who)) write(db, who, *abs, false);
}

static const week::pipeline::Part entry("week.insta.update", update);

} // namespace game::insta
