/*
 * Reads and changes how the character copes. view gathers stress, prices, waiting times and open
 * scandals into one snapshot, and notes for each care whether it can be had. The four cares share
 * take, which builds that snapshot again inside a transaction, pays, notes the week and applies an
 * effect; respond does much the same for a scandal and then closes it. Both end in apply, which
 * changes audience and popularity and leaves the stress to strain. Payment comes first, so a
 * refusal returns before the effect is applied.
 */
#include "character/life/store.h"

#include "career/audience.h"
#include "career/era.h"
#include "career/news.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/state.h"
#include "character/life/schema.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "world/band/store.h"

namespace game::life::store {

using Care = WellbeingView::Care;

void strain(db::Connection& db, int who, double stress) {
    if (!schema::enabled || stress == 0) return;
    // Keeps the stress between 0 and 100 with three decimals: 98 and 5 more give 100, 12 less 30
    // gives 0.
    db.exec("UPDATE wellbeing SET stress = ROUND(MIN(100, MAX(0, stress + ?)), 3) WHERE who = ?", stress, who);
    // The pay factor is a copy in memory and would go on using the old stress without this.
    schema::refresh(db, who);
}

void apply(db::Connection& db, int who, const model::ScandalEffect& effect) {
    // The casual effect is a share of the casual fans there are now, while the loyalty is added as
    // it is: 0.05 with 2000 casual fans brings 100.
    audience::change(db, who, {.casual = audience::now(db, who).casual * effect.casual, .loyalty = effect.loyalty});
    if (effect.popularity != 0) career::addPopularity(db, who, decimals(effect.popularity, 3));
    strain(db, who, effect.stress);
}

// ---- what there is to see

static Outcome able(db::Connection& db, int who, const career::Record& me, const Care& care, bool needed) {
    // The first reason that applies is the one shown, so the order matters: being dead comes
    // before the waiting time, that before having no stress, and the purse is asked last.
    if (!me.alive()) return refuse("TOO LATE FOR THAT");
    if (care.left > 0) return refuse(i18n::english("WAIT # {WEEK|WEEKS}", care.left));
    if (!needed) return refuse("NO STRESS TO TAKE OFF");
    return purse::afford(db, who, {care.cost, care.energy});
}

std::optional<WellbeingView> view(db::Connection& db, int who) {
    // A year of 0 means that there is no character, and the caller gets no view.
    if (career::record(db, who).year == 0) return {};
    WeekState me = week::state::load(db, who);
    WellbeingView view{.stress = schema::stress(db, who), .cash = me.cash, .energy = me.energy, .now = me.abs()};
    view.payFactor = model::payFactor(view.stress);
    view.word = model::word(view.stress);

    // Turns the tier around, so that a lower tier number counts as more fame in the costs below.
    int fame = week::state::NO_FAME_TIER - me.fameTier;
    // Asks for the price of 1000 at this level and divides by 1000 again, which leaves a factor
    // for the two costs.
    double prices = difficulty::effects::prices(me.level, 1'000) / 1'000;
    // Each query yields the week in which the care was last taken, in the same count as view.now.
    // The 0 that schema::ensure writes stands for a care not yet taken.
    auto left = [&](const char* last, int cooldown) {
        return model::cooldownLeft(db.value<int>(last, who), cooldown, view.now);
    };
    view.rehab = {model::rehabCost(fame, prices), model::REHAB_ENERGY,
                  left("SELECT rehabAbs FROM wellbeing WHERE who = ?", model::REHAB_COOLDOWN)};
    view.interview = {0, model::INTERVIEW_ENERGY,
                      left("SELECT interviewAbs FROM wellbeing WHERE who = ?", model::INTERVIEW_COOLDOWN)};
    view.therapy = {model::therapyCost(fame, prices), model::THERAPY_ENERGY,
                    left("SELECT therapyAbs FROM care WHERE who = ?", model::THERAPY_COOLDOWN)};
    view.off = {0, 0, left("SELECT offAbs FROM care WHERE who = ?", model::OFF_COOLDOWN)};
    const bool calm = view.stress < 0.5; // shown as 0
    // Runs after the costs and waiting times are filled in, because able reads them from the care.
    // The interview skips the test for calm: it is taken for its listeners and adds stress.
    for (Care* care : {&view.rehab, &view.interview, &view.therapy, &view.off})
        care->able = able(db, who, me, *care, !calm || care == &view.interview);

    // The columns fill the fields of Scandal in their order, the empty text being the story set
    // below. A year has 48 weeks here: a scandal from year 3, week 40 has the number 184, and in
    // week 186 it has been open for 2.
    view.scandals = db.rows<WellbeingView::Scandal>("SELECT id, kind, severity, ? - (year * 48 + week), '' FROM "
                                                    "scandal WHERE who = ? AND open = 1 ORDER BY id",
                                                    view.now, who);
    std::string name = band::store::person(db, who);
    if (name.empty()) name = "You";
    for (WellbeingView::Scandal& scandal : view.scandals) {
        scandal.story = model::story(scandal.kind, name, !era::store::isAnalog(db, who));
        if (scandal.story.empty()) scandal.story = name;
    }
    return view;
}

// ---- what can be done

namespace {

// `remember` is the statement that notes the week.
Outcome take(db::Connection& db, int who, Care WellbeingView::*which, const char* remember,
             const model::ScandalEffect& effect) {
    // The view is read again inside the transaction, so the price and the waiting time are those
    // of this moment and not those the screen was drawn with.
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<WellbeingView> now = view(db, who);
        if (!now) return refuse("NO CHARACTER");
        const Care& care = (*now).*which;
        if (!care.able) return care.able;
        if (Outcome paid = purse::pay(db, who, {care.cost, care.energy}); !paid) return paid;
        // The statement must take the week first and the character second; all four callers pass
        // one of that shape.
        db.exec(remember, now->now, who);
        apply(db, who, effect);
        return done(effect.text);
    });
}

} // namespace

