// A week of a thirty-year career against the time that SQLite alone needs for the same statements. Aim: at most
// twice.
#include "career/boot.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "shell/newgame/seed.h"
#include "shell/prepare.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <sqlite3.h>

using namespace game;

// SQLite tells how long each statement ran, in whole milliseconds by chance of the clock; over many it adds up.
static int64_t inside = 0;
static int count(unsigned, void*, void*, void* nanoseconds) {
    inside += *static_cast<sqlite3_int64*>(nanoseconds);
    return 0;
}
static int watch(sqlite3* db, const char**, const sqlite3_api_routines*) {
    return sqlite3_trace_v2(db, SQLITE_TRACE_PROFILE, count, nullptr);
}

int main() {
    constexpr int YEARS = 30;
    sqlite3_auto_extension(reinterpret_cast<void (*)()>(watch));
    seedChance(1);
    db::Connection db(":memory:");
    shell::prepare(db);
    newgame::seed::createCharacter(db, 1, {.name = "Bench", .fullName = "Bench", .startYear = 1995, .buzz = 0.6});
    career::boot::ensureAll(db, 1);

    double seconds = 0;
    std::map<std::string, double> steps;
    for (int week = 0; week < YEARS * 48; week++) {
        if (week == (YEARS - 1) * 48) inside = 0, seconds = 0, steps.clear();
        if (week % 5 == 0) // a long discography
            db.exec("INSERT INTO songs (who, title, album, album2, power, newviews, views, views2, luck, quality, "
                    "feat1, feat2, "
                    "feat3, released, month, year, promo, label) SELECT who, 'Single', 1, 0, 100, 0, 0, 0, 1, 5, "
                    "'-', '-', '-', "
                    "1, week, year, 0, 0 FROM data");
        auto from = std::chrono::steady_clock::now();
        auto run = week::pipeline::new_(db, 1, week::state::load(db, 1));
        for (const auto& step : run.steps) {
            auto begun = std::chrono::steady_clock::now();
            db::transaction::run(db, step.run);
            steps[step.name] += std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count();
        }
        seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - from).count();
    }
    std::printf("a week: %.1f ms, %.2f times SQLite alone\n", seconds * 1000 / 48, seconds * 1e9 / double(inside));
    std::vector<std::pair<double, std::string>> costs;
    for (auto& [name, cost] : steps) costs.push_back({cost * 1000 / 48, name});
    std::sort(costs.rbegin(), costs.rend());
    for (size_t i = 0; i < std::min<size_t>(8, costs.size()); i++)
        std::printf("  %.1f ms %s\n", costs[i].first, costs[i].second.c_str());
}
