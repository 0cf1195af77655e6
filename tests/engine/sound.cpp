/*
 * Plays two generated tones and checks when their end is told, which channel they get, and what
 * pause, rewind, fade and stop do to them. The fixture starts the engine over and writes the files
 * before it loads them. Tests then play, move the clock on with wait, and compare the notices
 * collected in heard, whose order matters.
 */
#include "engine/sound.h"

#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/time.h"
#include "tone.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Sound : testing::Test {
    std::vector<std::string> heard; // "cash", or "cash stopped"
    sound::Handle cash, song;
    Sound() {
        inside::startOver();
        files::setFolder("documents", testing::TempDir() + "sounds");
        // Written as .ogg and loaded below as .mp3: the loader finds the one under the name of the
        // other.
        files::write("cash.ogg", tone(400));
        files::write("song.ogg", tone(3000));
        cash = sound::load("cash.mp3");
        song = sound::stream("song.mp3");
    }
    std::function<void(bool)> notice(const std::string& name) {
        return [=, this](bool finished) { heard.push_back(finished ? name : name + " stopped"); };
    }
    void wait(double milliseconds) { inside::runUntil(clock::running() + milliseconds); }
};

} // namespace

using Heard = std::vector<std::string>;

TEST_F(Sound, GivesNoticeAfterItsRealLength) {
    ASSERT_NEAR(sound::seconds(cash), 0.4, 0.001);
    int channel = sound::play(cash, {.onEnd = notice("cash")});
    EXPECT_EQ(channel, 1);
    EXPECT_EQ(sound::play(cash, {.times = 2, .onEnd = notice("twice")}), 2);
    // With times = 0 it repeats without end until the limit stops it at 500 ms. The single cash
    // ends at 400 and the double one at 2 * 400 = 800, hence the order cash, song, twice.
    EXPECT_EQ(sound::play(song, {.channel = 32, .times = 0, .limit = 500, .onEnd = notice("song")}), 32);
    wait(390);
    EXPECT_TRUE(sound::playing(channel));
    wait(20);
    EXPECT_FALSE(sound::playing(channel));
    EXPECT_EQ(heard, Heard{"cash"});
    wait(1000);
    EXPECT_EQ(heard, (Heard{"cash", "song", "twice"}));
}

TEST_F(Sound, APauseMovesTheEndAndARewindBeginsAnew) {
    int channel = sound::play(song, {.onEnd = notice("song")});
    wait(2000);
    sound::pause(channel);
    wait(60000);
    EXPECT_TRUE(sound::paused(channel));
    sound::resume(channel);
    wait(900);
    // 2000 + 900 ms have been played, as the pause doesn't count. The rewind starts the 3000 ms
    // again, so nothing may be heard after another 2900.
    sound::rewind(channel);
    wait(2900);
    EXPECT_TRUE(heard.empty());
    wait(200);
    EXPECT_EQ(heard, Heard{"song"});
}

TEST_F(Sound, ANewSoundTakesItsChannelAndStoppingIsTold) {
    sound::play(song, {.channel = 5, .onEnd = notice("first")});
    sound::play(song, {.channel = 5, .onEnd = notice("second")});
    wait(10);
    EXPECT_EQ(heard, Heard{"first stopped"});
    sound::stop(0);
    sound::stop(5);
    wait(5000);
    EXPECT_EQ(heard, (Heard{"first stopped", "second stopped"}));
}

TEST_F(Sound, ReservedAndBusyChannelsArentChosen) {
    sound::reserve(2);
    // The engine's own choice never lands on 2, yet a play that names 2 gets it. Channels end at
    // 32, so 33 gives 0.
    for (int i = 1; i <= 31; i++) EXPECT_NE(sound::play(song), 2);
    EXPECT_EQ(sound::play(song), 0) << "all are taken";
    EXPECT_EQ(sound::play(song, {.channel = 2}), 2);
    EXPECT_EQ(sound::play(song, {.channel = 33}), 0);
}

TEST_F(Sound, SettingTheVolumeEndsAFade) {
    sound::setVolume(7, 0.5);
    sound::play(song, {.channel = 7});
    sound::fade(7, 0, 1000);
    wait(500);
    EXPECT_NEAR(sound::volume(7), 0.25, 0.01);
    sound::setVolume(7, 0.8);
    // 500 + 600 ms is past the fade's 1000, so a fade still alive would have brought the volume to
    // 0.
    wait(600);
    EXPECT_DOUBLE_EQ(sound::volume(7), 0.8);
}

TEST_F(Sound, MissingAndBrokenFilesPlayNothing) {
    files::write("broken.ogg", "OggS but no more");
    EXPECT_EQ(sound::load("broken.mp3"), 0);
    EXPECT_EQ(sound::load("missing.mp3"), 0);
    EXPECT_EQ(sound::play(0, {.onEnd = notice("nothing")}), 0);
    wait(100);
    EXPECT_TRUE(heard.empty());
}
