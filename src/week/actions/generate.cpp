// Draws the week's offers. They replace those of last week.
#include "career/boot.h"
#include "career/week/pipeline.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "justice/criminal_career/model.h"
#include "justice/criminal_career/schema.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/escape.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "week/actions/catalog.h"

#include <algorithm>
#include <cmath>

namespace game::actions::generate {

namespace effects = difficulty::effects;

namespace {

constexpr size_t MOST_CLASSIC = 5; // a week; up to three of the catalogue come on top

// Both ends are included: draw(1, 6) <= 2 comes true one time in three.
int draw(int from, int to) { return int(chance().integer(from, to)); }

// What the state would have to be paid for letting the character go, in two leading digits.
int64_t bail(const WeekState& state) {
    // With out 10 and crimeLimit 100 this is (15 + 12,500) * 10 = 125,150. The unit grows to
    // 10,000, where 12 is left, and the amount becomes 120,000.
    double whole = std::floor(state.out * 0.015 * state.crimeLimit + state.out * 1250) * 10;
    int64_t amount = int64_t(whole), unit = 1;
    while (amount / unit >= 100) unit *= 10;
    // Difficulty comes after the rounding, so the final sum may show more than two leading digits.
    return int64_t(effects::fines(state.level, double(amount / unit * unit)));
}

// Collects one week's offers. It keeps only a reference to the state, which must outlive it. The
// order of calls in all() is a ranking, because full() counts what earlier steps have added.
class Draw {
public:
    Draw(db::Connection& db, int who, const WeekState& state) : db(db), who(who), state(state) {
        if (criminal_career::schema::enabled) criminal = criminal_career::store::read(db, who);
    }

    std::vector<WeeklyOffer> all() {
        if (state.jailed()) waysOut();
        if (state.free()) {
            crime();
            job();
            show();
            stunt();
            fight();
            killing();
        }
        // Tested apart from free(), so someone who is neither free nor jailed can still invest.
        if (!state.jailed()) investment();
        // Added last, so that the catalogue's offers don't count towards MOST_CLASSIC.
        for (const WeeklyOffer& offer : catalog::forWeek(db, who, state)) offers.push_back(offer);
        return offers;
    }

private:
    db::Connection& db;
    int who;
    const WeekState& state;
    criminal_career::store::CriminalCareerRecord criminal;
    std::vector<WeeklyOffer> offers;

    bool full() const { return offers.size() >= MOST_CLASSIC; }
    int64_t pay(double amount) const { return int64_t(effects::pay(state.level, amount)); }
    // Needs a tier from 1 to 13: tier 1 reads 55, tier 13 reads 2.
    double famePay() const { return catalog::FAME_PAY[size_t(state.fameTier - 1)]; }
    bool allowed(int type) const {
        if (!prison::schema::enabled) return false; // no crime without a court
        return !criminal_career::schema::enabled ||
               criminal_career::model::canOffer(type, criminal.active, criminal.xp);
    }

    void waysOut() {
        // A life sentence rules out bail and hearing, but not the escape below.
        if (!prison::schema::enabled || !prison::store::life(db, who)) {
            offers.push_back({BAIL, bail(state), 0, 20, 1});
            if (prison::schema::enabled && prison::store::hearingDue(db, who, prison::store::now(db, who)))
                offers.push_back({HEARING, 0, 0, 0, draw(1, 7)});
        }
        if (prison::schema::enabled && prison::escape::available(db, who))
            offers.push_back({ESCAPE, 0, 0, prison::escape::ENERGY, draw(1, 7)});
    }

    void crime() {
        // Without the criminal career, crime points open the way to crime; with it, allowed()
        // decides alone.
        if (!allowed(DEALING) || (!criminal_career::schema::enabled && state.crimePoints <= 0)) return;
        bool robbery = draw(1, 6) <= 2;
        int n = draw(1, robbery ? 20 : 50);
        // A robbery with n = 10 and 2 crime points has a risk of 10 * 4 * 2 = 80; n = 20 would
        // give 160 and is cut to 99. Dealing with n = 10 has only 10.
        double base = std::min(99.0, std::floor(n * (robbery ? 4 : 0.5) * state.crimePoints));
        int risk = int(effects::risk(state.level, base));
        if (criminal_career::schema::enabled) risk = criminal_career::model::crimeRisk(risk, criminal.heat);
        if (robbery)
            offers.push_back({ROBBERY, pay(n * 1500), risk, 5 * n, draw(3, 7)});
        else
            offers.push_back({DEALING, pay(n * 100), risk, n, draw(2, 7)});
    }

