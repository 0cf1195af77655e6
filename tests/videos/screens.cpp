// From the idea to the audience, by the player's own finger.
#include "career_player.h"
#include "engine/base/files.h"
#include "music/video/store.h"

#include <gtest/gtest.h>

using namespace game;

TEST(VideoScreens, FromTheIdeaToTheAudience) {
    CareerPlayer player(2010);
    db::Connection& db = player.save();
    db.exec("UPDATE data SET cash = 500000, weekpoints = 100");
    db.exec("INSERT INTO songs (who, id, title, album, album2, power, luck, quality, feat1, feat2, feat3, "
            "released, month, "
            "year, views, newviews, views2, promo, label) VALUES (1, 7, 'Night Bus', 1, 0, 100, 1, 5, '-', '-', "
            "'-', 1, 1, "
            "2010, 0, 0, 0, 0, 0)");
    db.exec("INSERT INTO item_genre (who, kind, id, genre) VALUES (1, 'song', 7, 'Rock')");

    player.enter("unr_vid").tap("No videos yet").tap("Night Bus").tap("Music video");
    EXPECT_TRUE(player.sees("Night Bus · Rock"));
    player.tap("Story");
    int64_t cost = video::store::planCost(
        db, 1, {.genre = "Rock", .concept_ = "story", .theme = "heartbreak", .price = 150, .dir = 1.02});
    player.tap("START THE SHOOT").wait(1000).tap("Performance").tap("Story").tap("START THE SHOOT");
    EXPECT_EQ(player.scene(), "video_plan"); // it asks, again after each change
    player.wait(1000).tap("FOR SURE?").wait();
    EXPECT_EQ(player.scene(), "video_diary");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 500'000 - cost);

    db.exec("UPDATE video_prod SET eventKey = 'reshoot'");
    player.enter("unr_vid").tap("Night Bus").tap("Keep what we have");
    EXPECT_FALSE(player.sees("A DECISION"));
    db.exec("UPDATE video_prod SET weeksLeft = 0");
    WeekTotals totals{&db, 1};
    video::store::advance(db, 1, totals);

    player.enter("unr_vid").tap("Night Bus").tap("UPLOAD ON UTUBE");
    EXPECT_EQ(player.scene(), "createcover4");
    EXPECT_TRUE(engine::files::exists("video7.jpg")); // the picture from the set
    player.tap("USE THIS PICTURE");
    player.enter("unr_vid").tap("Night Bus");
    EXPECT_TRUE(player.sees("Official music video"));
}
