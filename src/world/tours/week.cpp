// A week on the road: tickets, tired nights, cancelled shows, and the people who will listen at home from now on.
// The summary pays it out.
#include "business/labelco/rights.h"
#include "career/audience.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "music/listeners/audience.h"
#include "world/tours/model.h"
#include "world/tours/schema.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"

#include <algorithm>
#include <cmath>

namespace game::tours {

namespace {

struct Tour {
    int area = 1, showsAWeek = 1;
    int64_t planned = 0, revenue = 0, costs = 0; // tickets for a show; dollars a week
    double fatigue = 0;
    int64_t sold = 0;
    int cancelled = 0;
    int played = 0; // weeks
};

void perform(db::Connection& db, int who, const WeekState& state) {
    career::Job job = career::job(db, who);
    int64_t id = job.tour();
    auto running = db.row<std::string, int>(
        "SELECT name, weeksLeft - ?3 FROM tours WHERE who = ?1 AND id = ?2 AND weeksLeft > ?3", who, id,
        career::Job::TOUR);
    if (!job.isTour() || !running) return;
    auto& [name, length] = *running;
    constexpr const char* STATE =
        "SELECT area, freq, ticketsPlanned, revWeek, costsWeek, fatigue, sold, cancelled, weeks FROM "
        "tour_state WHERE who = ? AND tourId = ?";
    std::optional<Tour> tour = db.row<Tour>(STATE, who, id);
    if (!tour) { // booked before tours were played show by show
        tour = Tour{.showsAWeek = std::max(1, int(job.energy) / model::ENERGY), .revenue = job.cash};
        db.exec("INSERT INTO tour_state (who, tourId, area, freq, ticketsPlanned, revWeek, costsWeek, fatigue, "
                "sold, cancelled, weeks) "
                "VALUES (?, ?, 1, ?, 0, ?, 0, 0, 0, 0, 0)",
                who, id, tour->showsAWeek, job.cash);
    }
    // The summary pays a week and counts it; one that wasn't paid isn't played again.
    if (int paid = length - job.weeks; tour->played > paid) return;
    int64_t tickets = store::ticketsFor(db, who, tour->area);
    if (!db.row<int>("SELECT 1 FROM listener_base WHERE who = ?", who)) return;
    model::TourWeekResult result = model::week(chance(), tour->showsAWeek, tour->planned, tickets, tour->fatigue,
                                               difficulty::profiles::get(state.level).risk);
    auto countries = db.rows<std::string>("SELECT country FROM tour_country WHERE who = ? AND tourId = ?", who, id);
    result.sold = int64_t(std::floor(double(result.sold) * store::ticketsAbroad(db, who, countries)));

    double pay = std::floor(double(tour->revenue) * result.multiplier - double(tour->costs));
    if (pay > 0) pay = double(labelco::rights::take(db, who, pay));
    job.cash = int64_t(pay);
    career::setJob(db, who, job);
    tour->sold += result.sold;
    tour->cancelled += result.cancelled;
    db.exec(
        "UPDATE tour_state SET fatigue = ROUND(?, 2), sold = ?, cancelled = ?, weeks = weeks + 1 WHERE who = ? AND "
        "tourId = ?",
        result.fatigue, tour->sold, tour->cancelled, who, id);
    if (result.cancelled > 0) // the first time it is news
        week::notify(db, who, strings::TOO_TIRED(result.cancelled),
                     tour->cancelled == result.cancelled ? week::Weight::NEWS : week::Weight::ROUTINE, "tours1");
    double loyalty = result.cancelled == 0 ? 0.004 : -0.01 * result.cancelled;
    audience::change(
        db, who, {.fans = 0.05 * double(result.sold), .casual = 0.25 * double(result.sold), .loyalty = loyalty});

    bool last = job.weeks <= 1;
    store::setCredit(db, who, access::creditAfter(store::credit(db, who), result.cancelled, last, tour->cancelled));
    if (!last) return;
    std::string text = name + i18n::english(": # {ticket|tickets}, # {concert|concerts} cancelled",
                                            functions::comma(tour->sold), tour->cancelled);
    week::notify(db, who, "TOUR OVER - " + text, week::Weight::TRIUMPH, state.analog ? "tours1" : "wiki_tours");
    if (tour->sold > 0)
        career::report(db, who, state.year, state.week, "tour",
                       strings::CAME_HOME(career::record(db, who).name, name, functions::comma(tour->sold)), id);
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled || !difficulty::effects::enabled) return;
    perform(db, who, state);
    if (schema::gated) store::weekly(db, who, state, chance());
}

const week::pipeline::Part part("week.tours.update", update);

} // namespace
} // namespace game::tours
