#include "progress/liveops/daily.h"

#include "career/purse.h"
#include "career/reward.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "progress/liveops/schema.h"
#include "progress/liveops/store.h"
#include "progress/liveops/strings.h"

namespace game::liveops::daily {

using week::notify;
using week::Weight;

static void expire(db::Connection& db, int who, int64_t today) {
    for (auto [id, key] : db.rows<int64_t, std::string>(
             "SELECT id, key FROM daily_challenge WHERE who = ? AND state = 'open' AND irlDay < ?", who, today)) {
        db.exec("UPDATE daily_challenge SET state = 'missed' WHERE id = ?", id);
        const model::Challenge* missed = model::daily(key);
        if (missed && store::possible(db, who, *missed))
            notify(db, who, strings::DAILY_MISSED(std::string(missed->text)), Weight::ROUTINE, "goals");
    }
}

static void open(db::Connection& db, int who, int64_t today) {
    auto before = db.row<model::Day>("SELECT irlDay, COALESCE(streak, 0), state = 'done' FROM daily_challenge "
                                     "WHERE who = ? ORDER BY irlDay DESC, id DESC",
                                     who);
    const model::Challenge* challenge =
        model::pickDaily(today, [&](const model::Challenge& each) { return store::possible(db, who, each); });
    if (!challenge) return; // there may be one later in the day
    db.exec("INSERT INTO daily_challenge (who, id, key, irlDay, startValue, streak, state) "
            "VALUES (?, NULL, ?, ?, ?, ?, 'open')",
            who, challenge->key, today, decimals(store::figure(db, who, *challenge), 4),
            model::nextStreak(before, today));
}

void award(db::Connection& db, int who) {
    if (!schema::enabled) return;
    db::transaction::run(db, [&] {
        std::optional<store::DailyChallenge> challenge = store::daily(db, who);
        if (!challenge || challenge->state != "open" || challenge->progress < 1) return;
        db.exec("UPDATE daily_challenge SET state = 'done' WHERE id = ?", challenge->id);
        purse::earn(db, who, model::REWARD_CASH);
        notify(db, who, strings::DAILY_DONE(std::string(challenge->text)), Weight::NEWS, "goals");
        if (challenge->streak % model::STREAK_EVERY != 0) return;
        purse::earn(db, who, model::REWARD_STREAK);
        notify(db, who, strings::DAILY_STREAK(challenge->streak, model::REWARD_STREAK), Weight::TRIUMPH, "goals");
    });
}

static const career::Reward entry(award);

void tick(db::Connection& db, int who) {
    if (!schema::enabled) return;
    int64_t today = model::today();
    db::transaction::run(db, [&] {
        expire(db, who, today);
        if (!db.row<int>("SELECT 1 FROM daily_challenge WHERE who = ? AND irlDay = ?", who, today))
            open(db, who, today);
        else
            award(db, who);
    });
}

} // namespace game::liveops::daily
