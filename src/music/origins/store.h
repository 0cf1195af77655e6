// Covers and remixes aren't built yet: no song owes another one anything.
#pragma once

#include <cstdint>
#include <map>

namespace game::db {
class Connection;
}

namespace game::origins::store {

inline std::map<int64_t, double> factors(db::Connection&, int, int) {
    return {};
} // stream factor by song in a year
inline std::map<int64_t, double> royalties(db::Connection&, int) { return {}; } // share owed by song

} // namespace game::origins::store
