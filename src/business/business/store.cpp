#include "business/business/store.h"

#include "career/state.h"
#include "core/db/connection.h"

namespace game::business::store {

int tierScore(db::Connection& db, int who) {
    int64_t streams =
        db.row<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who).value_or(0);
    return week::state::NO_FAME_TIER - week::state::fameTierForStreams(streams);
}

} // namespace game::business::store
