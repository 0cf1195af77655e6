#include "phone/fb/week.h"

#include "career/record.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "core/scattered.h"
#include "music/songs/record.h"
#include "phone/fb/model.h"
#include "phone/fb/schema.h"
#include "phone/fb/store.h"
#include "phone/fb/texts.h"
#include "phone/social/network.h"
#include "phone/social/talk.h"
#include "world/band/store.h"

#include <algorithm>
#include <cmath>

namespace game::fb {

namespace network = social::network;
namespace talk = social::talk;

namespace {

constexpr size_t MAX_POSTS = 26;
constexpr int MAX_NOTICES = 10, POSTS_LIVE = 40; // weeks

struct Comment {
    int64_t author = 0;
    std::string text;
};
struct Post { // of somebody else
    int64_t author = 0;
    std::string kind = "status", text;
    int64_t ref = 0, tone = 0;
    double scale = 1; // of its reactions
    int64_t likes = 0, loves = 0, hahas = 0, wows = 0, shares = 0;
    std::vector<Comment> comments;
};

class Week {
public:
    Week(db::Connection& db, int who, int abs, bool quiet)
        : db(db), who(who), abs(abs), quiet(quiet), random(int64_t(who) * 104729 + abs * 131),
          me(career::record(db, who)), standing(talk::standing(db, who)) {
        constexpr int REMEMBERED = 120; // texts: enough for two thirds of each pool
        friends = db.rows<int64_t>("SELECT id FROM fb_account WHERE who = ? AND relation = 'friend' AND kind = "
                                   "'person' ORDER BY id",
                                   who);
        auto posts = db.rows<std::string>("SELECT text FROM fb_post WHERE who = ? AND +author > 0 AND kind IN "
                                          "('status', 'photo', 'life') ORDER BY abs DESC, id DESC LIMIT ?",
                                          who, REMEMBERED);
        // The plus: backwards from the newest, of tens of thousands.
        auto answers = db.rows<std::string>("SELECT text FROM fb_comment WHERE +who = ? ORDER BY id DESC LIMIT ?",
                                            who, REMEMBERED);
        remember(posts, texts::EVERYDAY, texts::SONGS, texts::HOMETOWN, texts::PHOTOS, texts::ARTISTS);
        remember(answers, texts::FRIENDS, texts::ADMIRERS);
        constexpr size_t LATELY = 8; // life events, of twelve
        size_t events = 0;
        for (const std::string& text : posts)
            for (const texts::LifeEvent& event : texts::LIFE_EVENTS)
                if (events < LATELY && network::says(text, event.headline))
                    events += said.insert(event.headline).second;
    }

    void write() {
        meetArtists();
        friendsPost();
        releases();
        artistsPost();
        headlines();
        if (!quiet) aboutPlayer();
        publish();
        if (!quiet) answerPlayer();
        acceptRequests();
        if (!quiet && me.alive()) {
            askToBeFriends();
            birthday();
        }
        forget();
    }

private:
    template <class... Pools>
    void remember(const std::vector<std::string>& newestFirst, const Pools&... pools) {
        (said.merge(network::lately(pools, newestFirst)), ...);
    }

