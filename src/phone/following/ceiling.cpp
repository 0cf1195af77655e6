#include "phone/following/ceiling.h"

#include "career/boot.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"

#include <algorithm>
#include <cmath>

namespace game::following::ceiling {

static double counted(double value) { return std::isnan(value) ? 0 : value; }

double factor(double count, std::optional<double> level) {
    count = counted(count);
    if (count <= SOFT) return 1;
    if (count >= CEILING) return 0;
    double curve = level ? difficulty::profiles::get(*level).followerCurve : DEFAULT_CURVE;
    return std::pow((CEILING - count) / (CEILING - SOFT), curve);
}

int64_t damp(double current, double gain, std::optional<double> level) {
    current = std::max(counted(current), 0.0);
    gain = counted(gain);
    if (gain <= 0) return int64_t(std::floor(gain));
    double damped = gain * factor(current + gain * 0.5, level);
    if (current < SOFT && current + gain > SOFT) {
        double whole = SOFT - current, rest = gain - whole;
        damped = whole + rest * factor(SOFT + rest * 0.5, level);
    }
    return int64_t(std::max(0.0, std::min(std::floor(damped), std::floor(CEILING - current))));
}

void enforce(db::Connection& db, int who) {
    constexpr int64_t MOST = int64_t(CEILING);
    db::transaction::run(db, [&] {
        db.exec("UPDATE data SET ig_followers = MIN(ig_followers, ?1), tw_followers = MIN(tw_followers, ?1), "
                "subs = MIN(subs, ?1) WHERE who = ?2 AND MAX(ig_followers, tw_followers, subs) > ?1",
                MOST, who);
        for (const char* account : {"tiktok_account", "fb_profile"})
            if (db.has(account))
                db.exec(std::string("UPDATE ") + account + " SET followers = ?1 WHERE who = ?2 AND followers > ?1",
                        MOST, who);
    });
}

static const career::boot::Schema atOpening("following.ceiling", enforce);
static const week::pipeline::Part weekly("following.ceiling.enforce", enforce);

} // namespace game::following::ceiling
