#include "music/distribution/week.h"

#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/numbers.h"
#include "core/random.h"
#include "music/distribution/store.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::distribution {

Collected collect(db::Connection& db, int who, const WeekState& state, int64_t pay) {
    auto now = store::current(db, who);
    if (pay <= 0 || !now || !store::active(db, who)) return {pay, pay};
    auto net = int64_t(std::floor(double(pay) * (1 - now->entry->cut))), queued = net;
    if (auto advance = store::advance(db, who); advance && !advance->offer) {
        int64_t recouped = std::min(net, advance->left);
        queued -= recouped;
        db.exec("UPDATE dist_advance SET left = left - ?1, state = CASE WHEN left <= ?1 THEN 'done' ELSE state END "
                "WHERE who = ?2 AND state = 'active'",
                recouped, who);
    }
    if (queued > 0)
        db.exec("INSERT INTO dist_pending (who, due, amount) "
                "VALUES (?, ?, ?)",
                who, state.abs() + now->entry->delay + 1, queued);
    db.exec("UPDATE distribution SET lastNet = ? WHERE who = ?", net, who);
    return {0, net};
}

namespace {

void charge(db::Connection& db, int who, WeekTotals& totals, const std::string& what, int64_t amount) {
    int64_t price = store::price(db, who, amount);
    career::Record me = career::record(db, who);
    if (price <= 0 || (!me.alive() && me.cash < price)) return; // nobody makes debts any more
    totals.spend("DISTRIBUTOR", price);
    week::notify(db, who, what + " (-$" + functions::comma(price) + ")", week::Weight::RECEIPT);
}

// How many releases are new to the distributor and have to be paid.
int registerReleases(db::Connection& db, int who, int now) {
    constexpr int NEW = 2; // weeks
    int liable = 0;
    std::vector<std::tuple<int, std::string, int64_t>> rows;
    auto fresh = db.same<std::string, int64_t, int64_t, int>(
        "SELECT 'song', id, COALESCE(label, 0), year * 48 + month FROM songs s WHERE who = ?1 AND released = 1 AND "
        "album = 1 AND NOT EXISTS (SELECT 1 FROM dist_release d WHERE d.who = ?1 AND kind = 'song' AND d.id = "
        "s.id) UNION ALL SELECT 'album', id, COALESCE(label, 0), year * 48 + month FROM albums a WHERE who = ?1 "
        "AND released = 1 AND id > 1 AND NOT EXISTS (SELECT 1 FROM dist_release d WHERE d.who = ?1 AND kind = "
        "'album' AND d.id = a.id)",
        who);
    for (const auto& [kind, id, label, released] : *fresh) {
        liable += label == 0 && now - released <= NEW;
        rows.emplace_back(who, kind, id);
    }
    db::batch::insertAll(db, "dist_release (who, kind, id)", rows);
    return liable;
}

std::string offerLine(const std::string& distributor, int64_t amount) {
    return distributor + " offers you an advance of $" + functions::comma(amount);
}

void update(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    if (!schema::enabled) return;
    career::Record me = career::record(db, who);
    totals.earn("VIEWS", db.value<int64_t>("SELECT SUM(amount) FROM dist_pending WHERE who = ? AND due <= ?", who,
                                           me.abs()));
    db.exec("DELETE FROM dist_pending WHERE who = ? AND due <= ?", who, me.abs());
    auto now = store::current(db, who);
    if (!now || !store::active(db, who)) return;
    const catalog::Distributor& entry = *now->entry;
    std::string name(entry.name);
    if (me.week == 1) charge(db, who, totals, name + " yearly fee", entry.yearlyFee);
    constexpr int REMINDER = 45; // a month before
    if (int64_t fee = store::price(db, who, entry.yearlyFee); me.week == REMINDER && fee > 0)
        week::notify(db, who, name + " takes its yearly fee in January: $" + functions::comma(fee),
                     fee > me.cash        ? week::Weight::DANGER
                     : fee > me.cash / 50 ? week::Weight::NEWS
                                          : week::Weight::RECEIPT, // nobody notices it
                     "distribution");
    if (int liable = registerReleases(db, who, me.abs()))
        charge(db, who, totals, name + " release fee", int64_t(entry.releaseFee) * liable);

    constexpr int64_t LEAST = 500; // of last week's pay
    if (!entry.advance || now->lastNet < LEAST || store::advance(db, who) || store::signed_(db, who) ||
        chance().fraction() >= catalog::ADVANCE_CHANCE)
        return;
    int64_t amount = now->lastNet * catalog::ADVANCE_WEEKS;
    db.exec("INSERT INTO dist_advance (who, key, amount, left, state) "
            "VALUES (?, ?, ?, ?, 'offer')",
            who, entry.key, amount, amount);
    week::notify(db, who, offerLine(name, amount), week::Weight::NEWS, "distribution");
}

const week::pipeline::Part part("week.distribution.update", update);

} // namespace
} // namespace game::distribution
