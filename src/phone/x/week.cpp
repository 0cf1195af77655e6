/*
 * Writes one week of a simulated Twitter-like network for a player: tweets, replies, notices and
 * letters, drawn from pools of lines and stored in the database. update asks which week is due and
 * hands it to write, which collects tweets from Week, fromAbroad and aboutPlayer, then lets
 * publish shuffle and store them and forget drop old rows. Replies, notices and letters skip that
 * last step and go to the database at once, because later queries look for them. The three sources
 * share Heard, the texts said lately, so that lines don't repeat. Random numbers are seeded from
 * the player or event and the week, and a week can be written a second time, so most steps first
 * look up what is already stored.
 */
#include "phone/x/week.h"

#include "career/record.h"
#include "career/ties.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "phone/social/network.h"
#include "phone/social/talk.h"
#include "phone/social/text.h"
#include "phone/x/schema.h"
#include "phone/x/store.h"
#include "phone/x/voices.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::x {

namespace network = social::network;
namespace talk = social::talk;
using talk::Standing;
namespace utf8 = engine::utf8;
using network::lately;

namespace {

// MAX_TWEETS binds Week alone and counts its replies too. The tweets from abroad (4) and about the
// player (5) come on top, so one run makes at most 40 + 4 + 5 = 49.
constexpr int MAX_TWEETS = 40, MAX_NOTICES = 6, MAX_WORLD_TWEETS = 4;
// More than a dozen songs come out in a week. All of them would fill everybody's page.
constexpr size_t MAX_RELEASES = 2, MAX_FOLLOWED = 4, MAX_STAR_RELEASES = 1;

using Heard = std::map<std::string, std::vector<std::string>>; // what was said lately, by kind, newest first

// Neither what everybody has heard lately nor, above all, what this account said itself.
template <size_t SIZE, size_t SPARE>
std::string line(db::Connection& db, int who, int64_t account, const Pool<SIZE, SPARE>& pool, Random& random,
                 std::set<std::string_view>& said) {
    constexpr int LAST = 4;
    auto own =
        lately(pool,
               db.rows<std::string>("SELECT text FROM x_tweet WHERE who = ? AND account = ? ORDER BY abs DESC, id "
                                    "DESC LIMIT ?",
                                    who, account, LAST),
               1);
    // Two sets are kept apart because the wish for variety can use up a pool. With 10 lines in the
    // pool and 10 in the joint set nothing would be left to pick, so then just the account's own
    // recent lines are avoided.
    auto all = own;
    all.insert(said.begin(), said.end());
    std::string_view line = pool.pick(random, all.size() < pool.size() ? all : own);
    // Tweets that wait for publish aren't in x_tweet yet, so the query above can't see them. This
    // set is what keeps two accounts from saying the same line in one run. It holds views, so the
    // pool's text has to outlive it.
    said.insert(line);
    return std::string(line);
}

// How many of a kind this week still has room for, also when it is written a second time.
size_t left(db::Connection& db, int who, int abs, const char* kind, size_t most) {
    // The plus: of this week, not of the kind.
    size_t written =
        db.value<size_t>("SELECT COUNT(*) FROM x_tweet WHERE who = ? AND abs = ? AND +kind = ?", who, abs, kind);
    // The min keeps the unsigned subtraction from wrapping round: with 3 written and room for 2
    // the result is 0, not a huge number.
    return most - std::min(most, written);
}

// The query's columns go into the fields by position, not by name (caption lands in text), so the
// order of the fields has to match that of the SELECT.
struct Post { // of the player
    int64_t id = 0, likes = 0;
    std::string text;
    int abs = 0;
};

// Filled by position like Post. ref is the artist's id in npc_artist and the one that releases
// carry; rapper is a different id, used for mentions and ties. Mixing them up would still compile,
// as both are int64_t.
struct Artist {
    int64_t account = 0, ref = 0, rapper = 0;
    std::string handle;
    bool followed = false; // by the player
};

// In an order in which nobody sees that they were written kind by kind.
void publish(db::Connection& db, int who, int abs, std::vector<store::Tweet> tweets) {
    // The seed depends on player and week, so the same list of tweets gets the same order again.
    SeededRandom random(int64_t(who) * 7901 + abs * 17);
    // A shuffle from the back that stores as it goes. Of 3 tweets, one of slots 0 to 2 is swapped
    // into slot 2 and stored, then one of 0 to 1 into slot 1, then the last. A slot isn't touched
    // again after its tweet is stored.
    for (size_t left = tweets.size(); left > 0; left--) {
        std::swap(tweets[left - 1], tweets[size_t(random.integer(0, int64_t(left) - 1))]);
        store::tweet(db, who, tweets[left - 1]);
    }
}

// One player's week. The constructor reads the state that the steps work on, and write runs them
// and gives the collected tweets away, so an object is good for one call. Heard belongs to the
// caller and has to outlive it.
class Week {
public:
    Week(db::Connection& db, int who, int abs, Heard& heard)
        : db(db), who(who), abs(abs), heard(heard), random(int64_t(who) * 7919 + abs * 31),
          standing(talk::standing(db, who)) {
        constexpr int WRITTEN = 100; // more than the player can post in two weeks
        career::Record me = career::record(db, who);
        popularity = me.popularity > 0 ? me.popularity : 1;
        fans = db.rows<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'fan' ORDER BY id", who);
        songs = network::releases(db, who, abs);
        meetArtists();
        // With a new year, and by their first song, new ones come.
        auto unknown = [&](const network::Story& song) {
            return std::ranges::find(artists, song.artist, &Artist::ref) == artists.end();
        };
        // Accounts are added in week 1, when a song's artist has no entry in the list, or when the
        // week before has no x_week row, as in the very first run. The list was read before that,
        // so it is read again afterwards.
        if (me.week == 1 || std::ranges::any_of(songs, unknown) ||
            !db.row<int>("SELECT 1 FROM x_week WHERE who = ? AND abs = ?", who, abs - 1)) {
            schema::addArtists(db, who);
            meetArtists();
        }
        // The inner query takes the newest 100 posts, the outer one keeps this week's and last
        // week's, oldest first. Year 2, week 5 is 2 * 48 + 5 = 101, so for week 101 the bound is
        // 99 and weeks 100 and 101 stay. abs has to be counted in the same way.
        posts =
            db.rows<Post>("SELECT * FROM (SELECT id, likes, caption, year * 48 + week AS abs FROM social2_post "
                          "WHERE who = ? AND platform = 'twitter' ORDER BY id DESC LIMIT ?) WHERE abs > ? ORDER "
                          "BY id",
                          who, WRITTEN, abs - 2);
        constexpr int REMEMBERED = 60;
        if (!posts.empty())
            replies = db.rows<std::string>("SELECT text FROM x_tweet WHERE who = ? AND kind = 'reply' ORDER BY ref "
                                           "DESC, id DESC LIMIT ?",
                                           who, REMEMBERED);
        comments.insert(replies.begin(), replies.end());
    }

