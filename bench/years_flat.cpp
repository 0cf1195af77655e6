// Whether a week stays flat: weeks of the career that bench_years has played, 480 weeks after it began (or after
// 2001 began, if that came later: before it there is no internet) and at its end, in turns on the same machine.
//     bench_years_flat [first year] [weeks] [FILE for the figures of all tables then, to compare programs]
#include "career/week/advance.h"
#include "career/week/single_part.h"
#include "core/db/transaction.h"
#include "engine/app.h"
#include "figures.h"
#include "lived.h"
#include "long_career.h"
#include "measure.h"
#include "ui/scene.h"

#include <array>
#include <cstdlib>
#include <map>
#include <sys/resource.h>

using namespace game;

namespace {

double usersTime() { // without what the system does with the file
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    return double(used.ru_utime.tv_sec) * 1e3 + double(used.ru_utime.tv_usec) / 1e3;
}

struct Costs {
    std::vector<double> weeks, users;
    std::map<std::string, std::vector<double>> parts;
};
Costs* counted = nullptr;
double last = 0;

void count(std::string_view part) {
    if (counted) counted->parts[std::string(part)].push_back(measure::now() - last);
    last = measure::now();
}

} // namespace

int main(int argc, char** argv) {
    constexpr int WARM = 2, ROUNDS = 3; // weeks that read the save first
    std::string start = argc > 1 ? argv[1] : "2001";
    int weeks = argc > 2 ? std::atoi(argv[2]) : 24;
    std::filesystem::path temporary = std::filesystem::temp_directory_path(),
                          played = temporary / ("bench-years-" + start), copies = temporary / "bench-flat";
    if (!std::filesystem::exists(played / "early.db")) {
        std::puts("There is no save: run bench_years first.");
        return 1;
    }
    std::filesystem::remove_all(copies);
    std::filesystem::create_directories(copies);
    for (const char* save : {"early.db", "data.db"}) std::filesystem::copy_file(played / save, copies / save);
    engine::app::start({.window = false, .documents = copies, .date = "2026-01-05", .seed = 1});
    ui::start();
    std::ofstream out;
    if (argc > 3) out.open(argv[3]);

    std::array<Costs, 2> costs;
    week::pipeline::ended = count;
    for (int round = 0; round < ROUNDS; round++)
        for (size_t late : {0, 1}) {
            LongCareerPlayer player(Career::Played{copies / (late ? "data.db" : "early.db")},
                                    {.covers = false, .phone = true});
            Market& career = player.market();
            for (int week = 0; week < weeks + WARM; week++) {
                auto [year, now] = *career.db.row<int, int>("SELECT year - start, week - 1 FROM data");
                db::transaction::run(career.db, [&] { player.act(year, now); });
                counted = week < WARM ? nullptr : &costs[late];
                double begun = last = measure::now(), before = usersTime();
                week::weeks(career.db, career.who, 1);
                if (!counted) continue;
                count("written");
                counted->weeks.push_back(measure::now() - begun);
                counted->users.push_back(usersTime() - before);
            }
            if (out && round == ROUNDS - 1) measure::figures(career.db, out, int(late));
        }

    std::array<double, 2> all, users;
    for (size_t late : {0, 1})
        all[late] = measure::middle(costs[late].weeks), users[late] = measure::middle(costs[late].users);
    std::printf(
        "a week early %.1f ms, late %.1f: %.2f times; without the system's part %.1f and %.1f: %.2f times\n",
        all[0], all[1], all[1] / all[0], users[0], users[1], users[1] / users[0]);
    std::vector<std::tuple<double, double, std::string>> parts;
    for (const auto& [part, late] : costs[1].parts) {
        const auto& early = costs[0].parts[part];
        parts.emplace_back(measure::middle(late), early.empty() ? 0 : measure::middle(early), part);
    }
    std::ranges::sort(parts, std::greater());
    for (const auto& [late, early, part] : parts)
        if (late >= 0.1) std::printf("%-36s %7.2f %7.2f\n", part.c_str(), early, late);
}
