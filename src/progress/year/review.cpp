#include "progress/year/review.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/time/calendar.h"
#include "music/songs/record.h"
#include "music/streams/history.h"

#include <algorithm>
#include <unordered_map>

namespace game::year::review {

std::vector<Song> biggest(db::Connection& db, int who, int year) {
    std::unordered_map<int64_t, int64_t> sums;
    for (int week = 1; week <= time::calendar::WEEKS_IN_YEAR; week++)
        for (auto [item, streams] : streams::history::week(db, who, time::calendar::absWeek(year, week)))
            if (item > 0) sums[item] += streams; // no videos
    std::vector<std::pair<int64_t, int64_t>> order;
    for (auto [id, streams] : sums) order.emplace_back(-streams, id);
    std::ranges::sort(order);
    std::vector<Song> songs;
    for (auto [streams, id] : order) {
        if (songs.size() == 3) break;
        if (auto song = songs::record(db, who, id)) songs.push_back({song->title, -streams, id, song->album});
    }
    return songs;
}

// The year's stories about the player, one of each kind. A year without them has its songs' successes.
static std::vector<std::string> moments(db::Connection& db, int who, int year) {
    constexpr int STORIES = 5;
    constexpr size_t LEAST = 3;
    std::vector<std::string> all;
    std::string name = career::record(db, who).name;
    if (db.has("news") && !name.empty())
        all = db.rows<std::string>(
            // The newest of a kind, rather one that the year before hasn't had word for word.
            "SELECT headline FROM (SELECT MAX(id + 1000000000 * (headline NOT IN (SELECT headline FROM news WHERE who "
            "= ?1 AND year = ?2 - 1))), kind, headline FROM news WHERE who = ?1 AND year = ?2 AND kind IN ('trend', "
            "'tour', 'award', 'chart', 'world', 'scandal', 'rival', 'video') AND instr(headline, ?3) > 0 AND headline "
            "NOT LIKE '%nomination%' GROUP BY kind) ORDER BY CASE kind WHEN 'trend' THEN 0 WHEN 'tour' THEN 1 WHEN "
            "'award' THEN 2 WHEN 'chart' THEN 3 WHEN 'world' THEN 4 WHEN 'scandal' THEN 5 WHEN 'rival' THEN 6 ELSE 7 "
            "END LIMIT ?4",
            who, year, name, STORIES);
    if (all.size() < LEAST)
        for (std::string& text : db.rows<std::string>(
                 "SELECT text FROM stream_event WHERE who = ? AND year = ? AND kind <> 'drift' GROUP BY text "
                 "ORDER BY CASE kind WHEN 'viral' THEN 0 WHEN 'playlist' THEN 1 ELSE 2 END, MAX(id) DESC LIMIT ?",
                 who, year, int(LEAST - all.size())))
            all.push_back(std::move(text));
    return all;
}

std::optional<YearReview> read(db::Connection& db, int who, int year) {
    YearReview review{.year = year};
    for (auto [month, streams] : db.rows<int, int64_t>(
             "SELECT (week + 3) / 4, SUM(streams) FROM stats WHERE who = ? AND year = ? GROUP BY 1", who, year)) {
        if (month >= 1 && month <= 12) review.months[size_t(month - 1)] = streams;
        review.streams += streams;
    }
    review.moments = moments(db, who, year);
    review.chapters = career::chapters(db, who, year);
    if (review.streams == 0 && review.moments.empty() && review.chapters.empty()) return std::nullopt;

    review.songs = biggest(db, who, year);
    review.previousStreams =
        db.value<int64_t>("SELECT SUM(streams) FROM stats WHERE who = ? AND year = ?", who, year - 1);
    struct Audience {
        double fans;
        int64_t cash;
    };
    std::vector<Audience> ends =
        db.rows<Audience>("SELECT fans, cash FROM listener_year WHERE who = ? AND year <= ? "
                          "ORDER BY year DESC, week DESC LIMIT 2",
                          who, year);
    ends.resize(2);
    review.fansGained = ends[0].fans - ends[1].fans;
    // The week's last steps move money too, so the statistics know better than the year's snapshot.
    auto cashAtEnd = [&](int of, int64_t otherwise) {
        return db.row<int64_t>("SELECT money FROM stats WHERE who = ? AND year = ? ORDER BY id DESC", who, of)
            .value_or(otherwise);
    };
    review.cashChange = cashAtEnd(year, ends[0].cash) - cashAtEnd(year - 1, ends[1].cash);
    struct Awards {
        int nominations, wins;
    };
    Awards awards =
        db.row<Awards>("SELECT COUNT(*), SUM(win = 1) FROM awards WHERE who = ? AND year = ?", who, year)
            .value_or(Awards{});
    review.nominations = awards.nominations;
    review.wins = awards.wins;
    return review;
}

} // namespace game::year::review
