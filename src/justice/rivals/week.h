// Feuds aren't built yet: nobody draws attention by one.
#pragma once

#include <cstdint>
#include <map>

namespace game::db {
class Connection;
}

namespace game::week::rivals {

inline double attention(db::Connection&, int) { return 1; }
inline std::map<int64_t, double> strengths(db::Connection&, int) { return {}; } // by simulated artist

} // namespace game::week::rivals
