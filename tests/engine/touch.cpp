/*
 * Puts fingers on the stage and checks which objects hear of them, in which order, and when a
 * scroll list takes the finger over. Objects made by area write a letter for themselves and one
 * for the event into the shared string heard; drain gives it back and empties it, so each check
 * sees only what came since the last. The Lists fixture nests a sideways shelf in an upright list,
 * so that both want the same finger. Player and script move the fingers and the clock, and the
 * lists' positions show who won.
 */
#include "engine/touch.h"
#include "engine/inside.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "player.h"

using namespace engine;

namespace {

std::string heard; // what the objects were told, in order

// Reads and empties in one step. As the string outlives a test, letters left in it would show up
// in the next one that reads it.
std::string drain() { return std::exchange(heard, {}); }

Ref<Rect> area(Group& group, char name, double x, double y, double width, double height, bool consumes = false) {
    Ref<Rect> rect = group.add<Rect>(width, height);
    // An object's place is its middle, while area is given the upper left corner.
    rect->x = x + width / 2, rect->y = y + height / 2;
    rect->onTouch([=](const Touch& touch) {
        heard += name;
        // The phase is the index into these letters: began, moved, ended, cancelled. The order of
        // the enum's values must stay the same as theirs.
        heard += "bmec"[touch.phase];
        return consumes;
    });
    rect->onTap([=](const Tap&) {
        heard += name;
        heard += '!';
        return consumes;
    });
    return rect;
}

// A list of 40 rows, each 50 high, with a shelf of 10 cards in the first; the window is 400 high.
struct Lists : testing::Test {
    Lists() {
        list = stage().add<ScrollView>(320, 400);
        for (int i = 0; i < 40; ++i) area(list->content(), 'r', 0, i * 50, 320, 50);
        shelf = list->content().add<ScrollView>(320, 100, true);
        for (int i = 0; i < 10; ++i) area(shelf->content(), 's', i * 100, 0, 90, 100);
    }
    // A finger from one place to another, which stays there until it is lifted.
    void slide(double x, double y, double toX, double toY) {
        script::down(x, y);
        for (int i = 1; i <= 10; ++i) {
            // The finger moves in ten steps with time between them, so the list sees a drag and
            // not one jump.
            player.wait(16);
            script::moveTo(x + (toX - x) * i / 10, y + (toY - y) * i / 10);
        }
        // The finger is still down after this rest, so a test that goes on with a new finger has
        // to call script::up first.
        player.wait(200);
    }
    // Members are made before the constructor's body runs, so the Player is there when the body
    // fills the stage.
    Player player;
    Ref<ScrollView> list, shelf;
};

} // namespace

TEST(Touches, GoFromTheTopmostDownUntilConsumed) {
    Player player;
    area(stage(), 'z', 0, 0, 300, 300);
    area(stage(), 'y', 0, 0, 300, 300, true);
    Ref<Group> group = stage().add<Group>();
    group->onTap([](const Tap&) { return heard += "G!", false; });
    area(group, 'a', 0, 0, 100, 100);
    Ref<Rect> top = area(group, 'b', 0, 0, 100, 100);
    top->fill = WHITE.withAlpha(0.01);
    player.tap(50, 50);
    // Read in pairs: "bb", "ab", "yb" are the beginnings from the top down, then the ends, then
    // the taps. The group's own handler comes after its children's. As y consumes, z below it
    // hears nothing. A fill of 0.01 is still enough to be touched.
    EXPECT_EQ(drain(), "bbabybbeaeyeb!a!G!y!");
    top->alpha = 0;
    player.tap(50, 50);
    // With an alpha of 0 the object is passed over, and the rest hear the same as before.
    EXPECT_EQ(drain(), "abybaeyea!G!y!");
    top->takesWhenHidden = true;
    group->xScale = 2; // the group's own place counts
    // The children end at 100, but doubled in width they reach 200, so a finger at 150 meets them.
    player.tap(150, 50);
    EXPECT_EQ(drain(), "bbabybbeaeyeb!a!G!y!");
    group->takesTouches = false;
    player.tap(50, 50);
    // A group that takes no touches shuts out its children too, and the finger goes on to y.
    EXPECT_EQ(drain(), "ybyey!");
}

