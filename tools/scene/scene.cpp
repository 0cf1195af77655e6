// Plays the simulated scene for decades and prints how alive it is: who leads the charts and for how long, how long
// songs stay, when newcomers arrive, how the genres move. With a level it prints a career in that scene instead,
// one that releases a promoted single every six weeks and does nothing else; or with "good", that of a player who
// knows the game.
//
//     build/tools/scene/scene 1970 50
//     build/tools/scene/scene 2010 20 0.6
//     build/tools/scene/scene 2010 20 0.6 good
//     build/tools/scene/scene 2010 20 0.6 good "" 2                 another seed
//     build/tools/scene/scene 2010 20 0.6 good "" 1 br              from Brazil
//     build/tools/scene/scene 2010 20 0.6 verses                    who also sings for everybody who asks
//     build/tools/scene/scene 2010 20 0.6 band FOLDER_FOR_ITS_SAVE
#include "good_player.h"

#include "career/genres.h"
#include "career/week/notices.h"
#include "music/charts/data.h"
#include "music/era/store.h"
#include "music/scene/schema.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <utility>

using namespace game;

namespace {

struct Year {
    std::map<std::string, int> leaders; // weeks at number one by artist
    std::set<int64_t> songs;            // that were number one
    int entries = 0, lines = 0, artists = 0;
    double topScore = 0, hundredth = 0;
    std::map<std::string, int> genres; // lines on the chart by genre
};

// One that releases a promoted single every six weeks, in a studio that grows over ten years.
void playSteadily(Market& career, int week) {
    if (week % 6 == 0)
        career.release({.title = "Single " + std::to_string(week / 6 + 1),
                        .luck = double(chance().integer(3, 22)) * 0.1,
                        .quality = 1 + 8 * std::min(1.0, week / 480.0),
                        .promo = std::min(7, week / 96)});
    career.week();
}

// The best place of the career's songs on the newest chart of a country, or 0.
int placeAbroad(db::Connection& db, const std::string& country) {
    return db.value<int>("SELECT MIN(rank) FROM world_chart WHERE country = ? AND kind = 'songs' AND id < ?",
                         country, scene::schema::NPC_OFFSET);
}

// The same for the Hot 100.
int place(db::Connection& db) {
    auto score =
        db.value<int64_t>("SELECT MAX(score) FROM hot WHERE id BETWEEN 1 AND ?", scene::schema::NPC_OFFSET - 1);
    int place = db.value<int>("SELECT COUNT(*) + 1 FROM hot WHERE score > ?", score);
    return score > 0 && place <= 100 ? place : 0;
}

int playCareer(int start, int years, double level, const std::string& way, const std::string& folder, int seed,
               const std::string& home) {
    bool good = !way.empty();
    GoodPlayer player(start, level, folder.empty() ? ":memory:" : folder + "/data.db",
                      {.band = way == "band", .verses = way == "verses", .home = home});
    Market& career = player.market();
    seedChance(uint64_t(seed));
    int firstOn100 = 0, firstAtOne = 0, on100 = 0, atOne = 0, thisYear = 0; // years of the career, and weeks
    int notices = 0, triumphs = 0;                                          // this year's, as HOME tells them
    int firstAtHome = 0, firstAtOneAtHome = 0, atOneAtHome = 0;             // on the chart of another country
    std::printf("%-5s %9s %9s %7s %10s %10s %5s %5s %5s %5s  %9s %5s %4s %6s %11s %6s %5s %9s %7s %8s\n", "year",
                "fans", "casual", "loyalty", "week", "best song", "pop", "fame", "heat", "rep", "100th", "on100",
                "at 1", "peak", "cash", "plaques", "skill", "followers", "notices", "triumphs");
    std::map<std::string, std::map<int, int64_t>> books; // line by line, by every fifth year
    for (int week = 0; week < years * 48; week++) {
        int64_t before = career::record(career.db, career.who).cash;
        if (good)
            player.week();
        else
            playSteadily(career, week);
        int64_t byHand = career::record(career.db, career.who).cash - before; // what the weekly run didn't book
        for (auto [side, line, amount] :
             career.db.rows<int, std::string, int64_t>("SELECT side, line, amount FROM week_money")) {
            books[(side > 0 ? "+ " : "- ") + line][week / 240] += amount;
            byHand -= side * amount;
        }
        books[byHand > 0 ? "+ by hand" : "- by hand"][week / 240] += std::abs(byHand);
        if (int best = place(career.db)) {
            on100++;
            if (!firstOn100) firstOn100 = week / 48 + 1;
            if (best == 1 && !atOne++) firstAtOne = week / 48 + 1;
            if (best == 1) thisYear++;
        }
        if (int best = placeAbroad(career.db, home)) {
            if (!firstAtHome) firstAtHome = week / 48 + 1;
            if (best == 1 && !atOneAtHome++) firstAtOneAtHome = week / 48 + 1;
        }
        notices += career.db.value<int>("SELECT COUNT(*) FROM noti");
        triumphs += career.db.value<int>("SELECT COUNT(*) FROM noti WHERE weight = ?", week::Weight::TRIUMPH);
        if (week % 48 != 47) continue;
        auto [fans, casual, loyalty, total] = *career.db.row<double, double, double, int64_t>(
            "SELECT fans, casual, loyalty, lastTotal FROM listener_base");
        auto [fame, heat, rep] = *career.db.row<double, double, double>("SELECT fame, heat, rep FROM pop_state");
        career::Record me = career::record(career.db, career.who);
        std::printf("%-5d %9.0f %9.0f %7.2f %10lld %10lld %5.1f %5.1f %5.1f %5.1f  %9lld %5d %4d %6d %11lld %6d "
                    "%5.1f %9lld %7d %8d\n",
                    start + week / 48, fans, casual, loyalty, (long long)total,
                    career.db.value<long long>("SELECT views FROM records"), me.popularity, fame, heat, rep,
                    career.db.value<long long>("SELECT MIN(score) FROM hot"),
                    career.db.value<int>("SELECT on100 FROM records"), std::exchange(thisYear, 0),
                    career.db.value<int>("SELECT MIN(best) FROM chartsHistory"), (long long)me.cash,
                    career.db.value<int>("SELECT COUNT(*) FROM songs WHERE cert > 0"),
                    (me.lyrics + me.flow + me.prod + me.voice) / 4,
                    (long long)(me.subs + me.igFollowers + me.twFollowers), std::exchange(notices, 0),
                    std::exchange(triumphs, 0));
    }
    std::printf("on the Hot 100 from year %d, %d weeks; at number one from year %d, %d weeks\n", firstOn100, on100,
                firstAtOne, atOne);
    if (home != "us")
        std::printf("on the chart at home from year %d; at number one from year %d, %d weeks\n", firstAtHome,
                    firstAtOneAtHome, atOneAtHome);
    std::printf("\nmillions in five years each\n");
    for (const auto& [line, amounts] : books) {
        std::printf("%-24s", line.c_str());
        for (int five = 0; five * 5 < years; five++)
            std::printf(" %9.2f", amounts.contains(five) ? double(amounts.at(five)) / 1e6 : 0);
        std::printf("\n");
    }
    std::printf("\n");
    for (auto& [year, name, sold, cancelled, profit] : career.db.rows<int, std::string, long long, int, long long>(
             "SELECT year, name, sold, cancelled, profit FROM tours t JOIN tour_state s ON s.tourId = t.id ORDER "
             "BY id"))
        std::printf("%d %-18s %9lld tickets, %d cancelled, $%lld\n", year, name.c_str(), sold, cancelled, profit);
    for (const auto& member : band::store::members(career.db, career.who, true))
        std::printf("%-16s %-9s %-13s morale %3.0f, %s\n", member.name.c_str(), member.role.c_str(),
                    member.trait.c_str(), member.morale, member.status.c_str());
    return 0;
}

} // namespace

