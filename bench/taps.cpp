// Times what players wait for in a long career, from the tap to the first picture, on one core:
//
//     build/bench_career && build/bench_taps
#include "core/db/connection.h"
#include "core/game.h"
#include "engine/shapes.h"
#include "lived.h"
#include "measure.h"
#include "ui/scene.h"

using namespace game;
using measure::now;

namespace {

// Five times; the first one also reads what the others find ready.
void row(const std::string& title, const std::string& from, const std::function<void()>& tap) {
    std::vector<double> taps, pictures;
    for (int i = 0; i < 5; i++) {
        if (!from.empty()) engine::scenes::leaveTo(from);
        engine::inside::drawFrame();
        engine::script::wait(1500);
        engine::inside::drawFrame();
        double begun = now();
        tap();
        taps.push_back(now() - begun);
        engine::inside::drawFrame();
        pictures.push_back(now() - begun - taps.back());
    }
    std::printf("%-24s %8.1f %8.1f %8.1f %8.1f\n", title.c_str(), taps[0], pictures[0], measure::middle(taps),
                measure::middle(pictures));
}

void scene(const std::string& title, const std::string& from, const std::string& name,
           const engine::Params& params = {}) {
    row(title, from, [=] { engine::scenes::leaveTo(name, params); });
}

} // namespace

int main(int count, char** arguments) {
    std::filesystem::path copy = measure::openLived(count > 1 ? arguments[1] : "").copy;
    shell::enter();
    std::printf("%-24s %17s %17s\n%-24s %8s %8s %8s %8s\n", "", "the first time", "later", "ms", "tap", "picture",
                "tap", "picture");
    scene("title, by PLAY", "lobby", "welcomeScreen");
    scene("save slots", "modes", "menu");
    row("a career is opened", "menu", [] { engine::script::run("slot 1"); });
    int64_t single = globals.db->value<int64_t>("SELECT MAX(id) FROM songs WHERE album = 1"),
            album = globals.db->value<int64_t>("SELECT MAX(id) FROM albums");
    scene("promote this single?", "home", "wantpromo", {{"id", single}});
    scene("promote this album?", "home", "wantpromo2", {{"id", album}});
    scene("SUMMARY", "home", "info");
    scene("a new song", "home", "newsong");
    engine::pictures::loadBeside({});
    std::filesystem::remove_all(copy);
}
