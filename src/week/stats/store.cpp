#include "week/stats/store.h"

#include "career/week/pipeline.h"
#include "core/db/connection.h"

namespace game::stats {

void store::close(db::Connection& db, int who) {
    auto tictok = db.value<int64_t>("SELECT followers FROM tiktok_account WHERE who = ?", who);
    auto albums =
        db.value<int64_t>("SELECT SUM(newSales) FROM albums WHERE who = ? AND id > 1 AND released = 1", who);
    db.exec("UPDATE stats SET (money, yt, ig, twitter) = (SELECT cash, subs, ig_followers, tw_followers FROM data "
            "WHERE who = ?1), tictok = ?2, sales = ?3 WHERE id = (SELECT MAX(id) FROM stats WHERE who = ?1)",
            who, tictok, albums);
}

static const week::pipeline::Part part("week.stats.close", store::close);

} // namespace game::stats
