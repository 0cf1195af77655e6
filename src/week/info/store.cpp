#include "week/info/store.h"

#include "career/notices.h"
#include "career/purse.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/random.h"
#include "week/info/strings.h"
#include "world/tours/schema.h"
#include "world/tours/store.h"

#include <array>
#include <cmath>

namespace game::info::store {

using week::notify;

namespace {

constexpr int TRAINING = 88, TOUR = 100;
constexpr int REST = 24; // weeks left of a tour that has ended; a running one holds more
constexpr std::array<double, 13> TICKETS_BY_FAME = {55000, 30000, 15000, 9000, 5000, 3200, 2500,
                                                    1900,  1500,  1100,  650,  400,  100};

} // namespace

Job job(db::Connection& db, int who, int fameTier) {
    Job job = db.row<Job>("SELECT jobID, jobWP, jobCash, jobWeeks, jail, '' FROM data WHERE who = ?", who)
                  .value_or(Job{});
    if (job.id == TRAINING) job.pay = 0; // the purse comes with the fight
    if (job.id <= TOUR) return job;

    auto tour = db.row<std::string, double>(
        "SELECT name, tickets FROM tours WHERE who = ? AND weeksLeft > ? ORDER BY id DESC LIMIT 1", who, REST);
    if (!tour) return job;
    auto [name, tickets] = *tour;
    job.tour = name;
    if (job.pay > 0) {
        double popularity = db.value<double>("SELECT popularity FROM data WHERE who = ?", who);
        double luck = double(chance().integer(7, 13));
        double earned = std::floor(TICKETS_BY_FAME[size_t(fameTier - 1)] * luck * 0.1 * 40 * tickets * 0.01 *
                                   popularity * 0.01);
        double level = difficulty::effects::levelOf(db, who).value_or(1);
        job.pay += int64_t(
            difficulty::effects::income(level, &difficulty::profiles::DifficultyProfile::incomeScale, earned));
    }
    return job;
}

std::vector<week::ledger::Line> revenue(db::Connection& db, int who, const Job& job) {
    std::vector<week::ledger::Line> lines = week::ledger::revenue(db, who);
    if (job.pay != 0) lines.push_back({job.id > TOUR ? job.tour : strings::JOB, job.pay});
    return lines;
}

std::string finish(db::Connection& db, int who, const Job& job) {
    bool tour = job.id > TOUR, last = job.weeks == 1;
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM week_summary WHERE who = ?", who);
        // A second tap finds the week applied already.
        if (job.weeks < 1 || db.exec("UPDATE data SET jobWeeks = jobWeeks - 1 WHERE who = ? AND jobID = ? "
                                     "AND jobWeeks = ?",
                                     who, job.id, job.weeks) == 0)
            return;
        purse::earn(db, who, {job.pay, -job.energy});
        if (job.id == TRAINING) {
            if (last) // the fight settles and clears the job
                db.exec("UPDATE data SET jobWeeks = 1 WHERE who = ?", who);
            else
                notify(db, who, strings::FIGHT_TRAINING_WEEKS + ": " + std::to_string(job.weeks - 1));
            return;
        }
        if (last) db.exec("UPDATE data SET jobID = 0, jobCash = 0, jobWP = 0 WHERE who = ?", who);
        if (!tour) return;
        notify(db, who, last ? strings::TOUR_FINISHED : strings::TOUR_WEEK_DONE);
        db.exec("UPDATE data SET popularity = popularity * 1.1 WHERE who = ?", who);
        constexpr int RUNNING = 100; // weeks left are counted above it
        db.exec("UPDATE tours SET profit = profit + ? WHERE who = ? AND weeksLeft > ?", job.pay, who, RUNNING);
        if (!last) return;
        db.exec("UPDATE tours SET finished = 1, weeksLeft = ? WHERE who = ? AND weeksLeft > ?", REST, who, RUNNING);
        if (tours::schema::gated) tours::store::applyRest(db, who, false);
    });
    if (job.id == TRAINING && last) return "fight";
    if (tour && job.weeks > 0) return "home";
    return job.jail == 0 && chance().integer(1, 3) == 2 ? "friend_action1" : "home";
}

} // namespace game::info::store
