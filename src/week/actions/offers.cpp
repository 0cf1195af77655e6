/*
 * Draws the week's offers from the catalog, prices and describes them, and settles the one that is
 * taken. Templates that pass fits are picked by group and become WeeklyOffer values, with cash and
 * risk worked out at that moment. When an offer is taken, run uses the figures in its ava_actions
 * row instead of working them out again, then hands over to gamble, goneWrong or goneWell. One
 * risk number has three readings: the chance to lose a stake, to come to harm, or to go viral.
 */
#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "character/life/schema.h"
#include "character/life/store.h"
#include "character/skills/store.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/scattered.h"
#include "week/actions/catalog.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::actions {

// The columns must keep the order of WeeklyOffer's fields: type, cash, risk, energy, day. The day
// is filled with 0 here.
std::optional<WeeklyOffer> offer(db::Connection& db, int who, int type) {
    return db.row<WeeklyOffer>("SELECT type, x1, x2, x3, 0 FROM ava_actions WHERE who = ? AND type = ?", who, type);
}

} // namespace game::actions

namespace game::actions::catalog {

using functions::dollars;

namespace effects = difficulty::effects;
using difficulty::profiles::DifficultyProfile;
using functions::plain;

namespace {

std::string sign(double n) { return (n > 0 ? "+" : "") + plain(n); }

// A risk of 0 stays 0, and for an offer with luckyPop the number is a chance of success, so the
// difficulty level leaves it alone. Other risks are scaled by level, rounded down and held between
// 1 and 95.
int riskOf(const OfferTemplate& offer, double level) {
    if (offer.risk == 0 || offer.luckyPop != 0) return int(offer.risk);
    return int(std::clamp(std::floor(effects::risk(level, offer.risk)), 1.0, 95.0));
}

constexpr int64_t FRESH = 100; // energy beyond which nobody rests

// The stake has been checked but not taken beforehand, so a win adds it once and a loss removes it
// once. With a risk of 55, a roll of 0.55 or more wins, which agrees with the 45% that summary
// shows.
Outcome gamble(db::Connection& db, int who, const WeeklyOffer& taken, double roll) {
    bool won = roll >= taken.risk / 100.0;
    purse::earn(db, who, won ? taken.cash : -taken.cash);
    life::store::strain(db, who, won ? -2 : 6);
    std::string stake = dollars(taken.cash) + ".";
    return won ? done("You doubled your stake: +" + stake) : inVain("The house won. -" + stake);
}

// Below 1 it is a part of what the offer pays.
int64_t fineOf(const OfferTemplate& offer, int64_t cash) {
    // With cash at 1500, a fine of 0.5 comes to 750, while a fine of 200 is 200 whatever the offer
    // pays.
    return int64_t(offer.bad.fine < 1 ? std::floor(double(cash) * offer.bad.fine) : offer.bad.fine);
}

// Run has already paid out the offer's cash by now, so the fine comes off money the player has
// just received. A bad.pop of -10 multiplies popularity by 0.9.
Outcome goneWrong(db::Connection& db, int who, const OfferTemplate& offer, const WeeklyOffer& taken) {
    career::scalePopularity(db, who, 1 + offer.bad.pop / 100);
    life::store::strain(db, who, offer.bad.stress);
    int64_t fine = fineOf(offer, taken.cash);
    purse::owe(db, who, fine);
    return inVain("It went wrong: popularity " + plain(offer.bad.pop) + "%" +
                  (fine > 0 ? ", -" + dollars(fine) : "") + ".");
}

// Applies the gains and gathers the words for them as it goes. Cash and energy were already handed
// out in run, so they are only reported here; popularity, stress, skill and subscribers are
// changed here.
Outcome goneWell(db::Connection& db, int who, const OfferTemplate& offer, const WeeklyOffer& taken,
                 double popularity, bool viral) {
    std::vector<std::string> parts;
    if (offer.pay > 0) parts.push_back("+" + dollars(taken.cash));
    if (double pop = viral ? offer.luckyPop : offer.pop; pop != 0) {
        career::scalePopularity(db, who, 1 + pop / 100);
        parts.push_back("popularity " + sign(pop) + "%");
    }
    if (offer.gain > 0) parts.push_back("energy +" + std::to_string(offer.gain));
    if (offer.stress != 0) {
        life::store::strain(db, who, offer.stress);
        parts.push_back("stress " + sign(offer.stress));
    }
    if (offer.skill) {
        // A column name cannot be bound as a parameter, so it is joined into the statement. It
        // must therefore come from the catalog's template, and the totals are applied after the
        // skill has moved.
        db.exec(std::string("UPDATE data SET ") + offer.skill + " = " + offer.skill + " + 1 WHERE who = ?", who);
        db::transaction::attempt(db, "skill moves", [&] { skills::store::applyTotals(db, who); });
        parts.push_back((offer.skill == std::string("prod") ? "production" : offer.skill) + std::string(" +1"));
    }
    // The popularity is the one read before this offer changed it: 20 brings 1000 subscribers, and
    // anything below 1 still brings 50.
    if (offer.subs)
        db.exec("UPDATE data SET subs = subs + ? WHERE who = ?", int64_t(50 * std::max(1.0, popularity)), who);

    std::string text = !viral                                ? "Done: "
                       : game::era::store::isAnalog(db, who) ? "It caught on everywhere! "
                                                             : "It went viral! ";
    // Comparing addresses finds the first part, which gets no comma before it.
    for (const std::string& part : parts) text += (&part == &parts.front() ? "" : ", ") + part;
    return done(text + ".");
}

} // namespace

// Despite its plain name, needs.tier is the highest fame tier allowed, and minTier the lowest. An
// offer that costs 1000 in the template asks for at least 2000 in cash, before the level changes
// the price.
bool fits(const OfferTemplate& offer, const WeekState& state) {
    return state.fameTier <= offer.needs.tier && state.fameTier >= offer.needs.minTier &&
           state.popularity >= offer.needs.popularity && double(state.cash) >= offer.needs.cash &&
           double(state.cash) >= 2 * offer.costs;
}

int64_t money(const OfferTemplate& offer, const WeekState& state) {
    // Five percent of the cash, held between 1000 and 2,000,000, then cut down to whole hundreds:
    // 123,456 gives 6172.8 and so 6100, while 10,000 gives the least stake, 1000.
    if (offer.stake) return int64_t(std::clamp(double(state.cash) * 0.05, 1e3, 2e6) / 100) * 100;
    if (offer.costs > 0)
        return int64_t(std::floor(offer.costs * effects::factor(state.level, &DifficultyProfile::prices, 1)));
    if (offer.pay == 0) return 0;
    // Tiers are held to 1 to 13 and moved down by one to index the table.
    double fame = FAME_PAY[size_t(std::clamp(state.fameTier, 1, 13) - 1)];
    // Popularity counts as at least 5, and the sum as at least 100 before the level is applied. A
    // pay of 2000 at a fame factor of 1 and popularity 3 gives 2000 * 5 * 0.01 = 100.
    double pay = std::floor(offer.pay * fame * std::max(5.0, state.popularity) * 0.01);
    return int64_t(effects::pay(state.level, std::max(100.0, pay)));
}

// Yields at most three offers: one gig or fan offer, perhaps a rest, perhaps a risk. The result
// hangs on the order of the draws, so adding or moving one changes the weeks that follow from a
// given seed.
std::vector<WeeklyOffer> offers(const WeekState& state, double stress, Random& random) {
    std::vector<WeeklyOffer> list;
    random.fraction(); // the first follows the seed too closely
    if (!state.free()) return list;

    std::map<Group, std::vector<const OfferTemplate*>> groups;
    for (const OfferTemplate& offer : catalog::list())
        if (fits(offer, state)) groups[offer.group].push_back(&offer);

    auto pick = [&](Group group) {
        auto& fitting = groups[group];
        // An empty group returns before drawing, so it uses up no random numbers.
        if (fitting.empty()) return;
        auto place = fitting.begin() + std::ptrdiff_t(random.fraction() * double(fitting.size()));
        // The reference goes through the stored pointer to the template itself, so it outlives the
        // erase below.
        const OfferTemplate& offer = **place;
        fitting.erase(place);
        // Days run from 2 to 7: a fraction of 0.5 gives 5.
        int day = 2 + int(random.fraction() * 6);
        list.push_back({offer.type, money(offer, state), riskOf(offer, state.level), offer.energy, day});
    };
    pick(random.fraction() < 0.55 ? Group::GIG : Group::FANS);
    // At a stress of 50 or more the second test is skipped together with its draw, which shifts
    // the draws after it.
    if (stress >= 50 || random.fraction() < 0.35) pick(Group::REST);
    if (random.fraction() < 0.33) pick(Group::RISKY);
    return list;
}

std::vector<WeeklyOffer> forWeek(db::Connection& db, int who, const WeekState& state) {
    double stress = life::schema::enabled ? life::schema::stress(db, who) : 0;
    // The seed is made from the career and the week, so the same state gives the same offers
    // again. Career 1 in week 10 has the seed 733 + 10 + 17 = 760.
    ChartRandom random = scattered(who * 733 + state.abs() + 17);
    return offers(state, stress, random);
}

Summary summary(const OfferTemplate& offer, int64_t cash, int risk) {
    Summary summary;
    if (offer.stake) {
        summary = {Summary::BAD, "Stake " + dollars(cash), {}};
        summary.lines.push_back(std::to_string(100 - risk) + "% to win " + dollars(2 * cash));
    } else if (offer.costs > 0) {
        summary = {Summary::BAD, "-" + dollars(cash), {}};
    } else if (offer.pay > 0) {
        summary = {Summary::GOOD, "+" + dollars(cash), {}};
    } else {
        summary.reward = "+popularity";
    }
    // A rise in popularity is left out when the offer neither pays nor costs, since the reward
    // then reads "+popularity" already. A fall is listed in any case.
    if (offer.pop < 0 || (offer.pop > 0 && (offer.pay > 0 || offer.costs > 0)))
        summary.lines.push_back("Popularity " + sign(offer.pop) + "%");
    if (offer.gain > 0) summary.lines.push_back("Energy +" + std::to_string(offer.gain));
    if (offer.stress != 0) summary.lines.push_back("Stress " + sign(offer.stress));
    if (offer.skill) {
        std::string skill = offer.skill;
        summary.lines.push_back((skill == "lyrics"  ? "Lyrics"
                                 : skill == "voice" ? "Voice"
                                 : skill == "prod"  ? "Production"
                                                    : "Flow") +
                                std::string(" +1"));
    }
    if (offer.subs) summary.lines.push_back("UTube subscribers");
    if (offer.luckyPop != 0) summary.lines.push_back(std::to_string(risk) + "% chance it goes viral");
    bool canGoWrong = offer.bad.pop != 0 || offer.bad.fine != 0 || offer.bad.stress != 0;
    if (canGoWrong && risk > 0) {
        int64_t fine = fineOf(offer, cash);
        summary.lines.push_back(std::to_string(risk) + "% risk it goes wrong" +
                                (fine > 0 ? " · -" + dollars(fine) : ""));
    }
    return summary;
}

// Everything happens in one transaction, and the checks come before the roll and the removal of
// the row. A given roll replaces the random one, which makes the result predictable.
Outcome run(db::Connection& db, int who, int type, std::optional<double> given) {
    const OfferTemplate* offer = find(type);
    return db::transaction::run(db, [&]() -> Outcome {
        auto row = actions::offer(db, who, type);
        if (!offer || !row) return refuse("NOT AVAILABLE");
        WeeklyOffer taken = *row;
        if (Outcome paid = purse::pay(db, who, {.energy = taken.energy}); !paid) return paid;
        // A stake moves with the luck.
        purse::Bill price{.cash = offer->costs > 0 || offer->stake ? taken.cash : 0};
        if (Outcome able = purse::afford(db, who, price); !able) return able;

        double roll = given ? *given : chance().fraction();
        // The row goes before the outcome is settled, so the same offer cannot be taken again,
        // whether it turns out well or badly.
        db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, type);
        career::Record me = career::record(db, who);
        // This record is read after the energy was paid. Energy is filled up to FRESH at most: at
        // 90, a gain of 25 adds 10.
        if (me.energy < FRESH) purse::earn(db, who, {.energy = std::min(FRESH - me.energy, int64_t(offer->gain))});
        if (offer->stake) return gamble(db, who, taken, roll);

        if (offer->costs > 0) purse::owe(db, who, taken.cash);
        if (offer->pay > 0) purse::earn(db, who, taken.cash);
        // With a risk of 30, a roll of 0.29 strikes and 0.30 does not. For an offer with luckyPop
        // a strike is the good case, so it goes to goneWell.
        bool strikes = taken.risk > 0 && roll < taken.risk / 100.0, viral = strikes && offer->luckyPop != 0;
        return strikes && !viral ? goneWrong(db, who, *offer, taken)
                                 : goneWell(db, who, *offer, taken, me.popularity, viral);
    });
}

} // namespace game::actions::catalog
