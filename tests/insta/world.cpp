// The photo network's world: who is there, what a week brings, and what the player does among them.
#include "career/news.h"
#include "core/db/transaction.h"
#include "market.h"
#include "phone/insta/model.h"
#include "phone/insta/schema.h"
#include "phone/insta/store.h"
#include "phone/insta/texts.h"
#include "phone/insta/week.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <map>
#include <ranges>

using namespace game;
namespace store = insta::store;

namespace {

struct PhotoNetwork : testing::Test {
    Market career{2010};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET popularity = 50, week = 10");
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t post(const char* kind = "post") {
        db.exec(
            "INSERT INTO social2_post (who, platform, kind, caption, views, likes, comments, shares, year, week) "
            "SELECT who, 'ig', ?, 'Hello', 100, 5, 0, 0, year, week FROM data",
            kind);
        return db.lastId();
    }
    // Only what the network does: the calendar moves on, then its world writes.
    void nextWeek() {
        db.exec("UPDATE data SET week = week + 1");
        insta::update(db, who);
    }
    int64_t one(const std::string& kind) {
        return number("SELECT MIN(id) FROM ig_account WHERE kind = '" + kind + "'");
    }
    store::Item newest(const std::string& where = "1") {
        return *store::item(db, who, false, number("SELECT MAX(id) FROM ig_post WHERE " + where));
    }
};

} // namespace

TEST_F(PhotoNetwork, IsSeededOnceAndGrowsWithTheScene) {
    auto accounts = [&](const std::string& where) {
        return number("SELECT COUNT(*) FROM ig_account WHERE " + where);
    };
    for (auto [where, count] :
         {std::pair<const char*, int64_t>{"kind = 'fan'", 30},
          {"kind = 'fan' AND following = 1", 12},
          {"followsYou = 1", 20},
          {"kind IN ('creator', 'news', 'brand')", 4},
          {"kind IN ('creator', 'news', 'brand') AND following = 1", 3},
          {"kind = 'artist'", number("SELECT COUNT(*) FROM npc_era WHERE debut <= 2010 AND retire >= 2010")},
          {"kind = 'artist' AND following = 1", 10}})
        EXPECT_EQ(accounts(where), count) << where;
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_week"), 4);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_notice") + number("SELECT COUNT(*) FROM ig_dm"), 0);
    EXPECT_GT(store::feed(db, who).size(), 30u);
    EXPECT_FALSE(store::stories(db, who).empty() && number("SELECT COUNT(*) FROM ig_story") == 0);

    int64_t before = accounts("1"), posts = number("SELECT COUNT(*) FROM ig_post");
    insta::schema::ensure(db, who);
    EXPECT_EQ(accounts("1"), before);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post"), posts);
    for (auto [name, power, handle, followers] :
         {std::tuple{"Élan Vital Jr.", 0, "lanvitaljr.", 200'000}, {"MOSS_2", 1000, "moss_2", 6'200'000}}) {
        db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                "VALUES (?, NULL, 0, ?, 'Pop', ?)",
                who, name, power);
        insta::schema::ensure(db, who);
        store::Account newcomer = *store::account(db, who, number("SELECT MAX(id) FROM ig_account"));
        EXPECT_EQ(newcomer.handle, handle);
        EXPECT_EQ(newcomer.followers, followers);
        EXPECT_EQ(newcomer.following, power == 1000);
        size_t starters = store::postsOf(db, who, newcomer.id).size();
        EXPECT_TRUE(starters >= 2 && starters <= 4) << starters;
    }
}

TEST_F(PhotoNetwork, WhoComesNextBeginsInOtherWords) {
    std::map<std::string, int> begun;
    for (int i = 0; i < 12; i++) {
        db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) VALUES (?, NULL, 0, ?, 'Pop', 300)",
                who, "Newcomer " + std::to_string(i));
        insta::schema::ensure(db, who);
        begun[db.value<std::string>(
            "SELECT caption FROM ig_post WHERE account = (SELECT MAX(id) FROM ig_account) ORDER "
            "BY id")]++;
    }
    EXPECT_LE(std::ranges::max(begun | std::views::values), 3);
}

TEST_F(PhotoNetwork, WritesEachWeekOnceAndAlwaysTheSame) {
    auto week = [&] {
        std::string all;
        for (const char* select :
             {"SELECT account, caption, likes, views FROM ig_post WHERE abs = 2010 * 48 + 11",
              "SELECT account, text, tone, abs FROM ig_story", "SELECT ref, text, 1, 1 FROM ig_notice",
              "SELECT account, text, 1, 1 FROM ig_dm"})
            for (const auto& row : db.look(select))
                for (const std::string& value : row) all += value + "\n";
        return all;
    };
    struct Undo {};
    post();
    std::string first;
    try {
        db::transaction::run(db, [&] {
            nextWeek();
            first = week();
            insta::update(db, who);
            EXPECT_EQ(week(), first);
            throw Undo{};
        });
    } catch (Undo) {
    }
    nextWeek();
    EXPECT_EQ(week(), first);
}

