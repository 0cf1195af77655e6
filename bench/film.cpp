// Films at 1080 x 2160 on one core: every set with three people who speak, while the camera zooms and sways. A
// frame may take 16 ms, a cut to the next shot one frame more.
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/pace.h"
#include "engine/paint/threads.h"
#include "saga/film/player.h"
#include "saga/scenes.h"
#include "saga/text.h"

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

struct Times {
    double first = 0, cut = 0; // the slowest cut
    std::vector<double> frames;
};

static Times play(const std::string& id, const nlohmann::json& scene, double pace) {
    const StoryHost host{.resolve = [](const nlohmann::json& text) { return text::pick(text, 1); },
                         .get = [](const std::string&) { return std::optional<std::string>(); },
                         .set = [](const std::string&, const std::optional<std::string>&) {}};
    film::FilmPlayer player(engine::stage(),
                            {.screen = ui::theme::screen(true),
                             .runner = Runner(id, scene, host),
                             .resolve = host.resolve,
                             .apply = [](const nlohmann::json&) {},
                             .speaker =
                                 [](const std::string& role) {
                                     const looks::CastLook* known = looks::invented(role);
                                     return film::FilmPlayer::Speaker{role, known ? *known : looks::forName(role)};
                                 },
                             .onFinish = [] {}});
    Times times;
    double before = 0, begun = now();
    player.start();
    while (!player.finished()) {
        engine::inside::drawFrame();
        const double took = now() - begun;
        if (times.first == 0)
            times.first = took;
        else if (player.now() < before)
            times.cut = std::max(times.cut, took);
        else
            times.frames.push_back(took);
        before = player.now();
        if (player.choosing()) player.choose(1);
        begun = now();
        player.step(pace);
    }
    std::sort(times.frames.begin(), times.frames.end());
    return times;
}

int main(int count, char** names) { // all sets and chapters, or those that are named
    engine::app::start({.window = false, .width = 360, .height = 720, .scale = 3, .seed = 1});
    engine::setThreads(1);
    const engine::Smooth smooth;
    std::printf("%-18s %8s %8s %8s %8s %8s\n", "ms", "first", "cut", "a frame", "1 in 20", "slowest");
    auto measure = [&](const std::string& name, const nlohmann::json& scene, double pace) {
        if (count > 1 && std::find(names + 1, names + count, name) == names + count) return;
        const Times t = play(name, scene, pace);
        std::printf("%-18s %8.1f %8.1f %8.1f %8.1f %8.1f\n", name.c_str(), t.first, t.cut,
                    t.frames[t.frames.size() / 2], t.frames[t.frames.size() * 19 / 20], t.frames.back());
    };
    for (std::string_view set : film::sets_catalog::NAMES)
        measure(std::string(set), {{"steps", {{"shot", shot(set)}, {"shot", shot(set)}, {"end"}}}}, 1 / 60.0);
    for (const char* scene : {"c01_notice", "c02_arrest", "c05_viral"})
        measure(scene, *scenes::get(scene), 1 / 15.0); // every fourth frame of it
}
