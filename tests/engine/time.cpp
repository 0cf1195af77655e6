/*
 * Checks the order and the end of timers, frame callbacks and transitions. Tests set them up on a
 * fresh Player and then let its wait move the clock, noting in local variables what ran. Those
 * variables are captured by reference, so they have to live until the last wait is over. One test
 * follows real time instead, to see what a late frame does.
 */
#include "engine/time.h"
#include "engine/inside.h"
#include "engine/shapes.h"
#include "player.h"

#include <thread>

using namespace engine;

TEST(Time, AllRunsInTheOrderInWhichItIsDue) {
    Player player;
    std::string order;
    auto note = [&](const char* what) { return [&order, what] { order += what; }; };
    after(50, note("c"));
    after(10, note("a"));
    // Due at the same moment as "a" but set later, so it runs second.
    after(10, note("b"));
    eachFrame([&](double now) { return order += "|", now < 90; }); // 33, 67, 100
    after(70, note("d"));
    player.wait(100);
    EXPECT_EQ(order, "ab|c|d|");
}

TEST(Time, ShortTimersDontWaitForFramesAndLeaveThemTheirTurn) {
    Player player;
    int steps = 0;
    std::vector<int> atFrame;
    std::function<void()> step = [&] {
        // Each step sets the next one, so the function has to refer to itself and is captured by
        // reference.
        if (++steps < 100) after(1, step);
    };
    after(1, step);
    eachFrame([&](double) { return atFrame.push_back(steps), steps < 100; });
    player.wait(140);
    EXPECT_EQ(steps, 100);
    // Frames come about every 33.3 ms, so the count rises by 33 between them. The fourth frame
    // finds 100 and ends the callback.
    EXPECT_EQ(atFrame, (std::vector{33, 66, 99, 100}));
}

TEST(Time, TimersEndFromInsideAndSurviveAFailure) {
    Player player;
    player.expectErrors();
    int calls = 0, failures = 0;
    Timer timer = every(10, 0, [&](int count) {
        calls = count;
        // The timer is assigned by the time this runs, since the first call comes only during the
        // wait.
        if (count == 3) cancel(timer);
    });
    every(10, 5, [&](int) { ++failures, throw std::runtime_error("again"); });
    Ref<Rect> rect = stage().add<Rect>(10, 10);
    int alive = 0;
    // The right side is worked out first, so the call at 30 ms counts itself before it touches the
    // object removed at 25.
    every(10, 0, [&](int) { rect->x = ++alive; });
    after(25, [=] { rect->remove(); });
    player.wait(200);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(failures, 5);
    EXPECT_EQ(alive, 3); // the third call met the removed object and was the last
}

TEST(Time, TransitionsMoveAndEndWhereTheyShould) {
    Player player;
    Ref<Rect> rect = stage().add<Rect>(10, 10);
    rect->fill = BLACK;
    int done = 0;
    move(rect, {.x = 100, .width = 50, .fill = WHITE},
         {.time = 300, .easing = ease::linear, .done = [&] { ++done; }});
    move(rect, {.y = 40}, {.time = 100, .delay = 100, .thereAndBack = true});
    player.wait(201);
    // Values change only at frames, and the last one before 201 ms was at 200: x is 100 * 2/3, and
    // the width 10 + 40 * 2/3. The second motion, begun after 100 ms, is just at its turning
    // point.
    EXPECT_NEAR(rect->x, 66.7, 0.1);
    EXPECT_NEAR(rect->width(), 36.7, 0.1);
    EXPECT_NEAR(rect->y, 40, 0.1);
    EXPECT_EQ(done, 0);
    player.wait();
    EXPECT_EQ(rect->x, 100);
    EXPECT_EQ(rect->y, 0);
    EXPECT_EQ(std::get<Color>(rect->fill.get()), WHITE);
    EXPECT_EQ(done, 1);

    move(rect, {.x = 5}, {.time = 1000, .by = true, .done = [&] { ++done; }});
    finishMotions(rect);
    // With by, the 5 is added to the 100 reached before. Finishing jumps to the end and still
    // calls done.
    EXPECT_EQ(rect->x, 105);
    EXPECT_EQ(done, 2);
    move(rect, {.alpha = 0}, {.time = 100, .times = 0, .tag = "pulse"});
    EXPECT_TRUE(script::settle()) << "endless motion is waited for";
    player.wait(50);
    cancelMotions("pulse");
    double alpha = rect->alpha;
    player.wait(200);
    EXPECT_EQ(rect->alpha, alpha);
}

TEST(Time, ASlowScreenEatsNoTransition) {
    Player player;
    inside::followRealTime();
    Ref<Rect> rect = stage().add<Rect>(10, 10);
    move(rect, {.x = 100}, {.time = 1000, .easing = ease::linear});
    std::this_thread::sleep_for(std::chrono::milliseconds(400)); // the rest of it is still being drawn
    player.wait(0);
    // Linear motion would be at 40 after 400 of 1000 ms; below 10 means that the long gap wasn't
    // counted in full.
    EXPECT_LT(rect->x, 10);
}

TEST(Time, TheClockStandsOnTheGivenDay) {
    Player player("", {}, {.date = "2026-12-31 23:59"});
    EXPECT_EQ(clock::text("%d %B %Y %H:%M"), "31 December 2026 23:59");
    player.wait(60000);
    EXPECT_EQ(clock::text("%A %d %b %Y %H:%M"), "Friday 01 Jan 2027 00:00");
}