    void post(Post post) {
        auto drawn = [&](int64_t least, int64_t most) {
            return int64_t(std::floor(double(random.integer(least, most)) * post.scale));
        };
        post.likes = drawn(2, 60);
        post.loves = drawn(0, 20);
        post.hahas = drawn(0, 6);
        post.wows = drawn(0, 4);
        post.shares = drawn(0, 5);
        posts.push_back(std::move(post));
    }
    void answer(bool fan) { // the newest post
        int64_t author = random.pick(friends);
        if (author == posts.back().author) { // nobody answers oneself
            if (friends.size() == 1) return;
            author = friends[size_t(std::ranges::find(friends, author) - friends.begin() + 1) % friends.size()];
        }
        posts.back().comments.push_back({author, model::comment(random, fan, said)});
    }
    // In an order in which nobody sees that they were written kind by kind.
    void publish() {
        ChartRandom shuffled = scattered(int64_t(who) * 104723 + abs * 137);
        for (size_t left = posts.size(); left > 0; left--) {
            Post& post = posts[left - 1];
            std::swap(post, posts[size_t(shuffled.integer(0, int64_t(left) - 1))]);
            db.exec("INSERT INTO fb_post (who, author, text, abs, kind, ref, likes, loves, hahas, wows, comments, "
                    "shares, tone) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    who, post.author, post.text, abs, post.kind, post.ref, post.likes, post.loves, post.hahas,
                    post.wows, post.comments.size(), post.shares, post.tone);
            int64_t id = db.lastId();
            for (const Comment& comment : post.comments)
                db.exec("INSERT INTO fb_comment (who, post, author, text, abs) VALUES (?, ?, ?, ?, ?)", who, id,
                        comment.author, comment.text, abs);
            if (post.kind == "talk")
                notice("comment", post.author, id, nameOf(post.author) + " mentioned you in a post.");
        }
    }
    void notice(const char* kind, int64_t account, int64_t post, const std::string& text) {
        if (quiet || notices >= MAX_NOTICES) return;
        db.exec("INSERT INTO fb_notice (who, abs, kind, account, post, text, read) VALUES (?, ?, ?, ?, ?, ?, 0)",
                who, abs, kind, account, post, text);
        notices++;
    }
    std::string nameOf(int64_t account) {
        return db.value<std::string>("SELECT name FROM fb_account WHERE who = ? AND id = ?", who, account);
    }

    // What plays everywhere: the player's best songs, and the charts'.
    std::vector<model::Song> songs() {
        constexpr size_t OWN = 3;
        constexpr int OTHERS = 5;
        std::vector<model::Song> songs;
        auto played = game::songs::played(db, who);
        std::vector<const game::songs::Played*> own;
        for (const game::songs::Played& song : *played)
            if (song.released == releases::OUT) own.push_back(&song);
        size_t most = std::min(own.size(), OWN);
        std::ranges::partial_sort(own, own.begin() + ptrdiff_t(most), {},
                                  [](const auto* song) { return std::pair(-song->streams, song->id); });
        for (size_t i = 0; i < most; i++)
            songs.push_back({db.value<std::string>("SELECT title FROM songs WHERE id = ?", own[i]->id), me.name});
        if (!db.has("npc_songs")) return songs;
        // Those on the last chart are the strongest; before the first one there are few.
        const std::string
            SONGS = "SELECT title, COALESCE((SELECT r.name FROM rappers r WHERE r.id = a.rapper AND "
                    "r.who = a.who), a.name) FROM (SELECT s.who, s.id, s.artist, s.title, COALESCE(score, 0) AS "
                    "score FROM ",
            FIRST = "ORDER BY score DESC, s.id LIMIT ?2) s LEFT JOIN npc_artist a ON a.id = s.artist AND "
                    "a.who = s.who ORDER BY score DESC, s.id";
        auto charted =
            db.rows<model::Song>(SONGS + "heard_songs s WHERE s.who = ?1 AND last > 0 " + FIRST, who, OTHERS);
        if (charted.empty())
            charted = db.rows<model::Song>(
                SONGS + "npc_songs s LEFT JOIN heard_songs h ON h.id = s.id WHERE s.who = ?1 " + FIRST, who,
                OTHERS);
        songs.insert(songs.end(), charted.begin(), charted.end());
        return songs;
    }

    void friendsPost() {
        std::vector<model::Song> songs = this->songs();
        std::string person = band::store::person(db, who);
        for (int64_t left = std::min(int64_t(friends.size()), random.integer(6, 10)); left > 0; left--) {
            int64_t author = random.pick(friends);
            model::Context context{
                .player = person, .popularity = me.popularity, .dead = me.alive() ? "" : me.name};
            if (!songs.empty()) context.song = random.pick(songs);
            model::Written written = model::personPost(random, context, said);
            post({.author = author, .kind = written.kind, .text = written.text, .tone = written.tone});
            for (int64_t answers = random.integer(0, 3); answers > 0; answers--) answer(false);
        }
    }
    // With a new year, and by their first song, new ones come.
    void meetArtists() {
        songsOut = network::releases(db, who, abs);
        bool known =
            me.week > 1 && std::ranges::all_of(songsOut, [&](const network::Story& song) {
                return bool(db.row<int>("SELECT 1 FROM fb_account WHERE who = ? AND kind = 'artist' AND ref = ?",
                                        who, song.artist));
            });
        if (!known) schema::addArtists(db, who);
    }

