// Times every screen of the game in a career that has been lived in, as a player meets it: from HOME, with photos
// decoded beside the game, on one core.
//
//     build/bench_career && build/bench_scenes [FOLDER of another career | -] [SCENE ...]
#include "core/db/connection.h"
#include "core/game.h"
#include "engine/paint/cache.h"
#include "lived.h"
#include "measure.h"
#include "samples.h"
#include "ui/hints.h"
#include "ui/intro.h"
#include "ui/scene.h"

#include <filesystem>

using namespace game;
using measure::now;

namespace {

double took(const std::function<void()>& work) {
    double begun = now();
    work();
    return now() - begun;
}

// measureScene fills the members up to `picture` by position, so their order must match the list
// there. The last two are set after it, from the cold rounds.
struct Times {
    std::string scene;
    std::vector<double> frames; // the first one is the tap
    double coldTap = 0, coldPicture = 0, tap = 0, picture = 0, appearing = 0, scrolling = 0;
    // A tap and the picture after it are added, since the player waits for both: 30 and 25 make
    // 55, which outweighs a scrolling frame of 40. main sorts its table by this.
    double worst() const { return std::max({coldTap + coldPicture, tap + picture, appearing, scrolling}); }
};

// What was asked for beside the game has come before the next frame, so that all rounds are alike.
double frame(const std::function<void()>& before = {}) {
    // Loading stays outside the timed part, so a frame's time tells of `before`, the wait step and
    // the drawing.
    if (engine::pictures::load(true)) engine::stage().changed();
    return took([&] {
        if (before) before();
        engine::script::wait(33);
        engine::inside::drawFrame();
    });
}

void goHome() {
    if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
    engine::scenes::leaveTo("home");
    for (int i = 0; i < 3; i++) frame();
    engine::script::wait(1000);
    frame();
}

constexpr int APPEARING = 20, SWIPES = 3, STEPS = 10;

// The result has a fixed layout that measureScene cuts by position: the tap, the first picture, 20
// frames of appearing, then 3 swipes of 10 + 3 frames, 61 times in all.
std::vector<double> visit(const std::string& scene, const engine::Params& params) {
    // Braces run their entries from left to right, so the scene is open before its first picture
    // is drawn.
    std::vector<double> times{took([&] { engine::scenes::leaveTo(scene, params); }),
                              took([] { engine::inside::drawFrame(); })};
    for (int i = 0; i < APPEARING; i++) times.push_back(frame());
    double x = engine::app::contentWidth() - 4, top = 120, bottom = engine::app::contentHeight() - 100;
    for (int swipe = 0; swipe < SWIPES; swipe++) {
        engine::script::down(x, bottom);
        // The last step lands exactly on `top`, where the finger then lifts. With a content height
        // of 640 it goes from 540 to 120, 42 units a step.
        for (int step = 1; step <= STEPS; step++)
            times.push_back(frame([&] { engine::script::moveTo(x, bottom + (top - bottom) * step / STEPS); }));
        engine::script::up(x, top);
        for (int i = 0; i < 3; i++) times.push_back(frame());
    }
    return times;
}

// Of a few rounds, each moment's best: what other programs disturb isn't counted.
Times measureScene(const std::string& scene, const std::function<void()>& open) {
    constexpr int ROUNDS = 3;
    std::vector<double> cold, later;
    // Works index by index, so both lists must be equally long, which visit's constants ensure.
    // 12, 9 and then 10, 11 leave 10, 9.
    auto keep = [](std::vector<double>& best, const std::vector<double>& times) {
        if (best.empty()) best = times;
        for (size_t i = 0; i < best.size(); i++) best[i] = std::min(best[i], times[i]);
    };
    for (int round = 0; round < ROUNDS; round++) {
        open();
        engine::Params params = sampleParams(*globals.db, scene);
        // Cleared before going home, so that home's own drawing fills the cache again and the
        // scene alone meets it cold. The second visit of the round skips this.
        engine::cache::clear();
        goHome();
        keep(cold, visit(scene, params));
        goHome();
        keep(later, visit(scene, params));
    }
    Times times{scene, cold, cold[0], cold[1], later[0], later[1]};
    times.appearing = *std::max_element(cold.begin() + 2, cold.begin() + 2 + APPEARING);
    times.scrolling = *std::max_element(cold.begin() + 2 + APPEARING, cold.end());
    return times;
}

} // namespace

int main(int count, char** arguments) {
    measure::Lived career = measure::openLived(count > 1 && std::string(arguments[1]) != "-" ? arguments[1] : "");
    ui::intro::played = true;
    ui::hints::mark("world");
    // The file has to be replaced before the save is reopened, and the slot entered after that.
    auto open = [&] { // anew each time: some screens change the career, or end it
        std::filesystem::copy_file(career.folder / "data.db", career.copy / "data.db",
                                   std::filesystem::copy_options::overwrite_existing);
        shell::reopenSave();
        engine::script::run("slot 1");
    };

    // `min` keeps the start inside the array: without arguments, or with a folder alone, the list
    // is empty and all scenes are taken.
    std::vector<std::string> scenes(arguments + std::min(count, 2), arguments + count);
    if (scenes.empty()) scenes = engine::scenes::names();
    std::vector<Times> all;
    for (const std::string& scene : scenes) {
        open();
        engine::Params params = sampleParams(*globals.db, scene);
        // A scene that has sample parameters but finds none in this career is left out; one that
        // needs none is measured.
        if (params.begin() == params.end() && !engine::scenes::sample(scene).empty()) {
            std::printf("nothing to show on %s\n", scene.c_str());
            continue;
        }
        all.push_back(measureScene(scene, open));
    }
    std::ranges::sort(all, std::greater(), &Times::worst);
    std::printf("%-24s %17s %17s %17s\n", "", "the first time", "later", "slowest frame");
    std::printf("%-24s %8s %8s %8s %8s %8s %8s\n", "ms", "tap", "picture", "tap", "picture", "at first", "scroll");
    for (const Times& t : all)
        std::printf("%-24s %8.1f %8.1f %8.1f %8.1f %8.1f %8.1f\n", t.scene.c_str(), t.coldTap, t.coldPicture, t.tap,
                    t.picture, t.appearing, t.scrolling);
    engine::pictures::loadBeside({});
    std::filesystem::remove_all(career.copy);
}
