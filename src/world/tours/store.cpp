#include "world/tours/store.h"

#include "career/news.h"
#include "career/offer.h"
#include "career/purse.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "music/songs/record.h"
#include "music/streams/state.h"
#include "world/tours/catalog.h"
#include "world/tours/model.h"
#include "world/tours/schema.h"
#include "world/tours/strings.h"
#include "world/world/peaks.h"
#include "world/world/rules.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>

namespace game::tours::store {

namespace {

constexpr int RUNNING = career::Job::TOUR; // a tour's weeks are counted above it while it runs
constexpr int REST = 24;                   // weeks after any tour

const difficulty::profiles::DifficultyProfile& profile(db::Connection& db, int who) {
    return difficulty::profiles::get(career::record(db, who).level);
}

} // namespace

double credit(db::Connection& db, int who) {
    return db.row<double>("SELECT value FROM tour_credit WHERE who = ?", who).value_or(access::CREDIT_START);
}
void setCredit(db::Connection& db, int who, double value) {
    db.exec("UPDATE tour_credit SET value = ROUND(?, 2) WHERE who = ?", value, who);
}

access::TourFacts facts(db::Connection& db, int who) {
    access::TourFacts facts;
    WeekState me = week::state::load(db, who);
    facts.tier = me.fameTier;
    if (!me.analog) facts.followers = me.igFollowers + me.twFollowers;
    auto songs = game::songs::all(db, who);
    facts.songs = int(std::ranges::count_if(*songs, &game::songs::Song::out));
    facts.albums = db.value<int>("SELECT COUNT(*) FROM albums WHERE who = ? AND id > 1 AND released = 1", who);
    if (int best = world::store::peaks(db, who).best) facts.rank = best;
    if (auto audience = streams::state::listeners(db, who)) facts.fans = audience->fans;
    facts.credit = credit(db, who);
    // What another feature hasn't written speaks neither for nor against the artist.
    auto other = [&](const char* table, const std::string& select) {
        return db.has(table) ? db.row<std::optional<double>>(select, who).value_or(std::nullopt) : std::nullopt;
    };
    facts.manager = int(other("staff", "SELECT level FROM staff WHERE who = ? AND role = 'manager'").value_or(0));
    facts.beef = other("rival", "SELECT MAX(heat) FROM rival WHERE who = ? AND state = 'beef'").value_or(0);
    facts.scandals = int(other("scandal", "SELECT COUNT(*) FROM scandal WHERE who = ? AND open = 1").value_or(0));
    facts.stress = other("wellbeing", "SELECT stress FROM wellbeing WHERE who = ?");
    return facts;
}

access::AccessCheck check(db::Connection& db, int who, int area) {
    return access::check(area, facts(db, who), profile(db, who));
}

int64_t depositFor(db::Connection& db, int who, int area) { return access::deposit(area, profile(db, who)); }

int restLeft(db::Connection& db, int who) {
    return std::max(
        db.value<int>("SELECT MAX(weeksLeft) FROM tours WHERE who = ? AND finished = 1 AND weeksLeft <= ?", who,
                      RUNNING),
        db.value<int>("SELECT weeksLeft FROM tour_rest WHERE who = ?", who));
}

int64_t ticketsFor(db::Connection& db, int who, int area) {
    auto audience = streams::state::listeners(db, who);
    if (!audience) return 0;
    return model::tickets(
        area, model::demand(audience->fans, audience->casual, audience->loyalty, profile(db, who).reach));
}

// ---- promoters

std::vector<TourOffer> offers(db::Connection& db, int who) {
    return db.rows<TourOffer>("SELECT id, area, shows, bonus, weeksLeft FROM tour_offer WHERE who = ? ORDER BY id",
                              who);
}
std::optional<TourOffer> offer(db::Connection& db, int who, int64_t id) {
    return db.row<TourOffer>("SELECT id, area, shows, bonus, weeksLeft FROM tour_offer WHERE who = ? AND id = ?",
                             who, id);
}

std::optional<int64_t> offeredRevenue(db::Connection& db, int who, const TourOffer& offer) {
    constexpr double WORTHWHILE = 1.2; // times the costs
    const catalog::Area& area = catalog::area(offer.area);
    int64_t usual = model::showRevenue(offer.area, area.offered.price, ticketsFor(db, who, offer.area));
    int64_t revenue = std::llround(double(usual) * offer.bonus); // whole, but for what a double misses
    if (double(revenue) < WORTHWHILE * area.costs) return std::nullopt;
    return revenue;
}

void takeOffer(db::Connection& db, int who, int64_t id) {
    db.exec("DELETE FROM tour_offer WHERE who = ? AND id = ?", who, id);
}

// ---- booking

static std::vector<size_t> known(const std::vector<std::string>& codes) {
    std::vector<size_t> countries;
    for (const std::string& code : codes)
        if (int country = world::catalog::indexOf(code); country >= 0) countries.push_back(size_t(country));
    return countries;
}

int64_t visas(db::Connection& db, int who, const std::vector<std::string>& countries) {
    int64_t sum = 0;
    for (size_t country : known(countries)) sum += world::rules::visa(country, world::store::home(db, who));
    return sum;
}

double ticketsAbroad(db::Connection& db, int who, const std::vector<std::string>& countries) {
    if (countries.empty()) return 1;
    return world::rules::tourFactor(known(countries), world::store::reach(db, who));
}

int ticketBonus(int area, int shows) {
    const auto& variants = catalog::area(area).variants;
    auto found = std::ranges::find(variants, shows, &catalog::Variant::shows);
    return found == variants.end() ? 0 : found->bonus;
}

Outcome free(db::Connection& db, int who) {
    WeekState me = week::state::load(db, who);
    if (!me.free() || me.job.id != 0) return refuse(strings::BUSY);
    if (restLeft(db, who) > 0) return refuse(strings::REST_FIRST);
    return done();
}

Outcome book(db::Connection& db, int who, const Booking& booking) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (Outcome able = free(db, who); !able) return able;
        if (!check(db, who, booking.area).open) return refuse(strings::LOCKED);
        if (booking.offer == 0) {
            Outcome paid = purse::pay(db, who, {.cash = depositFor(db, who, booking.area)});
            if (!paid) return refuse(strings::NEED_CASH, paid.lack);
            if (int64_t fee = visas(db, who, booking.countries); fee > 0) {
                if (!purse::pay(db, who, {.cash = fee}))
                    return refuse(strings::VISAS_NEEDED(functions::comma(fee)), Outcome::Lack::CASH);
                week::notify(db, who, strings::VISAS(functions::comma(fee)));
            }
        } else {
            std::optional<TourOffer> offer = store::offer(db, who, booking.offer);
            if (!offer || offer->area != booking.area) return refuse(strings::WITHDRAWN);
            takeOffer(db, who, booking.offer);
        }

