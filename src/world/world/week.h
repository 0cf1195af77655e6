// The world isn't built yet: everything is sold at home, and home is where the charts are.
#pragma once

#include "career/state.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::week::world {

struct Contender {
    int64_t id = 0, value = 0;
};
struct Totals {
    std::map<int64_t, int64_t> songs, albums; // accumulated at the home of the charts, by id
};

inline void split(db::Connection&, int, const WeekState&) {}
inline void update(db::Connection&, int, const WeekState&) {}

// The player's items above the weakest score with what they sold at the home of the charts; nothing when the player
// lives there and the whole week counts.
inline std::optional<std::vector<Contender>> usContenders(db::Connection&, int, std::string_view, int64_t) {
    return std::nullopt;
}
inline std::optional<Totals> usTotals(db::Connection&, int) { return std::nullopt; }

// What a song's countries do to its pay.
inline std::function<double(int64_t song)> payFactors(db::Connection&, int) {
    return [](int64_t) { return 1.0; };
}

} // namespace game::week::world
