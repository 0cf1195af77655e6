// Radio, music television and records aren't built yet: early careers stream like late ones.
#pragma once

#include "music/streams/audience.h"
#include "week/state.h"

#include <optional>
#include <span>

namespace game::db {
class Connection;
}

namespace game::week::analog {

struct AnalogContext {
    game::streams::audience::ItemBoosts boosts; // of radio for songs and of television for videos
    double social = 0;                          // people reached
};

// Only in the analog era.
inline std::optional<AnalogContext> context(db::Connection&, int, const WeekState&,
                                            std::span<const game::streams::audience::StreamItem>) {
    return std::nullopt;
}
inline void revenue(db::Connection&, int, const WeekState&, WeekTotals&) {}

} // namespace game::week::analog
