// Times what players wait for in a long career, from the tap to the first picture, on one core:
//
//     build/bench_career && build/bench_taps
#include "core/db/connection.h"
#include "core/game.h"
#include "engine/shapes.h"
#include "lived.h"
#include "measure.h"
#include "shell/slots/store.h"
#include "ui/scene.h"

using namespace game;
using measure::now;

namespace {

// What a tap does at once, and what follows after a picture.
struct Moment {
    std::string title;
    std::function<void()> work;
};

// Five times; the first one also reads what the others find ready.
void row(const std::string& from, const std::vector<Moment>& moments) {
    std::vector<std::vector<double>> taps(moments.size()), pictures(moments.size());
    for (int i = 0; i < 5; i++) {
        if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
        engine::scenes::leaveTo(from);
        engine::inside::drawFrame();
        engine::script::wait(1500);
        engine::inside::drawFrame();
        for (size_t m = 0; m < moments.size(); m++) {
            double begun = now();
            moments[m].work();
            taps[m].push_back(now() - begun);
            engine::inside::drawFrame();
            pictures[m].push_back(now() - begun - taps[m].back());
        }
    }
    for (size_t m = 0; m < moments.size(); m++)
        std::printf("%-24s %8.1f %8.1f %8.1f %8.1f\n", moments[m].title.c_str(), taps[m][0], pictures[m][0],
                    measure::middle(taps[m]), measure::middle(pictures[m]));
}

void scene(const std::string& title, const std::string& from, const std::string& name,
           const engine::Params& params = {}) {
    row(from, {{title, [=] { engine::scenes::leaveTo(name, params); }}});
}

// A week from its tap to SUMMARY, and the longest part of it without a picture; without waiting for the storage.
void weeks() {
    std::vector<double> whole, longest;
    for (int i = 0; i < 24; i++) {
        globals.db->exec("DELETE FROM week_summary");
        engine::scenes::leaveTo("home");
        engine::script::wait(1500);
        engine::inside::drawFrame();
        engine::Box button = engine::script::find("WEEK +1")->object->screenBounds();
        double begun = now(), most = 0;
        engine::script::down(button.x + 9, button.y + 9);
        engine::script::up(button.x + 9, button.y + 9);
        for (double last = begun; engine::scenes::current() != "info"; last = now()) {
            engine::script::wait(1);
            engine::inside::drawFrame();
            if (engine::scenes::current() != "info") most = std::max(most, now() - last);
        }
        whole.push_back(now() - begun);
        longest.push_back(most);
    }
    std::printf("WEEK +1: %.1f, at most %.1f without a picture, in one of %zu weeks %.1f\n", measure::middle(whole),
                measure::middle(longest), longest.size(), *std::ranges::max_element(longest));
}

} // namespace

int main(int count, char** arguments) {
    std::filesystem::path copy = measure::openLived(count > 1 ? arguments[1] : "").copy;
    shell::enter();
    std::printf("%-24s %17s %17s\n%-24s %8s %8s %8s %8s\n", "", "the first time", "later", "ms", "tap", "picture",
                "tap", "picture");
    scene("title, by PLAY", "lobby", "welcomeScreen");
    scene("save slots", "modes", "menu");
    globals.Who = 1;
    row("menu", {{"a career is opened", [] { slots::store::open(*globals.db, 1); }},
                 {"then HOME", [] { engine::scenes::leaveTo("home"); }}});
    int64_t single = globals.db->value<int64_t>("SELECT MAX(id) FROM songs WHERE album = 1"),
            album = globals.db->value<int64_t>("SELECT MAX(id) FROM albums");
    scene("promote this single?", "home", "wantpromo", {{"id", single}});
    scene("promote this album?", "home", "wantpromo2", {{"id", album}});
    row("home", {{"SUMMARY, after a year", [] { engine::scenes::leaveTo("info"); }},
                 {"then a look at the year", [] { engine::script::wait(34); }},
                 {"then its review", [] { engine::script::wait(34); }}});
    scene("a new song", "home", "newsong");
    weeks();
    engine::pictures::loadBeside({});
    std::filesystem::remove_all(copy);
}
