#include "music/popularity/store.h"

#include "career/record.h"
#include "core/db/connection.h"

#include <algorithm>

namespace game::popularity::store {

Detail detail(db::Connection& db, int who) {
    constexpr int WEEKS = 24;
    Detail detail;
    career::Record me = career::record(db, who);
    detail.popularity = me.popularity;
    detail.level = me.level;
    if (!db.has("pop_state")) return detail;
    if (auto parts =
            db.row<double, double, double, bool>("SELECT fame, heat, rep, live FROM pop_state WHERE who = ?", who))
        std::tie(detail.fame, detail.heat, detail.rep, detail.live) = *parts;

    struct Row {
        double release, streams, chart, activity;
        bool capped;
        double audience, appeal;
        int wins, plaques;
        double momentum;
        std::optional<int> chartBest;
        int released;
    };
    if (auto row = db.row<Row>(
            "SELECT release, streams, chart, activity, capped, audience, appeal, wins, plaques, momentum, "
            "chartBest, released FROM pop_parts WHERE who = ?",
            who))
        detail.lastWeek = LastWeek{{row->release, row->streams, row->chart, row->activity, row->capped},
                                   row->audience,
                                   row->appeal,
                                   row->wins,
                                   row->plaques,
                                   row->momentum,
                                   row->chartBest,
                                   row->released};
    detail.history = db.rows<double>(
        "SELECT composite FROM pop_shadow WHERE who = ? ORDER BY abs DESC, rowid DESC LIMIT ?", who, WEEKS);
    std::ranges::reverse(detail.history);
    return detail;
}

} // namespace game::popularity::store
