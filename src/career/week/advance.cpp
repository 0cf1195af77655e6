#include "career/week/advance.h"

#include "career/job.h"
#include "career/week/ledger.h"
#include "core/time/store.h"

#include <chrono>
#include <utility>

namespace game::week {

// Short steps follow each other without a picture in between, for so long.
static constexpr auto SHORT = std::chrono::milliseconds(4);

Advance::Advance(db::Connection& db, int who, int days) : db(db), who(who) {
    plan = time::schema::enabled ? time::advance::plan(time::store::day(db, who), days) : time::advance::Plan{1, 1};
    if (plan.runs > 0)
        begin();
    else
        run = {{{"day", [&db, who, day = plan.endDay] { time::store::setDay(db, who, day); }}},
               std::make_shared<WeekTotals>(WeekTotals{&db, who})};
}

static std::unique_ptr<db::Transaction> transaction(db::Connection& db) {
    using Kind = db::Transaction::Kind;
    return std::make_unique<db::Transaction>(db, db.inTransaction() ? Kind::SAVEPOINT : Kind::WHOLE);
}

void Advance::begin() {
    std::unique_ptr<db::Transaction> open = transaction(db);
    if (finished > 0) {
        // A game that is killed before this stands on the SUMMARY of the week before, whose OK does the same. A
        // month counts one week of a job or of training, and every week of a tour.
        if (withoutSummary && career::job(db, who).isTour())
            db::transaction::run(db, [&] { withoutSummary(db, who); });
        ledger::carry(db, who);
    } else {
        ledger::forget(db, who);
    }
    run = pipeline::new_(db, who, state::load(db, who));
    next = 0;
    int day = finished + 1 == plan.runs ? plan.endDay : 1;
    run.steps.push_back({"day", [&db = db, who = who, day] {
                             if (time::schema::enabled) time::store::setDay(db, who, day);
                             db.exec("DELETE FROM week_summary WHERE who = ?", who);
                             db.exec("INSERT INTO week_summary (who) VALUES (?)", who);
                         }});
    week = std::move(open);
}

void Advance::step() {
    if (done()) return;
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begun = Clock::now();
    size_t at = std::exchange(next, run.steps.size()); // the end, unless all goes well
    std::unique_ptr<db::Transaction> open = std::move(week);
    if (at == run.steps.size()) {
        open->keep();
        if (++finished < plan.runs) begin();
        return;
    }
    if (!open) open = transaction(db); // of a day
    db::transaction::run(db, [&] {
        do {
            run.steps[at].run();
            at++;
        } while (at < run.steps.size() && Clock::now() - begun < SHORT);
    });
    next = at;
    week = std::move(open);
}

double Advance::progress() const {
    double steps = double(run.steps.size()), runs = std::max(1, plan.runs);
    return done() ? 1 : (finished * steps + double(next)) / (runs * steps);
}

void weeks(db::Connection& db, int who, int count) {
    for (int i = 0; i < count; i++) {
        for (Advance advance(db, who); !advance.done();) advance.step();
        if (withoutSummary) db::transaction::run(db, [&] { withoutSummary(db, who); });
    }
    db.exec("DELETE FROM week_summary WHERE who = ?", who);
}

bool summaryIsOpen(db::Connection& db, int who) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM week_summary WHERE who = ?)", who);
}

} // namespace game::week
