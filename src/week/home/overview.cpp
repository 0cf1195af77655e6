#include "week/home/overview.h"

#include "career/notices.h"
#include "core/db/connection.h"
#include "week/lifestyle.h"

#include <algorithm>

namespace game::home::overview {

HomeOverview load(db::Connection& db, int who, const WeekState& state) {
    constexpr int LATEST = 3; // as many as the roomiest HOME has lines for
    auto count = [&](const char* rows) { return db.value<int>(rows, who); };
    return {std::max<int64_t>(0, state.cash + week::lifestyle::worth(db, who).assets),
            count("SELECT COUNT(*) FROM requests WHERE who = ?"),
            count("SELECT COUNT(*) FROM ava_actions WHERE who = ?"),
            count("SELECT COUNT(*) FROM noti WHERE who = ?"),
            db.value<int>("SELECT COUNT(*) FROM noti WHERE who = ? AND weight = ?", who, week::Weight::TRIUMPH),
            db.rows<std::string>("SELECT message FROM noti WHERE who = ? ORDER BY weight DESC, id DESC LIMIT ?",
                                 who, LATEST)};
}

} // namespace game::home::overview
