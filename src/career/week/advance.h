// Moves a career on by a day, a week or a month. A week is one transaction: when the game is closed or killed on
// the way, it has not begun. HOME calls `step` from a timer and draws in between; a script calls `weeks`.
#pragma once

#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/time/advance.h"

namespace game::week {

class Advance {
public:
    Advance(db::Connection& db, int who, int days = time::advance::WEEK);
    bool done() const { return next == run.steps.size() && !week; }
    // One long step, a few short ones, or the end of a week, which the storage keeps. What throws has undone
    // its whole week, which can be tried again, and ends the advance; the weeks before it stay.
    void step();
    double progress() const; // 0 to 1
    int weeks() const { return plan.runs; }
    const WeekTotals& totals() const { return *run.totals; } // of the last week

private:
    void begin();
    db::Connection& db;
    int who;
    time::advance::Plan plan;
    int finished = 0; // weeks
    size_t next = 0;  // step
    pipeline::Run run;
    std::unique_ptr<db::Transaction> week; // while it runs
};

void weeks(db::Connection& db, int who, int count); // without their summaries: jobs and tours end, too

// What the OK of SUMMARY does, for weeks that have none: the running job goes on. Set by its feature.
inline void (*withoutSummary)(db::Connection& db, int who) = nullptr;

// From the end of a week until the player has left its SUMMARY, also when the game was closed in between.
bool summaryIsOpen(db::Connection& db, int who);

} // namespace game::week
