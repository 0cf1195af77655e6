// The app of the micro-blog, as a player uses it.
#include "career_player.h"
#include "core/db/connection.h"
#include "engine/base/files.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/x/store.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <sstream>

using namespace game;

static void weeks(int count) {
    shell::commands::define();
    std::istringstream commands("weeks " + std::to_string(count));
    std::ostringstream answers;
    ASSERT_TRUE(engine::script::play(commands, answers)) << answers.str();
}

static double place() { return ui::page::list(*engine::scenes::view(engine::scenes::current()))->position(); }

TEST(MicroBlogApp, PublishesWordsWithAPhoto) {
    CareerPlayer player;
    player.enter("twitter").tap("add.png").tap("Post");
    EXPECT_TRUE(player.sees("Write something first."));
    player.type("What's happening?", std::string(281, 'a')).wait().tap("Post");
    EXPECT_TRUE(player.sees("Too long: 280 characters at most."));

    engine::device::answerPhotos(engine::files::path("resources:nophoto.jpg"));
    player.type("What's happening?", "Rehearsal, day one").wait().tap("Thread").tap("Add photo").wait();
    EXPECT_TRUE(player.sees("10 energy")) << "the kind is kept";
    player.tap("Post").wait();
    EXPECT_EQ(player.scene(), "x_home");
    EXPECT_TRUE(player.sees("Rehearsal, day one"));
    int64_t post = player.number("SELECT MAX(id) FROM social2_post");
    EXPECT_TRUE(ui::photo::exists(ui::photo::postName(1, post)));
    EXPECT_FALSE(ui::photo::exists(ui::photo::pendingName("twitter")));
    player.enter("x_profile", {{"tab", 3}});
    EXPECT_TRUE(player.sees("Rehearsal, day one"));
}

TEST(MicroBlogApp, KeepsPlacesAndLikes) {
    CareerPlayer player;
    weeks(8);
    player.enter("x_home");
    auto heart = [] { return *engine::script::find("love.png"); };
    player.tap(heart().x + 4, heart().y + 4).wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM x_like"), 1);
    for (int i = 0; i < 4; i++) player.drag(160, 500, 160, 100);
    player.wait();
    double there = place();
    EXPECT_GT(there, 800);
    player.tap("verified.png").wait();
    ASSERT_EQ(player.scene(), "x_profile");
    player.tap("Follow").wait();
    EXPECT_TRUE(player.sees("Following"));
    player.tap("Likes").wait();
    EXPECT_TRUE(player.sees("heart-fill.png"));
    player.tap("back").wait();
    ASSERT_EQ(player.scene(), "x_home");
    EXPECT_EQ(place(), there);
}

TEST(MicroBlogApp, SendsMessagesThatAreAnswered) {
    CareerPlayer player;
    int64_t artist = player.number("SELECT MIN(id) FROM x_account WHERE kind = 'artist'");
    player.enter("x_messages");
    EXPECT_TRUE(player.sees("Welcome to your inbox"));
    player.enter("x_profile", {{"id", artist}}).tap("Message").wait().tap("Send");
    EXPECT_TRUE(player.sees("Write something first."));
    player.type("Start a message", "Shall we write a song?").wait().tap("Send").wait();
    EXPECT_TRUE(player.sees("Sent. They usually answer by the end of the week."));
    weeks(1);
    player.enter("x_thread", {{"account", artist}});
    EXPECT_TRUE(player.sees("Shall we write a song?"));
    EXPECT_FALSE(player.sees("Sent. They usually answer by the end of the week."));
    EXPECT_EQ(x::store::thread(player.save(), 1, artist).size(), 2u);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM x_dm WHERE read = 0 AND account = " + std::to_string(artist)), 0);
}
