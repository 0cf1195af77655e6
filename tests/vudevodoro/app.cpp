// The upload platform's app, as it is tapped through; and its short numbers and times.
#include "career_player.h"
#include "core/i18n/i18n.h"
#include "phone/vudevodoro/look.h"

#include <set>

using namespace game;
using namespace game::vudevodoro;

TEST(PlatformApp, WritesNumbersAndTimesShort) {
    for (auto [number, text] : {std::pair{0.0, "0"},
                                {999, "999"},
                                {1000, "1K"},
                                {1500, "1.5K"},
                                {9999, "10K"},
                                {12'345, "12K"},
                                {12'500, "12K"},
                                {999'999, "1000K"},
                                {1'000'000, "1M"},
                                {2'500'000, "2.5M"},
                                {1'000'000'000, "1B"},
                                {-1500, "-1500"}})
        EXPECT_EQ(look::short_(number), text);
    struct Time {
        int abs, hour, now;
        const char* text;
    };
    for (auto [abs, hour, now, text] : {Time{10, 30, 10, "Tuesday"},
                                        {10, 200, 10, "Sunday"},
                                        {15, 0, 10, "Monday"},
                                        {9, 0, 10, "1 week ago"},
                                        {7, 0, 10, "3 weeks ago"},
                                        {6, 0, 10, "1 month ago"},
                                        {0, 0, 47, "11 months ago"},
                                        {0, 0, 95, "1 year ago"},
                                        {0, 0, 100, "2 years ago"}})
        EXPECT_EQ(look::ago(abs, hour, now), text);
    EXPECT_EQ(look::clock(look::length(129)), "3:59");
}

TEST(PlatformApp, CommentsBelongToTheirTrack) {
    std::vector<reads::Author> pool{{1, "Nova", "nova"}, {2, "Halo", "halo"}, {3, "Onyx", "onyx"}};
    ScTrack track{.artist = 2, .quality = 0.5, .seed = 77, .week = 100, .comments = 40};
    auto comments = look::comments(track, pool, 14);
    ASSERT_EQ(comments.size(), 14u);
    std::set<std::string> said;
    for (size_t i = 0; i < comments.size(); i++) {
        EXPECT_TRUE(i == 0 || comments[i].at >= comments[i - 1].at);
        EXPECT_EQ(comments[i].text, look::comments(track, pool, 14)[i].text);
        EXPECT_TRUE(said.insert(comments[i].text).second) << comments[i].text;
    }
}

TEST(PlatformApp, IsClosedBeforeItsYear) {
    CareerPlayer player(2006);
    player.enter("vudevodoro");
    EXPECT_TRUE(player.sees("VudevOdoro opens in 2007. The underground is not online yet."));
    player.tap("Upload");
    EXPECT_TRUE(player.sees("VudevOdoro opens in 2007."));
}

TEST(PlatformApp, ATrackPlaysAndIsTalkedAbout) {
    CareerPlayer player(2010);
    player.enter("vudevodoro");
    std::string hot =
        player.save().value<std::string>("SELECT title FROM sc_track WHERE hot = 1 ORDER BY last DESC, id "
                                         "DESC");
    player.tap("Discover").wait().scrollTo(hot).tap(hot).wait();
    EXPECT_EQ(player.scene(), "vudevodoro_track");
    player.tap("Comment").Player::wait(400);
    player.tap("underrated fr").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM sc_comment WHERE at = 0.5"), 1);
    EXPECT_FALSE(player.sees("0:20"));
    player.tap("play").Player::wait(2050);
    EXPECT_TRUE(player.sees("0:20")); // a second of the track in a tenth of its time
    player.tap("Repost").wait();
    EXPECT_TRUE(player.sees("Reposted"));
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "vudevodoro");
    player.tap("Library").wait().tap("Reposts").wait();
    EXPECT_TRUE(player.sees(hot));
}

TEST(PlatformApp, AllListsOfTheLibraryCanBeChosenInEveryLanguage) {
    CareerPlayer player(2010);
    for (int language = 1; language <= i18n::LANGUAGE_COUNT; language++) {
        globals.L = language;
        player.enter("vudevodoro", {{"tab", 5}});
        EXPECT_TRUE(player.sees(i18n::tr("Reposts"))) << i18n::language().name;
    }
    globals.L = i18n::ENGLISH;
}

TEST(PlatformApp, WhatIsSlidToItsEndGoesUp) {
    CareerPlayer player(2010);
    player.enter("vudevodoro").tap("Upload").wait();
    player.tap("Demo").wait();
    auto slide = [&](double to) {
        engine::Box knob = engine::script::find("slide")->object->screenBounds();
        player.drag(knob.x + 24, knob.y + 24, to, knob.y + 24, 200);
        player.Player::wait(1500);
    };
    slide(250);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM sc_track WHERE artist = 0"), 0);
    slide(310);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM sc_track WHERE artist = 0"), 1);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    EXPECT_TRUE(player.sees(player.save().value<std::string>("SELECT title FROM sc_track WHERE artist = 0")));
    EXPECT_TRUE(player.sees("@" + player.save().value<std::string>("SELECT handle FROM sc_artist WHERE id = 0")));
}
