// DISTRIBUTION, as a player uses it.
#include "career_player.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

TEST(Distribution, AnAdvanceIsPaidBackBeforeTheDistributorMayGo) {
    CareerPlayer player(2016);
    player.save().exec("UPDATE distribution SET key = 'amuze', lastNet = 500");
    player.save().exec("INSERT INTO dist_advance (who, key, amount, left, state) "
                       "VALUES (1, 'amuze', 10000, 10000, 'offer')");
    int64_t cash = player.number("SELECT cash FROM data");
    player.enter("distribution").tap("ACCEPT");
    EXPECT_TRUE(player.sees("$10,000 of $10,000 left"));
    EXPECT_EQ(player.number("SELECT cash FROM data"), cash + 10000);
    player.Player::wait(1000);
    player.tap("SWITCH");
    EXPECT_TRUE(player.sees("RECOUP THE ADVANCE FIRST"));
    player.save().exec("UPDATE dist_advance SET left = 0, state = 'done'");
    player.enter("distribution").tap("SWITCH");
    EXPECT_TRUE(player.sees("NOW WITH CD BABIE"));
}

TEST(Distribution, CanBeChangedOnTheWayToARelease) {
    CareerPlayer player(2006);
    player.save().exec("UPDATE distribution SET key = 'tunecorp'");
    int64_t song = game::write(player.save(), 1, {.title = "Night Bus"});
    player.enter("createcover", {{"id", song}}).tap("TuneCorp release fee").wait().tap("SWITCH").wait();
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "createcover");
    EXPECT_TRUE(player.sees("Night Bus") && player.sees("CD Babie release fee"));
}

TEST(Distribution, WaitsForTheInternet) {
    CareerPlayer player(1995);
    player.enter("distribution");
    EXPECT_TRUE(player.sees("None yet - the first one opens in 1998."));
    player.save().exec("UPDATE data SET year = 1999");
    player.enter("distribution");
    EXPECT_TRUE(player.sees("CD Babie") && player.sees("FROM 2001"));
    EXPECT_FALSE(player.sees("CURRENT") || player.sees("SWITCH"));
}