    std::vector<store::Tweet> write(bool quiet) { // answers what stands on nobody's page yet
        if (quiet) posts.clear();
        // Fans have to come before artists: fansAnswer passes over a post that has a reply from
        // anybody, so an artist's answer stored first would silence them. Both share the room for
        // 40 tweets with the steps that follow.
        for (const Post& post : posts) fansAnswer(post);
        for (const Post& post : posts) artistsAnswer(post);
        releases();
        headlines();
        // Releases and headlines can be found again by their ref, but small talk has none. It is
        // tied to the week through x_week instead, so that writing a week again doesn't add more
        // chatter.
        network::once(db, who, "x_week", abs, [&] { smallTalk(); });
        // The move is spelled out because a returned member, unlike a local variable, would be
        // copied.
        if (quiet) return std::move(written);
        if (standing == Standing::DEAD) return std::move(written); // nobody writes a letter to the dead
        // What the player wrote is answered before anybody writes anew.
        answers();
        messages();
        return std::move(written);
    }

private:
    void meetArtists() {
        std::set<int64_t> silent = network::silent(db, who);
        // The order by id counts: artistsAnswer and releases search from the back, so if two
        // accounts match, the later one speaks. The LEFT JOIN keeps accounts that have no
        // npc_artist row.
        artists =
            *db.same<Artist>("SELECT x.id, x.ref, a.rapper, x.handle, EXISTS (SELECT 1 FROM "
                             "x_follow f WHERE f.who = x.who AND f.account = x.id) FROM x_account x LEFT JOIN "
                             "npc_artist a ON a.id = x.ref AND a.who = x.who WHERE x.who = ? AND x.kind = "
                             "'artist' ORDER BY x.id",
                             who);
        // Releases, replies to mentions, small talk and letters sent unasked draw their artists
        // from this list, so removing the silent ones here keeps them out of all four.
        std::erase_if(artists, [&](const Artist& artist) { return silent.contains(artist.ref); });
    }
    bool full() const { return tweets >= MAX_TWEETS; }

