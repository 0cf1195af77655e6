// The player's best places on this week's charts, for the INTERNET tab.
#pragma once

#include "music/charts/data.h"

namespace game::internet::store {

struct Best {
    int position = 0;
    std::string title, artist, cover; // the cover is a file of the documents
};
std::optional<Best> best(db::Connection& db, int who, charts::data::Kind kind); // none while nothing is charted

} // namespace game::internet::store
