// The week gets to the character: stress moves, scandals break, and those without an answer grow.
#include "career/audience.h"
#include "career/era.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "character/life/schema.h"
#include "character/life/store.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "music/streams/schema.h"
#include "world/band/store.h"

#include <algorithm>

namespace game::life {

namespace {

// The character after this week's release from prison and last working day.
struct Character : career::Record {
    double jobEnergy = 0, crimePoints = 0;
};

// Takes the loss as a positive number and turns the sign itself; with 0 there is nothing to write.
void disappoint(db::Connection& db, int who, double loyalty) {
    if (loyalty > 0) audience::change(db, who, {.loyalty = -loyalty});
}

// Works out the stress after this week, stores it, and returns it for the chance of a scandal.
// Fans and energy suffer on the way if it is high enough.
double moveStress(db::Connection& db, int who, const WeekState& state, const Character& me, double risk) {
    // The table is looked for first, since the query would fail without it; the && stops there and
    // nobody counts as upset.
    bool upset =
        db.has("partners") &&
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM partners WHERE who = ? AND ended = 0 AND upset = 1)", who);
    // What is left of 100 counts as used: 30 left means 70 used. More than 100 left counts as 0,
    // so spare energy can't lower the stress.
    double change = model::stressChange({.energyUsed = std::max(0.0, 100 - double(state.energy)),
                                         .jobEnergy = me.jobEnergy,
                                         .inPrison = me.jailed(),
                                         .partnerUpset = upset},
                                        risk);
    double stress = model::clamp(schema::stress(db, who) + change);
    // Goes by the stress before a burnout resets it, so in such a week the fans drift for both
    // reasons.
    disappoint(db, who, model::loyaltyDrift(stress));
    if (model::burnout(stress)) {
        constexpr int ENERGY = 50; // for the week to come
        stress = model::AFTER_BURNOUT;
        db.exec("UPDATE data SET weekpoints = ? WHERE who = ?", ENERGY, who);
        disappoint(db, who, 0.03);
        std::string text = "BURNOUT: YOU CAN ONLY DO HALF THIS WEEK";
        if (me.free()) // who sits in a cell has nothing to call off
            career::report(
                db, who, state.year, state.week, "health",
                i18n::fill("# needs a rest: half a week's work was called off", {band::store::billed(db, who)}));
        week::notify(db, who, text, week::Weight::MOMENT, "wellbeing");
    }
    // Writes the column directly and leaves the pay factor alone; update refreshes it once at its
    // end.
    db.exec("UPDATE wellbeing SET stress = ? WHERE who = ?", decimals(stress, 3), who);
    return stress;
}

// Settles what has gone unanswered for OPEN_WEEKS or longer as if the answer had been silence,
// without any payment. The age is counted over the turn of the year: from year 5, week 47 (287) to
// year 6, week 1 (289) it is 2 weeks.
void closeIgnored(db::Connection& db, int who, const WeekState& state) {
    for (const auto& [id, kind, severity] : db.rows<int64_t, std::string, int>(
             "SELECT id, kind, severity FROM scandal WHERE who = ? AND open = 1 AND ? - (year * 48 + week) >= ? "
             "ORDER BY id",
             who, state.abs(), model::OPEN_WEEKS)) {
        model::ScandalEffect effect =
            model::respond("silent", severity, chance(), difficulty::effects::staff.lawyer, true);
        store::apply(db, who, effect);
        db.exec("UPDATE scandal SET open = 0 WHERE id = ?", id);
        const std::string end = model::followUp(kind, effect.text, band::store::billed(db, who));
        career::report(db, who, state.year, state.week, "scandal", end);
        week::notify(db, who, end, week::Weight::NEWS, "wellbeing");
    }
}

// Decides whether a new scandal breaks this week, picks its kind and severity, and stores, reports
// and announces it.
void breakScandal(db::Connection& db, int who, const WeekState& state, const Character& me, double stress,
                  double risk) {
    // Open or closed makes no difference here: the latest row gives both the weeks since and the
    // kind that may not come again. Two of the same week are told apart by their id.
    auto last = db.row<std::string, int>(
        "SELECT kind, year * 48 + week FROM scandal WHERE who = ? ORDER BY year DESC, week DESC, id DESC LIMIT 1",
        who);
    std::optional<int> weeksSince;
    if (last) weeksSince = state.abs() - std::get<1>(*last);
    int fame = week::state::NO_FAME_TIER - state.fameTier;
    // A draw at or above the chance means a quiet week: with a chance of 0.1, a draw of 0.25 ends
    // it here.
    if (chance().fraction() >= model::scandalChance(fame, me.crimePoints, stress, risk, weeksSince)) return;

    // Counts tours from last year on: in year 5, one from year 4 is enough for a scandal on stage.
    bool toured =
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM tours WHERE who = ? AND year >= ?)", who, state.year - 1);
    std::vector<std::string> kinds; // never the same twice in a row
    for (std::string_view each : model::KINDS)
        if ((!last || each != std::get<0>(*last)) && (each != model::ONLINE || !era::model::isAnalog(state.year)) &&
            (each != model::ON_STAGE || toured))
            kinds.emplace_back(each);
    std::string kind = chance().pick(kinds);
    int severity = model::severity(chance(), fame);
    // A NULL for the INTEGER PRIMARY KEY makes SQLite assign the id, which the report below picks
    // up through lastId; no other insert may come between the two.
    db.exec("INSERT INTO scandal (who, id, kind, severity, year, week, open) "
            "VALUES (?, NULL, ?, ?, ?, ?, 1)",
            who, kind, severity, state.year, state.week);
    career::report(db, who, state.year, state.week, "scandal",
                   model::headline(kind, band::store::billed(db, who), severity, !era::model::isAnalog(state.year)),
                   db.lastId());
    week::notify(db, who, "SCANDAL: " + kind + " - ANSWER IT IN WELLBEING", week::Weight::ROUTINE, "wellbeing");
}

// The order counts: the stress moves first because the chance of a scandal depends on it. Effects
// of ignored scandals are stored afterwards and don't change the value already passed on to
// breakScandal.
void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    Character me{career::record(db, who), double(career::job(db, who).energy),
                 db.value<double>("SELECT crimePoints FROM data WHERE who = ?", who)};
    if (!me.alive()) { // the press lets the dead rest
        db.exec("UPDATE scandal SET open = 0 WHERE who = ? AND open = 1", who);
        return;
    }
    double risk = difficulty::profiles::get(me.level).risk;
    double stress = moveStress(db, who, state, me, risk);
    closeIgnored(db, who, state);
    breakScandal(db, who, state, me, stress, risk);
    // Needed after moveStress, which stores the stress without touching the pay factor.
    schema::refresh(db, who);
}

const week::pipeline::Part part("week.life.update", update);

} // namespace
} // namespace game::life