        int weeks = booking.shows / booking.showsAWeek;
        int64_t costs = catalog::area(booking.area).costs;
        db.exec(
            "INSERT INTO tours (who, name, weeksLeft, tickets, finished, profit, year) SELECT who, ?, ?, ?, 0, 0, "
            "year FROM data WHERE who = ?",
            booking.name, weeks + RUNNING, ticketBonus(booking.area, booking.shows), who);
        int64_t tour = db.lastId();
        career::Record me = career::record(db, who);
        career::report(db, who, me.year, me.week, "tour", strings::ANNOUNCED(me.name, booking.name), tour);
        career::setJob(db, who,
                       {career::Job::TOUR + tour, model::ENERGY * booking.showsAWeek,
                        (booking.revenue - costs) * booking.showsAWeek, weeks});
        db.exec("INSERT INTO tour_state (who, tourId, area, freq, ticketsPlanned, revWeek, costsWeek, fatigue, "
                "sold, cancelled, weeks) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, 0, 0, 0, 0)",
                who, tour, booking.area, booking.showsAWeek, ticketsFor(db, who, booking.area),
                booking.revenue * booking.showsAWeek, costs * booking.showsAWeek);
        for (size_t country : known(booking.countries))
            db.exec("INSERT INTO tour_country (who, tourId, country) "
                    "VALUES (?, ?, ?)",
                    who, tour, world::catalog::LIST[country].code);
        // A tour leaves no time to train.
        db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, career::offer::FIGHT);
        return done();
    });
}

