// A career of fifty years with a thousand songs: how long a week takes at its beginning and at its end, and
// how fast the screens are that show all of it.
//     bench_career [FOLDER of a career that tools/career has played]
#include "core/game.h"
#include "long_career.h"
#include "measure.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/scene.h"

#include <filesystem>
#include <sstream>
#include <utility>

using namespace game;

namespace {

void play(const std::string& folder) {
    LongCareerPlayer player(folder + "/data.db", {});
    auto begun = std::chrono::steady_clock::now();
    player.play([&](int year) {
        auto now = std::chrono::steady_clock::now();
        double took = std::chrono::duration<double, std::milli>(now - std::exchange(begun, now)).count();
        if (year % 10 == 4) std::printf("a week of %d: %.1f ms\n", year, took / 48);
    });
}

} // namespace

int main(int count, char** arguments) {
    bool given = count > 1;
    std::filesystem::path folder = given ? arguments[1] : std::filesystem::temp_directory_path() / "bench-career";
    if (!given) {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
    engine::app::start(
        {.window = false, .width = 1080, .height = 2160, .documents = folder, .date = "2026-01-05", .seed = 1});
    ui::start();
    if (!given) play(folder);

    shell::start();
    shell::commands::define();
    std::istringstream commands("slot 1\nwait\n");
    std::ostringstream answers;
    if (!engine::script::play(commands, answers)) return 1;
    db::Connection& save = *globals.db;
    std::printf("%d songs, %d on the chart's history\n", save.value<int>("SELECT COUNT(*) FROM songs"),
                save.value<int>("SELECT COUNT(*) FROM chartsHistory"));
    engine::inside::drawFrame(); // the game begins with HOME, which has the wallpaper ready for the others
    measure::head();
    measure::scene("billboard", {}, "Hot 100");
    measure::scene("billboard", {{"tab", "hot200"}}, "Hot 200");
    measure::scene("billboard", {{"tab", "history"}}, "chart history");
    measure::scene("relantionship", {{"tab", "artists"}}, "ties with artists");
    for (const char* scene : {"friends", "billboard_genres", "cert", "listeners", "popularity_detail",
                              "genremarket", "home", "settings", "albums", "singles", "allsongs", "covers", "promo",
                              "stats", "stats2", "vehicles", "houses", "merch"})
        measure::scene(scene);
    engine::Params night{{"year", save.value<int>("SELECT year FROM data") - 1}, {"ceremony", 1}, {"replay", true}};
    for (const char* scene : {"awards_hub", "trophies", "nominations"}) measure::scene(scene, night);
    measure::film("ceremony", night, 12);
}
