// The apps as they are while the posting engine sleeps.
#include "career_player.h"
#include "engine/widgets.h"
#include "market.h"
#include "phone/classic/model.h"
#include "phone/classic/store.h"

#include <gtest/gtest.h>

using namespace game;
namespace model = classic::model;
namespace store = classic::store;

TEST(ClassicPosts, BringWhatTheirTablesSay) {
    model::Standing standing{.followers = 50'000, .popularity = 50, .level = 0.6};
    auto draws = [&](model::Reach (*post)(const model::Standing&, Random&),
                     std::initializer_list<double> fractions) {
        scriptChance(fractions);
        return post(standing, chance());
    };
    EXPECT_EQ(draws(model::photo, {0.4, 0.5}).followers, 2500); // 40 of 20 to 70
    EXPECT_EQ(draws(model::tweet, {0.4, 0.5, 0}).followers, 1200);
    standing.buzz = 6;
    EXPECT_EQ(draws(model::photo, {0.4, 0.5}).followers, 416);
    standing = {.followers = 0, .popularity = 50};
    EXPECT_EQ(draws(model::photo, {0.4, 0.5}).likes, 0);
    EXPECT_EQ(draws(model::video, {0, 0}).views, 100);
    standing = {.followers = 450'000'000, .popularity = 100};
    EXPECT_EQ(draws(model::photo, {0.99}).followers, 0);
    EXPECT_GT(draws(model::tweet, {0.99}).followers, 0);
    EXPECT_EQ(model::popularity(3, 1), 3);
    EXPECT_EQ(model::popularity(3, 16), 0.1);
    EXPECT_EQ(model::popularity(3, 31), 0);
}

TEST(ClassicPosts, ArePaidTogetherOrNotAtAllAndLeaveNothingBehind) {
    Market career(1995);
    career.open();
    auto& db = career.db;
    db.exec("UPDATE data SET weekpoints = 9, popularity = 20, ig_followers = 50000");
    int64_t first = store::photo(db, 1).id;
    EXPECT_EQ(db.value<int>("SELECT weekpoints FROM data"), 4);
    EXPECT_EQ(db.value<double>("SELECT popularity FROM data"), 23);
    EXPECT_EQ(db.value<int>("SELECT buzzX FROM data"), 6);
    EXPECT_FALSE(store::photo(db, 1));
    EXPECT_EQ(store::photos(db, 1).size(), 1u);

    db.exec("INSERT INTO social_viral (who, platform, post, week) VALUES (1, 'ig', ?, 5)", first);
    db.exec("INSERT INTO social_comment (who, platform, post, author, text) "
            "VALUES (1, 'ig', ?, '@fan', 'hi')",
            first);
    store::remove(db, 1, Platform::INSTAGRAPH, first);
    db.exec("UPDATE data SET weekpoints = 100");
    EXPECT_EQ(store::photo(db, 1).id, first);
    EXPECT_TRUE(social::extras::load(db, 1, Platform::INSTAGRAPH).empty());
    db.exec("UPDATE data SET jail = 2");
    EXPECT_FALSE(store::tweet(db, 1, "hello"));
}

TEST(ClassicPosts, AreWrittenOnTheirScreens) {
    CareerPlayer player(1995);
    player.enter("twitter").tap("add.png").type("What's happening?", "no").tap("energy.png");
    EXPECT_TRUE(player.sees("MIN. 3"));
    player.type("What's happening?", "it's me").tap("energy.png");
    EXPECT_TRUE(player.sees("it's me"));

    engine::device::answerPhotos(""); // the picker is cancelled: nothing is posted, nothing paid
    player.enter("ig_new").tap("UPLOAD");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM instagram"), 0);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 95);
}
