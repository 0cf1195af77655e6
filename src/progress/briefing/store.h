// The briefing isn't built yet: nothing is urgent.
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::briefing {

namespace rules {
inline constexpr int URGENT = 50; // priority
}

namespace store {

struct Item {
    int priority = 0;
    std::string line;
};

inline std::vector<Item> items(db::Connection&, int, int /* most */) { return {}; }

} // namespace store
} // namespace game::briefing
