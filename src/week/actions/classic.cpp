/*
 * Settles a classic offer that the player accepts or turns down. take() loads the stored row,
 * checks it against the criminal career and the purse, and then hands crimes to crime(), bail to
 * bail() and the rest to its switch. Checks that can refuse come before the first write. The
 * returned scene says where the player goes next, and one row field, risk, means percent,
 * popularity points or a city depending on the type.
 */
#include "week/actions/classic.h"

#include "career/job.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "justice/criminal_career/model.h"
#include "justice/criminal_career/schema.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/store.h"
#include "week/actions/catalog.h"
#include "week/actions/strings.h"

#include <algorithm>
#include <cmath>

namespace game::actions::classic {

using week::notify;

namespace {

bool isCrime(int type) { return type == DEALING || type == ROBBERY || type == KILLING; }

void remove(db::Connection& db, int who, int type) {
    db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, type);
}

// Popularity points for a show, by what it pays.
double bonus(int64_t pay, double most) { return std::clamp(std::floor(double(pay) / 2000 + 0.5), 1.0, most); }

// Settles the whole job itself, energy and offer rows included, so take() must return its result
// directly and not charge a second time.
Taken crime(db::Connection& db, int who, int type, const WeeklyOffer& offer, int64_t target) {
    bool killing = type == KILLING;
    // With a risk of 30 the rolls 31 to 100 succeed, so 70 in a hundred; a risk of 100 can't
    // succeed.
    if (chance().integer(1, 100) > offer.risk) {
        purse::earn(db, who, {offer.cash, -offer.energy});
        db.exec("UPDATE data SET crimePoints = crimePoints + 0.2 WHERE who = ?", who);
        criminal_career::store::record(db, who, "success", killing);
        if (killing) db.exec("DELETE FROM rappers WHERE who = ? AND id = ?", who, target);
        remove(db, who, type);
        db.exec("DELETE FROM action_slot WHERE who = ? AND type = ?", who, type);
        return {done()};
    }
    criminal_career::store::record(db, who, "arrest", killing);
    // One arrest in fifty ends the career here, before energy, offer rows or a court case are
    // touched.
    if (chance().integer(1, 50) == 33) {
        criminal_career::store::endCareer(db, who, "character died during a job");
        return {done(), "death"};
    }
    purse::owe(db, who, {.energy = offer.energy});
    remove(db, who, type);
    db.exec("DELETE FROM action_slot WHERE who = ? AND type = ?", who, type);
    prison::store::openCase(db, who, type, offer.risk);
    return {done(), "court", type, offer.risk};
}

Taken bail(db::Connection& db, int who, const WeeklyOffer& offer) {
    constexpr int REFUSED = 25; // times in a hundred
    // A refusal takes neither cash nor energy, but the offer is gone, since take() has removed it
    // already.
    if (chance().integer(1, 100) <= REFUSED) {
        notify(db, who, strings::BAIL_REFUSED, week::Weight::NEWS);
        return {inVain(strings::BAIL_REFUSED)};
    }
    purse::owe(db, who, {offer.cash, offer.energy});
    db.exec("UPDATE data SET out = 1 WHERE who = ?", who);
    notify(db, who, strings::BAIL_PAID, week::Weight::TRIUMPH);
    return {done(strings::BAIL_PAID)};
}

} // namespace

Taken take(db::Connection& db, int who, int type, int64_t target) {
    return db::transaction::run(db, [&]() -> Taken {
        auto found = actions::offer(db, who, type);
        if (!found) return {refuse("NOT AVAILABLE"), "ava_actions"};
        WeeklyOffer offer = *found;
        // The stored risk is the one that was drawn; a killing gets its final risk only now.
        if (type == KILLING) offer.risk = criminal_career::model::crimeRisk(offer.risk, 0, true);

        if (isCrime(type) && criminal_career::schema::enabled) {
            auto criminal = criminal_career::store::read(db, who);
            // The record may have changed since the offers were drawn, so the right to this crime
            // is tested again.
            if (!criminal_career::model::canOffer(type, criminal.active, criminal.xp)) {
                remove(db, who, type);
                return {done(), "criminalcareer"};
            }
        }
        // For these three the row's cash is a price; for the others it is pay and must not enter
        // the bill.
        bool costs = type == BAIL || type == BILLBOARD || type == CHARITY;
        purse::Bill bill{costs ? offer.cash : 0, type == FIGHT ? 0 : offer.energy};
        // Energy is tested alone first, so that nobody is asked to choose a target for a killing
        // that he is too tired for.
        if (Outcome able = purse::afford(db, who, {.energy = bill.energy}); !able) return {able};
        if (type == KILLING && target == 0) return {.needsTarget = true};
        if (isCrime(type)) return crime(db, who, type, offer, target);
        if (Outcome able = purse::afford(db, who, bill); !able) return {able};

        remove(db, who, type);
        if (type == BAIL) return bail(db, who, offer);
        purse::owe(db, who, bill);
        switch (type) {
        case BEATS:
        case LYRICS: purse::earn(db, who, offer.cash); break;
        case CONCERT:
        case TELEVISION:
            purse::earn(db, who, offer.cash);
            // Pay of 7,000 gives floor(3.5 + 0.5) = 4 points; 12,000 would give 6 and is cut to 5.
            career::addPopularity(db, who, bonus(offer.cash, 5));
            break;
        case FIGHT: // the purse comes with the fight
            career::setJob(db, who, {career::Job::TRAINING, 85, offer.cash, 12});
            career::addPopularity(db, who, bonus(offer.cash, 8));
            break;
        case BILLBOARD:
        case CHARITY: career::addPopularity(db, who, offer.risk); break;
        default: // stunts
            // The risk field holds a percentage here: 10 becomes the factor 1.1.
            career::scalePopularity(db, who, 1 + offer.risk / 100.0);
        }
        return {done()};
    });
}

void skip(db::Connection& db, int who, int type) { remove(db, who, type); }

} // namespace game::actions::classic
