// The friends network's world: who knows the player, what a post brings, and how a week is written.
#include "career/news.h"
#include "market.h"
#include "phone/fb/schema.h"
#include "phone/fb/store.h"
#include "phone/fb/week.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
namespace store = fb::store;

namespace {

struct FriendsNetwork : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET weekpoints = 100, popularity = 50, week = 10");
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t post(const std::string& text) {
        store::Posted posted = store::publish(db, who, {.text = text});
        EXPECT_TRUE(posted) << posted.message;
        return posted.id;
    }
    void nextWeek() {
        db.exec("UPDATE data SET week = week + 1, weekpoints = 100");
        fb::update(db, who);
    }
    void lonely() { db.exec("UPDATE fb_account SET relation = 'none' WHERE relation = 'friend'"); }
};

} // namespace

TEST_F(FriendsNetwork, BeginsWithPeopleAndPages) {
    auto count = [&](const std::string& which) { return number("SELECT COUNT(*) FROM fb_account WHERE " + which); };
    EXPECT_EQ(count("relation = 'friend'"), 28);
    EXPECT_EQ(count("relation = 'request'"), 5);
    EXPECT_EQ(count("kind = 'person' AND relation = 'suggested'"), 11);
    EXPECT_EQ(count("kind = 'artist'"),
              number("SELECT COUNT(*) FROM npc_era WHERE debut <= 2010 AND retire >= 2010"));
    EXPECT_EQ(count("kind = 'artist' AND relation = 'follow'"), 8);
    store::Account first = *store::account(db, who, 1);
    EXPECT_EQ(first.name + ", " + first.town + ", " + first.work, "Joan Lowell, Halifax, Canada, the post office");
    EXPECT_EQ(first.mutual, 44);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_week"), 4);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_notice"), 0);

    db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
            "VALUES (?, NULL, 0, 'Élan Vital', 'Pop', 999)",
            who);
    fb::schema::ensure(db, who);
    store::Account newest = *store::account(db, who, number("SELECT MAX(id) FROM fb_account"));
    EXPECT_EQ(newest.name, "Élan Vital");
    EXPECT_EQ(newest.relation, "follow");
    EXPECT_EQ(newest.followers, 4'146'000);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_week"), 4);
    store::friend_(db, who, newest.id, store::Tie::REMOVE);
    EXPECT_TRUE(store::search(db, who, "lan v").empty()) << "who was removed isn't found";
    EXPECT_EQ(store::search(db, who, "music_DAILY").size(), 1u) << "_ is any letter";
}

