// Films at 1080 x 2160 on one core: every set with three people who speak, while the camera zooms and sways. A
// frame may take 16 ms, a cut to the next shot one frame more.
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/pace.h"
#include "engine/paint/threads.h"
#include "saga/film/player.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

using namespace game;
using namespace game::saga;

// Of the processor: other programs on the machine disturb it less.
static double now() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

static nlohmann::json shot(std::string_view set) {
    nlohmann::json shot = nlohmann::json::parse(R"({
        "id": "a", "grade": "street", "handheld": 0.2, "dur": 0.8,
        "camera": {"from": {"zoom": 1.02}, "to": {"zoom": 1.12}},
        "cast": {"mom": {"at": "left", "mood": "worried"}, "bestie": {"at": "right"},
                 "sibling": {"at": "center", "mood": "sad"}},
        "timeline": [[0, "world:state", "siren", true], [0, "world:state", "scroll", 260],
                     [0.1, "mom:say", "The rent is on the door. Read it before you sing."]]})");
    shot["set"] = set;
    return shot;
}

int main(int count, char** names) { // all sets, or those that are named
    engine::app::start({.window = false, .width = 360, .height = 720, .scale = 3, .seed = 1});
    engine::setThreads(1);
    const engine::Smooth smooth;
    std::printf("%-18s %8s %8s %8s %8s\n", "ms", "first", "cut", "a frame", "slowest");
    for (std::string_view set : film::sets_catalog::NAMES) {
        if (count > 1 && std::find(names + 1, names + count, set) == names + count) continue;
        const nlohmann::json scene{{"steps", {{"shot", shot(set)}, {"shot", shot(set)}, {"end"}}}};
        const StoryHost host{.resolve = [](const nlohmann::json& text) { return text.get<std::string>(); }};
        film::FilmPlayer player(engine::stage(),
                                {.screen = ui::theme::screen(true),
                                 .runner = Runner("bench", scene, host),
                                 .resolve = host.resolve,
                                 .speaker =
                                     [](const std::string& role) {
                                         return film::FilmPlayer::Speaker{role, *looks::invented(role)};
                                     },
                                 .onFinish = [] {}});
        double first = 0, cut = 0, before = 0;
        std::vector<double> frames;
        double begun = now();
        player.start();
        while (!player.finished()) {
            engine::inside::drawFrame();
            const double took = now() - begun;
            if (first == 0)
                first = took;
            else if (player.now() < before)
                cut = took;
            else
                frames.push_back(took);
            before = player.now();
            begun = now();
            player.step(1 / 60.0);
        }
        std::sort(frames.begin(), frames.end());
        std::printf("%-18s %8.1f %8.1f %8.1f %8.1f\n", std::string(set).c_str(), first, cut,
                    frames[frames.size() / 2], frames.back());
    }
}
