#include "progress/events/store.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "music/streams/state.h"

#include <set>

namespace game::events::store {

void rememberYear(db::Connection& db, int who, int year, int week) {
    auto listeners = streams::state::listeners(db, who).value_or(listeners::audience::ListenerBase{});
    career::Record me = career::record(db, who);
    db.exec("INSERT INTO listener_year (who, year, week, fans, casual, subs, cash) "
            "VALUES (?, ?, ?, ?, ?, ?, ?)",
            who, year, week, decimals(listeners.fans, 2), decimals(listeners.casual, 2), me.subs, me.cash);
}

std::vector<const goals::catalog::Goal*> reachGoals(db::Connection& db, int who, int year, int week) {
    auto keys = db.rows<std::string>("SELECT key FROM goal WHERE who = ?", who);
    std::set<std::string> done(keys.begin(), keys.end());
    goals::metrics::CareerFigures figures = goals::metrics::read(db, who);
    std::vector<const goals::catalog::Goal*> reached;
    for (const goals::catalog::Goal* goal : goals::catalog::reached(figures)) {
        if (!done.insert(goal->key).second) continue;
        db.exec("INSERT INTO goal (who, key, progress, done, year, week) "
                "VALUES (?, ?, ?, 1, ?, ?)",
                who, goal->key, decimals(goal->figure(figures), 2), year, week);
        reached.push_back(goal);
    }
    return reached;
}

} // namespace game::events::store