    bool told(const char* kind, int64_t ref) {
        return bool(db.row<int>("SELECT 1 FROM fb_post WHERE who = ? AND kind = ? AND ref = ?", who, kind, ref));
    }

    void releases() {
        for (const network::Story& song : songsOut) {
            if (posts.size() >= MAX_POSTS) break;
            auto page = db.row<int64_t>("SELECT id FROM fb_account WHERE who = ? AND kind = 'artist' AND ref = ?",
                                        who, song.artist);
            if (!page || told("release", song.id)) continue;
            int64_t tone = random.integer(1, 8);
            post({.author = *page,
                  .kind = "release",
                  // Several come out each week: neighbours never say the same.
                  .text = i18n::fill(
                      std::string(texts::RELEASED[size_t(song.id * 5 + song.id / 16 * 3) % texts::RELEASED.size()]),
                      {song.text}),
                  .ref = song.id,
                  .tone = tone,
                  .scale = 40});
        }
    }

    void artistsPost() {
        constexpr size_t MOST = 2;
        std::set<int64_t> silent = network::silent(db, who);
        std::vector<int64_t> artists;
        for (auto [id, artist] : db.rows<int64_t, int64_t>("SELECT id, ref FROM fb_account WHERE who = ? AND "
                                                           "relation = 'follow' AND kind = 'artist' ORDER BY id",
                                                           who))
            if (!silent.contains(artist)) artists.push_back(id);
        for (size_t left = std::min(artists.size(), MOST); left > 0; left--) {
            int64_t artist = random.pick(artists);
            std::string text = model::artistPost(random, said);
            post({.author = artist, .text = text, .scale = 60});
            for (int64_t answers = random.integer(1, 3); answers > 0 && !friends.empty(); answers--) answer(true);
        }
    }

    void headlines() {
        int left = 3;
        auto page =
            db.row<int64_t>("SELECT id FROM fb_account WHERE who = ? AND kind = 'page' ORDER BY id DESC", who);
        if (!page) return;
        for (const network::Story& story : network::headlines(db, who, abs)) {
            if (left == 0) break;
            if (told("news", story.id)) continue;
            post({.author = *page, .kind = "news", .text = story.text, .ref = story.id, .scale = 30});
            left--;
        }
    }

    // Friends speak of what has happened to the player.
    void aboutPlayer() {
        if (friends.empty()) return;
        std::vector<std::string> lately;
        SeededRandom random(int64_t(who) * 104711 + abs * 139); // leaves the week's other draws alone
        for (const talk::Event& event : talk::events(db, who, abs, false)) {
            if (told("talk", event.ref())) continue;
            if (lately.empty())
                lately = db.rows<std::string>(
                    "SELECT text FROM fb_post WHERE who = ? AND kind = 'talk' ORDER BY abs DESC, id DESC", who);
            for (int left = talk::voices(event); left > 0; left--) {
                lately.insert(lately.begin(), talk::line(texts::TALK, event, random, lately));
                posts.push_back(
                    {.author = random.pick(friends), .kind = "talk", .text = lately.front(), .ref = event.ref()});
                Post& post = posts.back();
                post.likes = random.integer(8, 90);
                post.loves = random.integer(4, 40);
            }
        }
    }

