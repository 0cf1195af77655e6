#include "progress/events/store.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "music/streams/state.h"

#include <set>

namespace game::events::store {

void rememberYear(db::Connection& db, int who, int year, int week) {
    auto listeners = streams::state::listeners(db, who).value_or(streams::audience::ListenerBase{});
    career::Record me = career::record(db, who);
    db.exec("INSERT INTO listener_year VALUES (?, ?, ?, ?, ?, ?, ?)", who, year, week, decimals(listeners.fans, 2),
            decimals(listeners.casual, 2), me.subs, me.cash);
}

std::vector<goals::catalog::Goal> reachGoals(db::Connection& db, int who, int year, int week) {
    auto keys = db.rows<std::string>("SELECT key FROM goal WHERE who = ?", who);
    std::set<std::string> done(keys.begin(), keys.end());
    std::vector<goals::catalog::Goal> reached;
    for (const auto& goal : goals::catalog::reached(db, who)) {
        if (!done.insert(goal.key).second) continue;
        db.exec("INSERT INTO goal VALUES (?, ?, ?, 1, ?, ?)", who, goal.key, decimals(goal.figure, 2), year, week);
        reached.push_back(goal);
    }
    return reached;
}

} // namespace game::events::store
