// The streaming services in the weekly run: what they do to the week's streams, what they pay for them, and what
// moves there at the week's end.
#pragma once

#include "career/week/state.h"
#include "music/listeners/audience.h"
#include "music/platforms/model.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <span>

namespace game::db {
class Connection;
}

namespace game::platforms {

struct Deals {                        // in force
    std::map<int64_t, int> exclusive; // the service that has the song alone
    std::set<int64_t> marquee, interview;
    bool upNext = false;
};
struct PlatformContext {
    game::listeners::audience::ItemBoosts boosts; // the streams take these two
    game::listeners::audience::ItemBoosts keep;   // the part of its streams left to a song under an exclusive deal
    model::Shares shares{};
    Deals deals;
    std::map<int64_t, model::Options> options;
};

// Before the week's streams. Nothing while the feature is off.
std::optional<PlatformContext> context(db::Connection&, int who, const WeekState&,
                                       std::span<const game::listeners::audience::StreamItem>,
                                       const game::listeners::audience::ListenerBase&);

// The week's pay by song, before difficulty, labels and distributors; nothing when the flat rate holds. Also writes
// down what each service has seen of the week: streams, listeners and followers.
std::optional<std::map<int64_t, int64_t>> revenue(db::Connection&, int who, const WeekState&, WeekTotals&,
                                                  const std::function<double(int64_t song)>& abroad);

struct Riser { // a song that people ask for
    int64_t song = 0;
    double score = 0, rise = 0, heat = 0;
};
std::vector<Riser> shazoom(db::Connection&, int who, size_t most = 10); // best first

// Followers that Soundify brings for following others.
int64_t followGain(const std::vector<int64_t>& monthly);

} // namespace game::platforms
