#include "week/info/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "career/week/advance.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/random.h"
#include "week/info/strings.h"
#include "week/stats/store.h"
#include "world/tours/schema.h"
#include "world/tours/store.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::info::store {

using week::notify;
using week::ledger::Line;

namespace {

constexpr int REST = 24; // weeks left of a tour that has ended; a running one holds more
constexpr std::array<double, 13> TICKETS_BY_FAME = {55000, 30000, 15000, 9000, 5000, 3200, 2500,
                                                    1900,  1500,  1100,  650,  400,  100};

} // namespace

Job job(db::Connection& db, int who, int fameTier) {
    career::Record me = career::record(db, who);
    Job job{career::job(db, who), me.jail};
    if (job.id == Job::TRAINING) job.cash = 0; // the purse comes with the fight
    // A side job's wage stands in the week's books; not in those of a save that was closed on this summary before.
    if (!job.isTour() && std::ranges::count(week::ledger::revenue(db, who), strings::JOB.english, &Line::label))
        job.cash = 0;
    if (!job.isTour()) return job;

    auto tour = db.row<std::string, double>(
        "SELECT name, tickets FROM tours WHERE who = ? AND weeksLeft > ? ORDER BY id DESC LIMIT 1", who, REST);
    if (!tour) return job;
    auto [name, tickets] = *tour;
    job.tourName = name;
    if (job.cash > 0) {
        double luck = double(chance().integer(7, 13));
        double earned = std::floor(TICKETS_BY_FAME[size_t(fameTier - 1)] * luck * 0.1 * 40 * tickets * 0.01 *
                                   me.popularity * 0.01);
        job.cash += int64_t(
            difficulty::effects::income(me.level, &difficulty::profiles::DifficultyProfile::incomeScale, earned));
    }
    return job;
}

std::vector<week::ledger::Line> revenue(db::Connection& db, int who, const Job& job) {
    std::vector<Line> lines = week::ledger::revenue(db, who);
    if (job.cash == 0) return lines;
    const std::string label = job.isTour() ? job.tourName : strings::JOB;
    auto before = std::ranges::find(lines, label, &Line::label); // the other weeks of a month
    if (before == lines.end())
        lines.push_back({label, job.cash});
    else
        before->amount += job.cash;
    return lines;
}

// Where it plays now. HOME begins with it every fifth week, since countries have three, four or eight cities: so
// each time it is another one. Its end has a notice with all its tickets.
static void tellOfTour(db::Connection& db, int who, bool last) {
    if (last && tours::schema::gated) return;
    auto tour = tours::store::running(db, who);
    std::string city = tour ? tours::store::city(db, who, *tour) : "";
    bool told = last || (tour && tour->left % 5 == 0);
    notify(db, who,
           last           ? strings::TOUR_FINISHED
           : city.empty() ? strings::TOUR_WEEK_DONE
                          : strings::TOUR_IN(city, tour->left),
           told ? week::Weight::ROUTINE : week::Weight::RECEIPT, "tours1");
}

// One of the job's weeks has passed.
static void count(db::Connection& db, int who, const Job& job) {
    bool last = job.weeks == 1;
    if (last && job.id == Job::TRAINING) return; // the fight settles and clears the job
    career::Job now = career::job(db, who);
    now.weeks--;
    career::setJob(db, who, last ? career::Job{} : now);
    if (job.id == Job::TRAINING) notify(db, who, strings::FIGHT_TRAINING_WEEKS(now.weeks));
    if (!job.isTour()) {
        if (last) notify(db, who, strings::JOB_FINISHED, week::Weight::NEWS, "job");
        return;
    }
    tellOfTour(db, who, last);
    career::scalePopularity(db, who, 1.1);
    db.exec("UPDATE tours SET profit = profit + ? WHERE who = ? AND weeksLeft > ?", job.cash, who, Job::TOUR);
    if (!last) return;
    db.exec("UPDATE tours SET finished = 1, weeksLeft = ? WHERE who = ? AND weeksLeft > ?", REST, who, Job::TOUR);
    if (tours::schema::gated) tours::store::applyRest(db, who, false);
}

static void work(db::Connection& db, int who) {
    Job job = store::job(db, who, week::state::load(db, who).fameTier);
    if (job.weeks < 1) return;
    week::ledger::earn(db, who, job.isTour() ? job.tourName : strings::JOB.english, job.cash);
    stats::store::close(db, who);
    count(db, who, job);
}
static const auto within = week::withoutSummary = work;

std::string finish(db::Connection& db, int who, const Job& job) {
    bool last = job.weeks == 1;
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM week_summary WHERE who = ?", who);
        week::ledger::forget(db, who);
        career::Job now = career::job(db, who);
        if (job.weeks < 1 || now.id != job.id || now.weeks != job.weeks) return; // a second tap: it was applied
        // A burnout may have left less than the job takes.
        int64_t tired = std::min<int64_t>(job.energy, std::max<int64_t>(0, career::record(db, who).energy));
        purse::earn(db, who, {job.cash, -tired});
        stats::store::close(db, who); // the job's pay belongs to its week
        count(db, who, job);
    });
    if (job.id == Job::TRAINING && last) return "fight";
    if (job.isTour() && job.weeks > 0) return "home";
    return job.jail == career::FREE && chance().integer(1, 3) == 2 ? "friend_action1" : "home";
}

} // namespace game::info::store
