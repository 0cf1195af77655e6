// The goals of a career aren't built yet: none is ever reached.
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::goals::catalog {

struct Goal {
    std::string key, text;
    int tier = 1;      // 1 bronze, 2 silver, 3 gold
    double figure = 0; // of the career, at or above what the goal asks for
};

inline constexpr int REWARD[] = {1, 2, 3}; // popularity, by tier

inline std::vector<Goal> reached(db::Connection&, int) { return {}; } // all that hold now, in their order

} // namespace game::goals::catalog
