// The week's part of seasons and challenges.
#include "career/news.h"
#include "career/notices.h"
#include "career/pipeline.h"
#include "career/record.h"
#include "core/decimals.h"
#include "progress/liveops/model.h"
#include "progress/liveops/schema.h"
#include "progress/liveops/store.h"
#include "progress/liveops/strings.h"

#include <algorithm>
#include <map>

namespace game::week::liveops {

using namespace game::liveops;

// The one that was asked for the longest time ago. Growth that was missed would mostly be missed again, since a
// star can't reach it any more: it pauses for two years.
static const model::Challenge* next(db::Connection& db, int who, int now) {
    constexpr int PAUSE = 96;
    std::map<std::string, int, std::less<>> asked, missed; // when
    for (auto& [key, last, lastMissed] : db.rows<std::string, int, int>(
             "SELECT key, MAX(startAbs), MAX(CASE WHEN state = 'missed' THEN endAbs ELSE 0 END) FROM "
             "weekly_challenge WHERE who = ? GROUP BY key",
             who)) {
        asked[key] = last;
        missed[key] = lastMissed;
    }
    std::vector<const model::Challenge*> possible;
    model::pick(now, [&](const model::Challenge& each) {
        if (store::possible(db, who, each)) possible.push_back(&each);
        return false; // asked for all, in the order in which they come
    });
    // Whoever can do little, as in prison or without music, isn't asked for the same every other month.
    constexpr size_t FEW = 3;
    constexpr int AGAIN = 12;
    if (possible.size() <= FEW)
        std::erase_if(possible, [&](const model::Challenge* each) { return asked[each->key] > now - AGAIN; });
    std::vector<const model::Challenge*> open = possible;
    std::erase_if(open, [&](const model::Challenge* each) {
        return each->kind == model::Challenge::GROW && missed[each->key] > now - PAUSE;
    });
    if (open.empty()) open = possible;
    if (open.empty()) return nullptr;
    return *std::ranges::min_element(open, {}, [&](const model::Challenge* each) { return asked[each->key]; });
}

static void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    if (const model::Season* season = model::startsIn(state.week))
        career::report(db, who, state.year, state.week, "trend",
                       i18n::tr(state.analog && season->analogLine ? season->analogLine : season->line));

    struct Open {
        int64_t id;
        std::string key;
        double start;
        int end;
    };
    auto open =
        db.row<Open>("SELECT id, key, startValue, endAbs FROM weekly_challenge WHERE who = ? AND state = 'open' "
                     "ORDER BY id DESC",
                     who);
    if (!open && !model::opens(state.week)) return;
    model::CareerFigures figures = goals::metrics::read(db, who);
    if (open) {
        const model::Challenge* challenge = model::weekly(open->key);
        std::string text = challenge ? model::text(*challenge, state.analog) : "";
        if (challenge && model::progress(*challenge, open->start, figures.*challenge->metric) >= 1) {
            db.exec("UPDATE weekly_challenge SET state = 'done' WHERE id = ?", open->id);
            career::addPopularity(db, who, model::REWARD_POPULARITY);
            notify(db, who, strings::DONE(text), Weight::NEWS, "goals");
        } else if (open->end <= state.abs()) {
            db.exec("UPDATE weekly_challenge SET state = 'missed' WHERE id = ?", open->id);
            if (challenge && store::possible(db, who, *challenge))
                notify(db, who, strings::MISSED(text), Weight::RECEIPT, "goals");
        } else {
            return;
        }
    }
    if (!model::opens(state.week)) return;
    const model::Challenge* challenge = next(db, who, state.abs());
    if (!challenge) return;
    db.exec("INSERT INTO weekly_challenge VALUES (?, NULL, ?, ?, ?, ?, 'open')", who, challenge->key, state.abs(),
            decimals(figures.*challenge->metric, 4), state.abs() + model::WEEKS);
    notify(db, who, strings::NEW(model::text(*challenge, state.analog)), Weight::ROUTINE, "goals");
}

static const pipeline::Part entry("week.liveops.update", update);

} // namespace game::week::liveops
