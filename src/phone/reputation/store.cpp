#include "phone/reputation/store.h"

#include "career/boot.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "music/scene/schema.h"
#include "phone/reputation/strings.h"

#include <set>

namespace game::reputation::store {

static void ensure(db::Connection& db, int) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS goggle_pr (who INT, id INTEGER PRIMARY KEY, abs INT, untilAbs INT, cost INT)");
}
static const career::boot::Schema tables("reputation", ensure);

PrState pr(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    PrState state{.cost = model::prCost(me.popularity, difficulty::profiles::get(me.level).prices)};
    state.untilAbs = db.value<int>("SELECT untilAbs FROM goggle_pr WHERE who = ? ORDER BY id DESC LIMIT 1", who);
    if (state.untilAbs) state.readyAbs = state.untilAbs + model::PR_COOLDOWN;
    state.active = me.abs() < state.untilAbs;
    state.ready = state.readyAbs <= me.abs();
    return state;
}

Outcome hirePR(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        PrState state = pr(db, who);
        if (state.active) return refuse(strings::PR_RUNS);
        if (!state.ready) return refuse(strings::PR_RESTS);
        if (!purse::pay(db, who, {.cash = state.cost})) return refuse(strings::NOT_ENOUGH, Outcome::Lack::CASH);
        int abs = career::record(db, who).abs();
        db.exec("INSERT INTO goggle_pr (who, id, abs, untilAbs, cost) "
                "VALUES (?, NULL, ?, ?, ?)",
                who, abs, abs + model::PR_WEEKS, state.cost);
        return done(strings::PR_HIRED(model::PR_WEEKS));
    });
}

std::vector<model::Story> coverage(db::Connection& db, int who, int since) {
    std::string name = career::record(db, who).name;
    std::vector<model::Story> stories;
    std::set<int> released; // weeks
    // Older saves say "you" where a song of the player's led the charts.
    for (
        auto& [kind, abs, headline, own] : db.rows<std::string, int, std::string, bool>(
            "SELECT kind, year * 48 + week, headline, kind = 'chart' AND ref BETWEEN 1 AND ?3 - 1 AS own FROM news "
            "WHERE +who = ?1 AND year * 48 + week >= ?2 AND (own OR instr(headline, ?4) > 0)",
            who, since, scene::schema::NPC_OFFSET, name))
        if (own || model::mentions(headline, name)) {
            // Whoever releases ten singles in a week is liked no better for it.
            if (kind != "release" || released.insert(abs).second) stories.push_back({kind, abs});
        }
    return stories;
}

Reputation reputation(db::Connection& db, int who) {
    Reputation result{.pr = pr(db, who)};
    int abs = career::record(db, who).abs();
    std::vector<model::Story> stories = coverage(db, who, abs - model::REPUTATION_WEEKS + 1);
    for (const model::Story& story : stories) {
        result.good += model::weight(story.kind) > 0;
        result.bad += model::weight(story.kind) < 0;
    }
    if (db.has("scandal"))
        result.open = db.value<int>("SELECT COUNT(*) FROM scandal WHERE who = ? AND open = 1", who);
    std::optional<int> working;
    if (result.pr.active) working = result.pr.untilAbs;
    result.score = model::reputation(stories, abs, result.open, working);
    return result;
}

} // namespace game::reputation::store