    void tweet(store::Tweet tweet) {
        tweet.abs = abs;
        tweet.likes = random.integer(0, 40);
        tweet.retweets = random.integer(0, 8);
        tweet.views = random.integer(200, 9000);
        tweets++;
        // A reply has to be in the table at once: artistsAnswer looks there before it answers, so
        // an artist mentioned twice in one post replies once. The others wait to be shuffled by
        // publish.
        if (tweet.replyTo)
            store::tweet(db, who, tweet);
        else
            written.push_back(std::move(tweet));
    }
    void notice(const char* kind, int64_t account, int64_t post, const std::string& text) {
        // Past the limit just the notice is dropped; the reply it would have announced is still
        // written.
        if (notices >= MAX_NOTICES) return;
        db.exec("INSERT INTO x_notice (who, abs, kind, account, ref, text, read) VALUES (?, ?, ?, ?, ?, ?, 0)", who,
                abs, kind, account, post, text);
        notices++;
    }
    std::string comment() {
        std::string text = social::text::comment(random, popularity, comments, standing);
        comments.insert(text);
        return text;
    }
    void like(int64_t rapper) { // an artist who was spoken to
        ties::change(db, who, rapper, 1);
    }

    void fansAnswer(const Post& post) {
        constexpr int64_t MOST = 5, LIKES = 25; // for each reply
        // One reply for 25 likes, at most five: 24 likes bring none, 60 bring two, 200 would bring
        // eight and are cut to five. A post that got none is looked at again next week, when it
        // may have more likes.
        if (!fans.empty() && !full() &&
            !db.row<int>("SELECT 1 FROM x_tweet WHERE who = ? AND replyTo = ?", who, post.id))
            for (int64_t left = std::min(MOST, post.likes / LIKES); left > 0 && !full(); left--) {
                int64_t fan = random.pick(fans);
                std::string text = comment();
                tweet({.account = fan, .text = text, .replyTo = post.id, .kind = "reply"});
                notice("reply", fan, post.id, text);
            }
        // One like notice per post, however many likes there are. The fan follows from the post's
        // id and not from the random numbers, so this step doesn't shift later draws. Without fans
        // the account is 0.
        if (post.likes >= 1 &&
            !db.row<int>("SELECT 1 FROM x_notice WHERE who = ? AND ref = ? AND kind = 'like'", who, post.id))
            notice("like", fans.empty() ? 0 : fans[size_t(post.id) % fans.size()], post.id, "Liked your tweet");
    }

    void artistsAnswer(const Post& post) {
        std::vector<std::string> mentions = model::parse(post.text).mentions;
        if (mentions.empty()) return;
        if (!known) known = store::knownArtists(db, who);
        for (const std::string& mention : mentions) {
            auto rapper = known->find(mention);
            if (rapper == known->end() || full()) continue;
            // A handle can be known and still find nobody here, for example because the artist is
            // silent. Such a mention gets no answer.
            auto artist = std::ranges::find(artists.rbegin(), artists.rend(), rapper->second, &Artist::rapper);
            if (artist == artists.rend() || db.row<int>("SELECT 1 FROM x_tweet WHERE who = ? AND replyTo = ? AND "
                                                        "account = ?",
                                                        who, post.id, artist->account))
                continue;
            // An empty set stands for not read yet. It is filled at the first mention that gets an
            // answer and then grows in line, so that several artists don't thank in the same
            // words.
            if (thanks.empty()) thanks = lately(voices::MENTIONED, replies);
            std::string answer = line(db, who, artist->account, voices::MENTIONED, random, thanks);
            tweet({.account = artist->account,
                   .text = i18n::fill(answer, {artist->handle}),
                   .replyTo = post.id,
                   .kind = "reply"});
            like(rapper->second);
            notice("mention", artist->account, post.id, artist->handle + " replied to you");
        }
    }

