// The upload platform: its first day with two years behind it, and a week of its scene after years and decades,
// with a player who uploads, follows and reposts. Aim: 3 ms a week, and a first visit without a stall.
#include "career.h"
#include "core/db/transaction.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/social.h"
#include "phone/vudevodoro/store.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <functional>

using namespace game;
using namespace game::vudevodoro;

// Of the processor: other programs on the machine disturb it less.
static double milliseconds(const std::function<void()>& work) {
    auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    double begun = now();
    work();
    return now() - begun;
}

int main() {
    Career career(2015, 0.6); // in memory: the storage is waited for once a week, by all parts together
    db::Connection& db = career.db;
    int who = career.who;
    career.open();
    std::printf("the first visit: %.1f ms\n", milliseconds([&] { reads::ready(db, who); }));

    std::vector<double> weeks;
    for (int week = 1; week <= 40 * 48; week++) {
        db.exec("UPDATE data SET week = week % 48 + 1, year = year + (week = 48), weekpoints = 100");
        if (week % 2 == 0) player::upload(db, who, {"demo"});
        if (week % 10 == 0)
            for (const reads::Track& track : reads::tracks(db, who, {.order = reads::Order::HOT, .limit = 2})) {
                if (!social::isReposted(db, who, track.id)) social::repost(db, who, track.id);
                if (!social::isFollowing(db, who, track.artist)) social::follow(db, who, track.artist);
            }
        db::transaction::run(db, [&] { weeks.push_back(milliseconds([&] { store::week(db, who); })); });
        int year = week / 48;
        if (week % 48 || (year != 1 && year != 10 && year != 20 && year != 40)) continue;
        std::sort(weeks.begin(), weeks.end());
        std::printf(
            "a week after %d years: %.1f ms, at most %.1f; %lld artists, %lld tracks; read again in %.1f ms\n",
            year, weeks[weeks.size() / 2], weeks.back(),
            (long long)db.value<int64_t>("SELECT COUNT(*) FROM sc_artist"),
            (long long)db.value<int64_t>("SELECT COUNT(*) FROM sc_track"), milliseconds([&] {
                store::forget();
                store::world(db, who);
            }));
        weeks.clear();
    }
}
