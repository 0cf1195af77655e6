// Motion between and within screens, and that nothing is missing without it.
#include "ui/motion.h"

#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "sheet.h"
#include "ui/chrome.h"
#include "ui/hints.h"
#include "ui/kit.h"
#include "ui/page.h"

namespace game::ui {

struct Motion : testing::Test {
    ~Motion() override { motion::set(true); }
};

TEST_F(Motion, AScreenThatATapLeadsToComesToRestInFull) {
    Player player = drawn([](Scene& sheet) {
        kit::button(sheet.view(),
                    {.label = "AGAIN", .top = 100, .width = 200, .onTap = [&] { sheet.leaveTo("sheet"); }});
    });
    player.wait().tap("AGAIN").wait();
    Ref<Group> view = scenes::view("sheet");
    EXPECT_EQ(view->alpha, 1);
    EXPECT_EQ(view->y, 0);
}

TEST_F(Motion, FiguresRollOnlyWhileAScreenIsEntered) {
    Ref<Label> label;
    int done = 0;
    motion::remember("test.cash", 100);
    Player player = drawn([&](Scene& sheet) {
        label = kit::label(sheet.view(), "", 0, 0);
        motion::countTo(label, motion::remember("test.cash", 250), 250, {},
                        {.delay = 200, .onDone = [&] { done++; }});
    });
    EXPECT_EQ(label->text.get(), "100");
    player.wait(199);
    EXPECT_EQ(label->text.get(), "100");
    double last = 100;
    for (int i = 0; i < 10; i++) {
        player.wait(40);
        double now = std::stod(label->text.get());
        EXPECT_GE(now, last);
        last = now;
    }
    player.wait();
    EXPECT_EQ(label->text.get(), "250");
    EXPECT_EQ(done, 1);
    motion::countTo(label, 250, -1234);
    EXPECT_EQ(label->text.get(), "-1234");
}

TEST_F(Motion, RowsFollowOneAfterAnotherAndKeepTheirOpacity) {
    std::vector<Ref<Rect>> rows;
    Player player = drawn([&](Scene& sheet) {
        Ref<Group> list = sheet.view().add<Group>();
        for (double y : {10.0, 60.0, 600.0}) rows.push_back(kit::rect(list, 0, y, 100, 40, engine::WHITE));
        rows[2]->alpha = 0.01;
        motion::cascade(list);
    });
    EXPECT_EQ(rows[0]->alpha, 1);
    EXPECT_EQ(rows[1]->alpha, 0);
    player.wait(22 + 200);
    EXPECT_EQ(rows[1]->alpha, 1);
    EXPECT_LT(rows[2]->alpha, 0.01);
    player.wait();
    EXPECT_EQ(rows[2]->alpha, 0.01);
}

TEST_F(Motion, SwitchedOffEverythingStandsAtOnce) {
    motion::set(false);
    EXPECT_EQ(engine::files::read("motion_prefs.txt"), "off\n");
    Ref<Rect> low;
    Player player = drawn([&](Scene& sheet) {
        chrome::topBar(sheet.view(), {.cash = 500, .energy = 10, .monthText = "May", .yearText = "1999"});
        low = kit::rect(sheet.view(), 0, 600, 10, 10, engine::WHITE);
        motion::cascade(sheet.view());
        motion::fadeIn(low);
        motion::pop(low);
        motion::slideIn(low, 30, 30);
    });
    player.wait(40); // the engine waits for the first picture
    EXPECT_TRUE(engine::script::resting());
    EXPECT_EQ(scenes::view("sheet")->alpha, 1);
    EXPECT_EQ(low->alpha, 1);
    EXPECT_EQ(low->y, 600);
    EXPECT_TRUE(player.sees("$500"));
}

TEST(Chrome, ATabIsTappableInItsWholeSlotAndTheCurrentOneNotAtAll) {
    std::string chosen;
    Player player = drawn(
        [&](Scene& sheet) {
            chrome::dock(sheet.view(), "home", [&](const std::string& tab) { chosen += tab + " "; });
        },
        {.width = 320, .height = 480});
    player.wait();
    double middle = chrome::dockTop() + chrome::dockHeight() / 2, slot = (320 - 44) / 7.0;
    EXPECT_EQ(chrome::dockHeight(), 48);
    player.tap(22 + 0.5 * slot, middle).tap(22 + 1.05 * slot, middle).tap(22 + 6.95 * slot, middle);
    EXPECT_EQ(chosen, "settings relantionship ");
}

TEST(Hints, ACardIsShownUntilItIsUnderstood) {
    bool below = false;
    Player player = drawn([&](Scene& sheet) {
        kit::button(sheet.view(), {.label = "BELOW", .top = 10, .width = 100, .onTap = [&] { below = true; }});
        hints::card(sheet.view(), "world", "THE WORLD", {"Turn it.", "Tap it."});
    });
    player.wait().tap(50, 30);
    EXPECT_FALSE(below);
    player.tap("GOT IT");
    EXPECT_FALSE(player.sees("THE WORLD"));
    EXPECT_TRUE(hints::seen("world"));
    EXPECT_EQ(engine::files::read("hints.txt"), "world=1\n");
}

} // namespace game::ui
