#include "career/pipeline.h"

#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>

namespace game::week::pipeline {

namespace {

enum class When {
    ALWAYS,
    DIGITAL,  // not while the career began its week before the internet
    STREAMS,  // while the audience is simulated ...
    SALES,    // ... and the older sales in its place
    HARMLESS, // what it throws is reported, and undone, but stops nothing
};

struct Place {
    const char* part;
    When when = When::ALWAYS;
};

struct Stage {
    const char* name;
    std::vector<Place> places;
};

// The whole week. What stands later sees what stands before it: the charts rank this week's streams, the year turns
// before the awards ask which year it is, and the popularity weighs everything at the end.
const std::vector<Stage>& stages() {
    using enum When;
    static const std::vector<Stage> STAGES = {
        {"upkeep", {{"week.upkeep.start"}}},
        {"photo followers", {{"week.social.growInstagram", DIGITAL}}},
        {"blog followers", {{"week.social.growTwitter", DIGITAL}}},
        {"offers",
         {{"week.actions.generate"}, {"criminal_career.store.generate"}, {"producer_career.store.generate"}}},
        {"songs", {{"week.streams.songs", STREAMS}, {"week.sales.songs", SALES}}},
        {"videos", {{"week.streams.videos", STREAMS}, {"week.sales.videos", SALES}}},
        {"revenue", {{"week.streams.revenue", STREAMS}, {"week.sales.revenue", SALES}}},
        {"collaborations", {{"collab.store.weekly"}}},
        {"subscribers", {{"week.streams.subscribers", STREAMS}, {"week.sales.subscribers", SALES}}},
        {"certifications", {{"week.certifications.update"}}},
        {"song chart", {{"week.world.split"}, {"vudevodoro.bridge.chartLift", HARMLESS}, {"week.charts.songs"}}},
        {"album chart", {{"week.charts.albums"}, {"week.world.update"}}},
        {"expenses",
         {{"week.expenses.income"},
          {"criminal_career.weekly.settle"},
          {"producer_career.weekly.settle"},
          {"actor_career.weekly.settle"},
          {"week.expenses.charge"}}},
        {"calendar", {{"week.calendar.advanceWeek"}}},
        {"requests and premieres", {{"week.calendar.requestsAndReleases"}}},
        {"end of week",
         {{"week.calendar.endOfWeek"},
          {"week.life.update"},
          {"week.business.update"},
          {"week.rivals.update"},
          {"week.tours.update"},
          {"week.events.update"},
          {"week.industry.update"},
          {"week.liveops.update"},
          {"week.awards.update"},
          {"week.superbowl.update"},
          {"week.stocks.update"},
          {"week.story.update"},
          {"week.wealth.update"},
          {"week.era.update"},
          {"artist.newcomers.weekly"},
          {"week.social2.update"},
          {"week.x.update"},
          {"week.insta.update"},
          {"week.goggle.update"},
          {"week.fb.update"},
          {"week.labelco.update"},
          {"week.distribution.update"},
          {"week.origins.update"},
          {"week.analog.update"},
          {"week.video.update"},
          {"week.platforms.update"},
          {"week.craft.update"},
          {"week.skills.update"},
          {"week.relationship.update"},
          {"week.std.update"},
          {"week.dating.update"},
          {"week.solvency.update"},
          {"week.band.update"},
          {"social.ceiling.enforce"},
          {"popularity.shadow.update", HARMLESS},
          {"sandbox.store.weekly", HARMLESS},
          {"vudevodoro.store.week", HARMLESS}}},
    };
    return STAGES;
}

std::map<std::string, Work>& parts() {
    static std::map<std::string, Work> all;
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
        bool streams = difficulty::effects::enabled;
        return when == When::DIGITAL   ? !state.analog
               : when == When::STREAMS ? streams
               : when == When::SALES   ? !streams
                                       : true;
    }
    void run(const Stage& stage) const {
        for (const Place& place : stage.places) {
            auto part = parts().find(place.part);
            if (part == parts().end() || !due(place.when)) continue;
            auto work = [&] { part->second(db, who, state, *totals); };
            if (place.when == When::HARMLESS)
                db::transaction::attempt(db, place.part, work);
            else
                work();
        }
    }
};

} // namespace

void Part::enter(const std::string& place, Work work) {
    std::vector<std::string> known = places();
    bool exists = std::find(known.begin(), known.end(), place) != known.end();
    if (exists && parts().emplace(place, std::move(work)).second) return;
    std::fprintf(stderr, "%s has no free place in the week\n", place.c_str());
    std::abort();
}

Run new_(db::Connection& db, int who, const WeekState& state) {
    auto week = std::make_shared<Week>(Week{db, who, state, std::make_shared<WeekTotals>(WeekTotals{&db, who})});
    Run run{{}, week->totals};
    for (const Stage& stage : stages()) run.steps.push_back({stage.name, [week, &stage] { week->run(stage); }});
    return run;
}

std::vector<std::string> places() {
    std::vector<std::string> all;
    for (const Stage& stage : stages())
        for (const Place& place : stage.places) all.push_back(place.part);
    return all;
}

} // namespace game::week::pipeline
