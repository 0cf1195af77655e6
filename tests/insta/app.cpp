// The app of the photo network, as a player uses it.
#include "career_player.h"
#include "core/db/connection.h"
#include "engine/touch.h"
#include "phone/insta/store.h"
#include "ui/page.h"

#include <algorithm>
#include <sstream>

using namespace game;

namespace {

struct PhotoApp : testing::Test {
    CareerPlayer player{2015};
    int64_t number(const std::string& select) { return player.number(select); }
    static double place() { return ui::page::list(*engine::scenes::view("ig"))->position(); }
    static void weeks(int count) {
        shell::commands::define();
        std::istringstream commands("weeks " + std::to_string(count));
        std::ostringstream answers;
        ASSERT_TRUE(engine::script::play(commands, answers)) << answers.str();
    }
};

} // namespace

TEST_F(PhotoApp, KeepsPlacesAndMovesCounts) {
    player.enter("ig").tap("love.png", 2).wait();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_like"), 1);
    EXPECT_TRUE(player.sees("heart-fill.png"));
    EXPECT_EQ(place(), 0);
    player.tap(160, 300).tap(160, 300).wait();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_like"), 1) << "a double tap never takes a like away";
    player.tap("heart-fill.png").wait().tap(160, 300).tap(160, 300).wait();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_like"), 1);

    for (int i = 0; i < 3; i++) player.drag(160, 500, 160, 100);
    player.wait();
    double there = place();
    EXPECT_GT(there, 600);
    player.tap("comment.png").wait();
    ASSERT_TRUE(player.sees("Comments"));
    std::string author = engine::script::texts()[1].text;
    player.type("Add a comment for " + author + "...", "so calm").tap("Post").wait();
    EXPECT_TRUE(player.sees("so calm"));
    player.tap("back").wait();
    EXPECT_EQ(place(), there);
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_comment WHERE mine = 1"), 1);
}

TEST_F(PhotoApp, WalksOnThroughStories) {
    std::vector<insta::store::StoryGroup> groups = insta::store::stories(player.save(), 1);
    ASSERT_GE(groups.size(), 2u);
    player.enter("ig");
    auto texts = engine::script::texts(); // a long name loses its end
    auto first = std::ranges::find_if(
        texts, [&](const auto& seen) { return seen.text.starts_with(groups[0].stories[0].handle.substr(0, 5)); });
    ASSERT_NE(first, texts.end());
    player.tap(first->x + first->width / 2, first->y + first->height / 2);
    size_t shown = groups[0].stories.size();
    EXPECT_EQ(number("SELECT SUM(seen) FROM ig_story"), 1);
    player.wait(4300 * double(shown)); // by itself to the next account
    EXPECT_TRUE(player.sees(groups[1].stories[0].handle));
    player.tap("Send message").wait().type("Message...", "  ").tap("Send").wait();
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_dm"), 0);
    player.type("Message...", "hello from the bus").tap("Send").wait();
    EXPECT_TRUE(player.sees("hello from the bus"));
    player.tap("back").wait();
    EXPECT_TRUE(player.sees("Your story"));
}

TEST_F(PhotoApp, FollowsAndAnswers) {
    player.enter("ig", {{"tab", "search"}}).type("Search", "soundwave").submit().wait();
    EXPECT_TRUE(player.sees("1 account for \"soundwave\""));
    player.tap("soundwavegear").wait().tap("Follow").wait(300);
    EXPECT_TRUE(player.sees("Following soundwavegear"));
    EXPECT_EQ(number("SELECT followers FROM ig_account WHERE handle = 'soundwavegear'"), 1'200'001);
    player.tap("back").wait().tap("Profile").wait().tap("menu.png").wait();
    EXPECT_TRUE(player.sees("26 following"));
    weeks(1);
    player.enter("ig").tap("love.png").wait();
    EXPECT_TRUE(player.sees("This week"));
    EXPECT_EQ(number("SELECT COUNT(*) FROM ig_notice WHERE read = 0"), 0);
    player.tap("Follow").wait();
    EXPECT_TRUE(player.sees("Following"));
}

TEST_F(PhotoApp, PostsShowAtOnce) {
    player.enter("ig", {{"tab", "profile"}});
    EXPECT_TRUE(player.sees("New music soon"));
    player.tap("New").wait().tap("Reel").type("Write a caption...", "my day").tap("Post").wait();
    EXPECT_TRUE(player.sees("my day"));
    player.tap("Home").wait();
    EXPECT_TRUE(player.sees("my day"));
    player.drag(160, 500, 160, 300, 1500)
        .wait()
        .tap("bookmark.png")
        .wait()
        .tap("Profile")
        .wait()
        .tap("bookmark.png")
        .wait();
    EXPECT_TRUE(player.sees("my day"));
    player.tap("my day").wait();
    EXPECT_TRUE(player.sees("Reels"));
}
