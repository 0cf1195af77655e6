// Amazone Music and Pear Music for Artists, as a player uses them.
#include "career_player.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

using namespace game;

TEST(AmazoneApp, GoesLiveOnceAMonth) {
    CareerPlayer player(2016);
    int64_t cash = player.number("SELECT cash FROM data");
    player.enter("amazone").tap("Live").wait();
    player.tap("Go live").wait();
    EXPECT_GT(player.number("SELECT cash FROM data"), cash);
    EXPECT_FALSE(player.sees("Go live")) << player.texts();
}

TEST(AmazoneApp, CountsTheWeeksToPrimeDay) {
    CareerPlayer player(2016);
    for (auto [week, shown] :
         {std::pair(27, "Weeks to go: 1"), {28, "Today: three times the store sales"}, {29, "Weeks to go: 47"}}) {
        player.save().exec("UPDATE data SET week = ?", week);
        EXPECT_TRUE(player.enter("amazone", {{"tab", "store"}}).sees(shown)) << player.texts();
    }
}

TEST(ArtistApps, PitchOneSongAtATimeToEachService) {
    CareerPlayer player(2016);
    write(player.save(), 1, {.title = "First"});
    write(player.save(), 1, {.title = "Second"});
    player.enter("amazone", {{"tab", "music"}}).tap("PITCH", 2).wait();
    EXPECT_TRUE(player.sees("Pending"));
    player.enter("pear", {{"tab", 3}}).scrollTo("First");
    EXPECT_FALSE(player.sees("Pending"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM platform_pitch"), 1);
}

TEST(PearApp, AsksForFameBeforeAnInterview) {
    CareerPlayer player(2016);
    player.save().exec("UPDATE data SET popularity = 29");
    EXPECT_TRUE(player.enter("pear", {{"tab", 2}}).sees("Needs popularity 30"));
    player.save().exec("UPDATE data SET popularity = 30");
    player.enter("pear", {{"tab", 2}}).tap("Give an interview").Player::wait(100);
    EXPECT_TRUE(player.sees("Release a song first")) << player.texts();
}
