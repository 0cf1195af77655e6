// Fingers that hold or swipe something in a list.
#include "ui/gestures.h"

#include "engine/shapes.h"
#include "engine/touch.h"
#include "player.h"
#include "ui/page.h"

using namespace game;
namespace script = engine::script;

namespace {

std::string heard; // what the row was told

struct Rows : Scene {
    void create(const Params& params) override {
        heard.clear();
        ui::page::scroll(view(), 100, [&](Group& content, double width) {
            Ref<Rect> row = ui::kit::rect(content, 0, 0, width, 60, ui::theme::color::surface);
            auto tap = [] { heard += "tap "; };
            if (params["swipe"].truth())
                ui::gestures::onSwipe(
                    row, [](double dx, bool ended) { heard += ended ? std::to_string(int(dx)) + " " : ""; }, tap);
            else
                ui::gestures::onHold(
                    row, [] { heard += "hold "; }, tap);
            return 3000.0;
        });
    }
};

struct RowPlayer : Player {
    explicit RowPlayer(bool swipe) {
        static const engine::scenes::Entry<Rows> rows("rows", engine::scenes::NO_SCREEN);
        engine::scenes::enter("rows", {{"swipe", swipe}});
        wait();
    }
    static double place() { return ui::page::list(*engine::scenes::view("rows"))->position(); }
};

} // namespace

TEST(Gestures, HoldTapAndScroll) {
    RowPlayer player(false);
    player.tap(160, 130);
    EXPECT_EQ(heard, "tap ");
    script::down(160, 130);
    player.wait(500);
    script::up(160, 130);
    EXPECT_EQ(heard, "tap hold ");
    player.drag(160, 130, 160, 40).wait();
    EXPECT_EQ(heard, "tap hold ");
    EXPECT_GT(player.place(), 0);
}

TEST(Gestures, SwipeOrScroll) {
    RowPlayer player(true);
    player.tap(160, 130);
    player.drag(100, 130, 180, 140); // slanting
    EXPECT_EQ(heard, "tap 80 ");
    script::down(100, 130);
    script::moveTo(180, 130);
    script::suspend(); // broken off
    script::resume();
    EXPECT_EQ(heard, "tap 80 0 ");
    EXPECT_EQ(player.place(), 0);
    player.drag(100, 150, 130, 90).wait();
    EXPECT_EQ(heard, "tap 80 0 ");
    EXPECT_GT(player.place(), 0);
}
