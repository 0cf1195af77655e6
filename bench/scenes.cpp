// Times the game's own screens: from the tap to the first picture, and a frame while the list scrolls.
//     bench_scenes toolkit toolkit_app
#include "core/game.h"
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/scene.h"
#include "engine/script.h"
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

double middle(std::vector<double> values) {
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

void measure(const std::string& scene) {
    using namespace engine;
    std::vector<double> building, first, scrolling;
    for (int round = 0; round < 9; round++) {
        building.push_back(milliseconds([&] { scenes::leaveTo(scene); }));
        first.push_back(milliseconds([] { inside::drawFrame(); }));
        script::wait(1000);
        inside::drawFrame();
        double x = app::contentWidth() - 4, y = app::contentHeight() - 120;
        script::down(x, y);
        for (int step = 1; step <= 30; step++) {
            script::wait(33);
            script::moveTo(x, y - 8 * step);
            scrolling.push_back(milliseconds([] { inside::drawFrame(); }));
        }
        script::up(x, y - 240);
    }
    std::printf("%-16s %8.1f %8.1f %8.1f %8.1f\n", scene.c_str(), building[0] + first[0], middle(building),
                middle(first), middle(scrolling));
}

} // namespace

int main(int count, char** scenes) {
    engine::app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    std::printf("%-16s %8s %8s %8s %8s\n", "ms", "cold", "build", "picture", "scroll");
    for (int i = 1; i < count; i++) measure(scenes[i]);
    if (count == 1)
        for (const char* scene : {"toolkit", "toolkit_app"}) measure(scene);
}
