#include "career/audience.h"
#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "character/life/store.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "progress/story/store.h"

#include <algorithm>
#include <cmath>

namespace game::story::store {

std::optional<ArcView> arc(db::Connection& db, int who) {
    struct Row {
        int64_t id;
        std::string kind;
        int beat;
        std::string state, choices;
        int opened, answered;
    };
    if (!db.has("arc")) return std::nullopt;
    auto row = db.row<Row>("SELECT id, kind, beat, state, choices, openedAbs, answeredAbs FROM arc "
                           "WHERE who = ? AND state <> 'done' ORDER BY id DESC",
                           who);
    const model::Arc* arc = row ? model::arc(row->kind) : nullptr;
    if (!arc) return std::nullopt;
    row->beat = std::clamp(row->beat, 1, 3);
    const model::Beat& beat = arc->beats[size_t(row->beat - 1)];
    ArcView view{row->id,
                 row->kind,
                 arc->title,
                 row->beat,
                 row->state == "open",
                 beat.text,
                 {beat.answers.begin(), beat.answers.end()},
                 {},
                 row->opened,
                 row->answered};
    if (beat.early && era::store::isAnalog(db, who)) {
        view.text = beat.early;
        view.choices[0].label = beat.earlyAnswer;
    }
    for (size_t i = 0; i < row->choices.size() && i < arc->beats.size(); i++)
        view.past.push_back(arc->beats[i].answers[row->choices[i] == '2'].text());
    return view;
}

model::ArcFacts facts(db::Connection& db, int who) {
    constexpr size_t BEFORE = 12; // weeks
    model::ArcFacts facts{.fameTier = week::state::load(db, who).fameTier,
                          .weeksPlayed = db.value<int>("SELECT COUNT(*) FROM stats WHERE who = ?", who)};
    auto streams =
        db.rows<double>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT ?", who, BEFORE + 1);
    if (streams.empty()) return facts;
    if (streams.size() > BEFORE) facts.ratio = streams[0] / std::max(1.0, streams[BEFORE]);
    facts.peakOverLast =
        db.value<double>("SELECT MAX(streams) FROM stats WHERE who = ?", who) / std::max(1.0, streams[0]);
    return facts;
}

void apply(db::Connection& db, int who, const model::ArcEffects& effects, bool weekly) {
    db::transaction::run(db, [&] {
        audience::change(db, who,
                         {.casual = audience::now(db, who).casual * effects.casual, .loyalty = effects.loyalty});
        if (effects.popularity != 0) career::addPopularity(db, who, effects.popularity);
        WeekState me = week::state::load(db, who);
        if (effects.cash != 0 && me.exists()) {
            int64_t unit = model::cashUnit(week::state::NO_FAME_TIER - me.fameTier);
            int64_t amount = std::max(int64_t(std::floor(effects.cash * double(unit))),
                                      -std::max<int64_t>(0, me.cash)); // never into debt
            if (weekly)
                week::ledger::earn(db, who, "STORY", amount);
            else
                purse::earn(db, who, amount);
        }
        life::store::strain(db, who, effects.stress);
    });
}

bool choose(db::Connection& db, int who, int index, bool late) {
    return db::transaction::run(db, [&] {
        std::optional<ArcView> now = arc(db, who);
        career::Record me = career::record(db, who);
        if (!now || !now->open || !me.exists() || index < 1 || index > int(now->choices.size())) return false;
        const model::Beat::Answer& answer = now->choices[size_t(index - 1)];
        apply(db, who, answer.effects, late);
        db.exec("UPDATE arc SET state = 'wait', answeredAbs = ?, choices = choices || ? WHERE id = ?", me.abs(),
                std::to_string(index), now->id);
        if (late) week::notify(db, who, strings::LATE(answer.label, now->title), week::Weight::NEWS, "story");
        return true;
    });
}

} // namespace game::story::store
