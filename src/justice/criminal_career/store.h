// The criminal career isn't built yet: nobody has one.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::criminal_career::store {

struct CriminalCareerRecord {
    bool active = false;
    int xp = 0, heat = 0;
};

inline CriminalCareerRecord read(db::Connection&, int) { return {}; }
inline void record(db::Connection&, int, const std::string& /* outcome */, bool /* killing */) {}
inline void endCareer(db::Connection&, int, const std::string& /* reason */) {}

} // namespace game::criminal_career::store
