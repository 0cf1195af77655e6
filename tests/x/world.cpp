// The micro-blog's world: what a post is worth there, who answers it, and how a week is written.
#include "career/news.h"
#include "market.h"
#include "phone/social/network.h"
#include "phone/social2/store.h"
#include "phone/x/model.h"
#include "phone/x/schema.h"
#include "phone/x/store.h"
#include "phone/x/voices.h"
#include "phone/x/week.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
namespace model = x::model;
namespace store = x::store;

namespace {

struct MicroBlog : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET weekpoints = 100, popularity = 50, week = 10");
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t post(const std::string& text, int64_t likes = 0) {
        db.exec("UPDATE data SET weekpoints = 100");
        store::Posted posted = store::post(db, who, "tweet", text, chance());
        EXPECT_TRUE(posted) << posted.message;
        db.exec("UPDATE social2_post SET likes = ? WHERE id = ?", likes, posted.id);
        return posted.id;
    }
    // Only what the micro-blog does: the calendar moves on, then its world writes.
    void nextWeek() {
        db.exec("UPDATE data SET week = week + 1");
        x::update(db, who);
    }
    int64_t artist() { // somebody who is in the address book and on the charts
        return number("SELECT rapper FROM npc_artist WHERE rapper > 0 ORDER BY id LIMIT 1");
    }
    std::string handle(int64_t rapper) {
        return "@" + model::squash(db.value<std::string>("SELECT name FROM rappers WHERE id = ?", rapper));
    }
    int64_t fan() { return number("SELECT MIN(id) FROM x_account WHERE kind = 'fan'"); }
};

std::string letters(size_t count, const char* letter = "é") {
    std::string text;
    for (size_t i = 0; i < count; i++) text += letter;
    return text;
}

} // namespace

TEST(MicroBlogRules, ReplayWhatASeedGives) {
    for (auto [seed, first] : {std::pair<int64_t, int64_t>{1, 470'211'272},
                               {0, 1'677'272'375},
                               {-1, 1'677'272'375},
                               {2'147'483'647, 1'677'272'375},
                               {17, 1'551'140'683},
                               {9990, 863'871'291}})
        EXPECT_EQ(SeededRandom(seed).fraction(), double(first) / 2147483647.0) << seed;
}

TEST(MicroBlogRules, ReadMentionsAndTags) {
    model::Parsed parsed = model::parse("@Night_Owl @nightowl @ #NightOwl #@MOSS, #night-bus");
    EXPECT_EQ(parsed.mentions, (std::vector<std::string>{"nightowl", "moss"}));
    EXPECT_EQ(parsed.tags, (std::vector<std::string>{"nightowl", "night"}));

    model::Known known{{{"a", 1}, {"b", 2}, {"c", 3}}, {{"one", 11}, {"two", 12}, {"three", 13}}, {"four"}};
    model::Bonuses bonuses = model::bonuses(model::parse("@nobody @a @b @c #no #one #two #three #four"), known);
    EXPECT_EQ(bonuses.artists, (std::vector<int64_t>{1, 2}));
    EXPECT_EQ(bonuses.songs, (std::vector<int64_t>{11, 12}));
    EXPECT_EQ(bonuses.reach, 1.1);

    for (const auto& [text, why] : {std::pair<std::string, std::string>{letters(280), ""},
                                    {letters(281), "TOO LONG"},
                                    {letters(300, " "), "EMPTY"},
                                    {"", "EMPTY"},
                                    {" a" + letters(279), "TOO LONG"}})
        EXPECT_EQ(model::lengthRefusal(text), why) << text.size();
}

TEST_F(MicroBlog, IsSeededOnceAndGrowsWithTheScene) {
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_account WHERE kind = 'fan'"), x::schema::FANS);
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_account WHERE kind = 'artist'"),
              number("SELECT COUNT(*) FROM npc_era WHERE debut <= 2010 AND retire >= 2010"))
        << "whoever begins later isn't there yet";
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_account WHERE kind = 'wartist'"), 88);
    int64_t before = number("SELECT COUNT(*) FROM x_account");
    db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
            "VALUES (?, NULL, 0, 'Élan Vital', 'Pop', 100)",
            who);
    x::schema::ensure(db, who);
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_account"), before + 1);
    store::Account newest = *store::account(db, who, number("SELECT MAX(id) FROM x_account"));
    EXPECT_EQ(newest.handle, "@lanvital");
    EXPECT_EQ(newest.followers, 110'000);
    EXPECT_TRUE(newest.verified);

    store::Account somebody = *store::account(db, who, fan());
    EXPECT_EQ(somebody.name.find('('), std::string::npos) << somebody.name;
    EXPECT_FALSE(somebody.persona.empty());
    EXPECT_FALSE(store::account(db, who, 0));
}

TEST_F(MicroBlog, RewardsMentionsSongsAndTopics) {
    int64_t song = career.release({.title = "Night Bus"});
    auto known = db.rows<int64_t>("SELECT rapper FROM npc_artist WHERE rapper > 0 ORDER BY id LIMIT 3");
    db.exec("UPDATE rappers SET relationship = 99 WHERE id = ?", known[0]);
    post(handle(known[0]) + " " + handle(known[1]) + " " + handle(known[2]) + " #nightbus");
    auto liking = [&](size_t i) {
        return number("SELECT relationship FROM rappers WHERE id = " + std::to_string(known[i]));
    };
    EXPECT_EQ(liking(0), 100);
    EXPECT_EQ(liking(1), 32);
    EXPECT_EQ(liking(2), 30);
    EXPECT_EQ(number("SELECT level FROM release_plan WHERE id = " + std::to_string(song)), 1);

    int64_t energy = number("SELECT weekpoints FROM data");
    EXPECT_EQ(store::post(db, who, "tweet", "  ", chance()).message, "EMPTY");
    EXPECT_EQ(store::post(db, who, "subtweet", handle(known[2]), chance()).message, "NO BEEF RIGHT NOW");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), energy);
    EXPECT_EQ(liking(2), 30) << "a refused post has told nobody anything";
}

