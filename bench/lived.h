// The long career that bench_career leaves, opened from a copy as on a phone: 1080 x 2160, on one core, with
// pictures decoded beside the game.
#pragma once

#include "engine/app.h"
#include "engine/paint/pictures.h"
#include "engine/paint/threads.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/scene.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <string>

namespace measure {

// Milliseconds of this thread alone: other programs may run.
inline double now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

struct Lived {
    std::filesystem::path folder, copy; // what was played, and what is open
};

inline Lived openLived(std::filesystem::path folder = {}) {
    std::filesystem::path temporary = std::filesystem::temp_directory_path(), copy = temporary / "bench-copy";
    if (folder.empty()) folder = temporary / "bench-career";
    if (!std::filesystem::exists(folder / "data.db")) {
        std::puts("There is no save: run bench_career first.");
        std::exit(1);
    }
    std::filesystem::remove_all(copy);
    std::filesystem::copy(folder, copy, std::filesystem::copy_options::recursive);
    engine::setThreads(1);
    engine::app::start(
        {.window = false, .width = 1080, .height = 2160, .documents = copy, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    game::shell::start();
    game::shell::commands::define();
    engine::pictures::loadBeside([] {});
    return {folder, copy};
}

} // namespace measure
