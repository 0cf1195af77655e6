// The player's best places on this week's charts, for the INTERNET tab.
#pragma once

#include "music/charts/data.h"

namespace game::internet::store {

struct Best {
    int position = 0;
    std::string title, artist, cover; // the cover is a file of the documents
    std::string country;              // whose chart it is, where that isn't the Hot 100 or 200
};
std::string home(db::Connection&, int who); // the country's code

// On the Hot 100 or 200, otherwise on the chart at home; none while nothing is charted.
std::optional<Best> best(db::Connection& db, int who, charts::data::Kind kind);

} // namespace game::internet::store
