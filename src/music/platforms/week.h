// The streaming services aren't built yet: every stream pays the same.
#pragma once

#include "career/state.h"
#include "music/streams/audience.h"

#include <cstdint>
#include <map>
#include <optional>
#include <span>

namespace game::db {
class Connection;
}

namespace game::week::platforms {

struct PlatformContext {
    game::streams::audience::ItemBoosts boosts;
    game::streams::audience::ItemBoosts keep; // the part of its streams left to a song under an exclusive deal
};

inline std::optional<PlatformContext> context(db::Connection&, int, const WeekState&,
                                              std::span<const game::streams::audience::StreamItem>,
                                              const game::streams::audience::ListenerBase&) {
    return std::nullopt;
}

// The week's pay by song; nothing when the services don't pay and the flat rate holds.
inline std::optional<std::map<int64_t, int64_t>> revenue(db::Connection&, int, const WeekState&, WeekTotals&) {
    return std::nullopt;
}

} // namespace game::week::platforms
