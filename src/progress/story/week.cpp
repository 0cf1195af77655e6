// The chapters of a story career, week by week.
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/random.h"
#include "progress/story/schema.h"
#include "progress/story/store.h"
#include "saga/schema.h"

namespace game::story {

static void begin(db::Connection& db, int who, const WeekState& state) {
    constexpr int NEVER = -1000;
    int last = db.row<std::optional<int>>("SELECT MAX(answeredAbs) FROM arc WHERE who = ? AND state = 'done'", who)
                   .value_or(std::nullopt)
                   .value_or(NEVER);
    if (state.abs() - last < model::COOLDOWN || chance().fraction() >= model::CHANCE) return;
    std::vector<std::string> keys = model::eligible(store::facts(db, who));
    if (keys.empty()) return;
    const std::string& key = chance().pick(keys);
    db.exec("INSERT INTO arc (who, id, kind, beat, state, startedAbs, openedAbs, answeredAbs, choices) "
            "VALUES (?1, NULL, ?2, 1, 'open', ?3, ?3, 0, '')",
            who, key, state.abs());
    week::notify(db, who, strings::WAITS, week::Weight::NEWS, "story");
}

static void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled || !saga::schema::enabled) return;
    std::optional<store::ArcView> arc = store::arc(db, who);
    if (!arc) return begin(db, who, state);
    if (arc->open) {
        if (state.abs() - arc->openedAbs >= model::WEEKS_TO_ANSWER) store::choose(db, who, 2, true);
    } else if (state.abs() - arc->answeredAbs >= model::WEEKS_BETWEEN_BEATS) {
        if (arc->beat >= 3) {
            db.exec("UPDATE arc SET state = 'done' WHERE id = ?", arc->id);
            week::notify(db, who, strings::CHAPTER_END(arc->title), week::Weight::ROUTINE, "story");
        } else {
            db.exec("UPDATE arc SET beat = beat + 1, state = 'open', openedAbs = ? WHERE id = ?", state.abs(),
                    arc->id);
            week::notify(db, who, strings::WAITS, week::Weight::NEWS, "story");
        }
    }
}

static const week::pipeline::Part entry("week.story.update", update);

} // namespace game::story
