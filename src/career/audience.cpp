#include "career/audience.h"

#include "core/db/connection.h"
#include "core/decimals.h"

#include <algorithm>

namespace game::audience {

Listeners now(db::Connection& db, int who) {
    return db.row<Listeners>("SELECT fans, casual, COALESCE(loyalty, 0.4) FROM listener_base WHERE who = ?", who)
        .value_or(Listeners{});
}

double change(db::Connection& db, int who, const Listeners& by) {
    double fans = by.fans;
    if (fans > 0) fans = newFans(now(db, who).fans, fans);
    db.exec("UPDATE listener_base SET fans = ROUND(MAX(0, fans + ?), 4), casual = ROUND(MAX(0, casual + ?), 4), "
            "loyalty = ROUND(MAX(?, MIN(?, COALESCE(loyalty, 0.4) + ?)), 4) WHERE who = ?",
            fans, by.casual, LEAST_LOYALTY, MOST_LOYALTY, by.loyalty, who);
    return fans;
}

void keep(db::Connection& db, int who, const Listeners& now, int64_t streams) {
    db.exec("UPDATE listener_base SET fans = ?, casual = ?, loyalty = ?, lastTotal = ? WHERE who = ?",
            decimals(now.fans, 4), decimals(now.casual, 4), decimals(now.loyalty, 4), streams, who);
}

double newFans(double fans, double gain) {
    constexpr double MANY = 100'000'000;
    double left = std::max(2 * MANY - fans, 0.0);
    return std::min(gain * std::min(left / MANY, 1.0), left);
}

} // namespace game::audience