TEST(Touches, ACapturedFingerBelongsToOneObject) {
    Player player;
    area(stage(), 'a', 0, 0, 300, 300);
    Ref<Rect> icon = area(stage(), 'b', 0, 0, 100, 100);
    // Added beside the handler that area set, which still writes its letter.
    icon->onTouch([=](const Touch& touch) {
        if (touch.phase == Touch::BEGAN) after(550, [=] { icon->capture(); });
        return false;
    });
    script::down(50, 50);
    player.wait(600);
    // The capture comes while the finger rests, and the object that loses it is told with "ac".
    EXPECT_EQ(drain(), "bbabac");
    script::moveTo(200, 200);
    script::down(50, 50, 2); // a second finger breaks nothing
    script::up(50, 50, 2);
    script::up(200, 200);
    // The finger is far outside the icon when it moves and is lifted, yet the icon alone hears of
    // it. No tap follows.
    EXPECT_EQ(drain(), "bmbe");
}

TEST(Touches, AThrowingHandlerLosesNoFinger) {
    Player player;
    player.expectErrors();
    area(stage(), 'a', 0, 0, 300, 300);
    for (Touch::Phase failing : {Touch::BEGAN, Touch::ENDED}) {
        Ref<Rect> broken = stage().add<Rect>(600, 600);
        broken->onTouch([=](const Touch& touch) {
            if (touch.phase == failing) throw std::runtime_error("broken");
            return false;
        });
        broken->onTap([](const Tap&) -> bool { throw std::runtime_error("broken tap"); });
        player.tap(50, 50);
        broken->remove();
        // What was heard during the failures doesn't matter. The next tap must come through whole,
        // which shows that no finger was left hanging.
        drain();
        player.tap(50, 50);
        EXPECT_EQ(drain(), "abaea!");
    }
}

TEST_F(Lists, ATapIsNoScrollAndAScrollIsNoTap) {
    script::down(100, 200);
    player.wait(50);
    script::moveTo(103, 205); // a thumb is never still
    script::up(103, 205);
    EXPECT_EQ(drain(), "rbrmrer!");
    EXPECT_EQ(list->position(), 0);
    slide(100, 300, 100, 200);
    EXPECT_EQ(drain().substr(0, 2), "rb");
    // The finger went 100, but the list moves a little less, since the first bit of the way was
    // needed to tell a scroll from a tap.
    EXPECT_NEAR(list->position(), 90, 10);
    script::up(100, 200);
    EXPECT_EQ(drain().find('!'), std::string::npos);
}

TEST_F(Lists, ThePressedObjectHearsThatTheListTookTheFinger) {
    slide(100, 300, 100, 200);
    std::string told = drain();
    // The row had the beginning of the touch, so it has to hear that it was cancelled; otherwise
    // it would go on looking pressed.
    EXPECT_EQ(told.substr(told.size() - 2), "rc");
}

TEST_F(Lists, TheFirstClearDirectionDecides) {
    // Begins on the shelf and goes 100 sideways and 30 up, so the shelf takes it. The second slide
    // goes 20 sideways and 70 up and is the list's, though it begins on the shelf too.
    slide(200, 50, 100, 20);
    EXPECT_GT(shelf->position(), 80);
    EXPECT_EQ(list->position(), 0);
    script::moveTo(100, -200); // and stays with it
    EXPECT_EQ(list->position(), 0);
    script::up(100, -200);
    player.wait();
    slide(200, 90, 180, 20);
    EXPECT_GT(list->position(), 50);
}

