// What a long session holds in memory, at 1080 x 2160: all screens again and again, scrolled, with a week now and
// then, as a player's afternoon goes. A game may take 300 MB.
//
//     build/bench_career && build/bench_memory [FOLDER of another career | -] [rounds]
#include "engine/inside.h"
#include "engine/paint/cache.h"
#include "engine/script.h"
#include "lived.h"
#include "samples.h"
#include "ui/hints.h"
#include "ui/intro.h"

#include <fstream>
#include <sstream>

using namespace game;

static double resident() { // MB
    std::ifstream file("/proc/self/statm");
    long total = 0, pages = 0;
    file >> total >> pages;
    return double(pages) * 4096 / (1 << 20);
}

int main(int count, char** arguments) {
    const bool given = count > 1 && std::string(arguments[1]) != "-";
    measure::openLived(given ? arguments[1] : "");
    ui::intro::played = true;
    ui::hints::mark("world");
    std::istringstream commands("slot 1\nwait\n");
    std::ostringstream answers;
    if (!engine::script::play(commands, answers)) return 1;
    std::printf("at the start: %.0f MB\n", resident());
    const int rounds = count > 2 ? std::atoi(arguments[2]) : 6;
    int actions = 0;
    double most = 0;
    for (int round = 1; round <= rounds; round++) {
        for (const std::string& scene : engine::scenes::names()) {
            if (scene.starts_with("toolkit") || scene == "film" || scene == "welcomeScreen") continue;
            engine::scenes::leaveTo(scene, sampleParams(*globals.db, scene));
            if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
            for (int i = 0; i < 3; i++, actions++) {
                engine::pictures::load(true);
                engine::inside::drawFrame();
                engine::script::drag(360 / 2.0, 600, 360 / 2.0, 200, 200);
                engine::script::wait(200);
            }
            most = std::max(most, resident());
        }
        std::printf("after %d actions: %.0f MB, at most %.0f; pictures %.0f MB\n", actions, resident(), most,
                    double(engine::cache::bytes()) / (1 << 20));
    }
}
