// Times each screen's very first opening, in a program that has shown nothing but HOME: its words and pictures are
// all new. In milliseconds of this thread. "fakebook/Friends" taps at a word there.
//
//     build/bench_first [FOLDER of a career | -] [SCENE ...]
#include "core/db/connection.h"
#include "core/game.h"
#include "lived.h"
#include "samples.h"
#include "ui/hints.h"
#include "ui/intro.h"
#include "ui/scene.h"

#include "engine/inside.h"
#include "engine/scene.h"
#include "engine/script.h"

#include <algorithm>
#include <filesystem>
#include <iostream>

using namespace game;

namespace {

void frame() {
    if (engine::pictures::load(true)) engine::stage().changed();
    engine::script::wait(33);
    engine::inside::drawFrame();
}

void time(const std::string& folder, const std::string& name) {
    std::string scene = name.substr(0, name.find('/')), word = name.substr(std::min(scene.size() + 1, name.size()));
    measure::Lived career = measure::openLived(folder == "-" ? "" : folder);
    ui::intro::played = true;
    ui::hints::mark("world");
    engine::script::run("slot 1");
    for (int i = 0; i < 30; i++) frame();
    engine::Params params = sampleParams(*globals.db, scene);
    if (params.begin() == params.end() && !engine::scenes::sample(scene).empty()) return;
    engine::Point there;
    if (!word.empty()) {
        engine::scenes::leaveTo(scene, params);
        for (int i = 0; i < 30; i++) frame();
        engine::script::Seen seen = *engine::script::find(word);
        there = {seen.x + seen.width / 2, seen.y + seen.height / 2};
    }
    double begun = measure::now();
    if (word.empty()) {
        engine::scenes::leaveTo(scene, params);
    } else {
        engine::script::down(there.x, there.y);
        engine::script::up(there.x, there.y);
    }
    double opened = measure::now();
    engine::inside::drawFrame();
    double drawn = measure::now(), slowest = 0;
    for (int i = 0; i < 20; i++) {
        if (engine::pictures::load(true)) engine::stage().changed();
        double before = measure::now();
        engine::script::wait(33);
        engine::inside::drawFrame();
        slowest = std::max(slowest, measure::now() - before);
    }
    std::printf("%-24s %8.1f %8.1f %8.1f %8.1f\n", name.c_str(), drawn - begun, opened - begun, drawn - opened,
                slowest);
    engine::pictures::loadBeside({});
}

} // namespace

int main(int count, char** arguments) {
    std::string folder = count > 1 ? arguments[1] : "-";
    if (count == 3) {
        time(folder, arguments[2]);
        return 0;
    }
    std::vector<std::string> scenes(arguments + std::min(count, 2), arguments + count);
    if (scenes.empty()) scenes = engine::scenes::names();
    std::printf("%-24s %8s %8s %8s %8s\n", "ms", "opens", "tap", "picture", "a frame");
    std::cout.flush();
    for (const std::string& scene : scenes)
        if (std::system(("'" + std::string(arguments[0]) + "' '" + folder + "' " + scene).c_str()) != 0)
            std::printf("%s failed\n", scene.c_str());
}
