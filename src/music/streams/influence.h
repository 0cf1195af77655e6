// What the world does to a week's streams: people talk, a genre is in fashion, an ad runs. A feature enters what it
// does in its place, in a file of its own, as it enters its part of the week:
//
//     static const streams::Influence ads("goggle.store.boosts", boosts);
//
// It answers with the releases that it lifts, or changes the week's context itself; who must know what is out and
// who listens takes the week's totals:
//
//     listeners::audience::ItemBoosts boosts(db::Connection&, int who);
//     void attention(db::Connection&, int who, const WeekState&, listeners::audience::AudienceContext&);
//     void services(db::Connection&, int who, const WeekState&, WeekTotals&);
#pragma once

#include "music/streams/week.h"

#include <functional>
#include <string_view>
#include <type_traits>

namespace game::streams {

// All there are, in their order.
inline constexpr std::string_view WORLD[] = {"social.week.reach", "week.events.trends", "week.rivals.attention"};
// Not before the internet. All lifts together, also those of clips, at most double a release.
inline constexpr std::string_view LIFTS[] = {"week.platforms.services", "social2.store.boosts",
                                             "goggle.store.boosts"};

// One of these places: a misspelt one doesn't compile.
struct InfluenceName {
    std::string_view name;
    consteval InfluenceName(const char* influence) : name(influence) {
        for (std::string_view place : WORLD)
            if (place == name) return;
        for (std::string_view place : LIFTS)
            if (place == name) return;
        throw "the streams have no such influence";
    }
};

class Influence {
public:
    using Work = std::function<void(db::Connection&, int who, const WeekState&, WeekTotals&)>;

    template <class Function>
    Influence(InfluenceName place, Function influence) {
        using listeners::audience::AudienceContext;
        enter(place, [influence](db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
            AudienceContext& context = totals.model->context;
            if constexpr (std::is_invocable_v<Function, db::Connection&, int>)
                lift(context.boosts, influence(db, who));
            else if constexpr (std::is_invocable_v<Function, db::Connection&, int, const WeekState&,
                                                   AudienceContext&>)
                influence(db, who, state, context);
            else
                influence(db, who, state, totals);
        });
    }

    static void world(db::Connection&, int who, const WeekState&, WeekTotals&);
    static void lifts(db::Connection&, int who, const WeekState&, WeekTotals&);
    static void lift(listeners::audience::ItemBoosts&, const listeners::audience::ItemBoosts& more);

private:
    static void enter(InfluenceName, Work);
};

} // namespace game::streams
