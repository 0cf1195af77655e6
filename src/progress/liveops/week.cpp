// The week's part of seasons and challenges.
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/decimals.h"
#include "progress/liveops/model.h"
#include "progress/liveops/schema.h"
#include "progress/liveops/store.h"
#include "progress/liveops/strings.h"

namespace game::liveops {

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
    auto tell = [&](const std::string& headline, week::Weight weight) {
        career::report(db, who, state, "goal", headline);
        week::notify(db, who, headline, weight, "goals");
    };
    model::CareerFigures figures = goals::metrics::read(db, who);
    if (open) {
        const model::Challenge* challenge = model::weekly(open->key);
        std::string text = challenge ? model::text(*challenge, state.analog) : "";
        if (challenge && model::progress(*challenge, open->start, figures.*challenge->metric) >= 1) {
            db.exec("UPDATE weekly_challenge SET state = 'done' WHERE id = ?", open->id);
            career::addPopularity(db, who, model::REWARD_POPULARITY);
            tell(strings::DONE(text), week::Weight::NEWS);
        } else if (open->end <= state.abs()) {
            db.exec("UPDATE weekly_challenge SET state = 'missed' WHERE id = ?", open->id);
            if (challenge && store::possible(db, who, *challenge))
                tell(strings::MISSED(text), week::Weight::RECEIPT);
        } else {
            return;
        }
    }
    if (!model::opens(state.week)) return;
    const model::Challenge* challenge =
        model::pick(state.abs(), [&](const model::Challenge& each) { return store::possible(db, who, each); });
    if (!challenge) return;
    db.exec("INSERT INTO weekly_challenge (who, id, key, startAbs, startValue, endAbs, state) "
            "VALUES (?, NULL, ?, ?, ?, ?, 'open')",
            who, challenge->key, state.abs(), decimals(figures.*challenge->metric, 4), state.abs() + model::WEEKS);
    tell(strings::NEW(model::text(*challenge, state.analog)), week::Weight::ROUTINE);
}

static const week::pipeline::Part entry("week.liveops.update", update);

} // namespace game::liveops