TEST_F(Lists, AFlickRunsOnAndAFingerStopsIt) {
    player.drag(100, 350, 100, 150, 100);
    double left = list->position();
    player.wait(150);
    EXPECT_GT(list->position(), left + 100);
    drain();
    player.tap(100, 200);
    double stopped = list->position();
    EXPECT_EQ(drain(), "") << "the finger that stops a list taps nothing";
    player.wait();
    EXPECT_EQ(list->position(), stopped);
}

TEST_F(Lists, TheEndsGiveAndSpringBack) {
    slide(100, 120, 100, 390);
    EXPECT_LT(list->position(), -50);
    // The finger pulled 270 beyond the beginning, and the list follows by less than that.
    EXPECT_GT(list->position(), -270);
    script::up(100, 390);
    player.wait();
    EXPECT_EQ(list->position(), 0);
    list->scrollTo(1e9);
    // A place past the end is brought back to the last one possible: 40 rows * 50 - 400 for the
    // window = 1600.
    EXPECT_EQ(list->position(), 1600);
    player.drag(100, 300, 100, 100, 60);
    player.wait();
    EXPECT_EQ(list->position(), 1600);
}

TEST_F(Lists, TheWheelTurnsTheListThatLiesAlongIt) {
    for (int notch = 0; notch < 3; ++notch) inside::wheel(100, 50, 0, 48); // over the shelf
    player.wait();
    // Three notches of 48 make 144. The pointer is over the shelf, but that lies sideways, so the
    // upright turn goes to the list around it.
    EXPECT_EQ(list->position(), 144);
    EXPECT_EQ(shelf->position(), 0);
    inside::wheel(100, 50, 0, -1000);
    player.wait();
    EXPECT_EQ(list->position(), 0);
}

TEST_F(Lists, ALockedListAndACapturedFingerScrollNothing) {
    list->locked = true;
    player.drag(100, 300, 100, 200);
    EXPECT_EQ(list->position(), 0);
    list->locked = false;
    Ref<Rect> slider = area(list->content(), 'x', 0, 250, 320, 50);
    bool give = false;
    slider->onTouch([&](const Touch& touch) {
        // Captured from its beginning, the finger can't be taken by the list until the slider
        // hands it over.
        if (touch.phase == Touch::BEGAN) slider->capture();
        if (touch.phase == Touch::MOVED && give) slider->handOver();
        return true;
    });
    slide(100, 280, 100, 200);
    script::up(100, 200);
    EXPECT_EQ(list->position(), 0);
    give = true;
    slide(100, 280, 100, 200);
    // The slide of 80 comes in steps of 8. The first step reaches the slider, which hands the
    // finger over; the list follows the other nine: 9 * 8 = 72.
    EXPECT_NEAR(list->position(), 72, 1);
}

TEST(LongLists, BuildTheirRowsNearTheWindowAndComeBackToTheirPlace) {
    Player player;
    Ref<ScrollView> list = stage().add<ScrollView>(320, 400);
    int built = 0;
    // The place is remembered although the list is empty and has no such length yet, and it holds
    // once the rows are there.
    list->scrollTo(30000); // before there is anything in it
    list->rows(1000, 60, [&](Group& row, size_t index) {
        ++built;
        row.add<Label>("row " + std::to_string(index))->x = 50;
    });
    player.wait(50);
    EXPECT_EQ(list->position(), 30000);
    // 30000 / 60 = 500 rows lie above the window.
    EXPECT_TRUE(player.sees("row 501"));
    // The window holds about 400 / 60, so 7 rows; with some spare ones around it this stays far
    // below the 1000.
    EXPECT_LT(built, 25);
    EXPECT_EQ(list->length(), 60000);
    for (int i = 0; i < 20; ++i) player.drag(100, 380, 100, 20, 60);
    player.wait();
    // Rows that have gone far out of the window are taken away again, or the count would grow with
    // each drag.
    EXPECT_LT(list->content().count(), 30u);
    EXPECT_FALSE(player.sees("row 501"));
}
