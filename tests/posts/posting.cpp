// The player's posts: what can be posted, what it does, and how it lives on from week to week.
#include "market.h"
#include "music/listeners/history.h"
#include "phone/social2/store.h"

#include <gtest/gtest.h>

using namespace game;
namespace model = social2::model;
namespace store = social2::store;

namespace {

struct Posting : testing::Test {
    Market career{2005};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        rich();
    }
    void rich() { db.exec("UPDATE data SET cash = 1000000, weekpoints = 100, popularity = 50, week = 10"); }
    std::string refusal(Platform platform, const char* kind) {
        return store::check(db, who, platform, kind).message;
    }
    store::Posted post(Platform platform, const char* kind, const store::Writing& writing = {}) {
        db.exec("UPDATE data SET weekpoints = 100");
        return store::post(db, who, platform, kind, writing);
    }
    int64_t number(const char* select) { return db.value<int64_t>(select); }
    int64_t draft(const char* title) {
        int64_t id = career.release({.title = title});
        db.exec("UPDATE songs SET released = 0 WHERE id = ?", id);
        return id;
    }
};

} // namespace

TEST(PostingRules, FollowTheirTables) {
    const model::PostKind &post = *model::find(Platform::INSTAGRAPH, "post"),
                          &live = *model::find(Platform::UTUBE, "live");
    EXPECT_EQ(model::reach(post, 0, 0), 20);
    EXPECT_EQ(model::reach(post, 10'000, 40, 2), 6000);
    EXPECT_NEAR(model::engagement(1000, 50), 0.104, 1e-9);
    EXPECT_NEAR(model::engagement(0, 0), 0.108, 1e-9);
    EXPECT_EQ(model::engagement(1e9, 0, 0.4), 0.01);
    EXPECT_EQ(model::followersWon(live, 199), 1);
    EXPECT_EQ(model::newcomers(1e6, 0), 1);
    EXPECT_EQ(model::newcomers(4e6, 200'000), 0.5);
    EXPECT_EQ(model::adMoney(1500, 0, 999), 0);
    EXPECT_EQ(model::adMoney(1500, 0, 1000), 3);
    EXPECT_EQ(model::adMoney(0, 20'000, 1000), 2);
    EXPECT_EQ(model::playButton(99'999), 0);
    EXPECT_EQ(model::playButton(100'000), 1);
    EXPECT_EQ(model::playButton(10'000'000), 3);
    EXPECT_EQ(model::soundLift(0), 1);
    EXPECT_EQ(model::soundLift(25'000), 1.4);
    EXPECT_EQ(model::soundLift(100'000), 1.8);
    EXPECT_EQ(model::soundCapacity(1, 0), 200);
    EXPECT_EQ(model::soundCapacity(1, 900'000), 45'200);
    EXPECT_EQ(model::soundCapacity(10, 400e6), 9'090'909) << "a star's better songs are in more";
    EXPECT_EQ(model::soundCapacity(1, 400e6), 5'000'000);
    EXPECT_EQ(model::soundStep(0, 200, 1, chance()), 0);
    EXPECT_EQ(model::soundStep(0, 5200, 1, chance()), 10);
    EXPECT_EQ(model::soundStep(500, 500, 1, chance()), 500);
    EXPECT_EQ(model::soundStep(501, 500, 1, chance()), 460);
    EXPECT_EQ(model::brand(24), model::brand(0));

    for (auto [roll, outcome] : {std::pair{0.29, "ratio"}, {0.3, "viral"}, {0.5, "fine"}}) {
        scriptChance({roll});
        EXPECT_EQ(model::risk(chance()), outcome);
    }
}

TEST(PostingRules, CaptionsTakeTheirSubject) {
    for (const model::PostKind& kind : model::KINDS)
        for (double at = 0; at < 1; at += 0.05) {
            scriptChance({at});
            std::string caption = model::caption(kind.key, chance(), "Night Bus");
            EXPECT_EQ(caption.find('{'), caption.npos) << caption;
            EXPECT_NE(caption, "...") << kind.key;
            EXPECT_EQ(caption.find("#Night "), caption.npos) << caption; // a hashtag is one word
        }
    for (double at = 0; at < 1; at += 0.05) {
        scriptChance({at});
        std::string caption = model::caption("post", chance());
        EXPECT_EQ(caption.find("the new one"), caption.npos) << "nothing is out yet: " << caption;
    }
    scriptChance({0, 0});
    EXPECT_EQ(model::caption("poll", chance()), "this or that? choose wisely, i won't");
    EXPECT_EQ(model::caption("collab", chance()), "the new one came over and the amps complained");
    EXPECT_EQ(model::caption("unknown", chance()), "...");
}

TEST_F(Posting, IsRefusedForTheFirstReasonThatHolds) {
    EXPECT_EQ(refusal(Platform::UTUBE, "lyric"), "RELEASE A SONG FIRST");
    EXPECT_EQ(refusal(Platform::TICTOK, "snippet"), "NO UNRELEASED SONG");
    draft("One");
    EXPECT_EQ(refusal(Platform::X, "poll"), "NEEDS TWO UNRELEASED SONGS");
    db.exec("UPDATE rappers SET relationship = 49");
    EXPECT_EQ(refusal(Platform::INSTAGRAPH, "collab"), "NEEDS A FRIEND (RELATIONSHIP 50+)");
    EXPECT_EQ(refusal(Platform::X, "subtweet"), "NO BEEF RIGHT NOW");
    career.release({});
    db.exec("UPDATE data SET week = week + 2");
    EXPECT_TRUE(store::check(db, who, Platform::X, "spaces"));
    db.exec("UPDATE data SET week = week + 1");
    EXPECT_EQ(refusal(Platform::X, "spaces"), "ONLY IN A RELEASE WEEK");
    db.exec("UPDATE data SET ig_followers = 49999");
    EXPECT_EQ(refusal(Platform::INSTAGRAPH, "sponsored"), "NEEDS 50,000 FOLLOWERS");
    db.exec("UPDATE data SET cash = -1");
    EXPECT_EQ(refusal(Platform::X, "tweet"), "NOT ENOUGH CASH");
    db.exec("UPDATE data SET weekpoints = 9");
    EXPECT_EQ(refusal(Platform::UTUBE, "lyric"), "NEEDS 10 ENERGY");
    db.exec("UPDATE data SET jail = 1");
    EXPECT_EQ(refusal(Platform::UTUBE, "lyric"), "NOT FROM PRISON");
    EXPECT_EQ(refusal(Platform::UTUBE, "reel"), "");

    EXPECT_FALSE(store::post(db, who, Platform::X, "tweet"));
    EXPECT_EQ(number("SELECT COUNT(*) FROM social2_post"), 0);
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 9);
}

TEST_F(Posting, ChargesPostsAndWinsFollowersInOneGo) {
    db.exec("UPDATE data SET subs = 100000");
    int64_t song = career.release({});
    scriptChance({0.4, 0.5, 0.5}); // luck 1, comments, shares
    auto posted = post(Platform::UTUBE, "lyric", {.caption = "it's 🎵"});
    ASSERT_TRUE(posted);
    EXPECT_EQ(posted.message, "LYRIC VIDEO: 38,500 VIEWS");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 90);
    EXPECT_EQ(number("SELECT cash FROM data"), 1'000'000 - 1500);
    EXPECT_EQ(store::followers(db, who, Platform::UTUBE), 100'000 + 154);
    store::Post saved = store::posts(db, who, Platform::UTUBE).at(0);
    EXPECT_EQ(saved.id, posted.id);
    EXPECT_EQ(saved.caption, "it's 🎵");
    EXPECT_EQ(saved.songId, song);
    EXPECT_EQ(saved.likes, 3080); // engagement 0.08
    EXPECT_EQ(saved.comments, 169);
    EXPECT_EQ(saved.shares, 308);
}

TEST_F(Posting, RiskyPostsCanBackfireOrExplode) {
    db.exec("UPDATE data SET tw_followers = 40, popularity = 0.4");
    scriptChance({0.1});
    EXPECT_EQ(post(Platform::X, "hottake").message, "RATIOED! 0 FOLLOWERS");
    EXPECT_EQ(db.value<double>("SELECT popularity FROM data"), 0);
    db.exec("UPDATE data SET tw_followers = 100000, popularity = 40");
    scriptChance({0.1});
    EXPECT_EQ(post(Platform::X, "hottake").message, "RATIOED! -2,000 FOLLOWERS");
    scriptChance({0.4, 0.4});
    db.exec("UPDATE data SET tw_followers = 100000, popularity = 40");
    EXPECT_EQ(post(Platform::X, "hottake").message, "IT WENT VIRAL! +7,200 FOLLOWERS");
}

TEST_F(Posting, SponsorsPayOnceAMonthAndCostTrust) {
    db.exec("UPDATE data SET ig_followers = 60000");
    EXPECT_EQ(post(Platform::INSTAGRAPH, "sponsored").message, "SPONSORED POST: +$1,200");
    EXPECT_EQ(store::meta(db, who, Platform::INSTAGRAPH).trust, 0.85);
    EXPECT_NE(store::posts(db, who, Platform::INSTAGRAPH)[0].extra, "");
    db.exec("UPDATE data SET week = week + 1");
    EXPECT_EQ(refusal(Platform::INSTAGRAPH, "sponsored"), "AGAIN IN 3 WEEKS");
    db.exec("UPDATE data SET week = week + 3");
    EXPECT_EQ(refusal(Platform::INSTAGRAPH, "sponsored"), "");
}

TEST_F(Posting, ReachesTheRestOfTheCareer) {
    db.exec("UPDATE tiktok_account SET followers = 10000");
    int64_t one = draft("One"), two = draft("Two");
    post(Platform::TICTOK, "snippet");
    auto poll = post(Platform::X, "poll");
    ASSERT_TRUE(poll);
    EXPECT_EQ(store::posts(db, who, Platform::X)[0].extra, "One");
    EXPECT_EQ(db.value<int>("SELECT level FROM release_plan WHERE id = ? AND kind = 'teaser'", two), 2);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM release_plan WHERE id = ?", one), 0);
    int64_t videos = store::sounds(db, who).at(0).creations;
    EXPECT_GT(videos, 0);
    post(Platform::TICTOK, "snippet");
    EXPECT_EQ(store::sounds(db, who).at(0).creations, videos);

    db.exec("UPDATE songs SET released = 1, year = 2005, month = 10 WHERE id = ?", two);
    post(Platform::TICTOK, "challenge");
    EXPECT_GT(store::sounds(db, who).at(0).creations, videos);
    EXPECT_EQ(store::sounds(db, who).at(0).pushWeeks, 3);
    EXPECT_GT((store::boosts(db, who)[{listeners::audience::Kind::SONG, two}]), 1);
    db.exec("UPDATE tiktok_account SET followers = 600000000");
    post(Platform::TICTOK, "challenge");
    EXPECT_EQ(store::sounds(db, who).at(0).creations, 10'000'000);

    db.exec("UPDATE rappers SET relationship = 98 WHERE id = (SELECT MAX(id) FROM rappers)");
    post(Platform::INSTAGRAPH, "collab");
    EXPECT_EQ(number("SELECT MAX(relationship) FROM rappers"), 100);
    db.exec("UPDATE listener_base SET loyalty = 0.94");
    post(Platform::UTUBE, "live");
    EXPECT_EQ(db.value<double>("SELECT loyalty FROM listener_base"), 0.95);

    db.exec("INSERT INTO rival (who, name, state, heat) VALUES (?, 'Lil Comet', 'beef', 95)", who);
    EXPECT_EQ(store::trending(db, who)[0], "#LilCometBeef");
    post(Platform::X, "subtweet");
    EXPECT_EQ(number("SELECT heat FROM rival"), 100);
}

TEST_F(Posting, PostsLiveOnAndPayWeekByWeek) {
    db.exec("UPDATE data SET subs = 95000");
    post(Platform::UTUBE, "vlog");
    post(Platform::UTUBE, "live");
    db.exec("UPDATE social2_post SET views = 1000000, weekViews = 1000000, likes = 0");
    career.week();
    auto posts = store::posts(db, who, Platform::UTUBE);
    EXPECT_EQ(posts[0].views, 1'000'000); // a livestream is over
    EXPECT_EQ(posts[1].views, 1'700'000);
    EXPECT_EQ(posts[1].weekViews, 700'000);
    EXPECT_GT(posts[1].likes, 0);
    auto week = store::weeks(db, who, Platform::UTUBE).back();
    EXPECT_EQ(week.views, 700'000);
    EXPECT_EQ(week.money, 1400);
    EXPECT_EQ(store::meta(db, who, Platform::UTUBE).earnings, 1400);
    EXPECT_EQ(week::ledger::earned(db, who, "VIDEOS (UTUBE ADS)"), 1400);

    db.exec("UPDATE data SET subs = 1200000");
    career.week();
    EXPECT_EQ(store::meta(db, who, Platform::UTUBE).button, 2);
    EXPECT_TRUE(store::meta(db, who, Platform::UTUBE).verified);
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message = 'UTube sent you the GOLD PLAY BUTTON!'"), 1);
    for (int i = 0; i < 12; i++) career.week();
    EXPECT_EQ(store::posts(db, who, Platform::UTUBE)[1].weekViews, 19'772); // eleven weeks, then it rests

    int64_t before = store::weeks(db, who, Platform::UTUBE).back().views;
    post(Platform::UTUBE, "short"); // is seen in the week in which it was made
    EXPECT_EQ(store::weeks(db, who, Platform::UTUBE).back().views - before,
              store::posts(db, who, Platform::UTUBE)[0].views);
    listeners::history::write(db, who, career::record(db, who).abs(), {{-1, 5000}}); // a video of the studio's
    career.week();
    EXPECT_EQ(store::weeks(db, who, Platform::UTUBE).back().views,
              store::posts(db, who, Platform::UTUBE)[0].weekViews + 5000);
}

TEST_F(Posting, WaitsForTheInternet) {
    db.exec("UPDATE data SET year = 1985");
    EXPECT_FALSE(store::active(db, who));
    EXPECT_FALSE(store::post(db, who, Platform::X, "tweet"));
    EXPECT_TRUE(store::boosts(db, who).empty());
}