TEST_F(MicroBlog, MakesATrendOnlyOfNamesThatManyFollow) {
    for (int i = 0; i < 50; i++)
        store::tweet(db, who, {.account = fan(), .text = "Test again", .abs = store::now(db, who)});
    for (auto [followers, posts] : {std::pair(3, 0), {20'000, 20}}) {
        db.exec("UPDATE data SET tw_followers = ?", followers);
        std::vector<store::Trend> trends = store::trends(db, who);
        auto own = std::ranges::find(trends, "#Test", &store::Trend::topic);
        ASSERT_NE(own, trends.end());
        EXPECT_EQ(own->posts, posts);
    }
}

TEST_F(MicroBlog, FansAnswerWhatIsLiked) {
    std::vector<std::pair<int64_t, int64_t>> cases{{0, 0}, {24, 0}, {25, 1}, {124, 4}, {125, 5}, {9000, 5}};
    std::vector<int64_t> posts;
    for (auto [likes, replies] : cases) posts.push_back(post("Hello", likes));
    for (int week = 0; week < 3; week++) nextWeek(); // each is answered once
    for (size_t i = 0; i < cases.size(); i++) {
        std::string about = std::to_string(posts[i]);
        EXPECT_EQ(number("SELECT COUNT(*) FROM x_tweet WHERE replyTo = " + about), cases[i].second);
        EXPECT_LE(number("SELECT COUNT(*) FROM x_notice WHERE kind = 'like' AND ref = " + about),
                  cases[i].first > 0);
    }
    EXPECT_EQ(number("SELECT MAX(n) FROM (SELECT COUNT(*) AS n FROM x_notice GROUP BY abs)"), 6);
}

// The run comes after the calendar, so that the player's posts and most headlines carry the week before.
TEST_F(MicroBlog, SeesTheWeekJustPlayedOnce) {
    int64_t rapper = artist();
    int64_t id = post("Thanks " + handle(rapper) + " " + handle(rapper), 3);
    int64_t liking = number("SELECT relationship FROM rappers WHERE id = " + std::to_string(rapper));
    std::string long_ = letters(139) + "abc"; // 281 bytes, the 277th within a letter
    career::report(db, who, 2010, 10, "chart", long_);
    int64_t single = number("SELECT MAX(id) FROM npc_songs");
    db.exec("UPDATE npc_songs SET t0 = ? WHERE id = ?", store::now(db, who), single);
    store::toggleFollow(db, who,
                        number("SELECT x.id FROM x_account x JOIN npc_songs s ON s.artist = x.ref WHERE "
                               "kind = 'artist' AND s.id = " +
                               std::to_string(single)));
    for (int week = 0; week < 3; week++) nextWeek();
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_tweet WHERE replyTo = " + std::to_string(id)), 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_notice WHERE kind = 'mention'"), 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_notice WHERE kind = 'like'"), 1);
    EXPECT_EQ(number("SELECT relationship FROM rappers WHERE id = " + std::to_string(rapper)), liking + 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_tweet WHERE kind = 'release' AND ref = " + std::to_string(single)), 1);
    EXPECT_EQ(db.value<std::string>("SELECT text FROM x_tweet WHERE kind = 'news' AND text LIKE 'é%'"),
              letters(138) + "...");
}

TEST(MicroBlogRules, TellNobodyOfThePlayersOwnBusiness) {
    struct {
        const char *kind, *headline, *told;
    } cases[] = {
        {"goal", "Challenge missed: Release an album", ""},
        {"health", "Lena found out you were ill and is upset.", ""},
        {"money", "IN THE RED: $200 OF DEBT. PAY IT BACK WITHIN 4 WEEKS OR THE BANK SELLS YOUR THINGS", ""},
        {"money", "Ann files for bankruptcy", "Ann files for bankruptcy"},
        {"release", "NITRO ENERGY wants you as the face of its brand", ""},
        {"release", "A new chapter begins: The Feud", ""},
        {"release", "Raven released \"Only You\"", "Raven released \"Only You\""},
        {"chart", "You are number one on the Hot 100 with \"Your Song\"",
         "Ann took number one on the Hot 100 with \"Your Song\""},
        {"chart", "Top of the Hot 100: your \"Night Bus\"",
         "Ann took number one on the Hot 100 with \"Night Bus\""},
        {"rival", "Raven is talking about you in every interview", "Raven is talking about Ann in every interview"},
        {"rival", "You and Raven settled it with a joint track", "Ann and Raven settled it with a joint track"},
        {"trend", "Super Bowl Sunday: The halftime show is here - YOU headline it.",
         "Super Bowl Sunday: The halftime show is here - Ann"},
    };
    for (auto& [kind, headline, told] : cases)
        EXPECT_EQ(social::network::forEverybody(kind, headline, "Ann"), told) << headline;
}

TEST_F(MicroBlog, WritesAWeekOnce) {
    career.week(); // in which songs come out
    int64_t tweets = number("SELECT COUNT(*) FROM x_tweet");
    EXPECT_GE(tweets, 6);
    x::update(db, who);
    EXPECT_LE(number("SELECT COUNT(*) FROM x_tweet"), tweets + 1) << "a star may talk again";
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_week"), 5) << "four before the career";
    EXPECT_EQ(number("SELECT COUNT(*) FROM x_tweet WHERE kind = 'release' AND abs = (SELECT MAX(abs) FROM x_week)"),
              2)
        << "of some twenty";
}

TEST_F(MicroBlog, AnswersEveryMessageTheNextWeek) {
    auto account = [&](const char* kind) {
        return number("SELECT MIN(id) FROM x_account WHERE kind = '" + std::string(kind) + "'");
    };
    std::vector<int64_t> people{account("fan"), account("news"), account("artist"), account("wartist")};
    EXPECT_EQ(store::sendDm(db, who, people[0], " \n").message, "EMPTY");
    EXPECT_EQ(store::sendDm(db, who, people[0], letters(501, "語")).message, "TOO LONG");
    EXPECT_EQ(store::sendDm(db, who, 0, "Hello").message, "NO ACCOUNT");
    EXPECT_TRUE(store::sendDm(db, who, people[0], letters(500, "語")));
    for (size_t i = 1; i < 20; i++) EXPECT_TRUE(store::sendDm(db, who, people[i % 4], "The STUDIO?"));
    EXPECT_EQ(store::sendDm(db, who, people[1], "Hello").message, "LIMIT");
    nextWeek();
    for (int64_t person : people) {
        auto messages = store::thread(db, who, person);
        auto answer = std::ranges::find(messages, false, &store::Message::fromPlayer);
        ASSERT_NE(answer, messages.end());
        EXPECT_GE(answer - messages.begin(), 5) << "the answer follows the last question";
    }
    EXPECT_GE(store::unreadDms(db, who), 4);
    for (const store::Conversation& talk : store::conversations(db, who)) store::markDmsRead(db, who, talk.account);
    EXPECT_EQ(store::unreadDms(db, who), 0);
    int64_t letters = number("SELECT COUNT(*) FROM x_dm");
    nextWeek();
    EXPECT_LE(number("SELECT COUNT(*) FROM x_dm"), letters + 3) << "nobody answers twice";
}

// After decades everybody has written everything once.
TEST_F(MicroBlog, NobodyWritesWhatOthersHaveJustWritten) {
    constexpr size_t LATELY = 8;
    career.release({});
    for (size_t i = 0; i < x::voices::FAN_MESSAGES.size(); i++)
        db.exec("INSERT INTO x_dm (who, account, abs, fromPlayer, text, read) SELECT who, id, 0, 0, ?, 1 FROM "
                "x_account WHERE kind = 'fan'",
                x::voices::FAN_MESSAGES[i]);
    int64_t last = number("SELECT MAX(id) FROM x_dm");
    for (int week = 0; week < 40; week++) nextWeek();
    auto letters = db.rows<std::string>("SELECT text FROM x_dm WHERE id > ? ORDER BY id", last);
    ASSERT_GT(letters.size(), 3 * LATELY);
    for (size_t i = LATELY; i < letters.size(); i++) {
        auto here = letters.begin() + ptrdiff_t(i);
        EXPECT_EQ(std::find(here - LATELY, here, letters[i]), here) << letters[i];
    }
}

TEST_F(MicroBlog, ShowsTheNewestFirstAndKeepsLikesApart) {
    for (int week = 0; week < 8; week++) {
        nextWeek();
        post("Week " + std::to_string(week));
    }
    auto feed = store::timeline(db, who, 40);
    EXPECT_EQ(feed.front().text, "Week 7");
    EXPECT_TRUE(std::ranges::is_sorted(feed, std::greater(), &store::Item::abs));
    EXPECT_EQ(std::ranges::count(feed, true, &store::Item::own), 8);
    EXPECT_EQ(store::timeline(db, who, 40, true).size(), 8u) << "the player follows nobody";
    store::toggleFollow(db, who, std::ranges::find(feed, false, &store::Item::own)->account);
    EXPECT_GE(store::timeline(db, who, 40, true).size(), 9u);
    store::Item own{.own = true, .id = 5}, other{.own = false, .id = 5};
    EXPECT_TRUE(store::toggleLike(db, who, own));
    EXPECT_TRUE(store::toggleLike(db, who, other));
    EXPECT_EQ(store::profileTweets(db, who, fan(), "likes").size(), 2u);
    EXPECT_FALSE(store::toggleLike(db, who, own));
    EXPECT_EQ(store::profileTweets(db, who, {}, "likes").size(), 1u);
    EXPECT_TRUE(store::search(db, who, "##").tweets.empty());
    EXPECT_EQ(store::search(db, who, "@music_esk").accounts.front().name, "Music Desk") << "_ is any letter";
}