int main(int argc, char** argv) {
    int start = argc > 1 ? std::atoi(argv[1]) : 1970, years = argc > 2 ? std::atoi(argv[2]) : 50;
    if (argc > 3)
        return playCareer(start, years, std::atof(argv[3]), argc > 4 ? argv[4] : "", argc > 5 ? argv[5] : "",
                          argc > 6 ? std::atoi(argv[6]) : 1, argc > 7 ? argv[7] : "us");
    Market career(start, 0.6, ":memory:");
    career::boot::ensureAll(career.db, career.who);
    std::printf("first charts: %zu songs, %zu albums\n",
                charts::data::chart(career.db, 1, charts::data::Kind::SONGS).size(),
                charts::data::chart(career.db, 1, charts::data::Kind::ALBUMS).size());

    std::map<int64_t, int> weeksAtOne;
    std::map<std::string, int> allTime;
    double seconds = 0;
    std::printf("%-5s %5s %5s %6s %6s %5s %7s %7s  %-34s | genres on the Hot 100 / share of listening\n", "year",
                "lines", "acts", "new/wk", "No. 1s", "longest", "top M", "last M", "leader of the year (weeks)");
    for (int y = 0; y < years; y++) {
        Year year;
        std::map<int64_t, int> ones;
        std::set<int64_t> acts;
        for (int w = 0; w < 48; w++) {
            auto from = std::chrono::steady_clock::now();
            career.week();
            seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - from).count();
            auto rows = charts::data::chart(career.db, 1, charts::data::Kind::SONGS);
            year.lines += int(rows.size());
            for (const auto& row : rows) {
                year.entries += row.move == charts::data::Move::NEW;
                year.genres[row.genre]++;
                acts.insert(row.artistId);
            }
            if (rows.empty()) continue;
            year.leaders[rows[0].artist]++;
            allTime[rows[0].artist]++;
            ones[rows[0].id]++;
            weeksAtOne[rows[0].id]++;
            year.topScore += career.db.value<double>("SELECT MAX(score) FROM hot");
            year.hundredth += career.db.value<double>("SELECT MIN(score) FROM hot");
        }
        auto leader = std::ranges::max_element(year.leaders, {}, [](const auto& entry) { return entry.second; });
        int longest = 0;
        for (auto [id, weeks] : ones) longest = std::max(longest, weeks);
        std::printf("%-5d %5.0f %5zu %6.1f %6zu %5d %7.1f %7.1f  %-28.28s (%2d) |", start + y, year.lines / 48.0,
                    acts.size(), year.entries / 48.0, ones.size(), longest, year.topScore / 48e6,
                    year.hundredth / 48e6, leader == year.leaders.end() ? "-" : leader->first.c_str(),
                    leader == year.leaders.end() ? 0 : leader->second);
        auto shares = era::store::shares(career.db, 1);
        for (size_t g = 0; g < genres::LIST.size(); g++)
            std::printf(" %s %2.0f/%2.0f", std::string(genres::LIST[g]).substr(0, 3).c_str(),
                        100.0 * year.genres[std::string(genres::LIST[g])] / std::max(1, year.lines),
                        100 * (*shares)[g]);
        std::printf("\n");
    }

    std::printf("\nmost weeks at number one\n");
    std::vector<std::pair<int, std::string>> order;
    for (const auto& [name, weeks] : allTime) order.push_back({weeks, name});
    std::ranges::sort(order, std::greater());
    for (size_t i = 0; i < order.size() && i < 15; i++)
        std::printf("%4d  %s\n", order[i].first, order[i].second.c_str());
    std::printf("%zu artists and %zu songs have been number one\n", allTime.size(), weeksAtOne.size());

    std::printf("\nnewcomers\n");
    for (auto [year, count] : career.db.rows<int, int>("SELECT year, COUNT(*) FROM artist_origin GROUP BY year"))
        std::printf("%d: %d  ", year, count);
    std::printf("\n\nthe last stories\n");
    for (auto [year, week, text] :
         career.db.rows<int, int, std::string>("SELECT year, week, headline FROM news ORDER BY id DESC LIMIT 60"))
        std::printf("%d/%02d %s\n", year, week, text.c_str());
    std::printf("\n%.2f ms a week\n", seconds * 1000 / (years * 48));
}
