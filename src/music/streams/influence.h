// What the world does to a week's streams: people talk, a genre is in fashion, an ad runs. A feature enters what it
// does in its place, in a file of its own, as it enters its part of the week:
//
//     static const streams::Influence ads("goggle.store.boosts", boosts);
//
// It answers with the releases that it lifts, or changes the week's context itself:
//
//     listeners::audience::ItemBoosts boosts(db::Connection&, int who);
//     void attention(db::Connection&, int who, const WeekState&, listeners::audience::AudienceContext&);
#pragma once

#include "career/state.h"
#include "music/listeners/audience.h"

#include <functional>
#include <string_view>
#include <type_traits>

namespace game::streams {

// All there are, in their order.
inline constexpr std::string_view WORLD[] = {"social.week.reach", "week.events.trends", "week.rivals.attention"};
// On top of what the streaming services do, and not before the internet; all lifts together at most double a
// release.
inline constexpr std::string_view LIFTS[] = {"social2.store.boosts", "goggle.store.boosts", "video.store.boosts"};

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
    using Work =
        std::function<void(db::Connection&, int who, const WeekState&, listeners::audience::AudienceContext&)>;

    template <class Function>
    Influence(InfluenceName place, Function influence) {
        if constexpr (std::is_invocable_v<Function, db::Connection&, int>)
            enter(place, [influence](db::Connection& db, int who, const WeekState&,
                                     listeners::audience::AudienceContext& context) {
                lift(context.boosts, influence(db, who));
            });
        else
            enter(place, influence);
    }

    static void world(db::Connection&, int who, const WeekState&, listeners::audience::AudienceContext&);
    static void lifts(db::Connection&, int who, const WeekState&, listeners::audience::AudienceContext&);

private:
    static void enter(InfluenceName, Work);
    static void lift(listeners::audience::ItemBoosts&, const listeners::audience::ItemBoosts& more);
};

} // namespace game::streams
