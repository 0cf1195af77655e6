#include "engine/net.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "player.h"

using namespace engine;

namespace {

std::vector<std::string> events; // what happened to scenes, in order

std::string drain() {
    std::string all;
    for (const std::string& event : std::exchange(events, {})) all += (all.empty() ? "" : " ") + event;
    return all;
}

// A scene whose `create` and button do what the test says.
std::map<std::string, std::function<void()>> onCreate, onButton;

class Plain : public Scene {
    void create(const Params& params) override {
        events.push_back("+" + name());
        view().add<Label>("in " + name() + params["note"].text())->y = 40;
        view().child(0).x = 160;
        Ref<Rect> button = view().add<Rect>(200, 60);
        button->x = 160, button->y = 300;
        button->onTap([name = name()](const Tap&) {
            events.push_back("tap:" + name);
            if (auto act = onButton[name]) act();
            return true;
        });
        if (auto act = onCreate[name()]) act();
    }
    void didShow(const Params& params) override { events.push_back(name() + params["note"].text()); }
    void destroy() override { events.push_back("-" + name()); }
};

struct Scenes : testing::Test {
    Scenes() {
        onCreate.clear(), onButton.clear();
        for (const char* name : {"a", "b", "c", "over", "second"}) scenes::Entry<Plain>{name, scenes::NO_SCREEN};
        scenes::enter("a");
        events.clear();
    }
    void button() { player.tap(160, 300); }
    Player player;
};

} // namespace

TEST_F(Scenes, EveryOrderOfLeavingEndsInOneShownScene) {
    struct Case {
        const char* what;
        std::function<void()> leave;
        const char* expected;
    };
    for (const Case& c : {
             Case{"remove, then enter", [] { scenes::remove("a"), scenes::enter("b"); }, "tap:a +b b -a"},
             Case{"enter, then remove", [] { scenes::enter("b"), scenes::remove("a"); }, "tap:a +b b -a"},
             Case{"leave", [] { scenes::leaveTo("b"); }, "tap:a +b b -a"},
             Case{"anew", [] { scenes::remove("a"), scenes::enter("a"); }, "tap:a +a a -a"},
             Case{"leave to itself", [] { scenes::leaveTo("a"); }, "tap:a +a a -a"},
             Case{"stay loaded", [] { scenes::enter("b"); }, "tap:a +b b"},
         }) {
        scenes::leaveTo("a");
        scenes::removeHidden();
        player.wait();
        drain();
        onButton["a"] = c.leave;
        button();
        EXPECT_EQ(drain(), c.expected) << c.what;
        EXPECT_TRUE(player.sees("in " + scenes::current())) << c.what;
        EXPECT_EQ(script::texts().size(), 1u) << c.what;
    }
}

TEST_F(Scenes, ASceneMayLeaveWhileItIsCreated) {
    onCreate["b"] = [] { scenes::leaveTo("c"); };
    drain();
    scenes::leaveTo("b");
    EXPECT_EQ(drain(), "+b +c c -a -b");
    onCreate["b"] = [] { scenes::leaveTo("c"); }; // back to where it came from
    scenes::leaveTo("b");
    EXPECT_EQ(scenes::current(), "c");
    EXPECT_EQ(player.texts(), "in c\n");
}

TEST_F(Scenes, AHiddenSceneComesBackAsItWasLeft) {
    scenes::view("a")->child(0).y = 77;
    scenes::enter("b");
    EXPECT_FALSE(player.sees("in a"));
    scenes::enter("a", {{"note", "!"}});
    EXPECT_EQ(scenes::view("a")->child(0).y, 77);
    EXPECT_EQ(drain(), "+b b a!");
}