std::optional<RunningTour> running(db::Connection& db, int who) {
    return db.row<RunningTour>("SELECT t.name, s.area, s.freq, t.weeksLeft - ?2, d.jobWeeks, s.sold, t.profit, "
                               "s.cancelled, s.fatigue FROM "
                               "data d JOIN tours t ON t.who = d.who AND t.id = d.jobID - ?2 JOIN tour_state s ON "
                               "s.who = d.who AND s.tourId = "
                               "t.id WHERE d.who = ?1",
                               who, RUNNING);
}

// The large cities of its countries, one after the other.
std::string city(db::Connection& db, int who, const RunningTour& tour) {
    auto countries = known(db.rows<std::string>(
        "SELECT country FROM tour_country WHERE who = ?1 AND tourId = (SELECT jobID - ?2 FROM data WHERE who = ?1)",
        who, RUNNING));
    if (countries.empty()) countries.push_back(world::store::home(db, who));
    std::vector<std::string_view> cities;
    for (size_t country : countries)
        for (const world::catalog::City& city : world::catalog::CITIES)
            if (city.country == world::catalog::LIST[country].code) cities.push_back(city.name);
    return cities.empty() ? "" : std::string(cities[size_t(std::max(0, tour.weeks - tour.left)) % cities.size()]);
}

// ---- its end

void applyRest(db::Connection& db, int who, bool cutShort) {
    constexpr double BROKEN_PROMISE = 15;
    auto ended =
        db.row<int64_t>("SELECT id FROM tours WHERE who = ? AND finished = 1 AND weeksLeft = ? ORDER BY id "
                        "DESC LIMIT 1",
                        who, REST);
    if (!ended) return;
    if (auto area = db.row<int>("SELECT area FROM tour_state WHERE who = ? AND tourId = ?", who, *ended)) {
        int rest = catalog::area(*area).rest;
        db.exec("UPDATE tours SET weeksLeft = ? WHERE id = ?", std::min(REST, rest), *ended);
        db.exec("DELETE FROM tour_rest WHERE who = ?", who);
        db.exec("INSERT INTO tour_rest (who, weeksLeft) VALUES (?, ?)", who, rest);
    }
    if (cutShort) setCredit(db, who, std::max(0.0, credit(db, who) - BROKEN_PROMISE));
}

void cutShort(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        auto name = db.row<std::string>("SELECT name FROM tours WHERE who = ? AND weeksLeft > ?", who, RUNNING);
        if (db.exec("UPDATE tours SET finished = 1, weeksLeft = ? WHERE who = ? AND weeksLeft > ?", REST, who,
                    RUNNING) == 0)
            return;
        career::Record me = career::record(db, who);
        career::report(db, who, me.year, me.week, "tour", strings::CALLED_OFF(me.name, *name));
        if (career::job(db, who).isTour()) career::setJob(db, who, {});
        if (schema::gated) applyRest(db, who, true);
    });
}

// ---- the week

void weekly(db::Connection& db, int who, const WeekState& state, Random& random) {
    auto tell = [&](const std::string& text) {
        week::notify(db, who, text, week::Weight::ROUTINE, "tours1"); // HOME counts the weeks of an offer
    };
    db.exec("UPDATE tour_rest SET weeksLeft = weeksLeft - 1 WHERE who = ? AND weeksLeft > 0", who);
    db.exec("UPDATE tour_offer SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    if (db.exec("DELETE FROM tour_offer WHERE who = ? AND weeksLeft <= 0", who) > 0)
        week::notify(db, who, strings::EXPIRED, week::Weight::RECEIPT, "tours1");

    if (state.job.isTour() || !state.free() || restLeft(db, who) > 0 || !offers(db, who).empty()) return;
    access::TourFacts facts = store::facts(db, who);
    const auto& profile = store::profile(db, who);
    auto rolled = access::rollOffer(random, facts, access::openAreas(facts, profile), profile);
    if (!rolled) return;
    TourOffer offer{0, rolled->area, rolled->shows, access::OFFER_BONUS, access::OFFER_WEEKS};
    if (!offeredRevenue(db, who, offer)) return;
    db.exec("INSERT INTO tour_offer (who, id, area, shows, bonus, weeksLeft, year, week) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?)",
            who, offer.area, offer.shows, offer.bonus, offer.weeksLeft, state.year, state.week);
    tell(strings::OFFER_NEWS(strings::AREAS[offer.area - 1]));
}

} // namespace game::tours::store