    void job() {
        bool beats = draw(1, 2) == 1;
        // The size of the job raises pay and energy together: beats with prod 50 and n = 3 pay
        // 5,000 + 1,500 before difficulty and take 15 energy.
        int n = draw(1, beats ? 6 : 3);
        if (beats)
            offers.push_back({BEATS, pay(state.prod * 100 + state.prod * n * 10), 0, 5 * n, draw(2, 7)});
        else
            offers.push_back({LYRICS, pay(n * state.lyrics * 10), 0, 10 * n, draw(2, 7)});
    }

    void show() {
        if (state.fameTier >= week::state::NO_FAME_TIER) return;
        bool signed_ = state.labelId > 0; // labels find shows, and take their part
        // A show comes one week in two with a label, and one in six without.
        if (draw(1, signed_ ? 2 : 6) != 2) return;
        bool concert = draw(1, 2) == 1;
        // Tier 5 with popularity 40 earns 22 * 1500 * 40 * 0.01 = 13,200 for a concert; a label
        // leaves 10,560 of it.
        double earned = std::floor(famePay() * (concert ? 1500 : 800) * state.popularity * 0.01);
        if (signed_) earned = std::floor(earned * 0.8);
        // Stored in the risk field, from which describe() reads the city; 0 means none.
        int city = concert ? draw(1, int(catalog::CONCERT_CITIES.size())) : 0;
        offers.push_back({concert ? CONCERT : TELEVISION, pay(earned), city, concert ? 25 : 15, draw(4, 7)});
    }

    void stunt() {
        if (full() || draw(1, 2) != 2) return;
        const catalog::Stunt& stunt = chance().pick(catalog::STUNTS);
        offers.push_back(
            {stunt.type, 0, int(effects::risk(state.level, stunt.popularity)), stunt.energy, draw(3, 7)});
    }

    void fight() {
        constexpr double SMALLEST_PURSE = 5000;
        if (full() || state.job.id == career::Job::TRAINING || state.job.isTour() || draw(1, 22) != 11) return;
        double purse = std::floor(state.popularity * famePay() * 100);
        // The limit applies before difficulty: at tier 5, popularity 2 makes 4,400 and no fight,
        // popularity 10 makes 22,000.
        if (purse >= SMALLEST_PURSE) offers.push_back({FIGHT, pay(purse), 0, 85, draw(6, 7)});
    }

    void killing() {
        if (full() || !criminal_career::schema::enabled || !allowed(KILLING) || draw(1, 12) != 5) return;
        int risk = draw(98, 100);
        int energy = draw(20, 40);
        offers.push_back({KILLING, pay(4'000'000), risk, energy, draw(2, 7)});
    }

    void investment() {
        if (full() || draw(1, 2) != 2) return;
        bool billboard = draw(1, 2) == 1;
        int n = draw(1, 20);
        int64_t costs = n * (billboard ? 5000 : 25000);
        // Cash must exceed the price, not just equal it. With n = 4 a billboard costs 20,000 and a
        // charity event 100,000, and either brings 8 points.
        if (costs < state.cash) offers.push_back({billboard ? BILLBOARD : CHARITY, costs, 2 * n, 0, draw(5, 7)});
    }
};

void generate(db::Connection& db, int who, const WeekState& state) {
    // Drawn completely before the old rows are deleted, since drawing reads the database as well.
    std::vector<WeeklyOffer> offers = Draw(db, who, state).all();
    db.exec("DELETE FROM ava_actions WHERE who = ?", who);
    db.exec("DELETE FROM action_slot WHERE who = ?", who);
    for (const WeeklyOffer& offer : offers) {
        // x1, x2 and x3 hold cash, risk and energy; the day goes into action_slot, so it can be
        // forgotten while the offer stays.
        db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) "
                "VALUES (?, ?, ?, ?, ?)",
                who, offer.type, offer.cash, offer.risk, offer.energy);
        db.exec("INSERT INTO action_slot (who, type, day) VALUES (?, ?, ?)", who, offer.type, offer.day);
    }
}

// Constructing this object at start-up registers generate() under its name; nothing here calls it
// directly.
const week::pipeline::Part entry("week.actions.generate", generate);

// The days are forgotten when the career is opened again.
const career::boot::Schema days("actions", [](db::Connection& db, int who) {
    db.exec("DELETE FROM action_slot WHERE who = ?", who);
});

} // namespace
} // namespace game::actions::generate
