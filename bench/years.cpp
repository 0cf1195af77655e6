// Fifty years in which the player makes music and uses everything on the phone: what each part of the week costs
// after ten years and after fifty, and which tables make the save large.
//     bench_years [first year] [years] [FILE for the figures of all tables, to compare two programs]
#include "career/week/advance.h"
#include "career/week/single_part.h"
#include "core/db/transaction.h"
#include "engine/app.h"
#include "figures.h"
#include "lived.h"
#include "long_career.h"
#include "measure.h"
#include "ui/scene.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <utility>

using namespace game;

namespace {

double last = 0;
std::map<std::string, double, std::less<>>* costs = nullptr;

void count(std::string_view part) {
    double now = measure::now();
    if (costs) (*costs)[std::string(part)] += now - last;
    last = measure::now();
}

} // namespace

int main(int argc, char** argv) {
    int start = argc > 1 ? std::atoi(argv[1]) : 1975, years = argc > 2 ? std::atoi(argv[2]) : 50;
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("bench-years-" + std::to_string(start));
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    engine::app::start({.window = false, .documents = folder, .date = "2026-01-05", .seed = 1});
    ui::start();
    std::ofstream out;
    if (argc > 3) out.open(argv[3]);

    LongCareerPlayer player(folder / "data.db", {.start = start, .years = years, .covers = false, .phone = true});
    db::Connection& db = player.market().db;
    std::map<int, std::map<std::string, double, std::less<>>> kept; // by year of the career
    week::pipeline::ended = count;
    for (int year = 0; year < years; year++) {
        bool tenth = year % 10 == 9 || year == years - 1;
        double slowest = 0, all = 0;
        for (int week = 0; week < 48; week++) {
            db::transaction::run(db, [&] { player.act(year, week); });
            costs = tenth ? &kept[year + 1] : nullptr;
            double begun = last = measure::now();
            week::weeks(db, player.market().who, 1);
            if (costs) (*costs)["written"] += measure::now() - last;
            double took = measure::now() - begun;
            all += took;
            slowest = std::max(slowest, took);
        }
        std::printf("%d: %.1f ms a week, at most %.1f\n", start + year, all / 48, slowest);
        std::fflush(stdout);
        if (year == std::max(start, 2001) - start + 9)
            std::filesystem::copy_file(folder / "data.db", folder / "early.db");
        if (out && (year % 5 == 4 || year == years - 1)) measure::figures(db, out, start + year);
    }

    auto& first = kept.begin()->second;
    auto& end = kept.rbegin()->second;
    std::vector<std::pair<double, std::string>> order;
    for (const auto& [part, cost] : end) order.emplace_back(cost, part);
    std::ranges::sort(order, std::greater());
    double sums[2] = {};
    std::printf("\n%-36s", "ms a week, after years:");
    for (const auto& [year, parts] : kept) std::printf(" %8d", year);
    for (const auto& [cost, part] : order) {
        std::printf("\n%-36s", part.c_str());
        for (auto& [year, parts] : kept) std::printf(" %8.2f", parts[part] / 48);
        sums[0] += first[part] / 48, sums[1] += cost / 48;
    }
    std::printf("\n%-36s %.1f ms after ten years, %.1f at the end: %.2f times\n\n", "all", sums[0], sums[1],
                sums[1] / sums[0]);

    std::printf("%-32s %9s %9s\n", "table and its indexes", "KB", "rows");
    int64_t whole = 0;
    for (auto [table, bytes] : db.rows<std::string, int64_t>(
             "SELECT m.tbl_name, SUM(s.pgsize) AS bytes FROM dbstat s JOIN sqlite_master m ON m.name = s.name "
             "WHERE s.aggregate = TRUE GROUP BY 1 ORDER BY 2 DESC")) {
        whole += bytes;
        std::printf("%-32s %9lld %9lld\n", table.c_str(), (long long)bytes / 1024,
                    db.value<long long>("SELECT COUNT(*) FROM " + table));
    }
    std::printf("the save: %.1f MB, %.1f of it in tables\n",
                double(std::filesystem::file_size(folder / "data.db")) / 1e6, double(whole) / 1e6);
}
