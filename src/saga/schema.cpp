/*
 * Keeps the story tables and the progress stored in them. `activate` creates the tables before
 * `isStory` queries one of them, then stores the answer in the shared `enabled` switch.
 */
#include "saga/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::saga::schema {

static const career::boot::Schema entry("saga", [](db::Connection& db, int who) { activate(db, who); });

// Tables that exist are left as they are, so a column added here doesn't reach older saves.
void ensureTables(db::Connection& db) {
    db::transaction::run(db, [&] {
        for (const char* table :
             {"career (who INT, mode)", "saga (who INT, chapter INT, state, startedAbs INT, stateAbs INT)",
              "saga_flag (who INT, key, value)", "saga_cast (who INT, role, name, rapperId INT)",
              "saga_seen (who INT, scene, abs INT)", "saga_log (who INT, abs INT, text)",
              "saga_obj (who INT, chapter INT, key, done INT)",
              "saga_bill (who INT, kind, amount INT, behind INT)"})
            db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
    });
}

bool isStory(db::Connection& db, int who) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM career WHERE who = ? AND mode = 'story')", who);
}

bool activate(db::Connection& db, int who) {
    ensureTables(db);
    return enabled = isStory(db, who);
}

// In the order of `State`, whose values serve as indices here both when reading and when writing.
static constexpr const char* STATES[] = {"intro", "play", "outro"};

// The newest row counts. Without one the answer is chapter 1, INTRO; an unknown state reads as
// PLAY.
Progress progress(db::Connection& db, int who) {
    Progress now;
    auto row = db.row<int, std::string>("SELECT chapter, state FROM saga WHERE who = ? ORDER BY rowid DESC", who);
    if (!row) return now;
    now.chapter = std::get<0>(*row);
    now.state = State::PLAY;
    for (int state = 0; state < 3; state++)
        if (std::get<1>(*row) == STATES[state]) now.state = State(state);
    return now;
}

// PLAY leaves `startedAbs` alone: an intro in week 40 and play from 42 give 40 and 42. INTRO and
// OUTRO set both weeks. Without a row for `who`, nothing is stored.
void setProgress(db::Connection& db, int who, const Progress& next, int abs) {
    const char* state = STATES[int(next.state)];
    if (next.state == State::PLAY)
        db.exec("UPDATE saga SET chapter = ?, state = ?, stateAbs = ? WHERE who = ?", next.chapter, state, abs,
                who);
    else
        db.exec("UPDATE saga SET chapter = ?1, state = ?2, startedAbs = ?3, stateAbs = ?3 WHERE who = ?4",
                next.chapter, state, abs, who);
}

} // namespace game::saga::schema
