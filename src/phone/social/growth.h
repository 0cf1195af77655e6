// Social posting isn't built yet: nobody follows by themselves.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <optional>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::week::follower_growth {

// New followers of a platform in a week; the platform and the people reached may be unknown.
inline int64_t gained(int64_t, double, double, Random&, std::string_view = "", std::optional<int64_t> = {}) {
    return 0;
}
inline int64_t reach(db::Connection&, int) { return 0; }

} // namespace game::week::follower_growth
