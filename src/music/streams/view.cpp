#include "music/streams/view.h"

#include "core/db/connection.h"
#include "music/listeners/history.h"
#include "music/listeners/lifecycle.h"
#include "music/video/store.h"

#include <algorithm>

namespace game::streams::view {

std::vector<int64_t> history(db::Connection& db, int who, const listeners::audience::ItemKey& item, int count) {
    std::vector<int64_t> found;
    for (const listeners::history::Past& week : listeners::history::past(db, who, item, count))
        found.push_back(week.count);
    std::ranges::reverse(found);
    return found;
}

std::vector<int64_t> totals(db::Connection& db, int who, int count) {
    auto weeks = listeners::history::totals(db, who, count);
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
        auto views = history(db, who, {listeners::audience::Kind::VIDEO, id}, int(weeks.size()));
        for (size_t i = 0; i < views.size(); i++) weeks[weeks.size() - views.size() + i] += views[i];
    }
}

Trend trend(db::Connection& db, int who, const listeners::audience::ItemKey& item, int age) {
    Trend trend{history(db, who, item)};
    if (trend.weeks.empty()) return trend;
    int64_t now = trend.weeks.back(), before = trend.weeks.size() > 1 ? trend.weeks[trend.weeks.size() - 2] : 0;
    auto [peak, heat, evergreen] =
        db.row<int64_t, double, bool>(
              "SELECT peak, heat, evergreen FROM song_state WHERE who = ? AND kind = ? AND id = ?", who,
              listeners::audience::name(item.kind), item.id)
            .value_or(std::tuple(now, 0.0, false));
    for (const listeners::history::Streams& left : listeners::history::drift(db, who).heat)
        if (left.item == listeners::history::item(item)) heat += listeners::history::amount(left);
    trend.label = listeners::lifecycle::state(age, now, peak, before, heat, evergreen);
    if (item.kind == listeners::audience::Kind::SONG) addVideos(db, who, item.id, trend.weeks);
    trend.peak = std::max(peak, std::ranges::max(trend.weeks));
    return trend;
}

std::vector<Event> events(db::Connection& db, int who, int count) {
    return db.rows<Event>(
        "SELECT text, year, week FROM stream_event WHERE who = ? ORDER BY year DESC, week DESC, id DESC LIMIT ?",
        who, count);
}

} // namespace game::streams::view
