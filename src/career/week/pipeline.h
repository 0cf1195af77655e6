// The weekly run: one fixed, ordered list of what every feature does in a week. A feature enters its part in its
// place, in its own week.cpp. It takes as many of the arguments as it needs:
//
//     static week::pipeline::Part entry("week.life.update", update);
//     void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals);
//
// A part runs inside the transaction of its week. What it throws undoes the week and ends the run. Whoever asks
// whether its feature is on asks first thing.
#pragma once

#include "career/week/state.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace game::week::pipeline {

using Work = std::function<void(db::Connection& db, int who, const WeekState& state, WeekTotals& totals)>;

enum class When {
    ALWAYS,
    DIGITAL,  // not while the career began its week before the internet
    STREAMS,  // while the audience is simulated ...
    SALES,    // ... and the older sales where it isn't
    HARMLESS, // what it throws is reported, and undone, but stops nothing
};

struct Place {
    std::string_view step; // empty: goes on with the one above
    std::string_view part;
    When when = When::ALWAYS;
};

// The whole week. What stands later sees what stands before it: the charts rank this week's streams, the year turns
// before the awards ask which year it is, and the popularity weighs everything at the end.
inline constexpr Place WEEK[] = {
    {"upkeep", "week.upkeep.start"},
    {"photo followers", "week.social.growInstagram", When::DIGITAL},
    {"blog followers", "week.social.growTwitter", When::DIGITAL},
    {"offers", "week.actions.generate"},
    {"", "criminal_career.store.generate"},
    {"", "producer_career.store.generate"},
    {"songs", "week.streams.songs", When::STREAMS},
    {"", "week.sales.songs", When::SALES},
    {"videos", "week.streams.videos", When::STREAMS},
    {"", "week.utube.views", When::STREAMS},
    {"", "week.sales.videos", When::SALES},
    {"revenue", "week.royalties.pay", When::STREAMS},
    {"", "week.analog.revenue", When::STREAMS},
    {"", "week.sales.revenue", When::SALES},
    {"collaborations", "collab.store.weekly"},
    {"subscribers", "week.streams.subscribers", When::STREAMS},
    {"", "week.sales.subscribers", When::SALES},
    {"certifications", "week.certifications.update"},
    {"song chart", "week.world.split"},
    {"", "vudevodoro.bridge.chartLift", When::HARMLESS},
    {"", "week.ranking.songs"},
    {"album chart", "week.ranking.albums"},
    {"", "week.world.update"},
    {"expenses", "week.expenses.income"},
    {"", "criminal_career.weekly.settle"},
    {"", "producer_career.weekly.settle"},
    {"", "actor_career.weekly.settle"},
    {"", "week.expenses.charge"},
    {"calendar", "week.calendar.advanceWeek"},
    {"", "labels.store.board"},
    {"requests and premieres", "week.calendar.requestsAndReleases"},
    {"end of week", "week.calendar.endOfWeek"},
    {"", "week.life.update"},
    {"", "week.business.update"},
    {"", "week.rivals.update"},
    {"", "week.tours.update"},
    {"", "week.events.update"},
    {"", "week.industry.update"},
    {"", "week.liveops.update"},
    {"", "week.awards.update"},
    {"", "week.superbowl.update"},
    {"", "week.achievments.update"},
    {"", "week.stocks.update"},
    {"", "week.story.update"},
    {"", "week.wealth.update"},
    {"", "week.genremarket.update"},
    {"", "week.era.update"},
    {"", "week.analog.internet"},
    {"", "artist.newcomers.weekly"},
    {"", "week.social2.update"},
    {"", "week.x.update"},
    {"", "week.insta.update"},
    {"", "week.goggle.update"},
    {"", "week.fb.update"},
    {"", "week.labelco.update"},
    {"", "week.distribution.update"},
    {"", "week.origins.update"},
    {"", "week.analog.update"},
    {"", "week.video.update"},
    {"", "week.utube.clips"},
    {"", "week.platforms.update"},
    {"", "week.craft.update"},
    {"", "week.skills.update"},
    {"", "week.relationship.update"},
    {"", "week.std.update"},
    {"", "week.dating.update"},
    {"", "week.solvency.update"},
    {"", "week.band.update"},
    {"", "following.ceiling.enforce"},
    {"", "popularity.shadow.update", When::HARMLESS},
    {"", "sandbox.store.weekly", When::HARMLESS},
    {"", "vudevodoro.store.week", When::HARMLESS},
    {"", "week.stats.close"},
};

// One of these places: a misspelt one doesn't compile.
struct PlaceName {
    std::string_view name;
    consteval PlaceName(const char* part) : name(part) {
        for (const Place& place : WEEK)
            if (place.part == name) return;
        throw "the week has no such place";
    }
};

struct Part {
    template <class Function>
    Part(PlaceName place, Function part) {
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
    static void enter(PlaceName place, Work work);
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

} // namespace game::week::pipeline
