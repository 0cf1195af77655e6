// What the week does to songs and friends: those who made one together grow closer, and what lies unreleased ages.
#include "career/ties.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "music/craft/model.h"
#include "music/craft/schema.h"
#include "music/songs/record.h"

namespace game::craft {

namespace {

constexpr int CLOSER = 2;       // relationship gained by a song together
constexpr int CREDIT_WEEKS = 1; // songs released longer ago bring nobody closer any more

void meet(db::Connection& db, int who, const std::string& artist) {
    int known = db.value<int>("SELECT chem FROM craft_chem WHERE who = ? AND name = ?", who, artist);
    int now = std::min(model::CHEMISTRY_MAX, known + 1);
    if (known == 0)
        db.exec("INSERT INTO craft_chem (who, name, chem) VALUES (?, ?, ?)", who, artist, now);
    else
        db.exec("UPDATE craft_chem SET chem = ? WHERE who = ? AND name = ?", now, who, artist);
    ties::change(db, who, ties::find(db, who, artist), CLOSER);
    if (now > known && (now == 3 || now == 5))
        week::notify(db, who,
                     artist + (now == 3 ? " and you have real chemistry in the studio"
                                        : " is your closest studio partner now"));
}

void credit(db::Connection& db, int who, const WeekState& state) {
    auto songs = songs::all(db, who);
    std::vector<const songs::Song*> together; // first the player's, then those of others
    for (int released : {1, 2})
        for (const songs::Song& song : *songs)
            if (song.released == released && song.feat1 != "-" &&
                (state.year - song.year.value_or(state.year)) * 48 + state.week - song.week.value_or(state.week) <=
                    CREDIT_WEEKS)
                together.push_back(&song);
    for (const songs::Song* each : together) {
        const songs::Song& song = *each;
        if (db.value<bool>("SELECT EXISTS (SELECT 1 FROM craft_song WHERE who = ? AND song = ?)", who, song.id))
            continue;
        db.exec("INSERT INTO craft_song (who, song) VALUES (?, ?)", who, song.id);
        for (const std::string* name : {&song.feat1, &song.feat2, &song.feat3})
            if (!name->empty() && *name != "-") meet(db, who, *name);
    }
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    credit(db, who, state);
    db.exec(
        "UPDATE songs SET luck = MAX(?1, luck * ?2) WHERE who = ?3 AND released = 0 AND luck + 0.0 > ?1 AND year * "
        "48 + month < ?4",
        model::ROT_FLOOR, model::ROT_RATE, who, state.abs() - model::ROT_AFTER);
}

const week::pipeline::Part part("week.craft.update", update);

} // namespace
} // namespace game::craft
