// Moves a career on by a day, a week or a month. A transaction holds a long step or a few short ones, so that
// whatever happens the save holds whole steps only. HOME calls `step` from a timer and draws in between; a script
// calls `weeks`.
#pragma once

#include "career/pipeline.h"
#include "core/time/advance.h"

namespace game::week {

class Advance {
public:
    Advance(db::Connection& db, int who, int days = time::advance::WEEK);
    bool done() const { return next == run.steps.size(); }
    // One long step, or a few short ones. What throws has been undone and ends the advance; the steps before it
    // stay.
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
};

void weeks(db::Connection& db, int who, int count);

// From the end of a week until the player has left its SUMMARY, also when the game was closed in between.
bool summaryIsOpen(db::Connection& db, int who);

} // namespace game::week
