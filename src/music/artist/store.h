// The careers of the scene's artists.
#pragma once

#include <cstdint>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::artist::store {

void released(db::Connection&, int who, int64_t artist); // counts one song

struct Scored { // a live song with its score of the week
    int64_t artist = 0, score = 0;
};
struct Charted { // a song on the week's Hot 100 with its place among the simulated ones
    int64_t artist = 0;
    int position = 0;
};
void weekly(db::Connection&, int who, const std::vector<Scored>&, const std::vector<Charted>&);

} // namespace game::artist::store
