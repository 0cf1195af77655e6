// The week's summary: what came in, what went out, and the week of the running job that its OK applies.
#pragma once

#include "career/week/state.h"

#include <vector>

namespace game::info::store {

// The running side job, fight training or tour, as it stands when the summary opens.
struct Job : career::Job {
    int jail = 0;
    std::string tourName;
};
// A tour also earns by its tickets; luck decides how many, once for each summary.
Job job(db::Connection& db, int who, int fameTier);

// The week's revenue with what the job will pay.
std::vector<week::ledger::Line> revenue(db::Connection& db, int who, const Job& job);

std::string finish(db::Connection& db, int who, const Job& job); // answers the scene that follows

} // namespace game::info::store
