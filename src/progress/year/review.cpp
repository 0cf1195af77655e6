#include "progress/year/review.h"

#include "core/db/connection.h"

namespace game::year::review {

std::optional<YearReview> read(db::Connection& db, int who, int year) {
    YearReview review{.year = year};
    for (auto [month, streams] :
         db.rows<int, int64_t>("SELECT (week + 3) / 4, SUM(streams) FROM stream_week WHERE who = ? AND year = ? "
                               "GROUP BY 1",
                               who, year)) {
        if (month >= 1 && month <= 12) review.months[size_t(month - 1)] = streams;
        review.streams += streams;
    }
    review.moments = db.rows<std::string>(
        "SELECT text FROM stream_event WHERE who = ? AND year = ? AND kind <> 'drift' "
        "ORDER BY CASE kind WHEN 'viral' THEN 0 WHEN 'playlist' THEN 1 ELSE 2 END, id DESC LIMIT 3",
        who, year);
    if (review.streams == 0 && review.moments.empty()) return std::nullopt;

    review.songs =
        db.rows<Song>("SELECT title, SUM(streams), songs.id, COALESCE(album, 0) FROM stream_week JOIN songs "
                      "ON songs.id = stream_week.id AND songs.who = stream_week.who WHERE stream_week.who = ? "
                      "AND stream_week.year = ? AND kind = 'song' GROUP BY songs.id ORDER BY 2 DESC LIMIT 3",
                      who, year);
    review.previousStreams =
        db.value<int64_t>("SELECT SUM(streams) FROM stream_week WHERE who = ? AND year = ?", who, year - 1);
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
