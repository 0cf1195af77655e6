#include "week/home/overview.h"

#include "core/db/connection.h"
#include "week/lifestyle.h"

#include <algorithm>

namespace game::home::overview {

HomeOverview load(db::Connection& db, int who, const WeekState& state) {
    auto count = [&](const char* rows) { return db.value<int>(rows, who); };
    return {std::max<int64_t>(0, state.cash + week::lifestyle::worth(db, who).assets),
            count("SELECT COUNT(*) FROM requests WHERE who = ?"),
            count("SELECT COUNT(*) FROM ava_actions WHERE who = ?")};
}

} // namespace game::home::overview
