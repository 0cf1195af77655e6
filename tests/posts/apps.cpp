// The apps on which the player posts, used as a player uses them.
#include "career/record.h"
#include "career_player.h"
#include "engine/base/files.h"
#include "engine/widgets.h"
#include "phone/social2/store.h"
#include "phone/social2/view.h"
#include "phone/utube/analytics.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;
namespace store = social2::store;
namespace view = social2::view;

namespace {

struct Apps : testing::Test {
    CareerPlayer player{2005};
    std::string lastCaption() {
        return player.save().value<std::string>("SELECT caption FROM social2_post ORDER BY id DESC");
    }
};

} // namespace

TEST(PostFigures, AreShort) {
    struct {
        double n;
        const char* text;
    } counts[] = {{-5, "-5"},     {0, "0"},       {950, "950"},    {1099, "1K"},
                  {1100, "1.1K"}, {1250, "1.2K"}, {10'000, "10K"}, {1.5e9, "1.5B"}};
    for (const auto& [n, text] : counts) EXPECT_EQ(view::count(n), text);
    career::Record now{.week = 5, .year = 2010};
    EXPECT_EQ(view::ago(2010, 6, now), "this week");
    EXPECT_EQ(view::ago(2009, 6, now), "47w");
    EXPECT_EQ(view::ago(2009, 5, now), "1y");
    EXPECT_EQ(view::handle("Big\tSam Ż"), "@bigsamż");
    EXPECT_EQ(view::sentence("HOT TAKE"), "Hot take");
}

TEST(Analytics, CompareAPeriodWithTheOneBefore) {
    using namespace utube::analytics;
    std::vector<store::Week> history;
    for (int i = 0; i < 9; i++)
        history.push_back({.abs = i, .views = 10 * (i + 1), .followers = 100 * i, .money = 1});
    Figures views = figures(history, Metric::VIEWS, 4);
    EXPECT_EQ(views.weeks, (std::vector<double>{60, 70, 80, 90}));
    EXPECT_EQ(views.before, 20 + 30 + 40 + 50);
    EXPECT_NEAR(*views.change(), 114.3, 0.1);
    EXPECT_EQ(figures(history, Metric::SUBSCRIBERS, 4).before, 400);
    history.erase(history.begin());
    EXPECT_EQ(figures(history, Metric::VIEWS, 4).before, 140);
    EXPECT_FALSE(figures(history, Metric::SUBSCRIBERS, 4).before); // nobody knows how many came in the first week
    EXPECT_FALSE(figures(history, Metric::REVENUE, 4).change());
}

TEST_F(Apps, AVideoIsPostedWithItsPictureAndWords) {
    engine::files::copy("resources:nophoto.jpg", "picked.jpg");
    player.enter("tiktok").tap("create.png");
    engine::device::answerPhotos(""); // the picker is cancelled
    player.tap("Add a picture");
    EXPECT_TRUE(player.sees("Add a picture"));
    engine::device::answerPhotos(engine::files::path("picked.jpg"));
    player.tap("Add a picture").tap("create.png");
    EXPECT_TRUE(player.sees("Picture attached"));
    player.tap("Post").type("Write a caption...", " 🎵🔥 ").tap("Post", 2);
    EXPECT_EQ(lastCaption(), "🎵🔥");
    int64_t id = player.number("SELECT id FROM social2_post");
    EXPECT_TRUE(engine::files::exists("social2_post1_" + std::to_string(id) + ".jpg"));
    EXPECT_FALSE(engine::files::exists("social2_pending_tiktok1.jpg"));
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 95);
}

TEST_F(Apps, AListOfPostsClosesWithATapBesideIt) {
    player.enter("ig").tap("Create").wait(500);
    ASSERT_TRUE(player.sees("Collab"));
    player.tap(160, 100).wait(500);
    EXPECT_FALSE(player.sees("Collab"));
}

TEST_F(Apps, ARefusedPostCostsNothingAndKeepsItsWords) {
    player.enter("yt").tap("Upload").tap("Vlog").type("Write a caption...", std::string(151, 'x')).tap("Post");
    EXPECT_TRUE(player.sees("Too long: 150 characters at most."));
    player.type("Write a caption...", "my day");
    player.save().exec("UPDATE data SET weekpoints = 14");
    player.tap("Post");
    EXPECT_TRUE(player.sees("NEEDS 15 ENERGY"));
    EXPECT_TRUE(player.sees("my day"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM social2_post"), 0);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 14);
}

TEST_F(Apps, SuggestWhatWasntPostedForLongest) {
    constexpr int LINES = 9; // that a vlog may have
    auto post = [&] {
        player.save().exec("UPDATE data SET weekpoints = 100");
        player.enter("yt").tap("Upload").tap("Vlog").tap("Post");
        return lastCaption();
    };
    std::vector<std::string> lines;
    for (int i = 0; i < LINES; i++) lines.push_back(post());
    EXPECT_EQ(std::set<std::string>(lines.begin(), lines.end()).size(), lines.size());
    EXPECT_EQ(post(), lines[0]);
}

TEST_F(Apps, AChannelIsNamedAndReadsItsFigures) {
    player.save().exec("UPDATE data SET subs = 999");
    player.enter("yt");
    EXPECT_TRUE(player.sees("Partner Program · 1 to go"));
    player.tap("edit.png").type("Young Glowmont", "My Channel").tap("Save");
    EXPECT_TRUE(player.sees("My Channel"));
    player.wait(500).tap("Analytics");
    EXPECT_TRUE(player.sees("Analytics start after your first week"));
}