TEST_F(Scenes, WhatCreateThrowsReachesTheCallerAndTheOldSceneStays) {
    onCreate["b"] = [] { throw std::runtime_error("broken"); };
    for (auto leave : std::vector<std::function<void()>>{[] { scenes::leaveTo("b"); },
                                                         [] { scenes::remove("a"), scenes::enter("b"); }}) {
        std::string caught;
        onButton["a"] = [&] {
            try {
                leave();
            } catch (const std::exception& error) {
                caught = error.what();
            }
        };
        button();
        EXPECT_EQ(caught, "broken");
        EXPECT_EQ(scenes::current(), "a");
        EXPECT_EQ(player.texts(), "in a\n");
        drain();
        onButton["a"] = nullptr;
        button();
        EXPECT_EQ(drain(), "tap:a") << "taps are locked";
    }
}

TEST_F(Scenes, AQuickSecondTapDoesNotLand) {
    onButton["a"] = [] { scenes::leaveTo("b"); };
    drain();
    player.wait(50);
    script::down(160, 300), script::up(160, 300);
    script::down(160, 300);
    script::wait(100);
    script::up(160, 300);
    EXPECT_EQ(drain(), "tap:a +b b -a");
    button();
    EXPECT_EQ(drain(), "tap:b");
}

TEST_F(Scenes, OverlaysAreModalAndWaitTheirTurn) {
    onCreate["b"] = [] { scenes::overlay("over"), scenes::overlay("second"); };
    scenes::leaveTo("b");
    EXPECT_EQ(scenes::current(), "b");
    EXPECT_TRUE(player.sees("in over"));
    EXPECT_FALSE(player.sees("in second"));
    EXPECT_FALSE(script::find("in b", 1, true)) << "a tap would reach what lies below";
    drain();
    onButton["over"] = [] { scenes::closeOverlay(scenes::Closing::FADE, 200); };
    button();
    EXPECT_TRUE(scenes::overlayOpen());
    player.wait();
    EXPECT_TRUE(player.sees("in second"));
    // It closes itself and has the scene below built anew.
    onButton["second"] = [] {
        scenes::closeOverlay(), scenes::remove("b"), onCreate["b"] = nullptr, scenes::enter("b");
    };
    button();
    EXPECT_FALSE(scenes::overlayOpen());
    EXPECT_EQ(drain(), "tap:over -over +second second tap:second +b b -b -second");
    button();
    EXPECT_EQ(drain(), "tap:b");
}

TEST_F(Scenes, OverlaysEndWithTheSceneBelow) {
    scenes::overlay("over");
    scenes::overlay("second");
    onButton["over"] = [] { scenes::leaveTo("b"); };
    button();
    EXPECT_FALSE(scenes::overlayOpen());
    EXPECT_EQ(player.texts(), "in b\n");
}

TEST_F(Scenes, TimersAndMotionsEndWithTheirScene) {
    int own = 0, free = 0;
    onButton["a"] = [&] {
        every(10, 0, [&](int) { ++own; });
        eachFrame([&](double) { return ++own, true; });
        every(
            10, 3, [&](int) { ++free; }, Owner::NONE);
        move(scenes::view("a"), {.x = 10}, {.time = 20, .done = [&] { ++own; }});
        scenes::leaveTo("b");
    };
    button();
    player.wait();
    EXPECT_EQ(own, 0);
    EXPECT_EQ(free, 3);
}

TEST_F(Scenes, WhatAnAnswerStartsEndsWithTheSceneThatAsked) {
    int answers = 0, own = 0;
    net::setResponder([](const net::Request&) { return net::Answer{.status = 200}; });
    auto answered = [&](auto&&...) {
        after(50, [&] { ++own; });
        if (++answers == 3) scenes::leaveTo("b");
    };
    onButton["a"] = [&] {
        net::send({}, answered);
        net::later(answered);
        after(
            5, [&] { net::send({}, answered); }, Owner::NONE);
    };
    button();
    net::setResponder(nullptr);
    EXPECT_EQ(answers, 3);
    EXPECT_EQ(own, 0);
}

TEST_F(Scenes, AHookThatDropsAChangeLeavesNothingLocked) {
    scenes::setChangeHook([](const scenes::Change&, const std::function<void()>&) {});
    onButton["a"] = [] { scenes::leaveTo("b"); };
    button();
    scenes::setChangeHook(nullptr);
    button();
    EXPECT_EQ(scenes::current(), "b");
}