// The order of the draws is what makes a week replay.
TEST_F(PhotoNetwork, DrawsInItsOrder) {
    db.exec("UPDATE ig_account SET following = 0");
    db.exec("DELETE FROM npc_songs");
    db.exec("DELETE FROM news");
    int64_t mine = post();
    nextWeek();
    SeededRandom random(int64_t(who) * 92821 + (2010 * 48 + 11) * 173);
    random.integer(4, 7);
    int64_t comments = random.integer(1, 3), fan = random.integer(1, 30);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_comment"), comments);
    EXPECT_EQ(number("SELECT account FROM ig_comment ORDER BY id"), fan);
    EXPECT_EQ(number("SELECT comments FROM social2_post WHERE id = " + std::to_string(mine)), comments);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post WHERE abs = 2010 * 48 + 11"), 0);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_story WHERE abs = 2010 * 48 + 11"), 0);
}

TEST_F(PhotoNetwork, PostsAsItsPeopleDo) {
    int64_t star = one("artist"), quiet = number("SELECT MAX(id) FROM ig_account WHERE kind = 'artist'");
    store::follow(db, who, quiet, true);
    for (int week = 0; week < 30; week++) {
        db.exec("DELETE FROM ig_post WHERE account = ?", quiet); // silent for so long that it posts every week
        nextWeek();
        EXPECT_EQ(store::postsOf(db, who, quiet).size(), 1u);
    }
    size_t posts = store::postsOf(db, who, star, 99).size();
    EXPECT_TRUE(posts > 10 && posts < 30) << posts;
    for (const char* wrong :
         {"comments > likes * 0.07", "comments < CAST(likes * 0.02 AS INT)",
          "views != likes * (CASE kind WHEN 'reel' THEN 14 ELSE 4 END)", "tone NOT BETWEEN 1 AND 8",
          "icon NOT BETWEEN 1 AND 8",
          "account IN (SELECT id FROM ig_account WHERE kind = 'fan') AND likes NOT BETWEEN 4 AND 90",
          "account IN (SELECT id FROM ig_account WHERE kind = 'news') AND likes NOT BETWEEN 160 AND 3600"})
        EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post WHERE abs > 2010 * 48 + 10 AND " + std::string(wrong)), 0)
            << wrong;
    for (int week = 0; week < 14; week++) nextWeek();
    EXPECT_GE(number("SELECT MIN(abs) FROM ig_post"), store::now(db, who) - 40);
    EXPECT_GE(number("SELECT MIN(abs) FROM ig_story"), store::now(db, who) - 2);
}

// The run comes after the calendar, so that the player's posts and most headlines carry the week before.
TEST_F(PhotoNetwork, SeesTheWeekJustPlayedOnce) {
    db.exec("DELETE FROM news");
    for (const char* kind : {"post", "reel", "story", "collab", "sponsored", "post"}) post(kind);
    for (int i = 0; i < 4; i++) career::report(db, who, 2010, 10, "chart", "Headline " + std::to_string(i));
    int64_t single = number("SELECT MAX(id) FROM npc_songs");
    db.exec("UPDATE npc_songs SET t0 = ? WHERE id = ?", store::now(db, who), single);
    nextWeek();
    int64_t comments = number("SELECT COUNT(*) FROM ig_comment WHERE target = 'own'");
    EXPECT_TRUE(comments >= 4 && comments <= 12) << comments;
    EXPECT_EQ(number("SELECT COUNT(DISTINCT post) FROM ig_comment WHERE target = 'own'"), 4);
    EXPECT_LE(number("SELECT COUNT(*) FROM ig_notice"), 12);
    for (int week = 0; week < 3; week++) nextWeek();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_comment WHERE target = 'own'"), comments);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post WHERE caption LIKE 'Headline%'"), 3);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post p JOIN ig_account a ON a.id = p.account WHERE a.kind = 'artist' "
                     "AND p.ref = " +
                     std::to_string(single)),
              1);
}

TEST_F(PhotoNetwork, IsQuietBeforeTheInternet) {
    db.exec("UPDATE data SET year = 1985");
    int64_t posts = number("SELECT COUNT(*) FROM ig_post");
    nextWeek();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_post"), posts);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_week"), 4);
}

