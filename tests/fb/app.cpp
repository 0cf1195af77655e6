// The app of the friends network, as a player uses it.
#include "career_player.h"
#include "engine/base/files.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/fb/store.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <sstream>

using namespace game;
namespace store = fb::store;

static void weeks(int count) {
    shell::commands::define();
    std::istringstream commands("weeks " + std::to_string(count));
    std::ostringstream answers;
    ASSERT_TRUE(engine::script::play(commands, answers)) << answers.str();
}

static double place() { return ui::page::list(*engine::scenes::view("fakebook"))->position(); }

TEST(FriendsApp, AHeldFingerOffersReactionsAndADragScrolls) {
    CareerPlayer player;
    weeks(2);
    player.enter("fakebook").drag(160, 500, 160, 300).Player::wait(4000);
    double there = place();
    EXPECT_GT(there, 100);
    auto like = [] { return *engine::script::find("Like"); };
    auto reactions = [&] { return player.number("SELECT COUNT(*) FROM fb_react"); };
    double x = like().x + 5, y = like().y + 5;
    engine::script::down(x, y);
    engine::script::wait(500);
    engine::script::up(x, y);
    EXPECT_EQ(reactions(), 0) << "a finger that is lifted after a hold likes nothing";
    player.wait().tap("haha").wait();
    EXPECT_EQ(player.save().value<std::string>("SELECT kind FROM fb_react"), "haha");
    EXPECT_TRUE(player.sees("Haha"));
    EXPECT_EQ(place(), there);
    player.tap("Haha").wait();
    EXPECT_EQ(reactions(), 0);
    player.drag(like().x + 5, like().y + 5, like().x + 5, like().y - 100).Player::wait(4000);
    EXPECT_EQ(reactions(), 0);
    EXPECT_NE(place(), there);
}

TEST(FriendsApp, PublishesAPhotoAndKeepsThePlacesBelowIt) {
    CareerPlayer player;
    weeks(1);
    engine::device::answerPhotos(engine::files::path("resources:nophoto.jpg"));
    player.enter("fakebook").tap("What's on your mind?").wait().tap("Photo/video").wait();
    EXPECT_TRUE(ui::photo::exists("fb_pending1.jpg"));
    player.tap("back").wait().tap("What's on your mind?").wait(); // it waits for the next post
    player.scrollTo("Feeling/activity").tap("Feeling/activity").tap("Feeling/activity").tap("Post").wait();
    EXPECT_TRUE(player.sees("- feeling grateful."));
    int64_t post = player.number("SELECT MAX(id) FROM fb_post WHERE author = 0 AND kind = 'photo'");
    EXPECT_TRUE(ui::photo::exists("fb_post1_" + std::to_string(post) + ".jpg"));
    EXPECT_FALSE(ui::photo::exists("fb_pending1.jpg"));

    player.drag(160, 500, 160, 200).Player::wait(4000);
    double there = place();
    player.tap("Comment").wait().type("Write a comment...", "First!").submit().wait();
    EXPECT_TRUE(player.sees("First!"));
    player.tap("back").wait();
    EXPECT_EQ(place(), there);
    for (int i = 0; i < 2; i++) EXPECT_TRUE(store::publish(player.save(), 1, {.text = "Hello"}));
    player.tap("Share");
    EXPECT_TRUE(player.sees("You've posted 3 times this week. Try again next week."));
}

TEST(FriendsApp, ConfirmsFriendsAndReadsNotices) {
    CareerPlayer player;
    weeks(6);
    int64_t requests = store::requests(player.save(), 1), unread = store::unread(player.save(), 1);
    ASSERT_GT(unread, 0);
    player.enter("fakebook").tap("Friends").wait().tapThrice("Confirm");
    EXPECT_EQ(store::requests(player.save(), 1), requests - 1);
    player.tap("Alerts").wait();
    EXPECT_TRUE(player.sees("New"));
    EXPECT_EQ(store::unread(player.save(), 1), 0);
    player.tap("Home").wait().tap("Alerts").wait();
    EXPECT_TRUE(player.sees("Earlier"));
    EXPECT_FALSE(player.sees("New"));
    // A post that is gone closes its own page.
    player.save().exec("INSERT INTO fb_notice (who, id, abs, kind, account, post, text, read) "
                       "VALUES (1, NULL, 1, 'react', 0, 999999, 'Somebody liked it.', 0)");
    player.tap("Home").wait().tap("Alerts").wait().tap("Somebody liked it.").wait();
    EXPECT_TRUE(player.sees("Earlier"));
}

TEST(FriendsApp, ASearchThatWasLeftStillHasItsKeyboard) {
    CareerPlayer player;
    weeks(1);
    player.enter("fakebook").tap("search").wait().type("Search Fakebook", "a").tap("back").wait(100);
    engine::script::submit(); // while the page slides away
    player.wait();
    EXPECT_TRUE(player.sees("What's on your mind?"));
}
