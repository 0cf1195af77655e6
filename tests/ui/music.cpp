#include "ui/music.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/sound.h"
#include "engine/time.h"
#include "tone.h"
#include "ui/scene.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace game;
namespace music = ui::music;
namespace sound = engine::sound;

namespace {

// Three tracks of eight seconds.
struct Music : testing::Test {
    db::Connection save{":memory:"};
    std::string resources = engine::files::path("resources:");

    Music() {
        engine::inside::startOver();
        engine::files::setFolder("documents", testing::TempDir() + "music");
        std::string folder = testing::TempDir() + "resources/audio";
        std::filesystem::create_directories(folder);
        std::ofstream(folder + "/tracks.json") << R"({"composer": "Nobody", "tracks": [
            {"file": "audio/1.ogg", "title": "One", "seconds": 8}, {"file": "audio/2.ogg", "title": "Two", "seconds": 8},
            {"file": "audio/3.ogg", "title": "Three", "seconds": 8, "by": "Somebody"}]})";
        engine::files::setFolder("resources", testing::TempDir() + "resources");
        music::startOver();
        for (const char* file : {"audio/1.ogg", "audio/2.ogg", "audio/3.ogg"})
            engine::files::write(file, tone(8000));
        save.exec("CREATE TABLE game (tutorial INT)");
        save.exec("INSERT INTO game VALUES (1)");
        globals.db = &save;
    }
    ~Music() override {
        music::onChange();
        sound::stop(music::CHANNEL);
        globals.db = nullptr;
        engine::files::setFolder("resources", resources);
        music::startOver();
    }
    void switchOff() { save.exec("UPDATE game SET tutorial = 0"); }
    void wait(double milliseconds) { engine::inside::runUntil(engine::clock::running() + milliseconds); }
};

} // namespace

TEST_F(Music, PlaysAllTracksAndStartsOver) {
    music::start();
    wait(2500);
    EXPECT_EQ(music::current().elapsed, 2);
    wait(8000);
    EXPECT_EQ(music::current().title, "Two");
    wait(16000);
    EXPECT_EQ(music::current().index, 1);
    EXPECT_TRUE(music::current().playing);
}

TEST_F(Music, GoesBackToTheStartOfATrackOnceItHasPlayedForAWhile) {
    music::start();
    wait(5500);
    music::previous();
    EXPECT_EQ(music::current().index, 3); // five counted seconds are not more than five
    wait(6500);
    music::previous();
    EXPECT_EQ(music::current().index, 3);
    EXPECT_EQ(music::current().elapsed, 0);
    music::next();
    EXPECT_EQ(music::current().index, 1);
}

TEST_F(Music, PlaysOnlyWhatIsPickedWhileItIsSwitchedOff) {
    switchOff();
    music::start();
    EXPECT_FALSE(sound::playing(music::CHANNEL));
    music::play(2);
    wait(3000);
    EXPECT_FALSE(music::current().playing);
    music::play(2, true);
    wait(3000);
    EXPECT_TRUE(music::current().playing);
    wait(20000);
    EXPECT_EQ(music::current().index, 2); // nothing follows it
    EXPECT_FALSE(music::current().playing);
}

TEST_F(Music, GoesOnWhereItWasPaused) {
    music::start();
    wait(3500);
    music::toggle();
    wait(10000);
    EXPECT_EQ(music::current().elapsed, 3);
    music::toggle();
    wait(1500);
    EXPECT_EQ(music::current().elapsed, 4);
    sound::pause(music::CHANNEL); // as other screens do
    EXPECT_FALSE(music::current().playing);
    music::toggle();
    EXPECT_TRUE(music::current().playing);
    EXPECT_EQ(music::current().index, 1);
}

TEST_F(Music, TellsItsListenersUntilTheyAreRemoved) {
    int heard = 0;
    music::onChange([] { throw std::runtime_error("one that fails"); });
    music::onChange([&] { heard++; });
    music::start();
    wait(2500);
    EXPECT_EQ(heard, 3);
    music::onChange();
    wait(2000);
    EXPECT_EQ(heard, 3);
}

// The page that listened is gone without having said so.
TEST_F(Music, ForgetsItsListenersWhenTheGameStartsAnew) {
    int heard = 0;
    music::onChange([&] { heard++; });
    engine::app::start({.window = false, .documents = testing::TempDir() + "music"});
    ui::start();
    music::start();
    wait(1500);
    EXPECT_EQ(heard, 0);
}
