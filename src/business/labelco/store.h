// The label market isn't built yet: it knows no labels, and none lifts its artists.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::labelco::store {

struct Label {
    std::string owner; // "acquired": the player's own label has bought it
    int artists = 0;
    double share = 0; // of the market
};
inline std::map<int, Label> labels(db::Connection&, int) { return {}; }

inline std::map<int64_t, double> boosts(db::Connection&, int) { return {}; } // by simulated artist

} // namespace game::labelco::store
