// Acting isn't built yet: nobody has enrolled.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::actor_career {

namespace store {

struct Career {
    bool active = false;
    int xp = 0, credits = 0;
};

inline Career read(db::Connection&, int) { return {}; }
inline void endCareer(db::Connection&, int, const std::string& /* reason */) {}

} // namespace store

namespace model {

struct Rank {
    std::string name;
};

inline Rank rank(int /* xp */) { return {}; }

} // namespace model
} // namespace game::actor_career
