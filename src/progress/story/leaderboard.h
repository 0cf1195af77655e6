// The way of the hall of fame to the global leaderboard.
#pragma once

#include "online/firebase_packs.h"

namespace game::story::leaderboard {

// Sends the best career that waits for the board, and tells when that has ended, well or not. While it is under
// way, others who ask hear of the same.
void sync(db::Connection&, firebase_packs::Written done = {});

} // namespace game::story::leaderboard