    bool told(const char* kind, int64_t ref) {
        // Looks at the whole table and not just at this week, so a story stays told until forget
        // deletes its tweet.
        return bool(db.row<int>("SELECT 1 FROM x_tweet WHERE who = ? AND kind = ? AND ref = ?", who, kind, ref));
    }

    void releases() {
        // The pointers lead into artists, which isn't changed after the constructor. Adding or
        // removing artists while this list is in use would leave them dangling.
        std::vector<std::pair<network::Story, const Artist*>> best;
        for (const network::Story& song : songs) {
            auto artist = std::ranges::find(artists.rbegin(), artists.rend(), song.artist, &Artist::ref);
            if (artist != artists.rend() && !told("release", song.id)) best.emplace_back(song, &*artist);
        }
        auto followed = [](const auto& song) { return song.second->followed; };
        std::ranges::stable_partition(best, followed);
        // The week's limit follows the number of untold songs by followed artists, between 2 and
        // 4: none gives 2, three give 3, six give 4. What is already written comes off. If 4 of 6
        // were told in a first run, 2 remain, the limit is 2, and min(2, 4) leaves room for none.
        size_t most = left(db, who, abs, "release",
                           std::clamp(size_t(std::ranges::count_if(best, followed)), MAX_RELEASES, MAX_FOLLOWED));
        if (best.size() > most) best.resize(most);
        std::set<std::string_view> said = lately(voices::RELEASED, heard["release"]);
        for (const auto& [song, artist] : best) {
            if (full()) break;
            std::string news = line(db, who, artist->account, voices::RELEASED, random, said);
            tweet({.account = artist->account,
                   .text = i18n::fill(news, {song.text}),
                   .kind = "release",
                   .ref = song.id});
        }
    }

    void headlines() {
        constexpr size_t LONGEST = 280, CUT = 277; // bytes
        auto desk = db.row<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'news' ORDER BY id", who);
        if (!desk) return;
        for (const network::Story& story : network::headlines(db, who, abs)) {
            if (full() || told("news", story.id)) continue;
            // A cut headline leaves place for the three dots: 300 bytes become at most 277 + 3 =
            // 280.
            tweet({.account = *desk,
                   .text = story.text.size() > LONGEST ? utf8::cutBytes(story.text, CUT) + "..." : story.text,
                   .kind = "news",
                   .ref = story.id});
        }
    }

    void smallTalk() {
        constexpr int TRIES = 6;
        // With artists and fans both there, a try goes to an artist in 40% of cases and to a fan
        // in 60%, and up to 0.6 * 0.4 = 24% are fans on a topic. Without artists the fans take
        // their share too; without fans that share is lost.
        constexpr double ARTIST = 0.4, TOPIC = 0.4;
        std::vector<std::string> topics = store::topics(db, who);
        // The player's name: whose? And nobody argues about the dead.
        if ((standing == Standing::NEWCOMER || standing == Standing::DEAD) && !topics.empty()) topics.pop_back();
        std::vector<std::string> texts = heard["post"], words = texts; // the second without their hashtags
        // Lines on a topic are stored with the hashtag behind them, and this takes it off again:
        // "Great night #Tour" becomes "Great night". Without a hashtag rfind gives npos, the
        // largest size_t, and min leaves the text as it is.
        for (std::string& text : words) text.resize(std::min(text.size(), text.rfind(" #")));
        std::set<std::string_view> said = lately(voices::ARTISTS, texts), thoughts = lately(voices::FANS, texts),
                                   opinions = lately(voices::ON_TOPIC, words);
        for (int i = 0; i < TRIES && !full(); i++) {
            if (random.fraction() < ARTIST && !artists.empty()) {
                int64_t artist = random.pick(artists).account;
                tweet({.account = artist, .text = line(db, who, artist, voices::ARTISTS, random, said)});
            } else if (!fans.empty()) {
                std::string topic;
                if (!topics.empty() && random.fraction() < TOPIC) topic = tag(random.pick(topics));
                int64_t fan = random.pick(fans);
                // tag gives an empty string for a topic that doesn't suit, and the fan then says
                // an ordinary line.
                tweet({.account = fan,
                       .text = topic.empty() ? line(db, who, fan, voices::FANS, random, thoughts)
                                             : line(db, who, fan, voices::ON_TOPIC, random, opinions) + topic});
            }
        }
    }
    // Names become hashtags; a headline isn't something that one adds to a sentence.
    static std::string tag(std::string topic) {
        // Up to two spaces, that is three words, can become one hashtag: "New York City" gives "
        // #NewYorkCity". The space in front belongs to the result because it is appended directly
        // to the sentence.
        if (topic.ends_with("...") || std::ranges::count(topic, ' ') > 2) return "";
        std::erase(topic, ' ');
        return topic.starts_with('#') ? " " + topic : " #" + topic;
    }