    // Each post of the player once more, in the run after its week.
    void answerPlayer() {
        int64_t many = std::max<int64_t>(1, int64_t(std::floor(me.popularity / 10)));
        for (int64_t id :
             db.rows<int64_t>("SELECT id FROM fb_post WHERE who = ? AND author = 0 AND abs > ? ORDER BY "
                              "id",
                              who, abs - 2)) {
            int64_t likes = random.integer(3, 25) * many;
            int64_t loves = random.integer(1, 10) * many;
            int64_t shares = random.integer(0, 3) * many;
            db.exec(
                "UPDATE fb_post SET likes = likes + ?, loves = loves + ?, shares = shares + ? WHERE who = ? AND "
                "id = ?",
                likes, loves, shares, who, id);
            for (int64_t answers = random.integer(1, 3); answers > 0 && !friends.empty(); answers--) {
                int64_t author = random.pick(friends);
                bool fan = random.integer(1, 3) == 1;
                store::addComment(db, who, id, author, model::comment(random, fan, said, standing), abs);
                notice("comment", author, id, nameOf(author) + " commented on your post.");
            }
            notice("react", 0, id, "People reacted to your post.");
        }
    }

    void acceptRequests() {
        constexpr int PERCENT = 70;
        for (auto& [id, name] : db.rows<int64_t, std::string>(
                 "SELECT id, name FROM fb_account WHERE who = ? AND relation = 'sent' ORDER BY id", who)) {
            if (!quiet && random.integer(1, 100) > PERCENT) continue;
            store::friend_(db, who, id, store::Tie::CONFIRM);
            notice("accepted", id, 0, name + " accepted your friend request.");
        }
    }

    void askToBeFriends() {
        constexpr double KNOWN = 40;
        constexpr int PATIENCE = 100; // so many wait at most; nobody looks through more
        int waiting = store::requests(db, who);
        for (int64_t left = me.popularity >= KNOWN ? random.integer(1, 3) : random.integer(0, 1); left > 0;
             left--) {
            if (waiting++ >= PATIENCE) break;
            int64_t id = store::addPerson(db, who, random, "request", 25);
            notice("request", id, 0, nameOf(id) + " sent you a friend request.");
        }
    }

    // Everybody has one a year, always in the same week; some are missed.
    void birthday() {
        constexpr int YEAR = 48;
        std::vector<int64_t> now;
        for (int64_t person : friends)
            if (person * 29 % YEAR == abs % YEAR) now.push_back(person);
        if (now.empty() || random.integer(1, 3) == 1) return;
        int64_t friend_ = random.pick(now);
        notice("birthday", friend_, 0,
               "It's " + nameOf(friend_) + "'s birthday today. Help them have a great day!");
    }

    // What the player wrote stays, with its comments. A birthday is news for its own week only.
    void forget() {
        db.exec("DELETE FROM fb_notice WHERE who = ? AND kind = 'birthday' AND abs < ?", who, abs);
        // The plus: by author, so that the player's posts of decades aren't looked through.
        const std::string OLD = "who = ?1 AND author > 0 AND +abs < ?2";
        db.exec("DELETE FROM fb_comment WHERE who = ?1 AND post IN (SELECT id FROM fb_post WHERE " + OLD + ")", who,
                abs - POSTS_LIVE);
        db.exec("DELETE FROM fb_post WHERE " + OLD, who, abs - POSTS_LIVE);
        constexpr int NOTICES = 300; // more than anybody scrolls through
        db.exec(
            "DELETE FROM fb_notice WHERE who = ?1 AND id <= (SELECT id FROM fb_notice WHERE +who = ?1 ORDER BY id "
            "DESC LIMIT 1 OFFSET ?2)",
            who, NOTICES);
    }

    db::Connection& db;
    const int who, abs;
    const bool quiet;
    SeededRandom random;
    const career::Record me;
    const talk::Standing standing;
    int notices = 0;
    std::vector<network::Story> songsOut;
    std::vector<Post> posts;
    std::vector<int64_t> friends;
    model::Said said; // lately, and so not again
};

} // namespace

void write(db::Connection& db, int who, int abs, bool quiet) {
    if (!career::record(db, who).exists()) return;
    network::once(db, who, "fb_week", abs, [&] { Week(db, who, abs, quiet).write(); });
}

void update(db::Connection& db, int who) {
    if (!schema::enabled) return;
    if (std::optional<int> abs = network::week(db, who)) write(db, who, *abs, false);
}

static const week::pipeline::Part entry("week.fb.update", update);

} // namespace game::fb
