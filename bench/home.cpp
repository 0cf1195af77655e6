// Times HOME: from a tap on DAY +1 to its first picture, and a week from its tap to the summary.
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
#include <iostream>
#include <sstream>
#include <vector>

namespace {

double milliseconds(const std::function<void()>& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// The finger is lifted; what the game does then runs before this returns.
void tap(const char* text) {
    engine::Box at = engine::script::find(text)->object->screenBounds();
    double x = at.x + at.width / 2, y = at.y + at.height / 2;
    engine::script::down(x, y);
    engine::script::up(x, y);
}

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
    game::shell::commands::define();
    std::istringstream commands("career 1985\nweeks 48\ngoto home\nwait\n");
    std::ostringstream answers;
    script::play(commands, answers);

    std::vector<double> building, picture, rest, week, frames;
    for (int round = 0; round < 12; round++) {
        inside::drawFrame();
        building.push_back(milliseconds([] { tap("DAY +1"); }));
        picture.push_back(milliseconds([] { inside::drawFrame(); }));
        rest.push_back(milliseconds([] {
            script::wait(60); // the portrait
            inside::drawFrame();
        }));
        script::wait(1000);
        inside::drawFrame();
        week.push_back(milliseconds([&] {
            tap("WEEK +1");
            while (scenes::current() != "info") {
                script::wait(1);
                frames.push_back(milliseconds([] { inside::drawFrame(); }));
            }
        }));
        script::wait(1000);
        if (scenes::overlayOpen()) scenes::closeOverlay(); // the halftime show
        script::wait(1000);
        script::tap("OK");
        script::wait(1000);
    }
    print("DAY +1, tap", building);
    print("DAY +1, first picture", picture);
    print("DAY +1, portrait", rest);
    print("WEEK +1, to the summary", week);
    print("a picture while the week runs", frames);
}
