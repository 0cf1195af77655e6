// Followers who come by themselves, the ceiling above them, and what fans write.
#include "phone/following/growth.h"
#include "engine/base/utf8.h"
#include "market.h"
#include "phone/following/ceiling.h"
#include "phone/social/extras.h"
#include "phone/social/profile.h"
#include "phone/social/text.h"
#include "phone/social/week.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;
namespace ceiling = following::ceiling;
namespace profile = social::profile;

namespace {

constexpr double EASY = 1, MEDIUM = 0.6, HARD = 0.25, LEGEND = 0.1;

struct Lowest : Random {
    double fraction() override { return 0; }
};

struct Growth : testing::Test {
    Market career{2005};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override { career.open(); }
    WeekState famous(double popularity, int64_t followers) {
        db.exec("UPDATE data SET popularity = ?1, ig_followers = ?2, tw_followers = ?2, subs = ?2", popularity,
                followers);
        db.exec("UPDATE tiktok_account SET followers = ?", followers);
        return career.state();
    }
};

} // namespace

TEST(Ceiling, SlowsGainsNearTheTopTheMoreTheHarderTheCareer) {
    EXPECT_EQ(ceiling::factor(150e6, MEDIUM), 1);
    EXPECT_EQ(ceiling::factor(685e6, EASY), 0);
    struct {
        double count, easy, medium, hard, legend;
    } cases[] = {{400e6, 0.365, 0.284, 0.207, 0.151}, {600e6, 0.053, 0.025, 0.010, 0.004}};
    for (const auto& [count, easy, medium, hard, legend] : cases) {
        EXPECT_NEAR(ceiling::factor(count, EASY), easy, 0.001);
        EXPECT_NEAR(ceiling::factor(count, MEDIUM), medium, 0.001);
        EXPECT_NEAR(ceiling::factor(count, HARD), hard, 0.001);
        EXPECT_NEAR(ceiling::factor(count, LEGEND), legend, 0.001);
        EXPECT_EQ(ceiling::factor(count, {}), ceiling::factor(count, MEDIUM));
    }
}

TEST(Ceiling, DampsGainsAndLeavesLossesWhole) {
    EXPECT_EQ(ceiling::damp(1000, 500, MEDIUM), 500);
    EXPECT_EQ(ceiling::damp(500e6, -3e6, MEDIUM), -3'000'000);
    EXPECT_LT(ceiling::damp(680e6, 100e6, MEDIUM), 5'000'000);
    EXPECT_EQ(ceiling::damp(685e6, 1e6, EASY), 0);
    EXPECT_EQ(ceiling::damp(NAN, NAN, MEDIUM), 0);
    // What lies below the soft limit counts in full, only the rest is damped.
    int64_t across = ceiling::damp(100e6, 100e6, MEDIUM);
    EXPECT_GT(across, 50'000'000 + 40'000'000);
    EXPECT_LT(across, 100'000'000);
}

TEST_F(Growth, TheCeilingHoldsEveryCounter) {
    db.exec("UPDATE data SET subs = 700000000, ig_followers = 10");
    db.exec("UPDATE tiktok_account SET followers = 900000000");
    ceiling::enforce(db, who);
    EXPECT_EQ(db.value<int64_t>("SELECT subs FROM data"), 685'000'000);
    EXPECT_EQ(db.value<int64_t>("SELECT ig_followers FROM data"), 10);
    EXPECT_EQ(db.value<int64_t>("SELECT followers FROM tiktok_account"), 685'000'000);
}

