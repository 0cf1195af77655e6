// The week on the air and in the shops, for careers before the internet.
#pragma once

#include "career/week/state.h"
#include "music/listeners/audience.h"

#include <optional>
#include <span>

namespace game::db {
class Connection;
}

namespace game::analog {

bool active(db::Connection&, int who);

struct AnalogContext {
    game::listeners::audience::ItemBoosts boosts; // of radio for songs and of television for videos
    double social = 0;                            // people reached
};
// Decides what is played this week. Nothing after the internet has come.
std::optional<AnalogContext> context(db::Connection&, int who, const WeekState&,
                                     std::span<const game::listeners::audience::StreamItem>);
void shops(db::Connection&, int who, const WeekState&, WeekTotals&); // what they sell of the week's albums

} // namespace game::analog