TEST_F(PhotoNetwork, CountsLikesAndComments) {
    store::Item item = newest();
    auto now = [&] { return *store::item(db, who, item.own, item.id); };
    for (bool own : {false, true}) {
        if (own) item = *store::item(db, who, true, post());
        int64_t likes = item.likes;
        for (auto [on, change] : {std::pair{true, 1}, {true, 1}, {false, 0}, {false, 0}}) {
            store::like(db, who, item, on);
            EXPECT_EQ(now().likes, likes + change);
            EXPECT_EQ(now().liked, on);
        }
        int64_t before = item.comments;
        EXPECT_FALSE(store::comment(db, who, item, " \n\t "));
        EXPECT_TRUE(store::comment(db, who, item, std::string(219, 'a') + "é"));
        EXPECT_EQ(now().comments, before + 1);
        EXPECT_EQ(store::comments(db, who, item).front().text, std::string(219, 'a')) << "cut between letters";
    }
    for (auto [count, written] : {std::pair<int64_t, size_t>{25, 10}, {3, 3}, {0, 0}}) {
        item = newest("id NOT IN (SELECT post FROM ig_comment)");
        item.comments = count;
        std::vector<store::Comment> first = store::comments(db, who, item);
        EXPECT_EQ(first.size(), written);
        EXPECT_EQ(store::comments(db, who, item).size(), written);
        db.exec("DELETE FROM ig_comment WHERE post = ?", item.id);
        std::vector<store::Comment> again = store::comments(db, who, item);
        EXPECT_TRUE(std::ranges::equal(first, again, {}, &store::Comment::text, &store::Comment::text));
    }
}

TEST_F(PhotoNetwork, KeepsWhatWasSaved) {
    store::Item first = newest(), second = *store::item(db, who, true, post());
    for (const store::Item& item : {first, second, first}) store::save(db, who, item, true);
    ASSERT_EQ(store::savedItems(db, who).size(), 2u);
    EXPECT_EQ(store::savedItems(db, who)[0].id, first.id) << "saved last";
    db.exec("DELETE FROM ig_post WHERE id = ?", first.id);
    EXPECT_TRUE(store::savedItems(db, who)[0].own);
    store::save(db, who, second, false);
    EXPECT_TRUE(store::savedItems(db, who).empty());
}

TEST_F(PhotoNetwork, HasAPictureForAllThatFansSay) {
    for (const social::talk::Line& line : insta::texts::TALK)
        EXPECT_TRUE(insta::model::shot(line.text, 1).place) << line.text;
}

TEST_F(PhotoNetwork, SomePeopleAnswerAtOnce) {
    int64_t follower = number("SELECT id FROM ig_account WHERE followsYou = 1");
    for (auto [account, least, most] :
         {std::tuple{follower, 60, 95},
          {number("SELECT id FROM ig_account WHERE kind = 'fan' AND followsYou = 0"), 40, 75},
          {one("artist"), 30, 60},
          {one("news"), 0, 0},
          {one("brand"), 0, 0}}) {
        for (int i = 0; i < 100; i++) EXPECT_TRUE(store::send(db, who, account, "Hello"));
        auto answers = std::ranges::count(store::thread(db, who, account), false, &store::Message::fromMe);
        EXPECT_TRUE(answers >= least && answers <= most) << account << ": " << answers;
    }
    EXPECT_FALSE(store::send(db, who, follower, " \n"));
    EXPECT_EQ(store::unreadDms(db, who), 0);
    for (int week = 0; week < 30; week++) nextWeek();
    EXPECT_GT(store::unreadDms(db, who), 0);
    for (const store::Conversation& talk : store::inbox(db, who)) store::readThread(db, who, talk.account);
    EXPECT_EQ(store::unreadDms(db, who), 0);
}

TEST_F(PhotoNetwork, ShowsWhatIsNewFirst) {
    post();
    nextWeek();
    int64_t mine = post();
    std::vector<store::Item> feed = store::feed(db, who);
    EXPECT_EQ(feed[0].id, mine);
    EXPECT_TRUE(std::ranges::is_sorted(feed, std::greater(), &store::Item::abs));
    for (const store::Item& reel : store::reels(db, who)) EXPECT_TRUE(reel.reel());
    EXPECT_TRUE(std::ranges::is_sorted(store::explore(db, who), std::greater(), &store::Item::likes));

    std::vector<store::StoryGroup> stories = store::stories(db, who);
    ASSERT_GT(stories.size(), 1u);
    for (const store::Story& story : stories[0].stories) store::seeStory(db, who, story.id);
    EXPECT_TRUE(store::stories(db, who).back().seen);
    EXPECT_EQ(store::stories(db, who).back().stories[0].account, stories[0].stories[0].account);

    EXPECT_TRUE(store::search(db, who, "").empty());
    EXPECT_EQ(store::search(db, who, "MUSIC D")[0].handle, "musicdaily");
    EXPECT_EQ(store::search(db, who, "' OR 1=1 --").size(), 0u);
}