TEST_F(FriendsNetwork, APostBringsWhatItsWeekDraws) {
    struct Case {
        int64_t popularity, followers, photos; // followers here and on the photo network
        bool friends;
        std::string text;
        int64_t likes, loves, shares, hahas, wows, comments, gain;
    };
    for (const Case& is : {Case{50, 0, 0, true, "Hello", 169, 54, 9, 2, 1, 3, 16},
                           {0, 0, 0, false, " Hello\n", 9, 2, 0, 2, 1, 0, 4},
                           {100, 200'000, 5'000'000, true, std::string(300, 'a'), 9678, 2955, 550, 2, 2, 6, 778}}) {
        db.exec("UPDATE data SET popularity = ?, ig_followers = ?, weekpoints = 5", is.popularity, is.photos);
        db.exec("UPDATE fb_profile SET followers = ?", is.followers);
        db.exec("UPDATE fb_account SET relation = ? WHERE id <= 28", is.friends ? "friend" : "none");
        db.exec("DELETE FROM fb_post WHERE author = 0");
        db.exec("DELETE FROM fb_comment");
        // The third post of a week draws anew.
        bool third = is.followers > 0;
        for (int i = 0; third && i < 2; i++)
            db.exec("INSERT INTO fb_post (who, author, abs, kind) VALUES (?, 0, ?, 'status')", who,
                    store::now(db, who));
        store::Posted posted = store::publish(db, who, {.text = is.text});
        ASSERT_TRUE(posted) << posted.message;
        store::Post post = *store::post(db, who, posted.id);
        EXPECT_EQ((std::vector{post.likes, post.loves, post.shares, post.hahas, post.wows, post.comments}),
                  (std::vector{is.likes, is.loves, is.shares, is.hahas, is.wows, is.comments}));
        EXPECT_EQ(int64_t(store::comments(db, who, post.id).size()), is.comments);
        EXPECT_EQ(store::profile(db, who).followers, is.followers + is.gain);
        EXPECT_EQ(posted.message, "Posted. " + std::to_string(is.likes + is.loves) + " reactions so far, +" +
                                      std::to_string(is.gain) + " followers.");
        EXPECT_EQ(number("SELECT weekpoints FROM data"), 0);
    }
}

TEST_F(FriendsNetwork, RefusesWhatCantBePosted) {
    int64_t first = post("Hello");
    EXPECT_EQ(store::publish(db, who, {.text = " \n"}).message, "Write something first.");
    EXPECT_EQ(store::share(db, who, 999'999).message, "This post is gone.");
    int64_t shares = store::post(db, who, first)->shares;
    EXPECT_TRUE(store::share(db, who, first));
    EXPECT_EQ(store::post(db, who, first)->shares, shares + 1);
    EXPECT_TRUE(store::publish(db, who, {.kind = "photo"})) << "a picture needs no words";
    EXPECT_EQ(store::share(db, who, first).message, "You've posted 3 times this week. Try again next week.");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 85);
    db.exec("UPDATE data SET week = 11, weekpoints = 4");
    EXPECT_EQ(store::publish(db, who, {.text = "Hello"}).message, "Not enough energy (5 needed).");
    db.exec("UPDATE data SET weekpoints = 5, jail = 1");
    EXPECT_EQ(store::publish(db, who, {.text = "Hello"}).message, "No posting from prison.");
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_post WHERE author = 0"), 3);
}

TEST_F(FriendsNetwork, CountsOneReactionOfThePlayer) {
    int64_t id = post("Hello");
    db.exec("UPDATE fb_post SET likes = 10, loves = 10, hahas = 10, wows = 0 WHERE id = ?", id);
    struct Case {
        const char* kind;
        int64_t likes, loves, hahas, wows;
    };
    for (const Case& is : {Case{"sad", 11, 10, 10, 0},
                           {"sad", 11, 10, 10, 0},
                           {"care", 10, 11, 10, 0},
                           {"haha", 10, 10, 11, 0},
                           {"wow", 10, 10, 10, 1},
                           {"", 10, 10, 10, 0},
                           {"", 10, 10, 10, 0}}) {
        store::react(db, who, id, is.kind);
        store::Post post = *store::post(db, who, id);
        EXPECT_EQ((std::vector{post.likes, post.loves, post.hahas, post.wows}),
                  (std::vector{is.likes, is.loves, is.hahas, is.wows}))
            << is.kind;
        EXPECT_EQ(post.mine, is.kind);
    }
}

TEST_F(FriendsNetwork, WritesAWeekOnce) {
    int64_t before = number("SELECT MAX(id) FROM fb_post");
    nextWeek();
    std::string fresh = " FROM fb_post WHERE id > " + std::to_string(before) + " AND kind ";
    int64_t friends = number("SELECT COUNT(*)" + fresh + "IN ('status', 'photo', 'life') AND author <= 44");
    EXPECT_GE(friends, 6);
    EXPECT_LE(friends, 10);
    EXPECT_LE(number("SELECT MAX(likes)" + fresh + "!= 'release' AND author <= 44"), 60);
    EXPECT_EQ(
        number("SELECT COUNT(*) FROM fb_post p WHERE comments != (SELECT COUNT(*) FROM fb_comment WHERE post = "
               "p.id)"),
        0);
    int64_t posts = number("SELECT COUNT(*) FROM fb_post");
    fb::update(db, who);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_post"), posts);

    lonely();
    nextWeek();
    EXPECT_EQ(
        number("SELECT COUNT(*) FROM fb_post WHERE author <= 44 AND abs = " + std::to_string(store::now(db, who))),
        0);
}

// The run comes after the calendar, so that singles and headlines mostly carry the week before.
TEST_F(FriendsNetwork, TellsOfTheWeekJustPlayedOnce) {
    for (int i = 1; i <= 4; i++) career::report(db, who, 2010, 10, "chart", "Headline " + std::to_string(i));
    db.exec("UPDATE npc_songs SET t0 = 0");
    db.exec("UPDATE npc_songs SET t0 = ?, title = 'Our Song' WHERE id = (SELECT MIN(id) FROM npc_songs)",
            store::now(db, who));
    for (int week = 0; week < 3; week++) nextWeek();
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_post WHERE text LIKE 'Headline _'"), 3);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_post WHERE kind = 'release' AND text LIKE '%\"Our Song\"%'"), 1);
}

TEST_F(FriendsNetwork, GoesOnReactingForAWeek) {
    db.exec("UPDATE data SET popularity = 55");
    int64_t id = post("Hello");
    db.exec("UPDATE fb_post SET likes = 0, loves = 0, shares = 0 WHERE id = ?", id);
    int64_t comments = store::post(db, who, id)->comments;
    nextWeek();
    store::Post after = *store::post(db, who, id);
    EXPECT_TRUE(after.likes >= 15 && after.likes <= 125 && after.likes % 5 == 0) << after.likes;
    EXPECT_TRUE(after.loves >= 5 && after.loves <= 50 && after.loves % 5 == 0) << after.loves;
    EXPECT_LE(after.shares, 15);
    int64_t more = after.comments - comments;
    EXPECT_TRUE(more >= 1 && more <= 3) << more;
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_notice WHERE post = " + std::to_string(id)), more + 1);
    nextWeek();
    EXPECT_EQ(store::post(db, who, id)->likes, after.likes) << "once";
}

TEST_F(FriendsNetwork, PeopleComeAndOldPostsGo) {
    int64_t own = post("Hello");
    for (const store::Account& person : store::accounts(db, who, "suggested", "person"))
        store::friend_(db, who, person.id, store::Tie::ADD);
    for (int week = 0; week < 60; week++) {
        int64_t before = store::requests(db, who);
        nextWeek();
        int64_t came = store::requests(db, who) - before;
        EXPECT_TRUE((came >= 1 && came <= 3) || before >= 98) << came;
    }
    EXPECT_EQ(store::requests(db, who), 100) << "nobody else asks while so many wait";
    EXPECT_TRUE(store::accounts(db, who, "sent").empty());
    EXPECT_LE(number("SELECT MAX(n) FROM (SELECT COUNT(*) AS n FROM fb_notice GROUP BY abs)"), 10);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_notice WHERE kind = 'birthday' AND abs < (SELECT MAX(abs) FROM "
                     "fb_week)"),
              0)
        << "a birthday is news for a week";
    EXPECT_EQ(number("SELECT MIN(abs) FROM fb_post WHERE author > 0"), store::now(db, who) - 40);
    EXPECT_EQ(number("SELECT COUNT(*) FROM fb_comment WHERE post NOT IN (SELECT id FROM fb_post)"), 0);
    EXPECT_TRUE(store::post(db, who, own));

    // Nobody reads the same twice on one page.
    std::vector<std::string> texts;
    for (const store::Post& post : store::feed(db, who)) texts.push_back(post.text);
    std::ranges::sort(texts);
    EXPECT_EQ(std::ranges::adjacent_find(texts), texts.end()) << *std::ranges::adjacent_find(texts);
    EXPECT_GE(store::stories(db, who).size(), 10u);
}
