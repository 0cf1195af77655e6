// Times the look editors at 1080 x 2160: from a tap on a hairstyle to the picture that shows it.
#include "core/db/connection.h"
#include "core/game.h"
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/scene.h"
#include "engine/script.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/scene.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

namespace {

double milliseconds(const std::function<void()>& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void tap(const std::string& name) {
    engine::script::scrollTo(name);
    engine::Box at = engine::script::find(name)->object->screenBounds();
    double x = at.x + at.width / 2, y = at.y + at.height / 2;
    engine::script::down(x, y);
    engine::script::up(x, y);
}

void enter(const char* scene) { engine::scenes::leaveTo(scene, {{"from", 1}}); }

void print(const char* what, std::vector<double> values) {
    std::sort(values.begin(), values.end());
    std::printf("%-34s %8.1f ms, at most %.1f\n", what, values[values.size() / 2], values.back());
}

} // namespace

int main() {
    using namespace engine;
    app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    game::shell::start();
    game::shell::commands::career(2010);
    script::wait(1000);
    inside::drawFrame();

    std::vector<double> first, choices, colours, scrolling, home;
    first.push_back(milliseconds([] {
        enter("look_hair");
        inside::drawFrame();
    }));
    for (int round = 0; round < 12; round++) {
        script::wait(1000);
        inside::drawFrame();
        choices.push_back(milliseconds([&] {
            tap("hair " + std::to_string(round + 2));
            inside::drawFrame();
        }));
        script::wait(1000);
        // A new colour paints every close-up anew.
        game::globals.db->exec("UPDATE look SET hair_r = ?", 0.05 * round);
        colours.push_back(milliseconds([] {
            enter("look_hair");
            inside::drawFrame();
        }));
        script::wait(1000);
        home.push_back(milliseconds([] {
            enter("home");
            script::wait(60);
            inside::drawFrame();
        }));
        script::wait(1000);
        enter("look_hair");
        script::wait(1000);
        inside::drawFrame();
        double x = app::contentWidth() / 2, y = 300;
        script::down(x, y);
        for (int step = 1; step <= 20; step++) {
            script::wait(16);
            script::moveTo(x, y - 8 * step);
            scrolling.push_back(milliseconds([] { inside::drawFrame(); }));
        }
        script::up(x, y - 160);
        script::wait(1000);
        enter("look_hair");
    }
    print("hair editor, the first time", first);
    print("another hairstyle", choices);
    print("another colour", colours);
    print("a frame while it scrolls", scrolling);
    print("HOME with a new look", home);
}
