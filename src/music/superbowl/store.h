// The halftime show isn't built yet.
#pragma once

namespace game::db {
class Connection;
}

namespace game::superbowl {

namespace model {
inline constexpr int SHOW_WEEK = 5; // of the year
}

namespace store {
inline bool show(db::Connection&, int) { return false; } // whether this year has one
} // namespace store

} // namespace game::superbowl
