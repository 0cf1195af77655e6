#include "music/streams/influence.h"

#include "music/video/store.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <span>

namespace game::streams {

static constexpr double MOST_BOOST = 2;

static std::map<std::string_view, Influence::Work>& entered() {
    static std::map<std::string_view, Influence::Work> all;
    return all;
}

void Influence::enter(InfluenceName place, Work work) {
    if (entered().emplace(place.name, std::move(work)).second) return;
    std::fprintf(stderr, "%s influences the streams twice\n", place.name.data());
    std::abort();
}

void Influence::lift(listeners::audience::ItemBoosts& boosts, const listeners::audience::ItemBoosts& more) {
    for (const auto& [key, lift] : more) {
        double& entry = boosts.try_emplace(key, 1).first->second;
        entry = std::min(entry * lift, MOST_BOOST);
    }
}

static void all(std::span<const std::string_view> places, db::Connection& db, int who, const WeekState& state,
                WeekTotals& totals) {
    for (std::string_view place : places)
        if (auto found = entered().find(place); found != entered().end()) found->second(db, who, state, totals);
}

void Influence::world(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    all(WORLD, db, who, state, totals);
}

void Influence::lifts(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    all(LIFTS, db, who, state, totals);
    lift(totals.model->context.boosts, video::store::boosts(db, who));
}

} // namespace game::streams