    void answers() {
        struct Waiting {
            int64_t account = 0;
            std::string text, kind;
            int64_t rapper = 0;
        };
        // Finds letters from the player that are marked as read and have no later letter in the
        // same conversation. After three in a row just the last is answered, and the answer itself
        // ends the wait. The rows are fetched before the loop starts, so the letters sent inside
        // it don't change the selection.
        for (const Waiting& waiting : db.rows<Waiting>(
                 "SELECT d.account, d.text, x.kind, CASE x.kind WHEN 'artist' THEN (SELECT rapper FROM "
                 "npc_artist a WHERE a.id = x.ref AND a.who = x.who) END FROM x_dm d JOIN x_account x ON "
                 "x.id = d.account AND x.who = d.who WHERE d.who = ? AND d.fromPlayer = 1 AND d.read = 1 AND NOT "
                 "EXISTS (SELECT 1 FROM x_dm later WHERE later.who = d.who AND later.account = d.account AND "
                 "later.id > d.id) ORDER BY +d.account",
                 who)) {
            bool artist = waiting.kind == "artist" || waiting.kind == "wartist";
            send(waiting.account, artist                   ? artistsWord(waiting.account, waiting.text)
                                  : waiting.kind == "news" ? anew(waiting.account, voices::DESK_ANSWERS)
                                                           : anew(waiting.account, voices::FAN_ANSWERS));
            // The CASE gives a rapper for the kind 'artist' alone, so letters to fans, the news
            // desk or a 'wartist' change no ties.
            if (waiting.rapper) like(waiting.rapper);
        }
    }
    // Searches for parts of words in lower case, so "Soundtrack" counts as work because of
    // "track", and so does "defeat" because of "feat". An artist who writes to somebody AWAY uses
    // the general answers even then.
    std::string_view artistsWord(int64_t account, const std::string& question) {
        constexpr std::string_view WORK[] = {"feat", "collab", "track", "song", "studio"};
        std::string low = utf8::lower(question);
        bool work = std::ranges::any_of(WORK, [&](std::string_view word) { return low.find(word) != low.npos; });
        return work && standing != Standing::AWAY ? anew(account, voices::WORK_ANSWERS)
                                                  : anew(account, voices::ARTIST_ANSWERS);
    }

