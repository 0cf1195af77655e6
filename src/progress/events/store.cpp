#include "progress/events/store.h"

#include "core/db/connection.h"
#include "core/decimals.h"

#include <set>

namespace game::events::store {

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