// The relief is a positive constant and the effect is added to the stress, hence the minus sign,
// here as in the other cares that calm.
Outcome rehab(db::Connection& db, int who) {
    return take(db, who, &WellbeingView::rehab, "UPDATE wellbeing SET rehabAbs = ? WHERE who = ?",
                {.stress = -model::REHAB_RELIEF, .text = "YOU FEEL BETTER"});
}

Outcome interview(db::Connection& db, int who) {
    return take(db, who, &WellbeingView::interview, "UPDATE wellbeing SET interviewAbs = ? WHERE who = ?",
                {.popularity = 0.2,
                 .casual = model::INTERVIEW_REACH,
                 .stress = 2,
                 .text = era::store::isAnalog(db, who) ? "AN HOUR ON THE RADIO: MORE PEOPLE KNOW YOU"
                                                       : "A PODCAST SLOT: MORE PEOPLE KNOW YOU"});
}

Outcome therapy(db::Connection& db, int who) {
    return take(db, who, &WellbeingView::therapy, "UPDATE care SET therapyAbs = ? WHERE who = ?",
                {.stress = -model::THERAPY_RELIEF, .text = "YOU LEFT THE SESSION LIGHTER"});
}

Outcome switchOff(db::Connection& db, int who) {
    return take(db, who, &WellbeingView::off, "UPDATE care SET offAbs = ? WHERE who = ?",
                {.popularity = model::OFF_POPULARITY,
                 .stress = -model::OFF_RELIEF,
                 .text = "A WEEK OFF: THE FANS MISS YOU A LITTLE"});
}

Outcome respond(db::Connection& db, int who, int64_t scandal, std::string_view key) {
    return db::transaction::run(db, [&]() -> Outcome {
        // Asks for an open row of this very character, so a scandal is paid for and answered once.
        auto found = db.row<std::string, int>(
            "SELECT kind, severity FROM scandal WHERE who = ? AND id = ? AND open = 1", who, scandal);
        if (!found) return refuse("ALREADY SETTLED");
        const model::Answer* answer = model::find(key);
        if (!answer) return refuse("NO SUCH ANSWER");
        const auto& [kind, severity] = *found;
        int64_t cost = model::answerCost(*answer, severity);
        if (Outcome paid = purse::pay(db, who, {cost, answer->energy}); !paid) return paid;

        // The chance is drawn after the payment: the price is due whether the answer works or not.
        model::ScandalEffect effect = model::respond(key, severity, chance(), difficulty::effects::staff.lawyer);
        apply(db, who, effect);
        // Any answer closes the scandal, good or bad. The row stays, because the weekly update
        // looks at the latest one to space scandals out and to vary their kind.
        db.exec("UPDATE scandal SET open = 0 WHERE id = ?", scandal);
        career::Record me = career::record(db, who);
        career::report(db, who, me.year, me.week, "scandal",
                       model::followUp(kind, effect.text, band::store::billed(db, who)));
        return done(effect.text);
    });
}

} // namespace game::life::store
