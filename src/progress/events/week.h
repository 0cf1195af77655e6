// The news, goals and genre booms aren't built yet: the genre market alone sets the trends.
#pragma once

#include "music/era/store.h"

namespace game::week::events {

inline std::vector<game::events::engine::GenreTrend> trends(db::Connection& db, int who) {
    return game::era::store::trends(db, who);
}

} // namespace game::week::events
