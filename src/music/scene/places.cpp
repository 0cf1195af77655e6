#include "music/scene/places.h"

#include "core/db/connection.h"
#include "music/scene/schema.h"

#include <algorithm>

namespace game::scene::places {

Peaks peaks(db::Connection& db, int who, Kind kind) {
    const catalog::Chart& chart = catalog::chart(kind);
    Peaks peaks =
        db.same<Peaks>("SELECT MIN(best), SUM(best = 1), COUNT(*) FROM " + chart.history + " WHERE who = ?", who)
            ->at(0);
    int place = 0; // on the newest chart, which isn't in the table of the past yet
    for (int64_t id :
         db.rows<int64_t>("SELECT id FROM " + chart.table + " WHERE who = ? ORDER BY score DESC, rowid LIMIT ?",
                          who, chart.places)) {
        place++;
        if (id <= 0 || id >= schema::NPC_OFFSET) continue;
        int before = db.value<int>("SELECT best FROM " + chart.history + " WHERE who = ? AND id = ?", who, id);
        peaks.total += before == 0;
        peaks.number1 += place == 1 && before != 1;
        if (peaks.best == 0 || place < peaks.best) peaks.best = place;
    }
    return peaks;
}

Run run(db::Connection& db, int who, Kind kind, int64_t id) {
    const catalog::Chart& chart = catalog::chart(kind);
    Run run;
    if (db.has("chart_stat"))
        run = db.row<Run>("SELECT peak, weeks FROM chart_stat WHERE who = ? AND kind = ? AND ref = ?", who,
                          chart.name, id)
                  .value_or(run);
    // The newest chart goes into that table only when the next one is made.
    int place = db.value<int>("SELECT place FROM (SELECT id, ROW_NUMBER() OVER (ORDER BY score DESC, rowid) AS "
                              "place FROM " +
                                  chart.table + " WHERE who = ?) WHERE id = ? AND place <= ?",
                              who, id, chart.places);
    if (place == 0) return run;
    return {run.peak ? std::min(run.peak, place) : place, run.weeks + 1};
}

} // namespace game::scene::places
