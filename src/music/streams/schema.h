// The player's audience and the weekly life of everything released.
#pragma once

namespace game::db {
class Connection;
}

namespace game::streams::schema {

inline constexpr int HISTORY_WEEKS = 104; // kept besides the current one

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::streams::schema
