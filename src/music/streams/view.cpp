#include "music/streams/view.h"

#include "core/db/connection.h"
#include "music/streams/lifecycle.h"
#include "music/streams/schema.h"
#include "music/video/store.h"

#include <algorithm>

namespace game::streams::view {

std::vector<int64_t> history(db::Connection& db, int who, const audience::ItemKey& item, int count) {
    // Looked up week by week, from the newest, as the index goes.
    auto weeks = db.rows<int64_t>(
        "WITH RECURSIVE past (abs) AS (SELECT * FROM (SELECT year * 48 + week - 1 FROM stream_week WHERE who = ?1 "
        "ORDER BY year DESC, week DESC LIMIT 1) UNION ALL SELECT abs - 1 FROM past LIMIT ?5) SELECT streams FROM "
        "past CROSS JOIN stream_week WHERE who = ?1 AND year = abs / 48 AND week = abs % 48 + 1 AND kind = ?2 AND "
        "id = ?3 LIMIT ?4",
        who, audience::name(item.kind), item.id, count, schema::HISTORY_WEEKS + 1);
    std::ranges::reverse(weeks);
    return weeks;
}

std::vector<int64_t> totals(db::Connection& db, int who, int count) {
    auto weeks = db.rows<int64_t>(
        "SELECT SUM(streams) FROM stream_week WHERE who = ? GROUP BY year, week ORDER BY year DESC, "
        "week DESC LIMIT ?",
        who, count);
    std::ranges::reverse(weeks);
    return weeks;
}

// A song's figures everywhere count those who watch it.
static void addVideos(db::Connection& db, int who, int64_t song, std::vector<int64_t>& weeks) {
    std::vector<int64_t> videos{song};
    if (db.has("video_extra"))
        for (int64_t extra : db.rows<int64_t>("SELECT id FROM video_extra WHERE who = ? AND song = ?", who, song))
            videos.push_back(video::store::EXTRA_OFFSET + extra);
    for (int64_t id : videos) {
        auto views = history(db, who, {audience::Kind::VIDEO, id}, int(weeks.size()));
        for (size_t i = 0; i < views.size(); i++) weeks[weeks.size() - views.size() + i] += views[i];
    }
}

Trend trend(db::Connection& db, int who, const audience::ItemKey& item, int age) {
    Trend trend{history(db, who, item)};
    if (trend.weeks.empty()) return trend;
    int64_t now = trend.weeks.back(), before = trend.weeks.size() > 1 ? trend.weeks[trend.weeks.size() - 2] : 0;
    auto [peak, heat, evergreen] =
        db.row<int64_t, double, bool>(
              "SELECT peak, heat, evergreen FROM song_state WHERE who = ? AND kind = ? AND id = ?", who,
              audience::name(item.kind), item.id)
            .value_or(std::tuple(now, 0.0, false));
    trend.label = lifecycle::state(age, now, peak, before, heat, evergreen);
    if (item.kind == audience::Kind::SONG) addVideos(db, who, item.id, trend.weeks);
    trend.peak = std::max(peak, std::ranges::max(trend.weeks));
    return trend;
}

std::vector<std::string> events(db::Connection& db, int who, int count) {
    return db.rows<std::string>(
        "SELECT text FROM stream_event WHERE who = ? ORDER BY year DESC, week DESC, id DESC LIMIT ?", who, count);
}

} // namespace game::streams::view