    void messages() {
        constexpr int TRIES = 3;
        for (int i = 0; i < TRIES; i++) {
            // Three tries at one half each make one or two letters in an average week, 1.5 to be
            // exact, if there are both artists and fans.
            if (random.fraction() >= 0.5) continue;
            if (!artists.empty() && random.fraction() < 0.5) {
                int64_t artist = random.pick(artists).account;
                // The last branch takes whatever isn't KNOWN, AWAY or SCREEN. DEAD doesn't get
                // here, because write has returned before.
                send(artist, standing == Standing::KNOWN    ? anew(artist, voices::ARTIST_MESSAGES)
                             : standing == Standing::AWAY   ? anew(artist, voices::ARTISTS_TO_PRISON)
                             : standing == Standing::SCREEN ? anew(artist, voices::ARTISTS_TO_ACTORS)
                                                            : anew(artist, voices::ARTISTS_TO_NEWCOMERS));
            } else if (!fans.empty()) {
                int64_t fan = random.pick(fans);
                send(fan, standing == Standing::KNOWN    ? anew(fan, voices::FAN_MESSAGES)
                          : standing == Standing::AWAY   ? anew(fan, voices::FANS_TO_PRISON)
                          : standing == Standing::SCREEN ? anew(fan, voices::FANS_TO_ACTORS)
                                                         : anew(fan, voices::FANS_TO_NEWCOMERS));
            }
        }
    }
    template <size_t SIZE, size_t SPARE>
    std::string_view anew(int64_t account, const Pool<SIZE, SPARE>& pool) {
        constexpr int REMEMBERED = 80;
        // The latest 80 letters from everybody are read once, at the first letter of the run. The
        // account's own letters below have no limit and are read anew for each letter.
        if (!letters)
            letters = db.rows<std::string>(
                "SELECT text FROM x_dm WHERE who = ? AND +fromPlayer = 0 ORDER BY abs DESC, id DESC LIMIT ?", who,
                REMEMBERED);
        auto own = db.rows<std::string>(
            "SELECT text FROM x_dm WHERE who = ? AND account = ? AND fromPlayer = 0 ORDER BY id DESC", who,
            account);
        std::set<std::string_view> said = network::written(pool, own, *letters);
        std::string_view line = pool.pick(random, said);
        // The list isn't read again, so a line used now has to be added by hand, in front because
        // the newest come first. Otherwise the next sender in this run could pick it too.
        letters->insert(letters->begin(), std::string(line));
        return line;
    }
    void send(int64_t account, std::string_view text) {
        db.exec("INSERT INTO x_dm (who, account, abs, fromPlayer, text, read) VALUES (?, ?, ?, 0, ?, 0)", who,
                account, abs, text);
    }

