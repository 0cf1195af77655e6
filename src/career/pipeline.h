// The weekly run: one fixed, ordered list of what every feature does in a week. A feature enters its part in its
// place, in its own week.cpp; what isn't built yet leaves its place empty. It takes as many of the arguments as it
// needs:
//
//     static week::pipeline::Part entry("week.life.update", update);
//     void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals);
//
// A part runs inside the transaction of its step. What it throws undoes the step and ends the run; the steps before
// it stay. Whoever asks whether its feature is on asks first thing.
#pragma once

#include "career/state.h"

#include <functional>
#include <string>
#include <vector>

namespace game::week::pipeline {

using Work = std::function<void(db::Connection& db, int who, const WeekState& state, WeekTotals& totals)>;

struct Part {
    template <class Function>
    Part(const char* place, Function part) {
        enter(place, [part](db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
            if constexpr (std::is_invocable_v<Function, db::Connection&, int, const WeekState&, WeekTotals&>)
                part(db, who, state, totals);
            else if constexpr (std::is_invocable_v<Function, db::Connection&, int, const WeekState&>)
                part(db, who, state);
            else
                part(db, who);
        });
    }

private:
    static void enter(const std::string& place, Work work);
};

// The steps of one week, each with the parts that it calls in their order.
struct Step {
    std::string name;
    std::function<void()> run;
};
struct Run {
    std::vector<Step> steps;
    std::shared_ptr<WeekTotals> totals;
};
Run new_(db::Connection& db, int who, const WeekState& state);

std::vector<std::string> places(); // of all parts, in the order in which they run

} // namespace game::week::pipeline
