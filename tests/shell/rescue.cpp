// A save that was damaged while the game was away, and the way back to its copy.
#include "shell/rescue.h"
#include "career_player.h"
#include "core/security/saveguard.h"
#include "engine/app.h"
#include "engine/base/files.h"

#include <fstream>
#include <thread>

using namespace game;

namespace {

void title(Player& player) {
    engine::scenes::leaveTo("welcomeScreen");
    player.wait(4000);
}

void spoil(const std::string& name, std::streamoff at) {
    std::fstream file(engine::files::path(name), std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(at);
    file.write("################################################################", 64);
}

// One page of rows, so that the save still opens and only the storage's own check finds it.
void damageUnseen(const std::string& name) {
    constexpr std::streamoff PAGE = 4096;
    for (std::streamoff at = 10 * PAGE;; at += PAGE) {
        engine::files::copy(name, "trial.db");
        spoil("trial.db", at);
        try {
            db::Connection trial(engine::files::path("trial.db"));
            if (trial.has("data") && trial.value<int>("SELECT COUNT(*) FROM data") == 1 &&
                trial.value<std::string>("PRAGMA quick_check(1)") != "ok")
                return spoil(name, at);
        } catch (const db::Error&) {
        }
    }
}

} // namespace

TEST(Rescue, ADamagedSaveIsntPlayedOnAndItsCopyIs) {
    for (bool seen : {true, false}) {
        CareerPlayer player(1985);
        player.save().exec("UPDATE data SET cash = 4711");
        ASSERT_TRUE(security::saveguard::seal());
        title(player);
        ASSERT_TRUE(shell::rescue::copied());
        ASSERT_EQ(player.scene(), "welcomeScreen");

        seen ? spoil("data.db", 100) : damageUnseen("data.db"); // its first table, or somebody's rows
        title(player);
        for (int i = 0; i < 100 && player.scene() != "trouble"; i++) { // it is examined beside the game
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            player.wait(200);
        }
        ASSERT_EQ(player.scene(), "trouble");
        player.tap("PLAY ON FROM THE COPY").wait();
        EXPECT_NE(player.scene(), "trouble");
        EXPECT_EQ(player.number("SELECT cash FROM data"), 4711);
        EXPECT_TRUE(engine::files::exists("data.db.damaged"));

        // An edited save that the storage finds in order is played on; its changes don't get into the copy.
        player.save().exec("UPDATE data SET cash = 5000");
        title(player);
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        player.wait(500);
        EXPECT_EQ(player.scene(), "welcomeScreen");
        EXPECT_EQ(db::Connection(engine::files::path("data.db.copy")).value<int>("SELECT cash FROM data"), 4711);
    }
}
