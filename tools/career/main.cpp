// Plays a long career and leaves its save in a folder. The game shows it with `--documents FOLDER` and the command
// `slot 1`.
//
//     build/tools/career/career FOLDER [first year] [years] [songs a year] [difficulty] [band] [country code]
#include "engine/app.h"
#include "long_career.h"
#include "ui/scene.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <utility>

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(
            stderr,
            "usage: career FOLDER [first year] [years] [songs a year] [difficulty] [band] [country code]\n");
        return 1;
    }
    std::string folder = arguments[1];
    auto number = [&](int index, double otherwise) {
        return count > index ? std::atof(arguments[index]) : otherwise;
    };
    std::filesystem::create_directories(folder);
    std::string save = folder + "/data.db";
    if (std::filesystem::exists(save)) {
        std::fprintf(stderr, "%s is there already\n", save.c_str());
        return 1;
    }
    engine::app::start({.window = false, .documents = folder, .date = "2026-01-05", .seed = 1});
    game::ui::start();

    auto begun = std::chrono::steady_clock::now();
    game::LongCareer plan{.start = int(number(2, 1975)),
                          .years = int(number(3, 50)),
                          .songs = int(number(4, 20)),
                          .level = number(5, 1)};
    for (int i = 6; i < count; i++)
        if (game::world::catalog::get(arguments[i]))
            plan.home = arguments[i];
        else
            plan.band = true;
    game::LongCareerPlayer player(save, plan);
    player.play([&](int year) {
        auto now = std::chrono::steady_clock::now();
        double seconds = std::chrono::duration<double>(now - std::exchange(begun, now)).count();
        auto& db = player.market().db;
        std::printf("%d: %lld songs, %lld streams a week, popularity %.0f, a week took %.1f ms\n", year,
                    (long long)db.value<int64_t>("SELECT COUNT(*) FROM songs"),
                    (long long)db.value<int64_t>("SELECT lastTotal FROM listener_base"),
                    db.value<double>("SELECT popularity FROM data"), seconds * 1000 / 48);
        std::fflush(stdout);
    });
}
