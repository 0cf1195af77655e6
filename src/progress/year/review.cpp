#include "progress/year/review.h"

#include "career/audience.h"
#include "career/boot.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "core/time/calendar.h"
#include "music/listeners/history.h"
#include "music/songs/record.h"

#include <algorithm>
#include <unordered_map>

namespace game::year::review {

static void ensure(db::Connection& db, int who) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS listener_year (who INT, year INT, week INT, fans REAL, casual REAL, subs INT, "
        "cash INT)");
    db.index("listener_year", "who, year");
    career::Record me = career::record(db, who);
    if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM listener_year WHERE who = ?)", who))
        remember(db, who, me.year, me.week);
}
static const career::boot::Schema tables("year", ensure);

void remember(db::Connection& db, int who, int year, int week) {
    audience::Listeners listeners = audience::now(db, who);
    career::Record me = career::record(db, who);
    db.exec("INSERT INTO listener_year (who, year, week, fans, casual, subs, cash) VALUES (?, ?, ?, ?, ?, ?, ?)",
            who, year, week, decimals(listeners.fans, 2), decimals(listeners.casual, 2), me.subs, me.cash);
}

std::vector<Song> biggest(db::Connection& db, int who, int year) {
    std::unordered_map<int64_t, int64_t> sums;
    for (int week = 1; week <= time::calendar::WEEKS_IN_YEAR; week++)
        for (auto [item, streams] : listeners::history::week(db, who, time::calendar::absWeek(year, week)))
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

std::optional<YearReview> read(db::Connection& db, int who, int year) {
    YearReview review{.year = year};
    for (auto [month, streams] : db.rows<int, int64_t>(
             "SELECT (week + 3) / 4, SUM(streams) FROM stats WHERE who = ? AND year = ? GROUP BY 1", who, year)) {
        if (month >= 1 && month <= 12) review.months[size_t(month - 1)] = streams;
        review.streams += streams;
    }
    review.moments = db.rows<std::string>(
        "SELECT text FROM stream_event WHERE who = ? AND year = ? AND kind <> 'drift' ORDER BY CASE kind WHEN 'viral' "
        "THEN 0 WHEN 'playlist' THEN 1 ELSE 2 END, id DESC LIMIT 3",
        who, year);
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
    review.cashChange = ends[0].cash - ends[1].cash;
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
