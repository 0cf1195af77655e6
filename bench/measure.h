// Times a screen of the game at 1080 x 2160: from the tap to the first picture, and a frame while its list scrolls.
#pragma once

#include "engine/app.h"
#include "engine/inside.h"
#include "engine/scene.h"
#include "engine/script.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

namespace measure {

inline double milliseconds(const std::function<void()>& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

inline double middle(std::vector<double> values) {
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

inline void head() {
    std::printf("%-22s %8s %8s %8s %8s %8s\n", "ms", "cold", "build", "picture", "scroll", "slowest");
}

inline void scene(const std::string& name, const engine::Params& params = {}, const std::string& title = {}) {
    using namespace engine;
    std::vector<double> building, first, scrolling;
    for (int round = 0; round < 9; round++) {
        building.push_back(milliseconds([&] { scenes::leaveTo(name, params); }));
        first.push_back(milliseconds([] { inside::drawFrame(); }));
        script::wait(1000);
        inside::drawFrame();
        double x = app::contentWidth() - 4, y = app::contentHeight() - 120;
        script::down(x, y);
        for (int step = 1; step <= 30; step++) {
            script::wait(33);
            // Rows that come near are built when the finger moves.
            scrolling.push_back(milliseconds([&] {
                script::moveTo(x, y - 8 * step);
                inside::drawFrame();
            }));
        }
        script::up(x, y - 240);
    }
    std::printf("%-22s %8.1f %8.1f %8.1f %8.1f %8.1f\n", (title.empty() ? name : title).c_str(),
                building[0] + first[0], middle(building), middle(first), middle(scrolling),
                *std::max_element(scrolling.begin(), scrolling.end()));
}

// A screen that plays by itself: its frames while it does.
inline void film(const std::string& name, const engine::Params& params, double seconds) {
    engine::scenes::leaveTo(name, params);
    std::vector<double> frames;
    for (double at = 0; at < 1000 * seconds; at += 33) {
        frames.push_back(milliseconds([] { engine::inside::drawFrame(); }));
        engine::script::wait(33);
    }
    std::printf("%-22s %8.1f %8s %8s %8.1f %8.1f\n", (name + ", playing").c_str(), frames[0], "", "",
                middle(frames), *std::max_element(frames.begin() + 1, frames.end()));
}

} // namespace measure
