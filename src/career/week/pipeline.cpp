#include "career/week/single_part.h"

#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <span>

namespace game::week::pipeline {

namespace {

std::map<std::string_view, Work>& parts() {
    static std::map<std::string_view, Work> all;
    return all;
}

// What one run shares; it lives as long as its steps.
struct Week {
    db::Connection& db;
    int who;
    WeekState state;
    std::shared_ptr<WeekTotals> totals;

    bool due(When when) const {
        // The audience's switch is the one that the difficulty goes by.
        return when == When::DIGITAL   ? !state.analog
               : when == When::STREAMS ? difficulty::effects::enabled
               : when == When::SALES   ? !totals->model
                                       : true;
    }
    void run(std::span<const Place> step) const {
        for (const Place& place : step) {
            auto part = parts().find(place.part);
            if (part == parts().end() || !due(place.when)) continue;
            auto work = [&] { part->second(db, who, state, *totals); };
            if (place.when == When::HARMLESS)
                db::transaction::attempt(db, std::string(place.part), work);
            else
                work();
            if (ended) ended(place.part);
        }
    }
};

} // namespace

void Part::enter(PlaceName place, Work work) {
    if (parts().emplace(place.name, std::move(work)).second) return;
    std::fprintf(stderr, "%s is taken twice in the week\n", place.name.data());
    std::abort();
}

void run(PlaceName part, db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    parts().at(part.name)(db, who, state, totals);
}

Run new_(db::Connection& db, int who, const WeekState& state) {
    auto week = std::make_shared<Week>(Week{db, who, state, std::make_shared<WeekTotals>(WeekTotals{&db, who})});
    Run run{{}, week->totals};
    for (auto place = std::begin(WEEK); place != std::end(WEEK);) {
        auto next = std::find_if(place + 1, std::end(WEEK), [](const Place& later) { return !later.step.empty(); });
        run.steps.push_back({std::string(place->step), [week, step = std::span(place, next)] { week->run(step); }});
        place = next;
    }
    return run;
}

} // namespace game::week::pipeline