    db::Connection& db;
    const int who, abs;
    Heard& heard;
    // The steps draw from this one sequence in turn, so an additional draw in an early step
    // changes what the later ones come up with.
    SeededRandom random;
    const Standing standing;
    double popularity = 1;
    int tweets = 0, notices = 0;
    std::vector<store::Tweet> written;
    std::vector<int64_t> fans;
    std::vector<Artist> artists;
    std::vector<network::Story> songs; // that came out
    std::vector<Post> posts;
    std::vector<std::string> replies;                    // to earlier ones, newest first
    std::set<std::string_view> thanks;                   // of artists, said lately
    std::set<std::string> comments;                      // of fans, said lately
    std::optional<std::map<std::string, int64_t>> known; // artists, read when somebody is mentioned
    std::optional<std::vector<std::string>> letters;
};

// Of stars and fans about the charts of other countries.
std::vector<store::Tweet> fromAbroad(db::Connection& db, int who, int abs, Heard& heard) {
    std::vector<store::Tweet> written;
    if (!db.has("world_artist")) return written;
    SeededRandom random(int64_t(who) * 7907 + abs * 13);
    auto tweet = [&](int64_t account, std::string text, const char* kind, int64_t ref) {
        // Calls past the fourth tweet do nothing, so the loops below needn't count.
        if (written.size() >= MAX_WORLD_TWEETS) return;
        store::Tweet tweet{.account = account, .text = std::move(text), .abs = abs, .kind = kind, .ref = ref};
        tweet.likes = random.integer(0, 60);
        tweet.retweets = random.integer(0, 12);
        tweet.views = random.integer(400, 20'000);
        written.push_back(std::move(tweet));
    };
    // Left open on purpose: a query that uses it has to add the kind in quotes, the condition on
    // ref and the closing bracket. It relies on ?1 being the player.
    constexpr const char* UNTOLD = " AND NOT EXISTS (SELECT 1 FROM x_tweet t WHERE t.who = ?1 AND t.kind = ";

    std::set<std::string_view> said = lately(voices::STARS_RELEASED, heard["wrelease"]);
    // Takes songs from this week or the last that haven't been told, those of followed stars
    // first. The LIMIT is what remains of one a week, so a second run gets 0 and no rows.
    for (auto& [release, title, account] : db.rows<int64_t, std::string, int64_t>(
             "SELECT r.id, r.title, x.id FROM world_release r JOIN x_account x ON x.who = r.who AND x.kind = "
             "'wartist' AND x.ref = r.artist WHERE r.who = ?1 AND r.kind = 'songs' AND r.t0 >= ?2" +
                 std::string(UNTOLD) +
                 "'wrelease' AND t.ref = r.id) ORDER BY EXISTS (SELECT 1 FROM x_follow f WHERE f.who = ?1 AND "
                 "f.account = x.id) DESC, r.id LIMIT ?3",
             who, abs - 1, left(db, who, abs, "wrelease", MAX_STAR_RELEASES))) {
        std::string news = line(db, who, account, voices::STARS_RELEASED, random, said);
        tweet(account, i18n::fill(news, {title}), "wrelease", release);
    }

    constexpr double TALKS = 0.35;
    if (random.fraction() < TALKS) {
        auto stars =
            db.rows<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'wartist' ORDER BY id", who);
        if (!stars.empty()) {
            int64_t star = random.pick(stars);
            said = lately(voices::STARS, heard["post"]);
            tweet(star, line(db, who, star, voices::STARS, random, said), "post", 0);
        }
    }

    std::string name = career::record(db, who).name;
    // Without a name or the table of moments, the tweets of the stars are still returned.
    if (name.empty() || !db.has("world_moment")) return written;
    auto fans = db.rows<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'fan' ORDER BY id", who);
    if (fans.empty()) return written;
    // Looks back two weeks besides the current one. A tweet counts as telling a moment only if it
    // isn't older than the moment, so a tweet about an earlier one with the same rowid doesn't
    // hide it.
    for (auto& [id, kind, country] : db.rows<int64_t, std::string, std::string>(
             "SELECT rowid, kind, country FROM world_moment m WHERE who = ?1 AND abs >= ?2 AND kind IN ('entry', "
             "'number1')" +
                 std::string(UNTOLD) + "'wmoment' AND t.ref = m.rowid AND t.abs >= m.abs) ORDER BY rowid",
             who, abs - 2)) {
        bool first = kind == "number1";
        std::vector<std::string>& moments = heard["wmoment"];
        said = first ? lately(voices::NUMBER_ONE, moments) : lately(voices::CHARTED, moments);
        // A pool's type depends on its size, so the two can't be chosen between directly; the
        // choice falls between the lines they give.
        std::string line(first ? voices::NUMBER_ONE.pick(random, said) : voices::CHARTED.pick(random, said));
        std::string text = i18n::english(line, name, game::world::catalog::within(country));
        // Copied in front before the text is moved away, so that the next moment in this loop
        // avoids these words.
        moments.insert(moments.begin(), text);
        tweet(random.pick(fans), std::move(text), "wmoment", id);
    }
    return written;
}

// A letter from one fan about one event. The seed comes from the event and the week, not the
// player, so two events with different refs in one week draw separately. If talk::line finds no
// words, nothing is sent.
void congratulate(db::Connection& db, int who, int abs, const talk::Event& event, int64_t fan) {
    constexpr int REMEMBERED = 40;
    SeededRandom random(event.ref() * 7877 + abs);
    std::string text = talk::line(voices::CONGRATULATIONS, event, random,
                                  db.rows<std::string>("SELECT text FROM x_dm WHERE who = ? AND fromPlayer = 0 "
                                                       "ORDER BY id DESC LIMIT ?",
                                                       who, REMEMBERED));
    if (!text.empty())
        db.exec("INSERT INTO x_dm (who, account, abs, fromPlayer, text, read) VALUES (?, ?, ?, 0, ?, 0)", who, fan,
                abs, text);
}

// Of fans about what has happened to the player.
std::vector<store::Tweet> aboutPlayer(db::Connection& db, int who, int abs, Heard& heard) {
    constexpr size_t MOST = 5;
    std::vector<store::Tweet> written;
    std::vector<talk::Event> events = talk::events(db, who, abs);
    if (events.empty()) return written;
    auto fans = db.rows<int64_t>("SELECT id FROM x_account WHERE who = ? AND kind = 'fan' ORDER BY id", who);
    SeededRandom random(int64_t(who) * 7883 + abs * 19);
    for (const talk::Event& event : events) {
        // An event with a stored tweet has been dealt with and gets neither tweets nor a second
        // letter. The test for fans also protects the picks below from an empty list.
        if (fans.empty() ||
            db.row<int>("SELECT 1 FROM x_tweet WHERE who = ? AND kind = 'talk' AND ref = ?", who, event.ref()))
            continue;
        // The limit of 5 holds for the events together: if two want 3 and 4 voices, the first gets
        // 3 and the second 2.
        for (int left = talk::voices(event); left > 0 && written.size() < MOST; left--) {
            std::string text = talk::line(voices::TALK, event, random, heard["talk"]);
            heard["talk"].insert(heard["talk"].begin(), text);
            store::Tweet tweet{
                .account = random.pick(fans), .text = text, .abs = abs, .kind = "talk", .ref = event.ref()};
            tweet.likes = random.integer(20, 400);
            tweet.retweets = random.integer(2, 60);
            tweet.views = random.integer(2000, 40'000);
            written.push_back(std::move(tweet));
        }
        // The fan is drawn before free() is asked, so the answer doesn't shift the draws for later
        // events.
        if (int64_t fan = random.pick(fans); career::record(db, who).free()) congratulate(db, who, abs, event, fan);
    }
    return written;
}

// Nobody scrolls back so far. What the player liked stays.
void forget(db::Connection& db, int who, int abs) {
    // 48 weeks to a year, as in the query for posts, make 240: in week 500 tweets from before week
    // 260 go.
    constexpr int YEARS = 5 * 48, NOTICES = 300;
    db.exec(
        "DELETE FROM x_tweet WHERE who = ?1 AND abs < ?2 AND NOT EXISTS (SELECT 1 FROM x_like l WHERE l.who = ?1 "
        "AND l.kind = 'x' AND l.ref = x_tweet.id)",
        who, abs - YEARS);
    // The offset skips the 300 newest and finds the 301st, which is deleted with those of lower
    // id. With 300 or fewer the subquery gives NULL, the comparison isn't true for any row, and
    // nothing is deleted.
    db.exec(
        "DELETE FROM x_notice WHERE who = ?1 AND id <= (SELECT id FROM x_notice WHERE who = ?1 ORDER BY id DESC "
        "LIMIT 1 OFFSET ?2)",
        who, NOTICES);
}

} // namespace

void write(db::Connection& db, int who, int abs, bool quiet) {
    constexpr int REMEMBERED = 200; // texts
    Heard heard;
    // The 200 texts are shared by the kinds, not 200 for each. News is left out because it isn't
    // drawn from a pool, and replies because Week reads them itself.
    for (auto& [kind, text] :
         db.rows<std::string, std::string>("SELECT kind, text FROM x_tweet WHERE who = ? AND abs <= ? AND kind NOT "
                                           "IN ('news', 'reply') ORDER BY abs "
                                           "DESC, id DESC LIMIT ?",
                                           who, abs, REMEMBERED))
        heard[kind].push_back(std::move(text));
    std::vector<store::Tweet> tweets = Week(db, who, abs, heard).write(quiet);
    for (store::Tweet& tweet : fromAbroad(db, who, abs, heard)) tweets.push_back(std::move(tweet));
    if (!quiet)
        for (store::Tweet& tweet : aboutPlayer(db, who, abs, heard)) tweets.push_back(std::move(tweet));
    publish(db, who, abs, std::move(tweets));
    forget(db, who, abs);
}

void update(db::Connection& db, int who) {
    // Does nothing while the network is switched off or network::week names no week.
    if (!schema::enabled) return;
    if (std::optional<int> abs = network::week(db, who)) write(db, who, *abs, false);
}

// Nothing here calls update directly; constructing this object hands it to the week's pipeline
// under that name.
static const week::pipeline::Part entry("week.x.update", update);

} // namespace game::x
