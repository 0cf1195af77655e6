// The labels' first offers are told, since who has never signed doesn't know yet that there are any; then what is
// owed to the label, and that nothing is any more.
#include "business/labels/store.h"
#include "business/labels/strings.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "week/studio/store.h"

#include <algorithm>
#include <set>

namespace game::labels {

namespace {

// Somebody new has been heard. Later, whoever wants a contract knows where they are.
bool discovered(db::Connection& db, int who, int now) {
    constexpr int WEEKS = 12;
    if (db.row<int>("SELECT 1 FROM labels WHERE who = ?", who)) return false;
    int first = db.value<int>("SELECT MIN(year * 48 + month) FROM songs WHERE who = ? AND released = 1", who);
    return first > 0 && now - first <= WEEKS;
}

// With the last record that was owed.
void tellDelivered(db::Connection& db, int who, int now) {
    auto contract = studio::store::contract(db, who);
    auto before = [&](const std::string& records) { // this week
        return db.value<int>("SELECT COUNT(*) FROM " + records +
                                 " AND label = (SELECT id FROM labels WHERE who = ?1 AND now = 1) AND year * 48 + "
                                 "month < ?2",
                             who, now);
    };
    if (contract && contract->fulfilled() &&
        (before("albums WHERE who = ?1 AND type = 2") < contract->lp ||
         before("albums WHERE who = ?1 AND type = 1") < contract->ep ||
         before("songs WHERE who = ?1 AND album = 1") < contract->singles))
        week::notify(db, who, strings::labels::DELIVERED, week::Weight::MOMENT, "labelcontract");
}

void update(db::Connection& db, int who, const WeekState& state) {
    tellDelivered(db, who, state.abs());
    if (!state.free() || !discovered(db, who, state.abs())) return;
    // They have been told, unless that was within a month.
    if (db.row<int>("SELECT 1 FROM contracts WHERE who = ?", who) && !week::ledger::carried(db, who)) return;
    std::set<int> wanting; // a label may make several offers
    for (const store::Listed& each : store::board(db, who, state.fameTier)) wanting.insert(each.offer.id);
    if (!wanting.empty())
        week::notify(db, who, strings::labels::WANTED(wanting.size()), week::Weight::MOMENT, "labels");
}
const week::pipeline::Part part("labels.store.board", update);

// An album takes months: who owes one hears of it in time, and not only of the fine.
const week::Waiting owed([](db::Connection& db, int who) -> std::vector<week::Decision> {
    constexpr int WEEKS = 16;
    auto contract = studio::store::contract(db, who);
    if (!contract) return {};
    if (contract->fulfilled()) return {{strings::labels::DELIVERED, "labelcontract", week::Decision::MAY}};
    if (contract->weeks > WEEKS || contract->fine <= 0) return {};
    int records = std::max(0, contract->lp - contract->lpDone) + std::max(0, contract->ep - contract->epDone) +
                  std::max(0, contract->singles - contract->singlesDone);
    const double fine = difficulty::effects::fines(career::record(db, who).level, double(contract->fine));
    return {{strings::labels::OWED(records, contract->weeks, functions::short_yt(fine)), "labelcontract",
             week::Decision::OWED}};
});

} // namespace
} // namespace game::labels