TEST(FollowerGrowth, ComesFromPopularityFollowersAndListeners) {
    using following::growth::gained;
    Lowest low;
    struct {
        double current, popularity, level;
        Platform platform;
        int64_t reach, gain;
    } cases[] = {
        {1000, 0, MEDIUM, Platform::INSTAGRAPH, 0, 0}, // nobody knows the artist
        {1000, 50, 0, Platform::INSTAGRAPH, 0, 0},
        {0, 50, MEDIUM, Platform::UTUBE, 0, 1}, // only those who stumble in
        {0, 50, MEDIUM, Platform::TICTOK, 0, 1},
        {1e6, 50, MEDIUM, Platform::INSTAGRAPH, 0, 2101}, // in a good week, as all of these
        {1e6, 50, MEDIUM, Platform::UTUBE, 0, 2813},
        {1e6, 50, MEDIUM, Platform::X, 0, 976},
        {1e6, 50, MEDIUM, Platform::TICTOK, 0, 3150},
        {1e6, 50, MEDIUM, Platform::INSTAGRAPH, 10'000'000, 545},
        {1e6, 50, MEDIUM, Platform::INSTAGRAPH, 20'000'000, 10'923},
        {2e6, 50, MEDIUM, Platform::INSTAGRAPH, 10'000'000, 1}, // far above what the listeners would bring
    };
    for (const auto& c : cases)
        EXPECT_EQ(gained(c.current, c.popularity, c.level, low, c.platform, c.reach), c.gain)
            << c.current << " " << about(c.platform).name << " " << c.reach;
    scriptChance({0.5, 0.999, 0.5, 0.999}); // rate, noise, no good or bad week, those who stumble in
    EXPECT_EQ(gained(1000, 100, EASY, chance(), Platform::X, 0), 42);
}

TEST_F(Growth, AFreshVideoCanGoViralAndBringsPeople) {
    WeekState state = famous(50, 10'000);
    db.exec("INSERT INTO tiktok_post (who, id, caption, views, likes, comments, shares, viral, month, year) "
            "VALUES (?, NULL, 'hi', 1000, 0, 0, 0, 0, ?, ?)",
            who, state.week, state.year);
    // The growth's four draws; the post is lucky; times 4; 5% more followers.
    scriptChance({0.5, 0.5, 0.5, 0.5, 0.01, 0, 0, 0.999, 0.999, 0.999});
    social::update(db, who, state);
    int64_t views = db.value<int64_t>("SELECT views FROM tiktok_post");
    EXPECT_EQ(views % 4, 0);
    EXPECT_GT(views, 4 * 1000);
    EXPECT_GE(db.value<int64_t>("SELECT followers FROM tiktok_account"), 10'500);
    EXPECT_EQ(db.value<int>("SELECT viral FROM tiktok_post"), 1);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM noti WHERE message LIKE 'TICTOK: A VIDEO WENT VIRAL +5%'"), 1);
}

TEST_F(Growth, APostOfTheOlderFeedsGoesViralOnce) {
    WeekState state = famous(80, 1'000'000);
    db.exec("INSERT INTO instagram (who, id, likes, month, year) "
            "VALUES (?, 1, 100, ?, ?)",
            who, state.week, state.year);
    db.exec("INSERT INTO instagram (who, id, likes, month, year) "
            "VALUES (?, 2, 100, ?, ?)",
            who, state.week, state.year - 1); // too old
    for (int i = 0; i < 300; i++) social::update(db, who, state);
    auto extras = social::extras::load(db, who, Platform::INSTAGRAPH);
    EXPECT_TRUE(extras[1].viral);
    EXPECT_FALSE(extras[2].viral);
    EXPECT_EQ(extras[1].count, 20);
    EXPECT_FALSE(extras[1].text.empty());
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM social_viral WHERE week = ?", state.abs()), 1);
}

TEST_F(Growth, NobodyFollowsBeforeTheInternet) {
    Market old(1980);
    old.open();
    old.db.exec("UPDATE data SET popularity = 90, ig_followers = 0, tw_followers = 0, subs = 0");
    for (int i = 0; i < 8; i++) old.week();
    EXPECT_EQ(old.db.value<int64_t>("SELECT ig_followers + tw_followers + subs FROM data"), 0);
}

TEST(FanTexts, AreKinderToThePopular) {
    struct Script : Random {
        std::vector<double> draws;
        double fraction() override {
            double next = draws.front();
            draws.erase(draws.begin());
            return next;
        }
    } random;
    auto at = [&](int roll, double popularity) {
        random.draws = {(roll - 0.5) / 100, 0};
        return social::text::comment(random, popularity);
    };
    std::string praise = at(1, 50), question = at(56, 50), verdict = at(81, 50);
    EXPECT_EQ(at(55, 50), praise);
    EXPECT_EQ(at(80, 50), question);
    EXPECT_EQ(at(100, 0), verdict);
    EXPECT_EQ(at(79, 99), praise);
    EXPECT_EQ(at(100, 99), question);
    random.draws = {0, 0.999, 0.999};
    EXPECT_TRUE(social::text::author(random).ends_with("999"));
}

TEST_F(Growth, FansDontRepeatEachOther) {
    social::text::insert(db, who, Platform::INSTAGRAPH, 1, 40, chance(), 50);
    EXPECT_EQ(db.value<int>("SELECT COUNT(DISTINCT text) FROM social_comment"), 40);
}

TEST_F(Growth, AProfileIsCleanedAndKeptForEachApp) {
    EXPECT_EQ(profile::cleanName(" Night\r\n\tBus "), "Night Bus");
    EXPECT_EQ(engine::utf8::count(profile::cleanName("ąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąąą")), 30);
    EXPECT_EQ(profile::cleanBio(Platform::INSTAGRAPH, "one\ntwo\nthree\nfour"), "one\ntwo\nthree");
    EXPECT_EQ(profile::cleanBio(Platform::TICTOK, std::string(100, 'x')).size(), 80);
    EXPECT_EQ(profile::cleanBio(Platform::FAKEBOOK, std::string(200, 'x')).size(), 101);

    profile::set(db, who, Platform::X, "It's me", "hello");
    profile::set(db, who, Platform::X, "   ", "it's a bio");
    EXPECT_EQ(profile::name(db, who, Platform::X, "Test"), "Test");
    EXPECT_EQ(profile::get(db, who, Platform::X).bio, "it's a bio");
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM x_profile"), 1);
    EXPECT_EQ(profile::get(db, who, Platform::INSTAGRAPH).bio, "");
    EXPECT_EQ(profile::picture(Platform::X, 1), "twitter1.jpg");
    EXPECT_EQ(profile::banner(Platform::FAKEBOOK, 1), "fb_cover1.jpg");
    EXPECT_EQ(profile::banner(Platform::INSTAGRAPH, 1), "");
}
