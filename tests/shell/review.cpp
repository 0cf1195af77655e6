#include "core/db/connection.h"
#include "engine/base/files.h"
#include "engine/widgets.h"
#include "player.h"
#include "shell/review/prompt.h"
#include "shell/start.h"

using namespace game;
namespace prompt = review::prompt;

namespace {

struct Review : Player {
    Review() {
        shell::start();
        globals.Who = 1;
        engine::scenes::enter("credits");
    }
    bool asksAfter(int weeks, const char* kind) {
        for (int i = 0; i < weeks; i++) prompt::noteWeek();
        return prompt::maybeAsk(*engine::scenes::view(scene()), kind);
    }
    std::string file() { return engine::files::read("review_prompt.txt").value_or(""); }
};

} // namespace

TEST(Review, AsksOnceWithTheTwelfthWeek) {
    Review player;
    EXPECT_FALSE(player.asksAfter(11, "week"));
    EXPECT_TRUE(player.asksAfter(1, "week"));
    EXPECT_EQ(player.file(), "shown=1\nweeks=12\n");
    player.wait(600);
    EXPECT_FALSE(player.sees("Enjoying GLOWMONT?"));
    player.wait(500).tap(160, 20); // what lies behind doesn't answer
    EXPECT_EQ(player.scene(), "credits");
    engine::device::answer("review", false);
    player.tap("Rate on Google Play").wait(300);
    EXPECT_FALSE(player.sees("Enjoying GLOWMONT?"));
    auto asked = [](const char* kind) {
        for (const engine::device::Request& request : engine::device::requests())
            if (request.kind == kind) return true;
        return false;
    };
    EXPECT_TRUE(asked("review"));
    EXPECT_TRUE(asked("link")); // the store's page in its place
    EXPECT_FALSE(player.asksAfter(20, "year"));
    EXPECT_EQ(player.file(), "shown=1\nweeks=12\n");
}

TEST(Review, AsksEarlierAtTheEndOfAYear) {
    Review player;
    EXPECT_FALSE(player.asksAfter(5, "year"));
    EXPECT_TRUE(player.asksAfter(1, "year"));
    engine::scenes::leaveTo("help"); // before the card has come
    player.wait(1000);
    EXPECT_FALSE(player.sees("Enjoying GLOWMONT?"));
    EXPECT_EQ(player.file(), "shown=1\nweeks=6\n");
}

TEST(Review, LeavesTheDeadAloneAndCountsFromZeroWhereTheFileIsBroken) {
    Review player;
    engine::files::write("review_prompt.txt", "weeks=many\n");
    globals.db->exec("INSERT INTO data (who, jail) VALUES (1, 2)");
    EXPECT_FALSE(player.asksAfter(12, "week"));
    EXPECT_EQ(player.file(), "shown=0\nweeks=12\n");
    globals.db->exec("UPDATE data SET jail = 0");
    EXPECT_TRUE(player.asksAfter(0, "week"));
}
