#include "engine/sound.h"

#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/time.h"

#include <cmath>
#include <gtest/gtest.h>
#include <vorbis/vorbisenc.h>

using namespace engine;

namespace {

// A quiet tone of so many milliseconds.
std::string tone(int milliseconds) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 1, 44100, 0.1f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    ogg_packet packets[3], packet;
    ogg_page page;
    std::string file;
    auto keep = [&] { file.append((char*)page.header, page.header_len).append((char*)page.body, page.body_len); };
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& header : packets) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page)) keep();
    int samples = 44100 * milliseconds / 1000;
    float* left = vorbis_analysis_buffer(&state, samples)[0];
    for (int i = 0; i < samples; i++) left[i] = 0.1f * std::sin(i * 0.05f);
    vorbis_analysis_wrote(&state, samples);
    vorbis_analysis_wrote(&state, 0);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        while (vorbis_bitrate_flushpacket(&state, &packet)) {
            ogg_stream_packetin(&stream, &packet);
            while (ogg_stream_pageout(&stream, &page)) keep();
        }
    }
    while (ogg_stream_flush(&stream, &page)) keep();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

struct Sound : testing::Test {
    std::vector<std::string> heard; // "cash", or "cash stopped"
    sound::Handle cash, song;
    Sound() {
        inside::startOver();
        files::setFolder("documents", testing::TempDir() + "sounds");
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
